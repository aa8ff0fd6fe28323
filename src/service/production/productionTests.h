// The tests of a carriage that a production run can name. The operator does much of the judging; only "Yes"
// counts as yes.
#pragma once

#include "service/production/TestCarriage.h"

#include <optional>

namespace production {

struct Test {
    std::string name;
    std::string parameters;  // its block of the script
    TestBench& bench;
    TestRecord& record;
    TestCarriage& carriage;

    std::string text(std::string_view key) const;
    double number(std::string_view key) const;
    bool ask(const std::string& question) const;
    void tell(const std::string& message) const;
};

/// Passed or failed; nothing when the test was stopped or could not begin.
using Verdict = std::optional<bool>;

// In linkTests.cpp
Verdict testUsb(const Test& test);
Verdict testFirmwareLoad(const Test& test);
Verdict testProductionFirmwareLoad(const Test& test);

/// Lets the operator choose a file for the motor controller, makes it the one of the firmware list and loads
/// it. Answers its name; empty when none was chosen.
std::string loadChosenFirmware(TestBench& bench);

// In motorTests.cpp
Verdict testMotorEngage(const Test& test);
Verdict testEncoders(const Test& test);
Verdict testMotors(const Test& test);
Verdict testEncoderMotorPrecision(const Test& test);
Verdict runBurnInTest(const Test& test);

}  // namespace production
