#include "sewing/zones/zonePlaces.h"

#include "core/text/numbers.h"
#include "pattern/plot/preferences.h"
#include "sewing/zones/markShapes.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/zoneQuilt.h"

#include <algorithm>
#include <cmath>

namespace zonePlaces {

namespace {

enum class Marked { no, perhaps, yes };

Marked isMarked(int zoneNumber, ZoneCorner corner) {
    Marked found = Marked::no;
    if (!preferences::state.markNextZoneToolOn) return found;
    const zoneQuilt& zones = zoneQuilt::shared();
    for (ZoneAddress at; at.row < zones.getZoneRowCount(); ++at.row)
        for (at.col = 0; at.col < zones.getZoneCount(at.row); ++at.col)
            for (const ZoneMark& mark : zones.getCornerMarkers(at))
                for (const ZoneMark::Owner& owner : mark.owners)
                    if (owner.zoneNumber == zoneNumber && owner.corner == corner)
                        // The quilter may have passed over an empty zone.
                        found = std::max(found, zones.zone(at).isEmpty() ? Marked::perhaps : Marked::yes);
    return found;
}

std::string byTheEdges(MyPoint place, const DesignBox& quilt) {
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
    std::string mark = "your mark " + markShapes::cornerLabel({zone.zoneNumber, corner}, {});
    std::string place = byTheEdges(zone.getZoneCorner(corner), QuiltInterfaceHolder::shared().quiltEdges());
    switch (isMarked(zone.zoneNumber, corner)) {
        case Marked::yes:
            return mark;
        case Marked::perhaps:
            return mark + " or " + place;
        default:
            return place;
    }
}

}  // namespace zonePlaces
