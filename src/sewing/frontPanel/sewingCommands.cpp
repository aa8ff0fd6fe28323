// The commands of a run: starting, stopping and resuming it, tracing it, and finding the way back onto it.
#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/control/runState.h"
#include "carriage/control/SewingView.h"
#include "carriage/control/ZonePlacementCapture.h"
#include "core/asking/messageBox.h"
#include "core/program/settingsAction.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/plot/SegmentArray.h"
#include "sewing/frontPanel/buttonPress.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/longarm/vlSlices.h"
#include "sewing/placing/endPointFlow.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/placing/SewnJob.h"
#include "sewing/placing/stitchAccess.h"
#include "sewing/run/sewingRun.h"
#include "sewing/run/stitchLoop.h"
#include "sewing/run/stitchPlaces.h"
#include "sewing/run/tieOffs.h"
#include "sewing/run/trace.h"
#include "zones/model/currentZone.h"
#include "zones/model/zoneQuilt.h"

#include <algorithm>
#include <optional>

namespace frontPanel {

namespace {

using namespace rvControlPanelProcs;
using carriageMove::isStopped;
using sewingRun::RunState;
using sewingRun::stitchCount;
using TsUtilities::showFrontPanel;

bool hasStitches() {
    if (stitchAccess::getStitchCount() > 0) return true;
    TsUtilities::tsMessageBox("", "There is no pattern.", "OK");
    return false;
}

// Before anything that handles events: a Stop that is touched from here on must hold.
void beginMoving() {
    carriageMove::clearStop();
    applyNudges();
}

/// The stitch to begin with; none when the quilter has backed out of nudging it onto its neighbour in another
/// zone.
std::optional<int> checkEndPoint(int stitch, const char* whatFollows, std::string_view callerWord) {
    endPointFlow::state.isFrom = whatFollows;
    const auto start = stitchSupport::zoneEndPointCheck(stitch, callerWord);
    return isStopped() ? std::nullopt : start;
}

void giveUpStart() {
    disengageMotors();
    showFrontPanel("BACK");
    TsUtilities::explainMachineStop();
    carriageMove::clearStop();
}

bool agreesToLimit() {
    if (stitchAccess::getStitchCount() < SegmentArray::mostLines) return true;
    return TsUtilities::tsMessageBox("",
                                     "This design reaches the limit of 500,000 stitches. What lies beyond it "
                                     "is neither shown nor sewn.\r\nDo you wish to go on?",
                                     "Yes,No") == "Yes";
}

bool goToFirstStitch() {
    if (!hasStitches() || TsUtilities::confirmPlacementPerformed() != "Yes") return false;
    beginMoving();
    sewingRun::state.stoppedByStopCommand = false;
    sewingStartPositionFromCarriage();
    return stitchCount() > 0 && !isStopped();
}

bool isEmptyZone() {
    const zoneQuilt& zones = zoneQuilt::shared();
    return SewParameters::shared().placementMethod.starts_with("Zone") && zones.getZoneRowCount() > 0 &&
           zones.zone(currentZone::state.zone).isEmpty() && stitchAccess::getStitchCount() == 0;
}

bool isEmptySlice() {
    return activeJob::state.activeJobType == activeJob::virtualLongarm && vlSlices::isEmptySlice();
}

/// Between two rows of patterns there can be a zone or a slice without any. The marks of the next one are
/// made from it all the same.
void finishEmpty(const char* screen) {
    if (TsUtilities::confirmPlacementPerformed() != "Yes") return giveUpStart();
    sewingRun::state.runState = RunState::finished;
    showFrontPanel(screen);
}

void startRun() {
    if (isEmptyZone()) return finishEmpty("Zone Finished.txt");
    if (isEmptySlice())
        return finishEmpty(vlSlices::isLastSlice() ? "VL Quilt Finished.txt" : "VL Slice Finished.txt");
    if (!agreesToLimit()) return;
    ZonePlacementCapture::clearExtents();
    if (!goToFirstStitch()) return giveUpStart();
    const auto start = checkEndPoint(1, "SEW", "TSSTARTSEWING");
    if (!start) return giveUpStart();
    startSewing(*start);
}

void resumeRun() {
    if (!hasStitches() || TsUtilities::confirmPlacementPerformed() != "Yes") return;
    beginMoving();
    if (stitchCount() == 0) stitchSupport::prepareForSewing();
    if (!TsUtilities::checkNearTraceStitch(sewingRun::state.resumeIndex, "Sew Resume.txt")) return;
    resumeSewing();
}

/// Resume is to begin with the piece that the quilter has chosen.
void resumeAt(int stitch) {
    auto& run = sewingRun::state;
    run.resumeIndex = run.startIndex = stitch;
    run.isLastStitchOwed = stitch == stitchCount();
    run.runState = sewingRun::hasSewn() ? RunState::stopped : RunState::ready;
    plotToIndex(stitch, 1);
    stitchSupport::initStitchStats(stitch - 1);
}

void adjustEndPoints() {
    const auto start = endPointFlow::adjustEndPoints();
    const bool isForSew = start == 1 && fpManager::currentPanel().tag == "placement";
    if (!start || isForSew) return;
    stitchSupport::prepareForSewing();
    resumeAt(*start);
    showFrontPanel("Sew Resume.txt");
}

// The thread comes up when the machine is pushed aside, so the carriage is let go. False after a stop.
bool stitchToPullBobbin(std::string_view nextScreen) {
    makeSingleStitch(true);
    sewingRun::state.stoppedByStopCommand = false;
    if (isStopped()) return false;
    disengageMotors();
    showFrontPanel(nextScreen);
    return true;
}

void pullBobbinAtStart() {
    if (!goToFirstStitch()) return giveUpStart();
    const auto start = checkEndPoint(1, "BOBBINPULL", "TSPLACEMENTPULLBOBBIN");
    if (!start || !sewingRun::returnFromEndPoints(*start)) return giveUpStart();
    if (*start != 1) resumeAt(*start);
    if (!stitchToPullBobbin(*start == 1 ? "Pull Bobbin Start.txt" : "Pull Bobbin Continue.txt"))
        giveUpStart();
}

bool moveTo(MachinePoint place) {
    return stitchSupport::moveToStartPosition(place, carriageMove::Scripts::with);
}

void pullBobbinToResume() {
    if (stitchCount() == 0) return;
    beginMoving();
    sewingRun::holdResumeIndex();
    const int stitch = sewingRun::state.resumeIndex;
    if (!moveTo(sewingRun::firstPoint(stitch))) return;
    const auto start = checkEndPoint(stitch, "BOBBINPULL", "TSPULLBOBBINTORESUME");
    if (!start || !sewingRun::returnFromEndPoints(*start)) return;
    if (*start != stitch) resumeAt(*start);
    stitchToPullBobbin("Pull Bobbin Continue.txt");
}

void pullBobbinAtEnd() {
    beginMoving();
    if (stitchCount() == 0) stitchSupport::prepareForSewing();
    if (stitchCount() == 0 || !moveTo(sewingRun::secondPoint(stitchCount())) ||
        !stitchToPullBobbin("Pull Bobbin Pattern End.txt"))
        disengageMotors();
}

// A large design takes its time, and Stop may be touched meanwhile.
bool prepareTrace() {
    if (!hasStitches()) return false;
    carriageMove::clearStop();
    stitchSupport::prepareForSewing();
    return !isStopped();
}

void traceFromBeginning() {
    if (!prepareTrace()) return;
    sewingRun::state.resumeIndex = 1;
    traceProgLoop();
}

void traceFromEnd() {
    if (!prepareTrace()) return;
    sewingRun::state.resumeIndex = stitchCount();
    traceProgLoopBackward();
}

/// Either way back onto the pattern is the first step of the page that is open then.
Command lockingOn(void (*move)()) {
    return {[move] {
        move();
        if (sewingRun::state.lockedOn) fpManager::currentPanel().notePressed(0);
    }};
}

void finishAlign() {
    applyNudges();
    rvQuiltTransformations::updatePlacement(true, false);
    plotToIndex(sewingRun::state.resumeIndex, 1);
    stitchSupport::initStitchStats(sewingRun::state.resumeIndex - 1);
    fpManager::currentPanel().restartSteps();
    showFrontPanel("Sew Resume.txt");
}

void finishPattern() {
    fpManager::state.rowFinished = true;
    SewnJob::shared().part.placement.maySewUnplaced = false;
    restartAllSteps();
    // Behind a row of the wizard, and behind the last slice, nothing is left to place here.
    if (settingsAction::state.edgeToEdgeMode || activeJob::state.activeJobType == activeJob::virtualLongarm)
        return sewingView::shown().closeScreen();
    showFrontPanel("Placement");
}

Command pauseOn(const char* screen) {
    return {[screen] {
        auto& run = sewingRun::state;
        // A finished row stays finished, whatever is repaired in it.
        fpManager::state.rowFinished |= run.runState == RunState::finished;
        // A row that is begun in the middle is not sewn up to there: "Last Stitch" has to stay where it is.
        run.runState = sewingRun::hasSewn() || run.resumeIndex == 1 ? RunState::stopped : RunState::ready;
        showFrontPanel(screen);
    }};
}

void addAlignCommands(Commands& commands) {
    commands["align find closest"] = lockingOn(findClosestPoint);
    commands["align last stitch"] = lockingOn(moveToLastStitch);
    commands["align trace forward"] = {[] { traceForward(Trace::continuous); }};
    commands["align trace 1 stitch forward"] = {[] { traceForward(Trace::oneStitch); }};
    commands["align trace backwards"] = {[] { traceBackward(Trace::continuous); }};
    commands["align trace 1 stitch backwards"] = {[] { traceBackward(Trace::oneStitch); }};
    commands["align nudge left"] = {[] { jogCarriage(Nudge::left); }};
    commands["align nudge right"] = {[] { jogCarriage(Nudge::right); }};
    commands["align nudge up"] = {[] { jogCarriage(Nudge::up); }};
    commands["align nudge down"] = {[] { jogCarriage(Nudge::down); }};
    commands["finish align"] = {finishAlign};
}

}  // namespace

void addSewingCommands(Commands& commands) {
    commands["sew start"] = {startRun};
    commands["sew resume"] = {resumeRun};
    commands["move to next section"] = {sewNextSection};
    commands["stop"] = commands["sew stop"] = {.run = requestStopSewing, .isStop = true};
    commands["stop tieoffs"] = {.run = stitchSupport::requestStopTieOffs, .isStop = true};
    commands["sewing finished"] = commands["e2e finished"] = {finishPattern};
    commands["e2e pause"] = pauseOn("E2E Paused.txt");
    commands["e2e repair"] = pauseOn("E2E Repair.txt");

    commands["placement pull bobbin"] = {pullBobbinAtStart};
    commands["pull bobbin to resume"] = {pullBobbinToResume};
    commands["pull bobbin at end"] = {pullBobbinAtEnd};
    commands["adjust end points"] = {adjustEndPoints};

    commands["trace from beginning"] = {traceFromBeginning};
    commands["trace from end"] = {traceFromEnd};
    commands["trace resume forward"] = {traceProgLoop};
    commands["trace resume backwards"] = {traceProgLoopBackward};

    for (const char* word : {"release carriage", "align release carriage", "ruler release carriage",
                             "vl release carriage", "sew resume release carriage"})
        commands[word] = {[] { disengageMotors(); }};
    addAlignCommands(commands);
}

}  // namespace frontPanel
