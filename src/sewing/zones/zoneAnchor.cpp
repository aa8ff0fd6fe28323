/*
 * Finds the point at which the carriage should wait for the next zone and drives it there. The x
 * depends on placement mode, frame and sewing direction, the y on the type of job, and both are
 * brought into the safe area. The drive can be interrupted and resumed until it arrives or the
 * quilter gives up.
 */
#include "sewing/zones/zoneAnchor.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/SewingView.h"
#include "core/asking/messageBox.h"
#include "geometry/points/sewingValues.h"
#include "machines/quiltingFrame.h"
#include "pattern/activeJob.h"
#include "sewing/placing/BorderPlacing.h"
#include "sewing/placing/PlacementPoints.h"
#include "sewing/placing/ZonePlacing.h"
#include "sewing/zones/ZoneStatusManager.h"
#include "zones/model/currentZone.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"

#include <algorithm>
#include <cmath>

namespace zoneAnchor {

namespace {

// Placement by centre takes precedence, then the hoop, then the marks. On a hoop the zone is
// centred: a safe area 20 wide and a zone of 16 leave a margin of 2, so the anchor is at 2, or at
// 18 when sewing starts at the right. Other frames have no anchor until marks were visited.
std::optional<float> anchorX() {
    const bool isAtTheRight = ZoneStatusManager::runsRightToLeft(ZoneStatusManager::getZoneScreen());
    // A value above 0 is kept and reused, so the centre is asked for only while it is unknown.
    if (state.zoneCenterAnchorX <= 0) state.zoneCenterAnchorX = ZonePlacing::shared().getZoneCenterCENTER();
    if (ZoneSettings::state.placementMode == "CENTER") return state.zoneCenterAnchorX;
    if (Utils::getFrameTypeName() == "Hoop") {
        const float width = sewingValues::state.safeAreaWidth;
        const float margin =
            (width - std::fabs(zoneQuilt::shared().getZoneDims(currentZone::state.zone).wid())) / 2;
        return isAtTheRight ? width - margin : margin;
    }
    if (!state.zoneMarkExtent) return std::nullopt;
    return isAtTheRight ? state.zoneMarkExtent->most : state.zoneMarkExtent->least;
}

float anchorY() {
    const BorderPlacing& border = BorderPlacing::shared();
    switch (activeJob::state.activeJobType) {
        case activeJob::zonedTopBorder:
            return border.getPlacementBorderTopEdge() + border.getZoneBorderHeight();
        case activeJob::zonedBottomBorder:
            return border.getNextBtmYplacement();
        default:
            return PlacementPoints::shared().getTopPlacementEdge();
    }
}

bool driveTo(MyPoint anchor) {
    // A stop left from an earlier try is cleared first, so that it does not count against this
    // one.
    carriageMove::clearStop();
    return stitchSupport::moveToPlace(anchor);
}

}  // namespace

// Each coordinate is clamped by itself: in an area 20 wide, -3 becomes 0 and 25 becomes 20.
MyPoint withinSafeArea(MyPoint place) {
    const auto& area = sewingValues::state;
    return {std::max(0.0F, std::min(place.x, area.safeAreaWidth)),
            std::max(0.0F, std::min(place.y, area.safeAreaHeight))};
}

std::optional<MyPoint> anchorPosition() {
    const auto x = anchorX();
    if (!x) return std::nullopt;
    return withinSafeArea({*x, anchorY()});
}

bool moveToAnchorPosition() {
    const auto anchor = anchorPosition();
    // Having no anchor is not a failure. The carriage stays put and the caller goes on as if it
    // had arrived.
    if (!anchor) return true;
    const std::string screenBefore = sewingView::shown().currentFrontPanel();
    TsUtilities::showInstructionImage("");
    TsUtilities::showFrontPanel("Stop.txt");
    bool hasArrived = driveTo(*anchor);
    // Each "Continue" drives to the same anchor again. Any other answer ends the loop with false,
    // and the former panel is still brought back below.
    while (!hasArrived && TsUtilities::tsMessageBox("", "Tap 'Continue' to resume moving the machine.",
                                                    "Continue,Cancel") == "Continue")
        hasArrived = driveTo(*anchor);
    carriageMove::clearStop();
    if (!screenBefore.empty()) TsUtilities::showFrontPanel(screenBefore);
    return hasArrived;
}

}  // namespace zoneAnchor
