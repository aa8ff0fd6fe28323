#include "sewing/placing/endPointFlow.h"

#include "carriage/control/motors.h"
#include "carriage/control/runState.h"
#include "carriage/control/SewingView.h"
#include "core/asking/messageBox.h"
#include "machines/SewParameters.h"
#include "sewing/placing/PlacedStitches.h"
#include "sewing/placing/placementPicture.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "zones/model/currentZone.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"

#include <QScopedValueRollback>

namespace {

bool listEndPointsAnew() {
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

/// Leaves the stitches as they are then to be sewn. Without end points nothing opens.
void show(const std::function<void()>& dialog) {
    endPointFlow::state.endPointPanelResult.clear();
    endPointFlow::state.chosenStart.reset();
    EndPointAdjust& ends = PlacedStitches::ends();
    if (!dialog || ends.endPoints().empty()) return;
    const EndPointAdjust before = ends;
    dialog();
    if (endPointFlow::state.endPointPanelResult == "CANCEL") ends = before;
    PlacedStitches::shared().applyEndPointNudges();
    stitchSupport::plotPlacedPattern(true);
}

}  // namespace

namespace endPointFlow {

std::optional<int> adjustEndPoints() {
    // Looking at the points does not move the place from which a run goes on.
    const QScopedValueRollback resumeIndex(sewingRun::state.resumeIndex);
    rvQuiltTransformations::updatePlacement(false, true);
    if (!listEndPointsAnew()) {
        TsUtilities::tsMessageBox("", "There is no pattern. This request has been ignored.", "OK");
        return {};
    }
    show(dialogs.adjustPoints);
    rvControlPanelProcs::disengageMotors();
    PlacedStitches::shared().handToRun(false);
    return state.chosenStart;
}

std::optional<MyPoint> pickEndPoint() {
    if (!dialogs.pickPoint || !listEndPointsAnew()) return {};
    const bool wasPicked = dialogs.pickPoint();
    rvControlPanelProcs::disengageMotors();
    if (!wasPicked) return {};
    return PlacedStitches::ends().selected().found;
}

}  // namespace endPointFlow

std::optional<int> stitchSupport::zoneEndPointCheck(int stitch, std::string_view callerWord) {
    if (!SewParameters::shared().placementMethod.starts_with("Zone")) return stitch;
    if (ZoneSettings::state.endPointAutoPrompt == "FALSE") return stitch;
    EndPointAdjust& ends = PlacedStitches::ends();
    const int position = ends.findCurrentIDX(stitch);
    if (position < 0) return stitch;
    ends.setIdx(position);
    const bool isOnTopEdge = meetsZoneAbove(ends.selected());
    if (!isOnTopEdge && !startsRowOfZones(ends)) return stitch;

    // The point was just adjusted, when the bobbin thread was pulled there.
    constexpr qint64 stillFresh = 15000;
    auto& flow = endPointFlow::state;
    if (callerWord == "TSSTARTSEWING" && flow.sinceBobbinPull &&
        flow.sinceBobbinPull->getElapsedTime() < stillFresh)
        return stitch;

    rvQuiltTransformations::updatePlacement(true, true);
    ends.setIdx(position);
    if (!isOnTopEdge) sewingView::shown().keepPicture();
    const QScopedValueRollback alignment(flow.alignment, sewingRun::alignment());
    show(isOnTopEdge ? endPointFlow::dialogs.adjustPoints : endPointFlow::dialogs.nudgePanel);
    // Also without a nudge: one may have been taken back, and the picture shows nothing as sewn.
    sewingView::shown().resumeFromNudge();
    if (flow.endPointPanelResult == "CANCEL") return {};
    if (callerWord == "TSPLACEMENTPULLBOBBIN") flow.sinceBobbinPull.emplace();
    return flow.chosenStart.value_or(stitch);
}
