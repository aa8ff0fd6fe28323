/*
 * Puts a zone's corner into words that a person can follow on the quilt. A mark that another zone
 * stitches for this corner is named by its label; without one, the place is described by its
 * distance from the quilt's edges. describe makes that choice, and reads the current zoning and
 * preferences at every call.
 */
#include "zones/sewing/zonePlaces.h"

#include "core/text/numbers.h"
#include "pattern/plot/preferences.h"
#include "quilt/holder/QuiltInterfaceHolder.h"
#include "zones/model/zoneQuilt.h"
#include "zones/sewing/markShapes.h"

#include <cmath>

namespace zonePlaces {

namespace {

// The marks are stored with the zones that stitch them, not with those that need them, so every
// zone is searched for one that lists this corner among its owners. One mark can have several
// owners.
bool isMarked(int zoneNumber, ZoneCorner corner) {
    if (!preferences::state.markNextZoneToolOn) return false;
    const zoneQuilt& zones = zoneQuilt::shared();
    for (ZoneAddress at; at.row < zones.getZoneRowCount(); ++at.row)
        for (at.col = 0; at.col < zones.getZoneCount(at.row); ++at.col) {
            // The marks are offered when a zone has been sewn, which an empty one never is.
            if (zones.zone(at).isEmpty()) continue;
            for (const ZoneMark& mark : zones.getCornerMarkers(at))
                for (const ZoneMark::Owner& owner : mark.owners)
                    if (owner.zoneNumber == zoneNumber && owner.corner == corner) return true;
        }
    return false;
}

// The top edge is tried first, then the sides, then the middle, so a corner is named as such and
// not as part of a side. On a quilt from 0 to 60, the place (30, 12.5) becomes "the middle of the
// quilt, 12.5 inches below its top edge".
std::string byTheEdges(MyPoint place, const DesignBox& quilt) {
    // Edges and places are computed as floats, so they count as equal when less than 0.02 apart.
    const auto isAt = [](float a, float b) { return std::fabs(a - b) < 0.02F; };
    const auto inches = [&](float length) {
        return numbers::toText(numbers::roundTo(length, 2)) + (isAt(length, 1) ? " inch" : " inches");
    };
    const char* const side = isAt(place.x, quilt.lft) ? "left" : isAt(place.x, quilt.rgt) ? "right" : nullptr;
    const bool isInTheMiddle = isAt(place.x, (quilt.lft + quilt.rgt) / 2);
    const std::string fromLeft = inches(place.x - quilt.lft), fromTop = inches(place.y - quilt.top);
    if (isAt(place.y, quilt.top)) {
        if (side) return std::string("the quilt's upper ") + side + " corner";
        if (isInTheMiddle) return "the middle of the quilt's top edge";
        return "the quilt's top edge, " + fromLeft + " from its left end";
    }
    if (side) return std::string("the quilt's ") + side + " edge, " + fromTop + " below its top";
    if (isInTheMiddle) return "the middle of the quilt, " + fromTop + " below its top edge";
    return "the place " + fromLeft + " from the left and " + fromTop + " from the top edge of the quilt";
}

}  // namespace

std::string describe(ZoneAddress at, ZoneCorner corner) {
    const Zone& zone = zoneQuilt::shared().zone(at);
    if (isMarked(zone.zoneNumber, corner))
        return "your mark " + markShapes::cornerLabel({zone.zoneNumber, corner}, {});
    return byTheEdges(zone.getZoneCorner(corner), QuiltInterfaceHolder::shared().quiltEdges());
}

}  // namespace zonePlaces
