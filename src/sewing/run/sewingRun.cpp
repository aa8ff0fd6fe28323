/*
 * Drives a sewing run from the start to the finished screen. beginSection ties the thread on,
 * sewPatternSub has stitchProgLoop stream the section, and sectionEnd either pauses or crosses the
 * jump and begins the next one. They pass the stitch along in the shared state: startIndex is
 * where sewing begins, resumeIndex where it goes on after a stop. The calls that sew or move hold
 * isBusy while they work, since their waits let touches in and a second run must not start inside
 * the first.
 */
#include "sewing/run/sewingRun.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/control/RecordFunctions.h"
#include "carriage/control/runState.h"
#include "carriage/control/SewingView.h"
#include "carriage/link/usbCommands.h"
#include "core/program/Debug.h"
#include "core/program/settingsAction.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewingMachine.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "sewing/longarm/vlSlices.h"
#include "sewing/placing/endPointFlow.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/placing/SewnJob.h"
#include "sewing/run/stitchLoop.h"
#include "sewing/run/stitchPlaces.h"
#include "sewing/run/tieOffs.h"
#include "sewing/run/trace.h"
#include "sewing/zones/ZoneStatusManager.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <cmath>
#include <utility>

using namespace rvControlPanelProcs;
using namespace sewingRun;
using namespace stitchSupport;
using carriageMove::isStopped;
using MachineUniqueHandler::runScript;
using TsUtilities::showFrontPanel;
using usbCommands::sendUsbCommand;

namespace {

// Without any, the Stop that the button has brought up must go again.
bool hasStitches() {
    if (stitchCount() == 0) showFrontPanel("Placement");
    return stitchCount() > 0;
}

void raiseNeedleAfterSewing() {
    if (SewingMachine::needleSensingOnOff()) runScript("NEEDLEUPPOSTSEW");
}

void finishSewing() {
    runScript("FINISHSEWINGPREP");
    usbCommands::sewOff();
    autoCutThread();
    sewingFinished();
    // sewingFinished has just put resumeIndex on the last stitch, so startIndex has to follow
    // after it, not before.
    state.startIndex = state.resumeIndex;
}

// "Stop Tie Offs" gives the start up and releases the carriage. Any other stop pauses the run, which then
// resumes with the tie-off. What is sewn before it stays so.
void tieOffWasStopped(std::string_view screenWhenGivenUp) {
    sewingView::shown().setProgress("HIDE", 0);
    // Without this flag the next resumeSewing ties off again, which it must, as this tie-off was
    // not completed.
    state.stoppedByStopCommand = false;
    // Read and cleared in one step, so that the request cannot give up a later start as well.
    if (!std::exchange(state.tieOffStopRequested, false)) return pauseAtResumeIndex();
    state.stoppedIndex = state.resumeIndex;
    disengageMotors();
    carriageMove::clearStop();
    showFrontPanel(screenWhenGivenUp);
}

// A carriage may stand a few stitches off, after a lost link for one. That way must not be sewn.
bool returnTo(int stitch) {
    const auto here = askMotorPosition();
    if (!here) motors::stopForSilence();
    if (!here) return false;
    const MachinePoint start = firstPoint(stitch), end = secondPoint(stitch);
    // How much longer the way becomes by passing through the carriage's place: nothing on the
    // stitch itself, more the farther off it stands. With 1000 ticks an inch the limit is 50. For
    // a stitch from (0,0) to (100,0), a carriage at (50,10) gives about 2 and stays; one at
    // (200,0) gives 200 and is moved to the start.
    const double detour = distance(start, *here) + distance(*here, end) - distance(start, end);
    if (detour < 0.05 * std::fabs(rvCalibrate::state.motorTicksPerInchX)) return true;
    usbCommands::state.sewingOn = true;  // the last Sew Off may not have reached it
    usbCommands::sewOff();
    return moveToStartPosition(start, carriageMove::Scripts::with);
}

bool beginSection() {
    // Nudging an end point makes the table anew.
    if (!hasStitches()) return false;
    // Needs the check above: with an empty table the upper bound would lie below the lower one,
    // which std::clamp does not allow.
    state.startIndex = std::clamp(state.startIndex, 1, stitchCount());
    state.resumeIndex = state.startIndex;
    state.stoppedByStopCommand = false;
    showFrontPanel("Stop.txt");
    // The start stitch itself is not sewn yet: a section that begins at 41 opens with 40 sewn.
    initStitchStats(state.startIndex - 1);
    runScript("SEWPATTERNPREP");
    // The origin is asked for only after a completed tie-off. If either fails, the start counts as
    // stopped and nothing is streamed.
    if (!tieOff(state.startIndex, TieOff::start) || !carriageMove::confirmOrigin()) {
        // From the placement, the sections before this one would be sewn again.
        tieOffWasStopped(state.resumeIndex == 1 ? "Placement" : "Sew Resume.txt");
        return false;
    }
    state.runState = RunState::ready;
    runScript("STITCHPROGLOOPPREP");
    return true;
}

bool pauseBetweenSections() {
    showFrontPanel("Sew Pause End Section.txt");
    TsUtilities::explainMachineStop();
    carriageMove::clearStop();
    // Callers pass this on as their own answer that no new section has begun. startIndex still
    // names the last stitch sewn, from which sewNextSection goes on.
    return false;
}

bool enterNextSection() {
    showFrontPanel("Stop.txt");
    return moveToNextSection() ? beginSection() : pauseBetweenSections();
}

/// True when the next section has begun.
bool sectionEnd() {
    usbCommands::sewOff();
    sendUsbCommand("SEND");
    runScript("TRIMPAUSEPREP");
    state.runState = RunState::betweenSections;
    // A request left over from this section would make tieOffWasStopped give up the start of the
    // next one.
    state.tieOffStopRequested = false;
    if (SewParameters::shared().autoCut == 1) autoCutThread();
    if (SewParameters::shared().TrimPause == 1) return pauseBetweenSections();
    return enterNextSection();
}

// A controller that was without power meanwhile has taken the moves, but the carriage has not followed.
bool hasFollowed(int lastStitch) {
    // The origin is compared only once the carriage has come to rest.
    motors::waitForRest();
    if (carriageMove::confirmOrigin()) return true;
    state.resumeIndex = lastStitch;
    pauseAtResumeIndex();
    return false;
}

// Section after section, for as long as each leads to the next.
void sewPatternSub(Delivery delivery) {
    // Each further section gets a new Delivery. beginSection has set resumeIndex to the section's
    // first stitch by then.
    for (;; delivery = Delivery(state.resumeIndex)) {
        Debug::debugPrint("## SewPatternSub ##");
        const int result = stitchProgLoop(state.startIndex, delivery);
        sewingView::shown().setProgress("HIDE", 0);
        if (result == loopStopped) return usbCommands::sewOff();
        // loopFinished is 12345678, so std::min turns it into the last stitch: 320 of 320. A
        // section that ends at 120 stays 120.
        if (!hasFollowed(std::min(result, stitchCount()))) return;
        if (result == loopFinished) {
            finishSewing();
            return raiseNeedleAfterSewing();
        }
        // The section's last stitch, not the next one: moveToNextSection adds the 1 itself.
        state.startIndex = state.resumeIndex = state.stoppedIndex = result;
        if (!sectionEnd()) return;
    }
}

// A carriage at rest cannot take up the pattern's speed at once. Answers the stitch that the loop goes on
// with.
int rampUp(int first, Delivery& delivery) {
    // Speeds 4 to 24, one stitch each, until the stitch's own speed is reached. From stitch 100
    // with a table speed of 7, and a delivery that begins there too, the moves to 101, 102 and 103
    // go out at 4, 5 and 6. At 103 the ramp ends, and the loop goes on with 103 at its own speed.
    constexpr int firstSpeed = 4, longestRamp = 21;
    const auto sendTo = [&](int stitch, int speed) {
        const char code = speedCode(speed);
        if (!carriageMove::sendMove("Move Abs", firstPoint(stitch), code, code)) return false;
        delivery.noteSent(stitch);
        return true;
    };
    int stitch = first;
    for (int speed = firstSpeed; speed < firstSpeed + longestRamp; ++speed, ++stitch) {
        // The loop ties a section's last stitch off.
        if (stitch == stitchCount() || endsSection(stitch) ||
            speed >= std::abs(state.moveTable[stitch].carriageSpeed))
            break;
        // Micro stitches end in the middle of the one before.
        if (stitch == first && first != delivery.first() && !sendTo(first, speed)) break;
        // The target is the first point of the following stitch, which exists because the ramp
        // breaks off at the last one. A move that is refused ends the ramp as well, and the loop
        // then deals with the stop.
        if (!sendTo(stitch + 1, speed)) break;
        showStitchProgress(stitch);
        lookAround(stitch);
    }
    return stitch;
}

bool isInOneSection(int stitch, int other) {
    // The two may come in either order. The later one is not tested, as a stitch that ends a
    // section still belongs to it: with an end at 120, stitches 100 and 120 are in one section,
    // 120 and 121 are not.
    const auto [first, last] = std::minmax({stitch, std::min(other, stitchCount())});
    for (int between = first; between < last; ++between)
        if (endsSection(between)) return false;
    return true;
}

void finishOnceMore() {
    finishSewing();
    rvQuiltTransformations::updatePlacement(false, false);
    // finishSewing left startIndex on the last stitch, and the placement was updated since, so
    // resumeIndex is set from it again.
    state.resumeIndex = state.startIndex;
}

bool mayStart() {
    // isBusy comes first, because hasStitches may bring up the placement screen, which must not
    // happen over a run at work.
    return !state.isBusy && hasStitches();
}

std::string_view finishedScreen(int job) {
    switch (job) {
        case activeJob::singlePattern:
        case activeJob::designerPattern:
        case activeJob::pantographPattern:
        case activeJob::placedBorders:
        case activeJob::placementScreen:
            return "Sewing Finished.txt";
        case activeJob::pantograph:
        case activeJob::quiltLayout:
        case activeJob::zoneProject:
        case activeJob::zonedTopBorder:
        case activeJob::zonedBottomBorder:
            return ZoneStatusManager::isLastRow() ? "Zone Finished.txt" : "Zone Row Finished.txt";
        case activeJob::virtualLongarm:
            return vlSlices::isLastSlice() ? "VL Quilt Finished.txt" : "VL Slice Finished.txt";
        default:
            // With an empty name sewingFinished leaves the panel as it is and does not release the
            // carriage.
            return {};
    }
}

}  // namespace

void sewingRun::sewingStartPosition() {
    state.startIndex = state.resumeIndex = 1;
    state.runState = RunState::ready;
    // Makes the move table, so the count and the first point below are those of the new one.
    prepareForSewing();
    if (stitchCount() == 0) return;
    showFrontPanel("Stop.txt");
    if (!moveToStartPosition(firstPoint(1), carriageMove::Scripts::with)) return;
    sendUsbCommand("SEND");
    if (runScript("SEWSTARTCONNECT?") != "EXIT") motors::settle(500);
}

bool sewingRun::returnFromEndPoints(int stitch) {
    // Other placements, and a stitch beyond the table, succeed without a move. The test also keeps
    // returnTo from reading past the table's end.
    if (!SewParameters::shared().placementMethod.starts_with("Zone") || stitch > stitchCount()) return true;
    showFrontPanel("Stop.txt");
    engageMotors();
    // returnTo answers true without moving when the carriage is near enough, so a stop that is
    // pending has to be asked for separately.
    return returnTo(stitch) && !isStopped();
}

bool stitchSupport::moveToNextSection() {
    const int next = state.startIndex + 1;
    if (next > stitchCount() || !moveToStartPosition(firstPoint(next), carriageMove::Scripts::with))
        return false;
    endPointFlow::state.isFrom = "SEW";
    // The answer need not be `next`. startIndex is written only when everything has succeeded;
    // until then it stays on the last stitch sewn, so that the jump can be tried again.
    const auto start = zoneEndPointCheck(next, "TSMOVETONEXTSECTION");
    if (!start || !returnFromEndPoints(*start)) return false;
    state.startIndex = *start;
    return true;
}

namespace rvControlPanelProcs {

void sewingStartPositionFromCarriage() {
    if (state.isBusy) return;
    // Goes back to its former value on every way out, early returns included.
    const QScopedValueRollback busy(state.isBusy, true);
    sewingStartPosition();
}

void startSewing(int stitch) {
    if (state.isBusy) return;
    state.startIndex = stitch;
    if (isStopped()) return carriageMove::clearStop();
    sewThePattern();
}

void sewThePattern() {
    if (!mayStart()) return;
    const QScopedValueRollback busy(state.isBusy, true);
    prepareTracePicture();
    if (!returnFromEndPoints(state.startIndex)) {
        disengageMotors();
        // With the request gone, the next startSewing sews, instead of spending its call on
        // clearing it.
        carriageMove::clearStop();
        return showFrontPanel("Placement");
    }
    if (beginSection()) sewPatternSub(Delivery(state.resumeIndex));
}

void sewNextSection() {
    if (!mayStart()) return;
    const QScopedValueRollback busy(state.isBusy, true);
    // A request that is still pending could make returnFromEndPoints report a stop at once.
    carriageMove::clearStop();
    if (enterNextSection()) sewPatternSub(Delivery(state.resumeIndex));
}

// The flag set here is what later lets resumeSewing go on without a tie-off, so it may be set only
// while the needle is really sewing.
void requestStopSewing() {
    carriageMove::requestStop();
    // Stopping a trace or a move does not make up for the tie-off that a new thread needs.
    if (usbCommands::state.sewingOn && !carriageMove::state.isMoving) state.stoppedByStopCommand = true;
}

void resumeSewing() {
    if (!mayStart()) return;
    const QScopedValueRollback busy(state.isBusy, true);
    if (runScript("RESUMESEWINGCHECK") == "EXIT") return;
    holdResumeIndex();
    // The last stitch is owed only after a stop on it. Otherwise the pattern is already complete,
    // and only the finish is repeated.
    if (state.resumeIndex == stitchCount() && !state.isLastStitchOwed) return finishOnceMore();

    showFrontPanel("Stop.txt");
    state.startIndex = state.resumeIndex;
    const bool isThreadHeld = std::exchange(state.stoppedByStopCommand, false);
    // The thread counts as held only if the Stop command ended the run and no section end lies
    // between. Stopped at 130 and resumed at 110, with a section end at 120, it needs a tie-off.
    const bool needsTieOff = !isThreadHeld || !isInOneSection(state.resumeIndex, state.stoppedIndex);
    if (!returnTo(state.resumeIndex)) {
        // The flag was consumed above. It is put back, so that the next attempt comes to the same
        // decision about the tie-off.
        state.stoppedByStopCommand = !needsTieOff;
        return TsUtilities::pauseStitchProgram();
    }
    initStitchStats(state.startIndex - 1);
    if (needsTieOff && !tieOff(state.startIndex, TieOff::start)) return tieOffWasStopped("Sew Resume.txt");
    // From here on the loop sees to a stop, and to a machine that refuses.
    if (!isStopped()) {
        RecordFunctions::sewOn();
        runScript("DOSMGO");
    }
    if (!carriageMove::confirmOrigin()) return tieOffWasStopped("Sew Resume.txt");
    state.runState = RunState::ready;
    Delivery delivery(state.resumeIndex);
    // If the machine refused to start, no ramp is sent: the loop sees the refusal before its first
    // move and pauses the run.
    if (!RecordFunctions::state.sewOnRefused) state.startIndex = rampUp(state.startIndex, delivery);
    // The same delivery goes on into the loop, which must know of the moves that the ramp has
    // sent.
    sewPatternSub(delivery);
}

void sewingFinished() {
    motors::settle(250);
    state.runState = RunState::finished;
    state.isLastStitchOwed = false;
    rvQuiltTransformations::refreshPlacement();
    PlacedStitches::shared().noteSewn();
    // Counted after the placement was refreshed. At least 1, as stitches are numbered from 1 even
    // when the table is empty.
    state.resumeIndex = state.stoppedIndex = std::max(stitchCount(), 1);
    raiseNeedleAfterSewing();
    const int job = activeJob::state.activeJobType;
    const std::string_view screen = finishedScreen(job);
    if (screen.empty()) return;
    // The virtual longarm keeps its motors engaged between slices.
    if (job != activeJob::virtualLongarm) disengageMotors();
    showFrontPanel(screen);
    if (job == activeJob::placementScreen) sewingView::shown().manageToolbar("Finished Brevant");
}

void exitFrontPanel() {
    if (!settingsAction::state.edgeToEdgeMode && activeJob::state.activeJobType != activeJob::safeAreaSetup)
        runScript("EXITFRONTBIZ");
    sewingView::shown().leaveFrontPanel();
}

void initPlacementPoints() {
    SewnJob::beginPlacement();
    rvQuiltTransformations::pointsInit();
    rvQuiltTransformations::updatePlacement(false, false);
}

}  // namespace rvControlPanelProcs
