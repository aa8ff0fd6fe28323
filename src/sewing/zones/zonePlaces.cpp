/*
 * Puts a corner of a zone into words for a hint. The file keeps one list of stitched marks for as
 * long as the program runs: noteMark fills it, forgetMarks empties it, and describe searches it. A
 * mark that lies at the corner is the best answer, then the corner's own mark with its distance,
 * then what the markers of the zoning suggest, and last the distances from the quilt's edges.
 * Places are compared with a small tolerance throughout, because they are floats.
 */
#include "sewing/zones/zonePlaces.h"

#include "core/text/numbers.h"
#include "pattern/activeJob.h"
#include "pattern/plot/preferences.h"
#include "sewing/zones/markShapes.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoningParms.h"

#include <algorithm>
#include <cmath>

namespace zonePlaces {

namespace {

struct StitchedMark {
    std::string label;
    MyPoint place;  // in the design
};

// The list is made at the first call and is shared by all functions here, so a mark noted for one
// zone can be found for another.
std::vector<StitchedMark>& stitchedMarks() {
    static std::vector<StitchedMark> marks;
    return marks;
}

// The order counts: isMarked takes the largest value it meets with std::max, so the surer answer
// has to stand later.
enum class Marked { no, perhaps, yes };

// Searches the corner markers of all zones for one that this corner owns, since a mark may be kept
// with another zone than the one it is meant for. The result tells only what the zoning provides
// for; describe asks for it when no stitched mark with this label has been noted.
Marked isMarked(int zoneNumber, ZoneCorner corner) {
    Marked found = Marked::no;
    const zoneQuilt& zones = zoneQuilt::shared();
    // Of a project the marks may have been stitched before they were noted.
    const Marked claimed =
        activeJob::state.activeJobType == activeJob::zoneProject ? Marked::yes : Marked::perhaps;
    for (ZoneAddress at; at.row < zones.getZoneRowCount(); ++at.row)
        for (at.col = 0; at.col < zones.getZoneCount(at.row); ++at.col)
            for (const ZoneMark& mark : zones.getCornerMarkers(at))
                for (const ZoneMark::Owner& owner : mark.owners)
                    if (owner.zoneNumber == zoneNumber && owner.corner == corner)
                        // The quilter may have passed over an empty zone.
                        found = std::max(found, zones.zone(at).isEmpty() ? Marked::perhaps : claimed);
    return found;
}

// The tolerance is 0.02 and excludes its end: 12.01 counts as 12, 12.03 does not.
bool isAt(float a, float b) {
    return std::fabs(a - b) < 0.02F;
}

std::string inches(float length) {
    return numbers::toText(numbers::roundTo(length, 2)) + (isAt(length, 1) ? " inch" : " inches");
}

// The top edge is tested before the sides, so that an upper corner is named as a corner. On a
// quilt from 0 to 60 across with its top at 0, the place (30, 0) is the middle of the top edge,
// and (60, 12) is on the right edge, 12 inches below the top. The bottom edge has no wording of
// its own: a place on it is measured from the top.
std::string byTheEdges(MyPoint place, const DesignBox& quilt) {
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

/// "0.5 inches above your mark 3A".
std::string byTheMark(MyPoint place, const StitchedMark& mark) {
    // Y grows downwards, so a negative difference means above. A place at (10, 4.5) and a mark 3A
    // at (12, 5) give -2 and -0.5: "0.5 inches above and 2 inches to the left of your mark 3A".
    const float across = place.x - mark.place.x, down = place.y - mark.place.y;
    std::string way;
    if (!isAt(down, 0)) way = inches(std::fabs(down)) + (down < 0 ? " above" : " below");
    if (!isAt(across, 0))
        way += (way.empty() ? "" : " and ") + inches(std::fabs(across)) +
               (across < 0 ? " to the left of" : " to the right of");
    // At least one direction has to differ by the tolerance or more, or the text would begin with
    // a blank. describe sees to that by coming here only when the mark is not at the place.
    return way + " your mark " + mark.label;
}

}  // namespace

// A mark can belong to corners of several zones. It gets one entry for each owner, all with the
// same place, so that it is found under any of its labels.
void noteMark(const ZoneMark& mark) {
    for (const ZoneMark::Owner& owner : mark.owners) {
        const std::string label = markShapes::cornerLabel(owner, {});
        // The older entry goes first: labels stay unique, and a mark stitched again counts where
        // it was stitched last.
        std::erase_if(stitchedMarks(), [&](const StitchedMark& other) { return other.label == label; });
        stitchedMarks().push_back({label, mark.point});
    }
}

void forgetMarks() {
    stitchedMarks().clear();
}

std::string describe(ZoneAddress at, ZoneCorner corner) {
    const Zone& zone = zoneQuilt::shared().zone(at);
    const MyPoint point = zone.getZoneCorner(corner);
    const std::string place = byTheEdges(point, QuiltInterfaceHolder::shared().quiltEdges());
    // The first zone has no zone before it whose end could have been marked, so it is described by
    // the edges. After a rezoning in mid-quilt it may well begin at marks, and the search below
    // goes ahead.
    const bool isFirstOfQuilt = at == ZoneAddress{} && !ZoningParms::state.rezoneFlag;
    if (isFirstOfQuilt || !preferences::state.markNextZoneToolOn) return place;

    const std::string label = markShapes::cornerLabel({zone.zoneNumber, corner}, {});
    const auto& marks = stitchedMarks();
    const auto isHere = [&](const StitchedMark& mark) {
        return isAt(mark.place.x, point.x) && isAt(mark.place.y, point.y);
    };
    // The corner's own mark is looked for by its label, wherever it lies. If it is not at the
    // corner, any other mark at that place will do, and the hint then names that mark's label.
    const auto own = std::ranges::find(marks, label, &StitchedMark::label);
    const auto here = own != marks.end() && isHere(*own) ? own : std::ranges::find_if(marks, isHere);
    if (here != marks.end()) return "your mark " + here->label;
    // The own mark exists but the corner has moved away from it, so the hint gives both the edges
    // and the way from the mark.
    if (own != marks.end()) return place + " (" + byTheMark(point, *own) + ")";
    // No mark with this label has been noted, so the zoning has to tell whether there should be
    // one.
    switch (isMarked(zone.zoneNumber, corner)) {
        case Marked::yes:
            return "your mark " + label;
        case Marked::perhaps:
            // It was made for the zones as they were cut then.
            return place + " (your mark " + label + ", if nothing has changed since)";
        default:
            return place;
    }
}

}  // namespace zonePlaces
