// The commands of the virtual longarm: placing a slice, holding its ends, and going on to the next.
#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/control/runState.h"
#include "carriage/control/SewingView.h"
#include "core/asking/messageBox.h"
#include "core/text/text.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "placement/box/placementExtras.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/frontPanel/FrontPanelView.h"
#include "sewing/longarm/vlSlices.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/pointCapture.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/placing/VlPlacing.h"

#include <cmath>

namespace frontPanel {

namespace {

using namespace rvControlPanelProcs;
using TsUtilities::showFrontPanel;
using vlSlices::state;

// Takes the run back to ready before the placement is worked out again. A slice that counted as
// finished no longer does, so changeSlice will ask before leaving it.
void placeAnew() {
    PlacementManager::state.isPlaced = false;
    sewingRun::state.runState = sewingRun::RunState::ready;
    rvQuiltTransformations::updatePlacement();
}

// Makes a command that hands the needle's position to the given change and then places the pattern
// anew. If no point comes back, nothing is changed and an existing placement stands.
Command atNeedle(std::function<void(MyPoint)> change) {
    return {[change = std::move(change)] {
        const std::string place = stitchSupport::addPlacementPointAtCarriage(1, false);
        if (place.empty()) return;
        MyPoint needle;
        needle.toObject(place);
        change(needle);
        placeAnew();
    }};
}

void addBlockCommands(Commands& commands) {
    using enum VlPlacing::Kind;
    // Two words may share a kind: the manual block corner and the top left anchor do the same.
    constexpr std::pair<const char*, VlPlacing::Kind> placements[] = {
        {"vl manual block corner", blockCorner},
        {"vl anchor top left corner", blockCorner},
        {"vl manual start", manualStart},
        {"vl manual upper right corner", upperRightCorner},
        {"vl anchor top right corner", topRight},
        {"vl manual upper left corner", upperLeftCorner},
        {"vl anchor top center", topCenter},
        {"vl start anchor", startAnchor},
        {"vl end anchor", endAnchor}};
    for (const auto& [word, kind] : placements) {
        commands[word] = atNeedle([kind](MyPoint needle) {
            // The job type is looked up at each press, not when the table is filled, as the job
            // may change in between.
            VlPlacing::shared().vlPlacement(needle, kind,
                                            activeJob::state.activeJobType == activeJob::virtualLongarm);
        });
    }
    // The position is kept as a bare pointer, so only string literals may be passed.
    const auto aligning = [](const char* position) {
        return atNeedle([position](MyPoint needle) { VlPlacing::shared().vlFineAligment(needle, position); });
    };
    // "upper right" becomes the word "vl manual upper right", which is not the "vl manual upper
    // right corner" of the table above.
    for (const char* position :
         {"upper right", "lower right", "lower left", "lower right fix vert", "lower left fix vert"})
        commands[std::string("vl manual ") + position] = aligning(position);
    commands["vl end stretch"] = aligning("end point");
    commands["vl start stretch"] = aligning("start point");
}

/// Under Stop, and back to the screen on which it was asked for.
bool driveTo(MyPoint place) {
    // A stop left over from an earlier move must not count against this one.
    carriageMove::clearStop();
    showFrontPanel("Stop.txt");
    const bool hasArrived = stitchSupport::moveToPlace(place);
    // Also after a drive that did not arrive, so that the Stop screen does not stay.
    showFrontPanel("BACK");
    return hasArrived;
}

// Holding the ends

Command choosing(const char* point, MyPoint PlacementPoints::*place, const char* title) {
    const auto choose = [=] {
        if (plotObject::shared().aryB.lines.empty()) {
            TsUtilities::tsMessageBox("", "There is no pattern.", "OK");
            return;
        }
        // The point counts as chosen only once the carriage has reached it; after a drive that
        // fails, the earlier choice and title remain.
        if (!driveTo(PlacementPoints::shared().*place)) return;
        state.preciseAlignPoint = point;
        frontPanelView::shown().changeTitle(title);
    };
    // Picture 1 marks the chosen point, so at most one of the two buttons shows it.
    return {.run = choose, .imageIndex = [point] { return state.preciseAlignPoint == point ? 1 : 0; }};
}

bool mayAlign() {
    // confirmPlacementReset answers true when the action is to be dropped, hence the negation;
    // changeSlice reads it the same way.
    if (!state.preciseAlignPoint.empty()) return !Utils::confirmPlacementReset();
    TsUtilities::tsMessageBox("", "You must first select which point is to be aligned.", "OK");
    return false;
}

// Moves the needle by a fixed number of motor steps and takes the chosen end of the pattern along.
// The arguments are -1, 0 or 1, with right and down positive.
void nudge(int across, int down) {
    constexpr double motorSteps = 50;
    if (!mayAlign()) return;
    carriageMove::clearStop();
    const auto here = engageMotors();
    if (!here) return;
    const auto& factors = rvCalibrate::state;
    // The sign of the calibration factor gives the direction of the axis, its size plays no part.
    // With -400 ticks per inch, one nudge to the right lowers x by 50, which is an eighth of an
    // inch.
    const MachinePoint there{here->x + across * std::copysign(motorSteps, factors.motorTicksPerInchX),
                             here->y + down * std::copysign(motorSteps, factors.motorTicksPerInchY)};
    // The pattern is aligned only after the carriage has arrived; a refused or broken move leaves
    // the placement as it was.
    if (!carriageMove::mayGoTo(there) || !carriageMove::driveTo(there, carriageMove::Scripts::without))
        return;
    VlPlacing::shared().vlFineAligment(rvCalibrate::toInches(there),
                                       text::lowerCase(state.preciseAlignPoint));
    placeAnew();
}

void resetNudge() {
    if (!mayAlign()) return;
    VlPlacing::shared().vlResetEndPoint(text::lowerCase(state.preciseAlignPoint));
    placeAnew();
    // The next nudge goes on from the needle, which is no longer at that point.
    showFrontPanel("Placement");
}

void addPreciseCommands(Commands& commands) {
    commands["vl cycle"] = {[] { showFrontPanel("VL Precise Placement.txt"); }};
    commands["vl precise start point"] = choosing("START", &PlacementPoints::vlStart, "Pattern Start Point");
    commands["vl precise end point"] = choosing("END", &PlacementPoints::vlEnd, "Pattern End Point");
    commands["vl nudge left"] = {[] { nudge(-1, 0); }};
    commands["vl nudge right"] = {[] { nudge(1, 0); }};
    commands["vl nudge up"] = {[] { nudge(0, -1); }};
    commands["vl nudge down"] = {[] { nudge(0, 1); }};
    commands["vl nudge reset"] = {resetNudge};
}

// From slice to slice

/// The mark goes with the stitches, which the next slice has to meet.
void goToMark(MyPoint corner) {
    // The run's alignment is added to the corner: with a corner at (10, 4) and an alignment of
    // (0.5, 0), the carriage goes to (10.5, 4). The corner counts as marked only on arrival.
    const MyPoint alignment = sewingRun::alignment();
    if (driveTo({corner.x + alignment.x, corner.y + alignment.y})) state.isNextCornerMarked = true;
}

void changeSlice(vlSlices::Direction direction) {
    const bool isSewn = sewingRun::state.runState == sewingRun::RunState::finished;
    // A slice that is sewn to the end is left without a question.
    if (!isSewn && Utils::confirmPlacementReset()) return;
    restartAllSteps();
    disengageMotors();
    vlSlices::getNextSlice(direction);
}

}  // namespace

// Entries are assigned by word, so a word used twice would silently keep only the later command.
void addLongarmCommands(Commands& commands) {
    addBlockCommands(commands);
    addPreciseCommands(commands);
    commands["vl next slice"] = {[] { changeSlice(vlSlices::Direction::next); }};
    commands["vl prev slice"] = {[] { changeSlice(vlSlices::Direction::previous); }};
    commands["vl next left corner"] = {[] { goToMark(vlSlices::getNextSliceTopLeftCorner()); }};
    commands["vl next right corner"] = {[] { goToMark(vlSlices::getNextSliceTopRightCorner()); }};
}

}  // namespace frontPanel
