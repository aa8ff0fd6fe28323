// The small files with which developers and service technicians set the program up. The development console
// writes them; the program's screens read what concerns them. The switches for features of their own are in
// core/program/developerSwitches.h.
#pragma once

#include <string>
#include <string_view>

namespace developerSettings {

struct State {
    /// Offers the commands that are meant for developers only. Never outlives a run.
    bool developmentMode = false;
};
inline State state;

/// Turns a switch that stands in the file: no other can be turned from the program. False when there is none.
bool turnSwitch(std::string_view name, bool isOn);

/// Whether hidden stretches are left out of the debug log.
bool saveCollapseMode(bool isOn);

/// How long the front panel stays locked, in milliseconds.
int lockTime();
bool saveLockMinutes(int minutes);

/// Between which numbers of cycles the carriage's self test can be set.
struct TestCycles {
    int least = 1, most = 10;
};
TestCycles testCycles();
bool saveTestCycles(const TestCycles& cycles);

/// The folder through which the handle bars are simulated.
std::string handleBarFolder();
bool saveHandleBarFolder(std::string_view folder);

}  // namespace developerSettings
