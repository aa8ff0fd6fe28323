// The moves and measurements that the production tests share, in inches. All of them end at a stop
// (carriageMove::requestStop), after which nothing is sent that moves the carriage.
#pragma once

#include "carriage/link/controllerCommands.h"
#include "service/production/TestRecord.h"

#include <functional>
#include <optional>

namespace production {

class TestCarriage {
  public:
    TestCarriage(TestBench& screen, TestRecord& results) : bench(screen), record(results) {}

    static bool hasSafeArea();
    /// Has the operator measure it. False when it has no size afterwards.
    bool getSafeAreaReadings();
    static void setSewDefaults();

    // When the carriage has come to rest, to a thousandth. Without an answer the stop is requested, and the
    // operator told.
    static std::optional<MyPoint> testGetEncoderPosition();
    static std::optional<MyPoint> testGetMotorPosition();

    /// The speed levels of a move of so many steps, up and down again.
    static std::vector<int> makeSpeedList(int steps);
    void moveTo(MyPoint target);
    void moveRelative(MyPoint distance);
    /// Of the safe area's width and height.
    void moveToPercent(MyPoint percent);
    /// Logs how far the encoders are from there.
    bool checkPositionAccuracy(MyPoint percent, double tolerance);

    /// Over nine tenths of the safe area, without sewing. False for a file that holds no pattern.
    bool tracePatternFile(const std::string& path, const std::function<void()>& afterEachStitch);

  private:
    bool sendMove(usbCommands::CommandName command, MyPoint target, char speed, char secondSpeed);

    TestBench& bench;
    TestRecord& record;
    MyPoint lastTarget;
};

}  // namespace production
