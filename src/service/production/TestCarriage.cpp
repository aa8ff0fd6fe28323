/*
 * Moves the carriage in inches within the safe area and measures where it came to stand. Places in
 * percent and relative distances both end in moveTo, which splits the way into short moves with
 * rising and falling speed. These, like the stitches of a traced pattern, go through sendMove,
 * which also draws them; lastTarget carries the end of one line to the start of the next.
 * finishMove has to close each batch, and a pending stop ends the sending.
 */
#include "service/production/TestCarriage.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/carriagePlace.h"
#include "carriage/control/motors.h"
#include "carriage/control/safeArea.h"
#include "carriage/link/controllerOrigin.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "core/text/textHelpers.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"
#include "machines/speedProfile.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/moveTable.h"
#include "pattern/plot/plotObject.h"
#include "platform/clock.h"

#include <QScopedValueRollback>

namespace production {

namespace {

using carriageMove::isStopped;
using stitchSupport::speedCode;
using usbCommands::sendUsbCommand;

MyPoint safeAreaSize() {
    return {sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight};
}

MyPoint rounded(MyPoint place) {
    return {numbers::roundTo(place.x, 3), numbers::roundTo(place.y, 3)};
}

// In an area of 120 by 20 inches, 50 and 50 percent give the place 60, 10.
MyPoint placeAt(MyPoint percent) {
    return percent.scaled(safeAreaSize().x / 100, safeAreaSize().y / 100);
}

// After a stop the waiting moves are dropped, since sending "SEND" would let them go ahead.
void finishMove() {
    isStopped() ? usbCommands::dropWaitingMoves() : sendUsbCommand("SEND");
}

/// With a plot object of its own: the quilter's job is none of its business.
MoveTable makeMoveTable(const std::string& path, std::vector<PlotLine>& stitches) {
    OlvendPattern pattern;
    pattern.readKPFfile(path, true);
    const auto [height, width] = pattern.getNormalDims();
    // Only a pattern without any extent is refused. A straight line has one side of 0, which is
    // kept out of the division below, and is scaled by its other side.
    if (height <= 0 && width <= 0) return {};
    const MyPoint area = safeAreaSize();
    // The tighter side decides: a pattern 10 wide and 4 high in an area of 100 by 20 allows 10 and
    // 5, so the factor is 0.9 * 5 = 4.5 and it becomes 45 by 18.
    const float factor =
        0.9F * std::min(width > 0 ? area.x / width : noMinimum, height > 0 ? area.y / height : noMinimum);

    // Must stand before the stitch length is changed: it puts the sewing values back on return.
    const QScopedValueRollback values(sewingValues::state);
    sewingValues::state.setStitchesPerInch(6);
    SewingProcess::loadSpeedProfile("Med");
    const auto plot = std::make_unique<plotObject>();
    plot->loadArea(0, 0, area.x, area.y);
    plot->aryA.lines = pattern.getScaledPattern(factor, area.x / 2, area.y / 2);
    plot->aryA.analyzeSections();
    plot->stitcheTate("a", false, true);
    MoveTable table;
    plot->exportForSew(table, rvCalibrate::state.motorTicksPerInchX, rvCalibrate::state.motorTicksPerInchY);
    // Taken last, because moving the lines out leaves the plot without them.
    stitches = std::move(plot->stitchAry.lines);
    return table;
}

}  // namespace

bool TestCarriage::hasSafeArea() {
    // A size alone is not enough: places count from the safe area's corner, so the controller's
    // origin must be there too.
    return safeAreaSize().x != 0 && safeAreaSize().y != 0 && controllerOrigin::isAtSafeArea();
}

bool TestCarriage::getSafeAreaReadings() {
    rvControlPanelProcs::disengageMotors();
    record.addStatusLine("Get the safe area encoder readings");
    TsUtilities::startSafeAreaSetup();
    carriageMove::clearStop();  // the sewing screen stops whatever runs when it closes
    // Left and top are fixed at 0 because places are counted from that corner; only the size is
    // measured.
    record.addStatusLine("Left:   0\r\nTop:    0\r\nWidth:  " + numbers::toText(safeAreaSize().x) +
                         "\r\nHeight: " + numbers::toText(safeAreaSize().y));
    TsUtilities::tsMessageBox("", "Move carriage to center of shelf area.", "OK");
    bench.setupPathPicture({});
    return hasSafeArea();
}

void TestCarriage::setSewDefaults() {
    sendUsbCommand("STITCH LENGTH", "7");
    sendUsbCommand("WAIT NEEDLE", "0");
}

// Waits for rest first, so it can be called right after a batch of moves. testGetMotorPosition
// does not wait.
std::optional<MyPoint> TestCarriage::testGetEncoderPosition() {
    motors::waitForRest();
    const auto counts = motors::readCounts();
    return counts ? std::optional(rounded(rvCalibrate::encoderToInches(counts->encoders))) : std::nullopt;
}

std::optional<MyPoint> TestCarriage::testGetMotorPosition() {
    const auto counts = motors::readCounts();
    return counts ? std::optional(rounded(rvCalibrate::toInches(counts->motors))) : std::nullopt;
}

// Climbs one level a step from 4 for at most 20 steps, and comes down one level higher than it
// went up. For 10 steps the list is 4 5 6 7 8 9 8 7 6 5; from 40 steps on the top is 24. It needs
// at least 2 steps to hold a ramp, which moveTo sees to.
std::vector<int> TestCarriage::makeSpeedList(int steps) {
    constexpr int slowest = 4;
    const int ramp = std::min(steps / 2, 20);
    std::vector<int> levels(steps, slowest + ramp - 1);
    for (int i = 0; i < ramp; ++i) {
        levels[i] = slowest + i;
        levels[steps - 1 - i] = slowest + i + 1;
    }
    return levels;
}

bool TestCarriage::sendMove(usbCommands::CommandName command, MyPoint target, char speed, char secondSpeed) {
    if (!carriageMove::sendMove(command, rvCalibrate::toMachineUnits(target), speed, secondSpeed))
        return false;
    // Draws only a move that was accepted, from the previous target to this one, and remembers the
    // new target.
    bench.drawMove(std::exchange(lastTarget, target), target);
    // Without a controller nothing moves the carriage, so its place is set here and the pause
    // gives the drawing some pace.
    if (usbLink::isSimulation()) {
        carriagePlace::state.position = target;
        platform::sleep(6);
    }
    return true;
}

void TestCarriage::moveTo(MyPoint target) {
    constexpr int stepsToTheInch = 7;
    if (isStopped()) return;
    const auto place = testGetEncoderPosition();
    // The target is checked before the first part of the way is sent.
    if (!place || !carriageMove::mayGoTo(rvCalibrate::toMachineUnits(target))) return;
    const MyPoint start = lastTarget = *place;
    // Rounds down and stops at 10,000 steps: 1.5 inches give 10.5, so 10 steps.
    const int steps = static_cast<int>(std::min(stepsToTheInch * MyMath::distancePoints(start, target), 1e4));
    // Less than 2/7 of an inch leaves no room for a ramp and goes as one single command, with a
    // pause instead of finishMove.
    if (steps <= 1) {
        if (sendMove("Move Abs Im", target, 'D', 'D')) motors::settle(500);
        return;
    }
    const std::vector<int> levels = makeSpeedList(steps);
    // Sends one move more than there are steps: fraction 0 is the start itself and fraction 1
    // exactly the target. The list has only one level per step, so the last one is used twice.
    for (int i = 0; i <= steps; ++i) {
        const char speed = speedCode(levels[std::min(i, steps - 1)]);
        const float fraction = static_cast<float>(i) / static_cast<float>(steps);
        if (!sendMove("Move Abs", MyMath::getNewSegmentByPercent(start, target, fraction), speed, speed))
            break;
    }
    // Also reached after a refused move, so that nothing stays waiting.
    finishMove();
}

void TestCarriage::moveRelative(MyPoint distance) {
    // Starts from the measured place and not from the last target; without an answer there is no
    // move.
    if (const auto start = testGetEncoderPosition()) moveTo(MyMath::addPoints(*start, distance));
}

void TestCarriage::moveToPercent(MyPoint percent) {
    moveTo(placeAt(percent));
}

bool TestCarriage::checkPositionAccuracy(MyPoint percent, double tolerance) {
    motors::settle(100);
    const MyPoint target = rounded(placeAt(percent));
    const auto place = testGetEncoderPosition();
    if (!place) return false;
    const MyPoint actual = *place;
    const MyPoint error = rounded({std::abs(actual.x - target.x), std::abs(actual.y - target.y)});
    // Compared as float on both sides: a float 0.1 is slightly larger than the double 0.1 and
    // would fail a tolerance it just meets. Each axis is judged by itself.
    const auto passes = [tolerance](float off) { return off <= static_cast<float>(tolerance); };
    const auto verdict = [&](float off) { return std::string(passes(off) ? "pass" : "FAIL"); };
    const auto row = [](const char* name, MyPoint values) {
        return std::string("\r\n ") + name + " | " + Utils::formatNumber(values.x, 8, 3) + " | " +
               Utils::formatNumber(values.y, 8, 3);
    };
    record.addStatusLine("\r\n " + Utils::formatNumber(tolerance, 6, 3) + " |     X    |     Y\r\n " +
                         std::string(28, '=') + row("Target", target) + row("Actual", actual) + "\r\n " +
                         std::string(28, '-') + row("Error ", error) + "\r\n        |     " +
                         verdict(error.x) + " |     " + verdict(error.y));
    return passes(error.x) && passes(error.y);
}

bool TestCarriage::tracePatternFile(const std::string& path, const std::function<void()>& afterEachStitch) {
    std::vector<PlotLine> stitches;
    const MoveTable table = makeMoveTable(path, stitches);
    if (table.moves.empty()) return false;
    bench.setupPathPicture(stitches);
    const auto inches = [](int x, int y) { return rvCalibrate::toInches({double(x), double(y)}); };
    for (const MoveRecord* prior = nullptr; const MoveRecord& move : table.moves) {
        // A jump is no stitch, and needs its ramp.
        if (!prior || prior->x2 != move.x1 || prior->y2 != move.y1) {
            // moveTo waits until the carriage rests, so the stitches still queued must be sent off
            // first.
            finishMove();
            moveTo(inches(move.x1, move.y1));
        }
        if (!sendMove("Move Abs", inches(move.x2, move.y2), speedCode(std::abs(move.carriageSpeed)),
                      stitchSupport::speedCode2(std::abs(move.machineSpeed))))
            break;
        // Called when the move has been accepted, which can be before the carriage makes it.
        afterEachStitch();
        prior = &move;
    }
    finishMove();
    platform::waitUntil(isStopped, 1000);
    bench.setupPathPicture({});
    // True tells only that the file held a pattern; a caller that needs to know of a stop must ask
    // for it separately.
    return true;
}

}  // namespace production
