/*
 * Answers the questions asked before a tool or a run may start, and clears what a new placement
 * makes void. The checks return short words for the caller to act on, and some also cut the
 * stitches back to the state the tool begins with. Compensation, clipping and nudges each live in
 * a different object, so they are cleared through the functions here, which keep the parts that
 * belong together in step.
 */
#include "sewing/placing/PlacementManager.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/runState.h"
#include "core/asking/messageBox.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "placement/box/placementExtras.h"
#include "sewing/placing/SewnJob.h"
#include "zones/model/currentZone.h"

#include <utility>

namespace {

bool comesPlaced() {
    const int job = activeJob::state.activeJobType;
    return job == activeJob::placedBorders || job == activeJob::placementScreen;
}

bool agreesTo(const std::string& warning) {
    // Only "Yes" counts as consent; any other answer is a refusal.
    return TsUtilities::tsMessageBox("", warning + " Do you wish to continue?", "Yes,No") == "Yes";
}

}  // namespace

namespace PlacementManager {

bool patternNoctenOn() {
    return !plotObject::shared().noctenStitches.empty();
}

bool endPointNudgeOn() {
    return PlacedStitches::ends().nudgesActive();
}

std::string placementType() {
    return comesPlaced() ? "FIXED" : "PLACED";
}

std::string noPlacementCheck() {
    // A reference, so that one "Yes" is remembered in the job and not asked for again until
    // setPlacementPerformed() withdraws it.
    bool& maySewUnplaced = SewnJob::shared().part.placement.maySewUnplaced;
    if (TsUtilities::isPlacementPerformed() || maySewUnplaced) return "OK";
    if (!agreesTo("The pattern has not yet been placed.")) return "CANCEL";
    maySewUnplaced = true;
    return "OK";
}

std::string placementCheck() {
    // An empty answer means that there is nothing to lose and nobody was asked.
    if (!fabCompOn() && !patternNoctenOn() && !endPointNudgeOn()) return {};
    const bool agrees =
        agreesTo("Fabric Compensation resets Fabric Compensation, Pattern Nocten and End Point Adjustments.");
    return agrees ? "RESTITCHIFY" : "CANCEL";
}

std::string fabCompCheck() {
    if (noPlacementCheck() == "CANCEL") return "CANCEL";
    // The compensation has to start from unbent, unclipped and unnudged stitches. Only the
    // stitches are replaced here; the edits themselves stay in force.
    if (patternNoctenOn() || endPointNudgeOn() || fabCompOn()) PlacedStitches::shared().cutPlain();
    return "USESTITCHES";
}

bool mayCompensate() {
    return (!patternNoctenOn() && !endPointNudgeOn()) ||
           agreesTo("Fabric Compensation resets Pattern Nocten and End Point Adjustments.");
}

std::string NoctenCheck() {
    if (noPlacementCheck() == "CANCEL") return "CANCEL";
    // Without regions the stitches are already those of the whole pattern, so there is nothing to
    // go back to.
    if (!patternNoctenOn()) return "USESTITCHES";
    if (endPointNudgeOn() && !agreesTo("Warning, this will reset your end point adjustments."))
        return "CANCEL";
    PlacedStitches& stitches = PlacedStitches::shared();
    // The ends listed for the clipped stitches give way to those of the whole pattern.
    // applyEndPointNudges() below compares them with the stitches, so it has to wait until the
    // whole pattern is cut.
    stitches.takeUpEndsOfWhole();
    // PlacedStitches::cut() would not do here: the regions are still set, so it would choose the
    // clipped "c" again.
    if (fabCompOn()) {
        FabricPlacing::shared().fabCompGetCompensation();
    } else {
        stitches.cutPlain();
    }
    stitches.applyEndPointNudges();
    return "USESTITCHES";
}

std::string endPointCheck() {
    return noPlacementCheck() == "CANCEL" ? "CANCEL" : "USESTITCHES";
}

void clearFabricCompensation() {
    state.fabricCompensationBorder.clear();
}

void clearEdits() {
    clearFabricCompensation();
    clearClipping();
    PlacedStitches::clearNudges();
}

void clearPostPlacementFlags() {
    clearEdits();
    // The needle was aligned to the fabric as it lay under the last run.
    sewingRun::state.nudgedX = sewingRun::state.nudgedY = 0;
}

void clearClipping() {
    // Both go together: an emptied noctenStitches is what makes cut() stop using "c", and the
    // boxes describe the same regions.
    plotObject::shared().noctenStitches.clear();
    carriageMove::state.clipRegionBoxes.clear();
}

// Regions are places on the machine, and the fabric under them is another now: they cannot be carried over.
void tellOfEndedRegions(const std::string& what) {
    // Reading the flag also lowers it, so the message appears once for each time that regions have
    // ended.
    if (!std::exchange(regions.haveEnded, false)) return;
    TsUtilities::tsMessageBox("Pattern Nocten",
                              "The regions of the last " + what +
                                  " do not hold for this one: all of it will be sewn.\r\n"
                                  "To sew around a shape, place the " +
                                  what + ", then trace the shape with Pattern Nocten.",
                              "OK");
}

bool reloadPattern() {
    plotObject& plot = plotObject::shared();
    bool& isPatternEdited = SewnJob::shared().part.isPatternEdited;
    const auto [row, zone] = currentZone::state.zone;
    // When "a" still equals the zone's own lines there is nothing to reload, so no question is
    // asked and the placement stays.
    if (plot.zoneLines(row, zone) == plot.aryA.lines) return true;
    // A true result here means stop: the pattern, its edits and the placement are left as they
    // are.
    if (Utils::confirmPlacementReset(isPatternEdited ? "Sewing Order" : "")) return false;
    plot.loadZoneData(row, zone, 0, 0, true);
    isPatternEdited = false;
    // The outline of a border's piece begins anew with its pattern.
    if (TsUtilities::isBorderZoneJob()) TsUtilities::setPlacementPerformed(false);
    return true;
}

}  // namespace PlacementManager

bool TsUtilities::isPlacementPerformed() {
    // A job that comes placed needs no touch, unless its method is "Zone", which still has to be
    // placed.
    return SewnJob::shared().part.placement.isPerformed || startsInTheMiddle() ||
           (comesPlaced() && SewParameters::shared().placementMethod != "Zone");
}

bool TsUtilities::startsInTheMiddle() {
    const SewParameters& settings = SewParameters::shared();
    if (settings.placementMethod != "One Point" || settings.fillMethod != "Block Corner") return false;
    const bool goesByMethod =
        !comesPlaced() && !isBorderZoneJob() && activeJob::state.activeJobType != activeJob::virtualLongarm;
    // Reads the stored flag directly, since isPlacementPerformed() calls this function and the two
    // would otherwise call each other without end. Once a real placement is recorded, the start in
    // the middle no longer applies.
    return goesByMethod && !SewnJob::shared().part.placement.isPerformed &&
           !plotObject::shared().aryA.lines.empty();
}

void TsUtilities::setPlacementPerformed(bool isPerformed) {
    SewnJob::shared().part.placement.isPerformed = isPerformed;
    // Withdrawn in both cases: if the placement is later reset, noPlacementCheck() asks again
    // instead of relying on an old "Yes".
    SewnJob::shared().part.placement.maySewUnplaced = false;
}
