/*
 * Guards the tools that reshape a placed pattern: each check asks about what would be lost and,
 * where needed, cuts the stitches afresh for the tool. The answers are words that the caller acts
 * on, and "CANCEL" means that the quilter declined. The flags in state, the fabric compensation
 * and the end point nudges together decide what is asked.
 */
#include "machine/placing/PlacementManager.h"

#include "core/asking/messageBox.h"
#include "machine/carriage/carriageMove.h"
#include "machine/models/SewParameters.h"
#include "machine/placing/FabricPlacing.h"
#include "machine/placing/PlacedStitches.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "placement/shaped/ends/EndPointAdjust.h"

namespace {

bool comesPlaced() {
    const int job = activeJob::state.activeJobType;
    return job == activeJob::placedBorders || job == activeJob::placementScreen;
}

bool areEndsNudged() {
    return PlacementManager::state.endPointNudgeOn || EndPointAdjust::shared().nudgesActive();
}

bool agreesTo(const std::string& warning) {
    return TsUtilities::tsMessageBox("", warning + " Do you wish to continue?", "Yes,No") == "Yes";
}

}  // namespace

namespace PlacementManager {

std::string placementType() {
    return comesPlaced() ? "FIXED" : "PLACED";
}

std::string noPlacementCheck() {
    // A placed pattern raises no question, and a yes marks it as placed, so the question does not
    // return until the flag is cleared.
    if (!state.isPlaced && !agreesTo("The pattern has not yet been placed.")) return "CANCEL";
    state.isPlaced = true;
    return "OK";
}

std::string placementCheck() {
    // With nothing to lose there is no question, and the empty answer tells so.
    if (!fabCompOn() && !state.patternNoctenOn && !areEndsNudged()) return {};
    const bool agrees =
        agreesTo("Fabric Compensation resets Fabric Compensation, Pattern Nocten and End Point Adjustments.");
    return agrees ? "RESTITCHIFY" : "CANCEL";
}

std::string fabCompCheck() {
    if (noPlacementCheck() == "CANCEL") return "CANCEL";
    const bool losesEdits = state.patternNoctenOn || areEndsNudged();
    if (losesEdits && !agreesTo("Fabric Compensation resets Pattern Nocten and End Point Adjustments."))
        return "CANCEL";
    PlacedStitches& stitches = PlacedStitches::shared();
    // An earlier fabric compensation alone brings no warning, but the stitches are still cut anew
    // from the pattern.
    if (losesEdits || fabCompOn() || stitches.isDitchSewn()) stitches.cutFrom(plotObject::shared().aryB);
    return "USESTITCHES";
}

std::string NoctenCheck() {
    if (noPlacementCheck() == "CANCEL") return "CANCEL";
    // The stitches are untrimmed yet and can be used as they are.
    if (!state.patternNoctenOn) return "USESTITCHES";
    // Trimmed stitches are rebuilt from what lay beneath. Stitches sewn in the ditch have their
    // own source and go first; only then does fabric compensation decide.
    if (PlacedStitches::shared().isDitchSewn()) {
        PlacedStitches::shared().cutFrom(plotObject::shared().border2Ary);
    } else if (fabCompOn()) {
        FabricPlacing::shared().fabCompGetCompensation();
    } else {
        PlacedStitches::shared().cutFrom(plotObject::shared().aryB);
    }
    // Rebuilding drops the moved ends, so the nudges are put on again last.
    PlacedStitches::shared().applyEndPointNudges();
    return "USESTITCHES";
}

std::string endPointCheck() {
    return noPlacementCheck() == "CANCEL" ? "CANCEL" : "USESTITCHES";
}

void clearPostPlacementFlags() {
    Utils::clearFabricCompensation();
    clearClipping();
    PlacedStitches::clearNudges();
}

void clearClipping() {
    state.patternNoctenOn = false;
    plotObject::shared().noctenStitches.clear();
    carriageMove::state.clipRegionBoxes.clear();
}

}  // namespace PlacementManager

bool TsUtilities::isPlacementPerformed() {
    // A job that comes placed counts at once, except with the "Zone" method, where the quilter has
    // to place it.
    return activeJob::state.placementPerformed ||
           (comesPlaced() && SewParameters::shared().placementMethod != "Zone");
}
