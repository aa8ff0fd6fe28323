// The production tests of the motors and their encoders, and the burn-in.
#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileNames.h"
#include "core/records/xmiUtils.h"
#include "core/text/textHelpers.h"
#include "geometry/points/sewingValues.h"
#include "service/production/productionTests.h"
#include "service/production/TimeInterval.h"
#include "ui/launchers.h"

#include <cmath>

namespace production {

namespace {

using carriageMove::isStopped;
using numbers::toText;
using rvControlPanelProcs::disengageMotors;
using rvControlPanelProcs::engageMotors;
using xmiUtils::getTag;

bool ensureSafeArea(const Test& test) {
    // An area that is already known is used again; otherwise it is measured now. The tests that
    // call this give no verdict when it fails, since places in percent mean nothing without an
    // area.
    if (TestCarriage::hasSafeArea() || test.carriage.getSafeAreaReadings()) return true;
    TsUtilities::tsMessageBox("", "The safe area readings are invalid, check the encoders.", "OK");
    return false;
}

/// "x,y" in percent. A script that has something else there stops the run.
MyPoint readPercent(const Test& test, const std::string& text) {
    MyPoint percent;
    percent.toObject(text);
    if (isPlace(percent)) return percent;
    test.tell("The test script has '" + text + "' where a point should be.");
    // The stop is what ends the test: tour and testOneMove look at isStopped after using the
    // point, so the default point returned below cannot count as passed.
    carriageMove::requestStop();
    return {};
}

/// Visits all the points of a path, also when one has failed.
bool tour(const Test& test, std::string_view pathKey, const std::string& status,
          std::string_view logLine = {}) {
    // PATHLENGTH serves whichever path the key names. Points are numbered from 0 in the script but
    // shown from 1, so point 0 of 5 reads "1/5".
    const int length = numbers::toInt32(test.number("PATHLENGTH"));
    bool passed = true;
    for (int i = 0; i < length && !isStopped(); ++i) {
        const std::string point = getTag(test.text(pathKey), i);
        test.bench.setStatusText(status + " Path " + toText(i + 1) + '/' + toText(length) + ", Moving to " +
                                 point);
        if (!logLine.empty()) test.record.addStatusLine(logLine);
        const MyPoint percent = readPercent(test, point);
        test.carriage.moveToPercent(percent);
        // The accuracy check is skipped after a stop, when the carriage need not have arrived. One
        // miss keeps the result false while the remaining points are still visited.
        passed &= !isStopped() && test.carriage.checkPositionAccuracy(percent, test.number("TOLERANCE"));
    }
    return passed;
}

/// The table of one move of the test "Motors".
class MoveReport {
  public:
    // The expected distances must be given without sign, because addReadings compares absolute
    // differences. The tolerance is held as a float like the error in judge; 0.1F is slightly more
    // than 0.1, so mixing the two could fail an error right on the limit.
    MoveReport(MyPoint expectedDistance, double allowed)
        : expected(expectedDistance), tolerance(static_cast<float>(allowed)) {}

    void addReadings(std::string_view title, MyPoint start, MyPoint end) {
        addTitle(title);
        addRow("Start:", toText(start.x), toText(start.y));
        addRow("End:", toText(end.x), toText(end.y));
        // From 20 to 10 counts as 10, so the direction is not judged here; that is left to the
        // operator's answer in testOneMove.
        addCheck({std::abs(end.x - start.x), std::abs(end.y - start.y)});
    }
    void addTitle(std::string_view title) {
        const std::string rule = "\r\n" + std::string(30, '-');
        lines += rule + rule + "\r\n" + Utils::padString(title, 16, 0, " ") + "X         Y" + rule;
    }
    void addCheck(MyPoint moved) {
        addRow("Actual (in):", Utils::formatNumber(moved.x, 6, 3), Utils::formatNumber(moved.y, 6, 3));
        addRow("Expect (in):", Utils::formatNumber(expected.x, 6, 3), Utils::formatNumber(expected.y, 6, 3));
        // Both axes are judged, also the one that should stand still. For 10 inches to the right
        // the expectation is {10, 0}, so with a tolerance of 0.25 a sideways drift of 0.3 fails
        // the move.
        addRow("P/F:", judge(moved.x - expected.x), judge(moved.y - expected.y));
    }

    std::string lines;
    bool passed = true;

  private:
    void addRow(std::string_view name, std::string_view x, std::string_view y) {
        using Utils::padString;
        lines +=
            "\r\n" + padString(name, 13, 0, " ") + padString(x, 6, 2, " ") + "    " + padString(y, 6, 2, " ");
    }
    const char* judge(float error) {
        // Rounding to four places keeps float noise from failing a move on the limit: with a
        // tolerance of 0.25, an error of 0.25001 passes and one of 0.2502 fails.
        const bool isWithin = numbers::roundTo(std::abs(error), 4) <= tolerance;
        passed &= isWithin;
        return isWithin ? "pass" : "FAIL";
    }

    MyPoint expected;
    float tolerance;
};

float askDistance(std::string_view title) {
    return numbers::toFloat(Utils::showKeypadInput(title, "", "decimal", "24", "0"));
}

bool testOneMove(const Test& test, const std::string& move) {
    const std::string start = getTag(move, "START");
    const std::string direction = getTag(move, "DIR");
    const float length = numbers::toFloat(getTag(move, "DIST"));
    // Gives the length for the onward word of an axis, the negative length for the backward one
    // and 0 for anything else. RIGHT with 10 becomes {10, 0}, BACK with 5 becomes {0, -5}.
    const auto along = [&](const char* onwards, const char* back) {
        return direction == onwards ? length : direction == back ? -length : 0;
    };
    const MyPoint way{along("RIGHT", "LEFT"), along("FORWARD", "BACK")};

    // CURRENT starts from wherever the carriage stands, which lets a move follow on from the one
    // before.
    if (start != "CURRENT") test.carriage.moveToPercent(readPercent(test, start));
    const auto encoderStart = TestCarriage::testGetEncoderPosition();
    const auto motorStart = TestCarriage::testGetMotorPosition();
    // A missing reading fails the move. A stop also answers false, and testMotors then turns that
    // into no verdict.
    if (!encoderStart || !motorStart || isStopped()) return false;
    test.tell("Mark the current location of the carriage, then touch 'OK'.");
    test.carriage.moveRelative(way);
    const auto encoderEnd = TestCarriage::testGetEncoderPosition();
    const auto motorEnd = TestCarriage::testGetMotorPosition();
    if (!encoderEnd || !motorEnd || isStopped()) return false;
    const bool hasMoved = test.ask("Did the carriage move " + direction + "?");
    // Values in braces are evaluated from left to right, so the horizontal distance is asked for
    // first. In a plain function call the order of the two questions would not be certain.
    const MyPoint measured{askDistance("Enter distance moved HORIZONTALLY (in)"),
                           askDistance("Enter distance moved VERTICALLY (in)")};

    MoveReport report({std::abs(way.x), std::abs(way.y)}, test.number("TOLERANCE"));
    report.addReadings("MOTORS", *motorStart, *motorEnd);
    report.addReadings("ENCODERS", *encoderStart, *encoderEnd);
    report.addTitle("MEASURED");
    report.addCheck(measured);
    const std::string rule(30, '=');
    test.record.addStatusLine(rule + "\r\nDirection: " + direction + " - " + (hasMoved ? "pass" : "FAIL") +
                              report.lines + "\r\n" + rule);
    return hasMoved && report.passed;
}

/// One round of the patterns, or as much of it as there is time for. False when none could be traced.
bool tracePatterns(const Test& test, const TimeInterval& interval) {
    constexpr int lastPattern = 100;
    bool hasTraced = false;
    // Time is looked at only once a pattern has been traced, so a round that begins just before
    // the end still gets one done, and false really means that nothing could be read or that the
    // run was stopped. An empty entry ends the list; an unreadable one is passed over.
    for (int i = 0; i <= lastPattern && !isStopped() && !(hasTraced && interval.intervalDone()); ++i) {
        const std::string file = getTag(test.text("PATTERNLIST"), i);
        if (file.empty()) break;
        test.record.addStatusLine("Tracing " + fileManager::getFileName(file) + "...");
        const auto showTimeLeft = [&] { test.bench.setStatusText(interval.getTimeDifferenceToString()); };
        if (test.carriage.tracePatternFile(Defines::installed(file), showTimeLeft))
            hasTraced = true;
        else
            test.record.addStatusLine("It cannot be read.");
    }
    return hasTraced;
}

}  // namespace

Verdict testMotorEngage(const Test& test) {
    // Answers false so that it can stand behind || in the steps below: a "no" from the operator
    // logs the failure and becomes the result.
    const auto fail = [&](const std::string& verb) {
        test.record.addStatusLine("The motors failed to " + verb + ", the test fails.");
        test.tell("FAIL: The motors did not " + verb + '.');
        return false;
    };
    const auto movesFreely = [&] {
        disengageMotors();
        test.record.addStatusLine("Motors disengaged.");
        return test.ask("Move the carriage in the X and Y directions.\r\nDoes the carriage move freely?") ||
               fail("disengage");
    };
    const auto isLocked = [&] {
        engageMotors();
        test.record.addStatusLine("Motors engaged.");
        return test.ask("Try to move the carriage in the X and Y directions.\r\nIs the carriage locked?") ||
               fail("engage");
    };
    // Free, locked, free again: the second release shows that the motors also let go after having
    // held. The first failure skips the remaining steps.
    return movesFreely() && isLocked() && movesFreely();
}

Verdict testEncoders(const Test& test) {
    // An area that was not measured now proves nothing.
    auto& area = sewingValues::state;
    // The old size is taken out and the area set to zero in one step. If measuring fails it is put
    // back, so later tests find the area they had before.
    const MyPoint before{std::exchange(area.safeAreaWidth, 0.0F), std::exchange(area.safeAreaHeight, 0.0F)};
    if (!test.carriage.getSafeAreaReadings()) {
        area.safeAreaWidth = before.x;
        area.safeAreaHeight = before.y;
        return false;
    }
    // The deviation must be smaller than the tolerance. With XMAX 28 and a tolerance of 0.5, a
    // width of 27.6 passes and 27.5 fails.
    return std::abs(test.number("XMAX") - area.safeAreaWidth) < test.number("TOLERANCE") &&
           std::abs(test.number("YMAX") - area.safeAreaHeight) < test.number("TOLERANCE");
}

Verdict testMotors(const Test& test) {
    if (!ensureSafeArea(test)) return {};
    engageMotors();
    bool passed = true;
    // The moves are TEST0, TEST1 and so on. The first missing number ends the list, so a gap hides
    // whatever comes after it.
    for (int n = 0; passed; ++n) {
        const std::string move = test.text("TEST" + toText(n));
        if (move.empty()) break;
        passed = testOneMove(test, move);
    }
    if (isStopped()) return {};
    disengageMotors();
    return passed;
}

Verdict testEncoderMotorPrecision(const Test& test) {
    if (!ensureSafeArea(test)) return {};
    engageMotors();
    const int iterations = numbers::toInt32(test.number("ITERATIONS"));
    bool passed = true;
    // A failed iteration does not end the loop, so the log covers the full number of rounds. After
    // a stop the false left by tour is dropped in favour of no verdict.
    for (int i = 1; i <= iterations && !isStopped(); ++i)
        passed &= tour(test, "PATH", "Iteration " + toText(i) + '/' + toText(iterations) + ',');
    return isStopped() ? Verdict() : passed;
}

Verdict runBurnInTest(const Test& test) {
    if (!ensureSafeArea(test)) return {};
    // Made after the safe area is settled, so measuring it does not use up burn-in time.
    const TimeInterval interval(test.number("DURATION"));
    engageMotors();
    Verdict passed = true;
    // The verdict has three states, and the comparison with true ends the loop both for a failure
    // and for none.
    for (bool isOver = false; passed == true && !isOver;) {
        // Looked up once per round: when time is up, tracing is skipped but the accuracy check
        // below still runs, so a burn-in that runs its full time ends with a check.
        isOver = interval.intervalDone();
        // tracePatterns also answers false after a stop, which must not be reported as unreadable
        // patterns. In that case tour visits nothing and the return after it ends the test.
        if (!isOver && !tracePatterns(test, interval) && !isStopped()) {
            test.tell("None of the burn-in's patterns can be read.");
            passed.reset();
            break;
        }
        test.record.addStatusLine("");
        passed = tour(test, "PRECISIONCHECK", "", "Accuracy Check..");
        if (isStopped()) return {};
    }
    disengageMotors();
    return passed;
}

}  // namespace production
