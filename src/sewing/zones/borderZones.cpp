/*
 * Works out, for one zone of a border job, which piece of the border it is and where its sides cut
 * it. Both functions take the zone's box from zoneQuilt and leave the geometry to the shared
 * BorderPlacing. They look at row 0 alone, and other jobs are turned away at once.
 */
#include "sewing/zones/borderZones.h"

#include "core/text/text.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "sewing/placing/BorderPlacing.h"
#include "zones/model/zoneQuilt.h"

namespace borderZones {

namespace {

const char* pieceWord(ZoneAddress at) {
    const zoneQuilt& zones = zoneQuilt::shared();
    if (zones.getZoneCount(0) == 1) return "";
    // The right corner decides, not the last column: a first zone that already holds it is the
    // whole border and gets no word.
    const bool hasRightCorner = zones.isItMe(at, BorderPlacing::shared().getRightCornerMidPoint());
    if (at.col == 0) return hasRightCorner ? "" : " Left";
    return hasRightCorner ? " Right" : " Next";
}

}  // namespace

void getPlacementMethod(int zoneColumn) {
    if (!TsUtilities::isBorderZoneJob()) return;
    const bool isTop = activeJob::state.activeJobType == activeJob::zonedTopBorder;
    const ZoneAddress at{0, zoneColumn};
    SewParameters::shared().placementMethod = "Zone Border";
    SewParameters::shared().fillMethod = std::string(isTop ? "Top" : "Bottom") + pieceWord(at);

    constexpr float beyondThePatterns = 0.25F;
    const Zone& zone = zoneQuilt::shared().zone(at);
    DesignBox box = zone.box;
    // Only the inner edge follows the patterns: if those of a top border end at 8, the box ends at
    // 8.25. Without patterns the zone's own box is used.
    if (!zone.patBox.isEmpty()) {
        if (isTop) box.btm = zone.patBox.btm + beyondThePatterns;
        if (!isTop) box.top = zone.patBox.top - beyondThePatterns;
    }
    BorderPlacing::shared().zoneBorderMakeEnv(box.lft, box.top, box.rgt, box.btm);
}

std::optional<Cuts> getZoneBorderPoints(int zoneColumn) {
    const zoneQuilt& zones = zoneQuilt::shared();
    if (!TsUtilities::isBorderZoneJob() || zoneColumn >= zones.getZoneCount(0)) return std::nullopt;
    const DesignBox box = zones.getZoneDims({0, zoneColumn});
    const std::string list = BorderPlacing::shared().getZoneBorderPoints(box.lft, box.top, box.rgt, box.btm);
    const auto points = text::split(list, ":");
    // The corners come as one text parted by colons, in the order read below; with fewer than four
    // there is no cut.
    if (points.size() < 4) return std::nullopt;
    Cuts cuts;
    cuts.upperLeft.toObject(points[0]);
    cuts.lowerLeft.toObject(points[1]);
    cuts.upperRight.toObject(points[2]);
    cuts.lowerRight.toObject(points[3]);
    return cuts;
}

}  // namespace borderZones
