/*
 * Lets the quilter adjust the ends of the placed stitches, by a nudge panel or by picking points.
 * launchEndPointAdjust() runs the dialog, then puts the nudges on the stitches and redraws; the
 * other entries prepare the list of end points for it. zoneEndPointCheck() is the automatic way
 * in: it looks whether a stitch lies where zones meet and opens the fitting dialog. Dialogs come
 * from endPointFlow::dialogs and may be unset, in which case nothing is shown.
 */
#include "machine/placing/endPointFlow.h"

#include "core/asking/messageBox.h"
#include "core/text/flagWords.h"
#include "machine/carriage/motors.h"
#include "machine/carriage/SewingView.h"
#include "machine/models/SewParameters.h"
#include "machine/placing/PlacedStitches.h"
#include "machine/placing/placementPicture.h"
#include "machine/placing/rvQuiltTransformations.h"
#include "placement/shaped/ends/EndPointAdjust.h"
#include "zones/model/currentZone.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"

namespace {

bool isBobbinPull(std::string_view callerWord) {
    return callerWord == "TSPLACEMENTPULLBOBBIN" || callerWord == "TSPULLBOBBINTORESUME";
}

bool goesOnWithTheCarriage(std::string_view callerWord) {
    return isBobbinPull(callerWord) || callerWord == "TSSTARTSEWING" || callerWord == "TSMOVETONEXTSECTION";
}

bool listEndPointsAnew() {
    // Any answer but "INITOK" means that there are no end points to work on.
    return PlacedStitches::shared().initEndPoints(true) == "INITOK";
}

// A pattern that was sliced goes on from the row of zones above.
bool meetsZoneAbove(const EndPointEntry& point) {
    const ZoneAddress zone = currentZone::state.zone;
    return point.whichEdge == EndPointEntry::Edge::top && zone.row > 0 && zoneQuilt::shared().zoneHasVL(zone);
}

bool startsRowOfZones(const EndPointAdjust& ends) {
    const ZoneAddress zone = currentZone::state.zone;
    const zoneQuilt& quilt = zoneQuilt::shared();
    return ZoneSettings::state.sewMode == "LEFTTORIGHT" && quilt.getZoneCount(zone.row) > 1 &&
           quilt.atFirstZoneInRow(zone) && ends.isStartIdx(false);
}

}  // namespace

namespace endPointFlow {

std::string launchEndPointAdjust(std::string_view command) {
    // "EPADJ~TSSTARTSEWING" splits into the kind "EPADJ" and the word "TSSTARTSEWING". Without a
    // tilde the whole command is the kind and the word is empty.
    const auto tilde = command.find('~');
    const std::string_view kind = command.substr(0, tilde);
    const std::string_view word = tilde == std::string_view::npos ? "" : command.substr(tilde + 1);
    const bool isPanel = kind == "EPADJ";
    const auto& dialog = isPanel ? dialogs.nudgePanel : dialogs.adjustPoints;
    const EndPointAdjust& ends = EndPointAdjust::shared();
    // An unknown kind has been given the point dialog above, and is turned away here.
    if ((!isPanel && kind != "POINTPICKER") || !dialog || ends.endPoints().empty()) return {};

    dialog();
    // The motors keep their hold only for the panel, and only when the carriage is to move on
    // afterwards.
    if (!isPanel || !goesOnWithTheCarriage(word)) rvControlPanelProcs::disengageMotors();
    // The nudges chosen in the dialog must be on the stitches before the picture is drawn.
    PlacedStitches::shared().applyEndPointNudges();
    stitchSupport::plotPlacedPattern(true);
    if (word != "TSADJUSTENDPOINTS") return {};
    return "END POINT ADJUST:" + Utils::formatOnOff(ends.nudgesActive());
}

std::string adjustEndPoints(std::string_view callerWord) {
    // The end points are listed from the placed stitches, so the placement is brought up to date
    // first.
    rvQuiltTransformations::updatePlacement(false, true);
    if (!listEndPointsAnew()) {
        TsUtilities::tsMessageBox("", "There is no pattern. This request has been ignored.", "OK");
        return {};
    }
    return launchEndPointAdjust("POINTPICKER~" + std::string(callerWord));
}

std::optional<MyPoint> pickEndPoint() {
    if (!dialogs.pickPoint || !listEndPointsAnew()) return {};
    const bool wasPicked = dialogs.pickPoint();
    // The carriage is released whether or not a point was picked.
    rvControlPanelProcs::disengageMotors();
    if (!wasPicked) return {};
    return EndPointAdjust::shared().selected().found;
}

}  // namespace endPointFlow

bool stitchSupport::zoneEndPointCheck(int stitch, std::string_view callerWord) {
    if (!SewParameters::shared().placementMethod.starts_with("Zone")) return false;
    if (ZoneSettings::state.endPointAutoPrompt == "FALSE") return false;
    EndPointAdjust& ends = EndPointAdjust::shared();
    const int position = ends.findCurrentIDX(stitch);
    // The stitch is no end point.
    if (position < 0) return false;
    // Selected first, because both tests below look at the selected point.
    ends.setIdx(position);
    const bool isOnTopEdge = meetsZoneAbove(ends.selected());
    if (!isOnTopEdge && !startsRowOfZones(ends)) return false;

    // The point was just adjusted, when the bobbin thread was pulled there.
    constexpr qint64 stillFresh = 15000;
    auto& sinceBobbinPull = endPointFlow::state.sinceBobbinPull;
    if (callerWord == "TSSTARTSEWING" && sinceBobbinPull && sinceBobbinPull->getElapsedTime() < stillFresh)
        return false;

    // Noted before the placement is updated, which takes earlier nudges back.
    const bool wasNudged = ends.nudgesActive();
    rvQuiltTransformations::updatePlacement(true, true);
    // The update may have moved the selection, and the dialog starts from it.
    ends.setIdx(position);
    if (!isOnTopEdge) sewingView::shown().keepPicture();
    // The point picker serves the top edge, the nudge panel the start of a row. The panel gets the
    // caller's word, by which launchEndPointAdjust() decides whether the motors keep their hold.
    endPointFlow::launchEndPointAdjust(isOnTopEdge ? "POINTPICKER~ENDPOINTCHECK"
                                                   : "EPADJ~" + std::string(callerWord));
    if (!ends.nudgesActive()) {
        // Earlier nudges were taken back, but are still among the moves of the run.
        ends.setIdx(position);
        if (wasNudged) sewingView::shown().resumeFromNudge();
        return false;
    }
    sewingView::shown().resumeFromNudge();
    // Starts the clock by which the start of sewing soon afterwards skips this question.
    if (isBobbinPull(callerWord)) sinceBobbinPull.emplace();
    return true;
}
