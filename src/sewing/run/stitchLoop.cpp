/*
 * Streams the move table to the controller and brings a stopped run to rest. prepareForSewing
 * makes the table; stitchProgLoop then has sewSection send it stitch by stitch, note in the
 * Delivery what has gone out, and tie off where a section ends. On a stop the waiting moves are
 * dropped, findCarriage works out the stitch at which the carriage stands, and pauseAtResumeIndex
 * records it and offers to resume. The table must exist before the loop runs, and resumeIndex must
 * be set before the pause.
 */
#include "sewing/run/stitchLoop.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/control/RecordFunctions.h"
#include "carriage/control/runState.h"
#include "carriage/control/SewingView.h"
#include "carriage/control/ZonePlacementCapture.h"
#include "carriage/link/controllerOrigin.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/linkState.h"
#include "carriage/link/stopRequest.h"
#include "carriage/link/usbCommands.h"
#include "carriage/link/Videdid820.h"
#include "core/program/Debug.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "machines/machineAlarms.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewParameters.h"
#include "machines/speedProfile.h"
#include "pattern/plot/plotObject.h"
#include "pattern/speedSource.h"
#include "platform/clock.h"
#include "sewing/placing/placementPicture.h"
#include "sewing/run/stitchPlaces.h"
#include "sewing/run/tieOffs.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

using namespace sewingRun;
using MachineUniqueHandler::runScript;
using usbCommands::CommandName;
using usbCommands::sendUsbCommand;

namespace {

void restMachine() {
    runScript("STITCHPROGPAUSE");
    runScript("STOPPAGEDELAY");
}

void offerToResume() {
    TsUtilities::showFrontPanel("Sew Resume.txt");
    TsUtilities::explainMachineStop();
}

}  // namespace

namespace stitchSupport {

namespace {

bool isToStop() {
    return carriageMove::isStopped() || RecordFunctions::state.sewOnRefused;
}

// The last few stitches of a pattern go out one by one, so that the carriage never waits for a page.
bool isNearTheEnd(int stitch) {
    // Of 320 stitches, 314 still goes the usual way, and 315 is the first to be sent by itself.
    return stitchCount() - stitch <= 5;
}

bool sendSmoothed(int stitch) {
    const MachinePoint start = firstPoint(stitch);
    if (!carriageMove::mayGoTo(start)) return false;
    // The smoothing steps were made for the table's own x1. Block scaling may have moved the point
    // along x, and the steps have to move with it: x1 at 1000 and a point at 1040 shift each step
    // by 40. y is not scaled, hence the 0.
    const int stretch = numbers::toInt32(start.x) - state.moveTable[stitch].x1;
    const std::string& steps = state.moveTable.smoothingCommands[stitch - 1];
    const CommandName command = isNearTheEnd(stitch) ? CommandName("Smooth Abs Im") : "Smooth Abs";
    text::forEachPiece(stretch == 0 ? steps : shiftedSmoothing(steps, stretch, 0), ",",
                       [&](std::string_view step) {
                           // Asked before every step, as a stop may come in between. The answer is
                           // still true; sewSection notices the stop itself.
                           if (!carriageMove::isStopped()) sendUsbCommand(command, step);
                       });
    return true;
}

bool sendStitch(int stitch, bool isTiedOff) {
    // A stitch that is tied off goes out as a plain move even with smoothing on.
    if (!isTiedOff && state.moveTable.smoothingActive) return sendSmoothed(stitch);
    const CommandName command = isTiedOff || isNearTheEnd(stitch) ? CommandName("Move Abs Im") : "Move Abs";
    return sendAtOwnSpeed(command, firstPoint(stitch), stitch);
}

void dwellPause(int machineSpeed) {
    const int dwell = speedSource::state.profile.dwell;
    // Compared without its sign, so that a marked speed matches whether it is stored as negative
    // or positive.
    if (usbLink::isSimulation() || dwell == 0 || std::abs(machineSpeed) != -dwellMark || isToStop()) return;
    sendUsbCommand("SEND");
    motors::settle(dwell);
}

void noteSewn(int x, int y) {
    ZonePlacementCapture::updateExtents(static_cast<float>(x), static_cast<float>(y));
}

// The controller works off what was delivered, at the pace of the stitches. Until the carriage is there, or
// stays elsewhere for as long as the slowest stitch takes.
std::optional<MachinePoint> waitForCarriage(MachinePoint target) {
    constexpr int slowestStitch = 500, look = 50;
    // A hundredth of an inch, in ticks; the ticks may carry a sign.
    const double close = std::fabs(rvCalibrate::state.motorTicksPerInchX) / 100;
    auto place = rvControlPanelProcs::askMotorPosition();
    for (qint64 since = platform::now();
         place && distance(*place, target) > close && platform::now() - since < slowestStitch;) {
        motors::settle(look);
        const auto now = rvControlPanelProcs::askMotorPosition();
        // Every change of place starts the time anew, so a long way is not cut short while the
        // carriage moves. A position that is not answered ends the wait with an empty result.
        if (now != place) since = platform::now();
        place = now;
    }
    return place;
}

// Where the path crosses or retraces itself, several stitches are equally near. The one that was delivered
// last, or the next one from there, is that at which the carriage stands.
int findCarriage(const Delivery& delivery) {
    constexpr int mostWaiting = 20;  // moves that a controller may have dropped, as for an alarm
    const int delivered = delivery.delivered();
    if (usbLink::isSimulation()) return delivered;
    const auto place = waitForCarriage(firstPoint(delivered));
    // Without a usable position the last stitch delivered is the best answer there is.
    if (!place || !controllerOrigin::isAtSafeArea()) return delivered;
    // Two searches, both beginning at the delivered stitch, since nearestStitch keeps the first of
    // several equals. With 200 delivered, 212 sent and the first at 1, one looks from 200 up to
    // 212, the other from 200 down to 180. If both are equally near, the one ahead wins.
    const int ahead = nearestStitch(*place, delivered, delivery.sent());
    const int behind = nearestStitch(*place, delivered, std::max(delivery.first(), delivered - mostWaiting));
    return distance(*place, firstPoint(behind)) < distance(*place, firstPoint(ahead)) ? behind : ahead;
}

void beginStop() {
    carriageMove::requestStop();
    usbCommands::dropWaitingMoves();
    // The stop request has taken over by now. Left set, the refusal would end the resumed loop at
    // once.
    RecordFunctions::state.sewOnRefused = false;
    state.stopInProgress = true;
    state.runState = RunState::stopped;
}

int stopAt(int stitch) {
    state.resumeIndex = stitch;
    pauseAtResumeIndex();
    return loopStopped;
}

int stopUnderWay(const Delivery& delivery) {
    // Before the carriage is looked for, as moves still waiting could carry it on meanwhile.
    // pauseAtResumeIndex calls beginStop again, so it has to bear being repeated.
    beginStop();
    return stopAt(findCarriage(delivery));
}

int sewSection(int start, Delivery delivery) {
    const int count = stitchCount();
    for (int stitch = start; stitch <= count; ++stitch) {
        MoveRecord& move = state.moveTable[stitch];
        const bool isTiedOff = endsSection(stitch) || stitch == count;
        // A stitch that is not sent is not noted in the delivery either.
        if (isToStop() || !sendStitch(stitch, isTiedOff)) return stopUnderWay(delivery);
        delivery.noteSent(stitch);
        if (isTiedOff) {
            // Asked again, because a stop that came while the move was sent must not lead into the
            // tie-off.
            if (isToStop()) return stopUnderWay(delivery);
            sendUsbCommand("SEND");
            // Only machineSpeed is rewritten. carriageSpeed keeps its minus sign, by which
            // endsSection knows the stitch.
            move.machineSpeed = std::abs(move.carriageSpeed);
            if (!tieOff(stitch, TieOff::end)) return stopAt(stitch);
        }
        dwellPause(move.machineSpeed);
        noteSewn(move.x1, move.y1);
        showStitchProgress(stitch);
        // Before the section test, so that the end of the pattern answers loopFinished and not its
        // stitch number.
        if (stitch == count) break;
        if (endsSection(stitch)) return stitch;
        lookAround(stitch);
    }
    state.resumeIndex = count;
    // The loop noted first points only; the pattern's very last point is added here.
    noteSewn(state.moveTable[count].x2, state.moveTable[count].y2);
    return loopFinished;
}

}  // namespace

void prepareForSewing() {
    SewingProcess::loadSpeedProfile(SewParameters::shared().speedSelect);
    sendWaitMode();
    hideFillPicture();
    plotObject::shared().exportForSew(state.moveTable, rvCalibrate::state.motorTicksPerInchX,
                                      rvCalibrate::state.motorTicksPerInchY);
    // These belong to the run of the former table and must not carry over into the new one.
    state.isLastStitchOwed = false;
    state.nudgedX = state.nudgedY = 0;
    state.pendingNudgeX = state.pendingNudgeY = 0;
    state.totalLength = 0;
    for (const MoveRecord& move : state.moveTable.moves)
        state.totalLength += move.length / 1000.0;
}

void hideFillPicture() {
    sewingView::shown().hideFillPicture();
}

int stitchProgLoop(int start, Delivery delivery) {
    if (stitchCount() == 0) return loopFinished;
    Debug::debugPrintHidden("## Sewing Pattern ##");
    // The pattern's last stitch loses its minus sign, so that endsSection does not take it for a
    // jump to a further section. back() needs the check for an empty table above.
    int& lastSpeed = state.moveTable.moves.back().carriageSpeed;
    lastSpeed = std::abs(lastSpeed);
    const int result = sewSection(std::clamp(start, 1, stitchCount()), delivery);
    Debug::endHidden();
    return result;
}

void pauseAtResumeIndex() {
    beginStop();
    state.startIndex = state.resumeIndex;
    state.stoppedIndex = state.resumeIndex;
    state.lockedOn = true;
    // A stop on the last stitch leaves it to be sewn, and resumeSewing must then sew it instead of
    // only finishing.
    state.isLastStitchOwed = state.resumeIndex == stitchCount();
    plotSewnPath(state.resumeIndex, 1);
    showStitchStats(state.resumeIndex - 1);
    restMachine();
    motors::settle(500);
    if (runScript("SUPPRESSSEWOFF") != "TRUE") usbCommands::sewOff();
    state.stopInProgress = false;
    // Only now: the waits above let touches in, and Resume must find the run at rest.
    offerToResume();
}

void initStitchStats(int sewn) {
    // Also keeps the division below from a count of 0. 80 sewn of 320 show as 0.25.
    if (stitchCount() == 0) return clearStitchStats();
    showStitchStats(sewn);
    sewingView::shown().setProgress("SHOW", static_cast<double>(sewn) / stitchCount());
}

void showStitchStats(int sewn) {
    sewingView::shown().showStitchStats({stitchCount(), sewn, numbers::toInt32(state.totalLength)});
}

void showStitchProgress(int stitch) {
    showStitchStats(stitch);
    sewingView::shown().setProgress("Sewing Progress:", static_cast<double>(stitch) / stitchCount());
    plotObject::shared().plotSingleStitch(stitch);
    motors::showSimulatedPosition(secondPoint(stitch));
}

}  // namespace stitchSupport

void TsUtilities::pauseStitchProgram() {
    restMachine();
    offerToResume();
}

void TsUtilities::explainMachineStop() {
    const auto& machine = Videdid820::state;
    MachineUniqueHandler::showMachineInterrupt(
        stopRequest::state.machineStopRequested,
        {machine.ThreadBreak, machine.Bobbin, machine.Runstate, machine.Failed});
    // The code is reset to 0 as it is read, so that one alarm is not reported again at the next
    // stop.
    MachineUniqueHandler::showSensingAlarm(std::exchange(ControllerReply::state.sensingCode, 0));
}
