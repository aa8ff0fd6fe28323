/*
 * Runs the carriage tests: a short move with counts read before and after, a sewn rectangle,
 * repeated courses over the safe area and a move of a given length. Moves are cut into steps whose
 * speed level rises and falls, and go out through sendMove, which sends nothing after a stop.
 * finishMove closes such a series and reports whether it ran unstopped, so the callers can end
 * early. Tests that set an origin of their own do so after engaging the motors and before their
 * first move.
 */
#include "service/machine/rvSelfTest.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/control/RecordFunctions.h"
#include "carriage/control/safeArea.h"
#include "carriage/link/usbCommands.h"
#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "machines/MachineUniqueHandler.h"
#include "platform/clock.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <vector>

using carriageMove::isStopped;
using rvControlPanelProcs::disengageMotors;
using rvControlPanelProcs::engageMotors;
using usbCommands::sendUsbCommand;

namespace rvSelfTest {

namespace {

constexpr int slowLevel = 5;

// The target is sent in whole machine units, and the same speed code fills both speed places of
// the command.
bool sendMove(usbCommands::CommandName command, MachinePoint target, double level) {
    if (isStopped()) return false;
    const std::string speed(1, stitchSupport::speedCode(numbers::toInt32(level)));
    sendUsbCommand(command, numbers::toText(numbers::toInt32(target.x)),
                   numbers::toText(numbers::toInt32(target.y)), speed, speed);
    return true;
}

bool finishMove() {
    // After a stop the moves still waiting are dropped before SEND goes out. The stop is checked
    // again at the end, as it may come during the short sleep.
    if (isStopped()) usbCommands::dropWaitingMoves();
    sendUsbCommand("SEND");
    platform::sleep(1);
    return !isStopped();
}

MachinePoint along(MachinePoint from, MachinePoint to, double fraction) {
    return {from.x + (to.x - from.x) * fraction, from.y + (to.y - from.y) * fraction};
}

// Takes the corners in pairs; fewer than two corners count as done.
bool follow(std::span<const MachinePoint> corners) {
    for (std::size_t i = 1; i < corners.size(); ++i)
        if (!rampedLineMove(corners[i - 1], corners[i])) return false;
    return true;
}

/// The safe area has lost its corner then: the home screen offers to set it again.
void setOrigin() {
    sendUsbCommand("SET ORIGIN");
    safeArea::state.queryPending = true;
}

// True if the whole time has passed, false as soon as a stop cuts it short.
bool waitUnlessStopped(int milliseconds) {
    return !platform::waitUntil(isStopped, milliseconds);
}

// Each course ends on the corner where it began, so cycles can follow one another without a move
// between them. The Y and X courses keep the carriage's other coordinate.
std::vector<MachinePoint> cornersOf(Course course, MachinePoint carriage) {
    const auto& area = sewingValues::state;
    const auto [w, h] = rvCalibrate::toMachineUnits({area.safeAreaWidth, area.safeAreaHeight});
    switch (course) {
        case Course::y:
            return {{carriage.x, 0}, {carriage.x, h}, {carriage.x, 0}};
        case Course::x:
            return {{0, carriage.y}, {w, carriage.y}, {0, carriage.y}};
        case Course::perimeter:
            return {{0, 0}, {w, 0}, {w, h}, {0, h}, {0, 0}};
        case Course::crissCross:
            break;
    }
    return {{0, 0}, {w, h}, {w, 0}, {0, h}, {0, 0}, {w, 0}, {0, h}, {w, h}, {0, 0}};
}

}  // namespace

bool rampedLineMove(MachinePoint from, MachinePoint to) {
    // The way in steps of 100 units. Under 12 steps there is no ramp, just one slow move.
    const double steps = std::hypot(to.x - from.x, to.y - from.y) / 100;
    if (steps == 0) return !isStopped();
    if (steps < 12) {
        sendMove("Move Abs", to, slowLevel);
        return finishMove();
    }
    // The result of sendMove can be ignored here: after a stop the rest send nothing, and
    // finishMove reports it.
    const auto stepTo = [&](double step, int level) {
        sendMove("Move Abs", along(from, to, step / steps), level);
    };
    // For 2300 units there are 23 steps and the cruise ends at step 16. Steps 0 to 8 climb from
    // level 4 to 20, one long move reaches step 16 at level 22, and steps 17 to 23 fall from 22 to
    // 10.
    const double endOfCruise = steps - 7;
    int level = 4;
    for (int step = 0; step <= 8 && step <= endOfCruise; ++step, level += 2)
        stepTo(step, level);
    stepTo(endOfCruise, level);
    for (int stepsLeft = 6; stepsLeft >= 0; --stepsLeft, level -= 2)
        stepTo(steps - stepsLeft, level);
    return finishMove();
}

std::optional<motors::Counts> motorTest() {
    std::optional<motors::Counts> counted;
    engageMotors();
    setOrigin();
    const auto before = motors::readCounts();
    // The chain breaks at the first stop, and the result then stays empty; the motors are released
    // on either path. The result is the difference of two readings, so it does not matter what the
    // counters held before.
    if (before && waitUnlessStopped(250) && sendMove("Move Rel", {2300, 2300}, slowLevel) && finishMove() &&
        waitUnlessStopped(6000)) {
        if (const auto after = motors::readCounts())
            counted = {{after->motors.x - before->motors.x, after->motors.y - before->motors.y},
                       {after->encoders.x - before->encoders.x, after->encoders.y - before->encoders.y}};
    }
    disengageMotors();
    return counted;
}

void sewTestRectangle() {
    // Only engaged motors count from where the carriage was pushed to.
    const auto start = engageMotors();
    if (start) {
        RecordFunctions::sewOn();
        const auto [x, y] = *start;
        // A closed rectangle from where the carriage stands; by the 2286 counts per inch of
        // runGoMove, about 1 inch by 0.1.
        const MachinePoint corners[] = {{x, y}, {x + 2300, y}, {x + 2300, y + 230}, {x, y + 230}, {x, y}};
        // Reads the refusal and clears it in one go, so that it does not linger for later sewing.
        // When refused, the carriage stays where it is.
        if (!std::exchange(RecordFunctions::state.sewOnRefused, false)) follow(corners);
        usbCommands::sewOff();
        motors::settle(500);
    }
    disengageMotors();
    if (start) MachineUniqueHandler::runScript("CUTTHREAD");
}

void runCycles(Course course, int count, const std::function<void(int cycle)>& onCycle) {
    if (!rvCalibrate::ensureCalibrated()) return;
    sendUsbCommand("Stitch Length", "7");
    engageMotors();
    if (!carriageMove::ensureOrigin()) return;
    const auto counts = motors::readCounts();
    if (!counts) return disengageMotors();
    const MachinePoint carriage = rvCalibrate::encoderToMachineUnits(counts->encoders);
    sendUsbCommand("Stitch Length", "7");
    const std::vector<MachinePoint> corners = cornersOf(course, carriage);
    bool goesOn = rampedLineMove(carriage, corners.front());
    // A count of 0 goes on until a stop. The way to the first corner is made before and does not
    // count as a cycle.
    for (int cycle = 1; goesOn && (count == 0 || cycle <= count); ++cycle) {
        onCycle(cycle);
        goesOn = follow(corners) && waitUnlessStopped(10);
    }
    disengageMotors();
}

void runGoMove(MyPoint inches, double stitchesPerInch) {
    if (stitchesPerInch <= 0) return;
    constexpr double countsPerInch = 2286;  // whatever the calibration says: it may be what is wrong
    constexpr double ramp = 48;             // stitches, each a level faster than the one before
    const MachinePoint end{countsPerInch * inches.x, countsPerInch * inches.y};
    // 5 inches at 10 stitches per inch make 50. The ramp is then cut to 25 stitches: levels 5 to
    // 29 up, no cruise, and 29 to 5 down. With 200 stitches the ramps take 48 each and 104 run at
    // level 52 between them.
    const double stitches = std::hypot(double{inches.x}, double{inches.y}) * stitchesPerInch;
    engageMotors();
    setOrigin();
    // A length of 0 sets the origin but moves nothing, and the division by stitches is never
    // reached.
    if (stitches > 0) {
        int made = 0;
        const auto stitch = [&](double level) {
            sendMove("MOVE ABS", along({}, end, ++made / stitches), level);
        };
        const double top = std::min(stitches / 2, ramp);
        for (int i = 1; i <= top; ++i)
            stitch(i + 4);
        for (int i = 1; i <= stitches - 2 * ramp; ++i)
            stitch(ramp + 4);
        double down = top;
        for (; down >= 1; --down)
            stitch(down + 4);
        // The counted stitches may fall short of a fractional total: of 5, only 4 are made above.
        // This move covers what is left, at the level where the ramp ended.
        sendMove("MOVE ABS", end, down + 5);
        finishMove();
    }
    disengageMotors();
}

}  // namespace rvSelfTest
