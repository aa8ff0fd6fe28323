/*
 * Serves the front panel's tracing, locking-on and nudging by sending carriage moves over the
 * link. The button functions hand their work to press, which admits one at a time, clears old stop
 * requests and sees to it that there are stitches. Both continuous traces run through follow,
 * which takes the move and the crossing of a jump as callables and leaves in resumeIndex the
 * stitch that was reached. Nudges gather in pendingNudgeX and pendingNudgeY until applyNudges
 * shifts the move table by them, so it has to run before the carriage is compared with the table.
 */
#include "sewing/run/trace.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/control/runState.h"
#include "carriage/control/SewingView.h"
#include "carriage/link/commandPages.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewParameters.h"
#include "pattern/plot/plotObject.h"
#include "platform/clock.h"
#include "sewing/placing/placementPicture.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/run/sewingRun.h"
#include "sewing/run/stitchLoop.h"
#include "sewing/run/stitchPlaces.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

using namespace sewingRun;
using carriageMove::isStopped;
using carriageMove::Scripts;
using stitchSupport::moveToStartPosition;
using stitchSupport::plotSewnPath;
using TsUtilities::showFrontPanel;
using usbCommands::sendUsbCommand;

namespace rvControlPanelProcs {

namespace {

// Added to a stitch number, they give the next stitch on the way. plotSewnPath takes the same
// values: drawn from the start up to the stitch, or from the end down to it.
constexpr int forwards = 1, backwards = -1;

std::string alignScreen() {
    return TsUtilities::mapE2eScreenName("Align Needle.txt");
}

// Does the work of a button, from a stop request that is cleared to one that is cleared again.
template <typename Work>
void press(Work&& work) {
    // lookAround lets touches in while a trace is at work, so a second button can arrive in the
    // middle of the first. It is dropped, not queued.
    if (state.isBusy) return;
    const QScopedValueRollback busy(state.isBusy, true);
    carriageMove::clearStop();
    if (stitchCount() == 0) stitchSupport::prepareForSewing();
    // Preparing may yield no stitches either. The work relies on at least one, for instance where
    // lastSewn clamps to the range from 1 to stitchCount().
    if (stitchCount() == 0) return;
    holdResumeIndex();
    work();
    carriageMove::clearStop();
}

void lockOnto(int stitch) {
    state.startIndex = state.resumeIndex = stitch;
    state.lockedOn = true;
    plotSewnPath(stitch, forwards);
}

// A move that was cut short leaves the carriage somewhere on the way, so the lock is given up,
// while resumeIndex keeps its old value.
void moveAndLockOnto(int stitch, MachinePoint place) {
    showFrontPanel("Stop.txt");
    if (moveToStartPosition(place, Scripts::with)) {
        lockOnto(stitch);
    } else {
        state.lockedOn = false;
    }
    showFrontPanel(alignScreen());
}

// Nudges go into the table first, so that the place returned here is compared with stitches that
// already contain them. Empty when the motors give no place.
std::optional<MachinePoint> engageAndLocate() {
    applyNudges();
    MachineUniqueHandler::runScript("PREMOVEDELAY");
    return engageMotors();
}

bool insistOnLock() {
    if (!state.lockedOn) TsUtilities::tsMessageBox("", lockOnMessage(), "OK");
    return state.lockedOn;
}

// The order matters: the nearness check measures against the first point of resumeIndex, which is
// right only after the nudges are in the table.
bool getReadyToTrace() {
    if (!insistOnLock()) return false;
    applyNudges();
    if (!TsUtilities::checkNearTraceStitch(state.resumeIndex, alignScreen())) return false;
    usbCommands::sewOff();
    return true;
}

// True means that the move was handed to the link, not that the carriage has arrived. It may wait
// in a page until sendWaitingMoves.
bool moveSlowly(MachinePoint place) {
    if (!carriageMove::sendMove("Move Abs", place, 'E', 'E')) return false;
    motors::showSimulatedPosition(place);
    return true;
}

// One move cannot be stopped half way: the way to another section takes a ramp of many.
bool isFar(MachinePoint from, MachinePoint to) {
    // More than an inch in machine units. The ticks per inch can be negative for an axis that
    // counts the other way, hence the absolute value.
    return distance(from, to) > std::fabs(rvCalibrate::state.motorTicksPerInchX);
}

bool sendWaitingMoves() {
    if (!isStopped()) sendUsbCommand("SEND");
    return !isStopped();
}

// The path grows and shrinks with the way of the carriage. A large design is drawn anew so seldom that the
// carriage hardly waits for it.
class FollowedPath {
  public:
    // After a drawing that took 30 ticks of the clock the next one waits another 300, so drawing
    // takes at most about an eleventh of the time. Stitches passed meanwhile are not made up for
    // here; the callers draw the final state themselves.
    void endAt(int stitch) {
        const qint64 start = platform::now();
        if (start < nextDrawing) return;
        plotSewnPath(stitch, forwards);
        nextDrawing = platform::now() + 10 * (platform::now() - start);
    }

  private:
    qint64 nextDrawing = 0;
};

// From resumeIndex to the end of the table, which it follows. `move` sends the carriage along a stitch, and
// `leave` on to the next. False when it was stopped.
template <typename Move, typename Leave>
bool follow(int direction, Move&& move, Leave&& leave) {
    const int last = direction == forwards ? stitchCount() : 1;
    // Starts out with resumeIndex as delivered, so a stop before any move has left keeps the index
    // where it was.
    Delivery delivery(state.resumeIndex);
    FollowedPath path;
    // The first move goes to resumeIndex itself. From 3 in a table of 5, forwards, it moves for 3,
    // 4 and 5 but leaves only 3 and 4, since nothing follows the last.
    for (int stitch = state.resumeIndex; move(stitch); stitch += direction) {
        delivery.noteSent(stitch);
        path.endAt(stitch);
        lookAround(stitch);
        if (stitch == last) break;
        leave(stitch);
    }
    const bool isThrough = sendWaitingMoves();
    if (!isThrough) usbCommands::dropWaitingMoves();
    // After a stop only moves that have left the page count: with stitch 12 handed over and 9
    // delivered, the trace resumes at 9.
    state.resumeIndex = isThrough ? last : delivery.delivered();
    return isThrough;
}

void traceSlowly(int direction) {
    plotSewnPath(state.resumeIndex, forwards);
    showFrontPanel("Stop.txt");
    const auto move = [](int stitch) { return moveSlowly(firstPoint(stitch)); };
    const auto crossJump = [direction](int stitch) {
        const MachinePoint next = firstPoint(stitch + direction);
        // A ramp that was stopped ends between two sections, where the carriage stands at no
        // stitch, so its result decides about the lock.
        if (isFar(firstPoint(stitch), next)) state.lockedOn = moveToStartPosition(next, Scripts::without);
    };
    // The moves lead to first points, so forwards the last stitch itself is still to be travelled.
    // Backwards the way ends at the first point of stitch 1, which is the beginning already.
    if (follow(direction, move, crossJump) && direction == forwards && moveSlowly(secondPoint(stitchCount())))
        sendWaitingMoves();
    showFrontPanel(alignScreen());
}

int lastSewn() {
    return std::clamp(state.stoppedIndex, 1, stitchCount());
}

/// Where the pattern runs over itself, what is still to be sewn lies as near as what is sewn.
int stitchAt(MachinePoint needle) {
    // A tenth of an inch. A sewn stitch within that reach wins even when an unsewn one lies
    // nearer; with the nearest sewn one farther off, the whole table is searched.
    const double close = std::fabs(rvCalibrate::state.motorTicksPerInchX) / 10;
    if (hasSewn()) {
        const int sewn = nearestStitch(needle, 1, lastSewn());
        if (distance(needle, firstPoint(sewn)) <= close) return sewn;
    }
    return nearestStitch(needle, 1, stitchCount());
}

void offerOtherEnd(const std::string& question, int stitch) {
    if (TsUtilities::tsMessageBox("", question, "Yes,No") != "Yes") return;
    showFrontPanel("Stop.txt");
    state.resumeIndex = stitch;
    moveToStartPosition(firstPoint(stitch), Scripts::without);
    showFrontPanel(alignScreen());
}

void stepTo(int stitch) {
    const MachinePoint place = firstPoint(stitch);
    // Once set, it stays set: stepping back from the last stitch does not clear it.
    state.isLastStitchOwed |= stitch == stitchCount();
    if (isFar(firstPoint(state.resumeIndex), place)) return moveAndLockOnto(stitch, place);
    // The index follows only when the move has been sent without a stop; otherwise it still names
    // the stitch before the step.
    if (moveSlowly(place) && sendWaitingMoves()) state.resumeIndex = stitch;
}

void stepForward() {
    const int next = state.resumeIndex + 1;
    if (next > stitchCount()) {
        offerOtherEnd("You have reached the end of the pattern.\r\nDo you wish to move to the beginning?", 1);
    } else {
        stepTo(next);
    }
}

void stepBackward() {
    const int next = state.resumeIndex - 1;
    if (next < 1) {
        offerOtherEnd("You have reached the beginning of the pattern.\r\nDo you wish to move to the end?",
                      stitchCount());
    } else {
        stepTo(next);
    }
}

void trace(int direction, Trace how) {
    if (!getReadyToTrace()) return;
    if (how == Trace::continuous) {
        traceSlowly(direction);
    } else {
        direction == forwards ? stepForward() : stepBackward();
    }
    plotSewnPath(state.resumeIndex, state.resumeIndex == 1 ? 0 : forwards);
    // The carriage stands at the beginning of resumeIndex, so one stitch fewer lies behind it:
    // none at stitch 1.
    stitchSupport::showStitchStats(state.resumeIndex - 1);
}

void traceAtOwnSpeeds(int direction) {
    // Backwards each stitch is entered at its second point and left at its first. The moves lead
    // to the exits only, so the carriage must be brought to the entry beforehand.
    const auto entryOf = direction == forwards ? firstPoint : secondPoint;
    const auto exitOf = direction == forwards ? secondPoint : firstPoint;
    state.runState = RunState::traced;
    showFrontPanel("Stop.txt");
    usbCommands::sewOff();
    if (!moveToStartPosition(entryOf(state.resumeIndex), Scripts::without, "Placement")) return;
    plotSewnPath(state.resumeIndex, forwards);
    const auto move = [&](int stitch) {
        if (!sendAtOwnSpeed("Move Abs", exitOf(stitch), stitch)) return false;
        motors::showSimulatedPosition(exitOf(stitch));
        return true;
    };
    const auto crossJump = [&](int stitch) {
        const int next = stitch + direction;
        // The jump belongs to the lower of the two numbers: between 7 and 8 it is stitch 7 that is
        // asked, whichever way the trace goes.
        if (endsSection(std::min(stitch, next))) moveToStartPosition(entryOf(next), Scripts::without);
    };
    if (!follow(direction, move, crossJump)) {
        plotSewnPath(state.resumeIndex, forwards);
        return showFrontPanel("Trace Resume.txt");
    }
    sewingStartPosition();
    disengageMotors();
    showFrontPanel("Placement");
}

MachinePoint nudgeStep(Nudge direction) {
    constexpr double step = 50;
    // The step takes the sign of the axis, so that a direction stays the same for a drive that
    // counts the other way. With negative ticks per inch in y, y is -50 and up becomes +50.
    const double x = std::copysign(step, rvCalibrate::state.motorTicksPerInchX);
    const double y = std::copysign(step, rvCalibrate::state.motorTicksPerInchY);
    if (direction == Nudge::left || direction == Nudge::right) return {direction == Nudge::left ? -x : x, 0};
    return {0, direction == Nudge::up ? -y : y};
}

void nudge(MachinePoint step) {
    const auto here = engageMotors();
    usbCommands::sewOff();
    if (!here || isStopped()) return;
    const MachinePoint there{here->x + step.x, here->y + step.y};
    if (!carriageMove::mayGoTo(there)) return;
    sendUsbCommand("Move Rel", step.xText(), step.yText(), "E", "E");
    sendUsbCommand("SEND");
    // A nudge whose page did not leave has not moved the carriage and must not be counted, or the
    // pattern would be shifted without it. A simulation sends no page, so there it counts
    // regardless.
    if (!usbLink::isSimulation() && !commandPages::state.pageSent) return;
    motors::showSimulatedPosition(there);
    state.pendingNudgeX += numbers::toInt32(step.x);
    state.pendingNudgeY += numbers::toInt32(step.y);
}

void shiftMoves(int dx, int dy) {
    if (dx == 0 && dy == 0) return;
    for (MoveRecord& move : state.moveTable.moves) {
        move.x1 += dx;
        move.y1 += dy;
        move.x2 += dx;
        move.y2 += dy;
    }
    // Smoothed stitches carry places of their own as text and would stay behind if only the
    // records were shifted.
    for (std::string& steps : state.moveTable.smoothingCommands)
        steps = shiftedSmoothing(steps, dx, dy);
    // The running total lets renewSpeeds shift a newly made table by the same amount.
    state.nudgedX += dx;
    state.nudgedY += dy;
}

}  // namespace

void findClosestPoint() {
    press([] {
        const auto here = engageAndLocate();
        if (!here) return;
        const int stitch = stitchAt(*here);
        const MachinePoint start = firstPoint(stitch), end = secondPoint(stitch);
        // The lock names the stitch even when the carriage goes to its end.
        moveAndLockOnto(stitch, distance(*here, start) < distance(*here, end) ? start : end);
    });
}

void moveToLastStitch() {
    press([] {
        const auto here = engageAndLocate();
        if (!here) return;
        MachineUniqueHandler::runScript("PREMOVEDELAY");
        const int last = hasSewn() ? lastSewn() : state.resumeIndex;
        const MachinePoint target = firstPoint(last), patternEnd = secondPoint(stitchCount());
        const bool isAtStart = last == 1 && !hasSewn();
        if (isAtStart && distance(*here, patternEnd) < distance(*here, target))
            return moveAndLockOnto(stitchCount(), patternEnd);
        moveAndLockOnto(last, target);
    });
}

std::string lockOnMessage() {
    return "We need to first make sure you are locked onto the\r\n"
           "pattern. Click on 'Closest Stitch' or 'Last Stitch'\r\n"
           "before proceeding.";
}

void traceForward(Trace how) {
    press([how] { trace(forwards, how); });
}

void traceBackward(Trace how) {
    press([how] { trace(backwards, how); });
}

void traceProgLoop() {
    // Asks for no lock, since traceAtOwnSpeeds first takes the carriage to the stitch.
    press([] { traceAtOwnSpeeds(forwards); });
}

void traceProgLoopBackward() {
    press([] { traceAtOwnSpeeds(backwards); });
}

void jogCarriage(Nudge direction) {
    press([direction] {
        if (insistOnLock()) nudge(nudgeStep(direction));
    });
}

// Reading the sums also empties them, so a second call shifts nothing.
void applyNudges() {
    // Where the carriage stands does not tell: it may have been released since, and pushed.
    shiftMoves(std::exchange(state.pendingNudgeX, 0), std::exchange(state.pendingNudgeY, 0));
}

void renewSpeeds() {
    // Pending nudges must be in the totals before these are read, or the new table would lack
    // them. The totals and the owed last stitch are saved across the preparation, which makes the
    // table anew.
    applyNudges();
    const int dx = state.nudgedX, dy = state.nudgedY;
    const bool isLastStitchOwed = state.isLastStitchOwed;
    stitchSupport::prepareForSewing();
    shiftMoves(dx, dy);
    state.isLastStitchOwed = isLastStitchOwed;
}

void plotToIndex(int index, int mode) {
    // Tested before the absolute value is taken, which would send -2 on to the single stitch.
    if (mode == -2) return plotSewnPath(index, backwards);
    if (std::abs(mode) <= 1) return plotSewnPath(index, std::abs(mode));
    plotObject::shared().plotSingleStitch(index);
}

void prepareTracePicture() {
    rvQuiltTransformations::updatePlacement(true);
    sewingView::shown().copyToTracePicture();
}

}  // namespace rvControlPanelProcs

bool TsUtilities::checkNearTraceStitch(int index, std::string_view screen) {
    if (stitchCount() == 0) return false;
    const MachinePoint start = firstPoint(std::clamp(index, 1, stitchCount()));
    // With 10 stitches and 1000 ticks per inch the reach is 5 / 10 * 1000 = 500 ticks, half an
    // inch.
    const double reach =
        std::fabs(5.0 / SewParameters::shared().stitchesPerInch() * rvCalibrate::state.motorTicksPerInchX);
    const auto isNear = [&] {
        const auto here = rvControlPanelProcs::askMotorPosition();
        if (!here) motors::stopForSilence();
        return here && distance(*here, start) <= reach;
    };
    rvControlPanelProcs::engageMotors();
    const bool isThere = isNear();
    if (!carriageMove::ensureOrigin()) return false;
    if (isThere) return !isStopped();
    showFrontPanel("Stop.txt");
    const bool hasMoved = moveToStartPosition(start, Scripts::with);
    showFrontPanel(screen);
    // Measured again, because a finished move alone does not prove that the carriage is there.
    return hasMoved && isNear();
}
