/*
 * Cuts segments and paths to a rectangle and tells where a whole box lies in relation to it.
 * clipPointList sends each segment of a path through clipLineSegment and joins what is left, with
 * breaks between separate parts.
 */
#include "zones/holder/ClipUtil.h"

#include <cmath>

namespace {

/// Noise in the last digits puts a line that runs along an edge beside it, and parts of it on either side.
float ontoEdge(float place, float low, float high) {
    // Beside an edge at 10, a place of 9.9996 becomes 10, while 9.999 stays.
    constexpr float noise = 0.0005F;
    if (std::fabs(place - low) <= noise) return low;
    return std::fabs(place - high) <= noise ? high : place;
}

}  // namespace

ClipUtil::ClipUtil(const DesignBox& rectangle) : box(rectangle.rounded(4)) {
    clipper.setRegion(box.lft, box.top, box.rgt, box.btm);
}

bool ClipUtil::clipLineSegment(MyPoint& from, MyPoint& to) const {
    const auto settled = [this](MyPoint point) {
        return MyPoint{ontoEdge(point.x, box.lft, box.rgt), ontoEdge(point.y, box.top, box.btm)};
    };
    const MyPoint first = settled(from), last = settled(to);
    MyPoint start, end;
    if (!clipper.cohenSutherlandClip(first, last, start, end)) return false;
    // What only touches an edge leaves no speck there.
    const bool isCut = start != first || end != last;
    // Ends that agree to three decimals become one point, but only after a cut; a short segment
    // that lies inside keeps its length.
    if (isCut && start.isEqualTo(end, 3)) end = start;
    from = start;
    to = end;
    return true;
}

ClipUtil::Type ClipUtil::clipType(const DesignBox& extents) const {
    const DesignBox rounded = extents.rounded(3);
    if (rounded.isEmpty() || !box.meets(rounded)) return outside;
    return box.contains(rounded) ? inside : crossing;
}

std::vector<MyPoint> ClipUtil::clipPointList(std::span<const MyPoint> path) const {
    std::vector<MyPoint> clipped;
    for (std::size_t i = 1; i < path.size(); ++i) {
        MyPoint from = path[i - 1];
        MyPoint to = path[i];
        if (isPenUp(from) || isPenUp(to) || !clipLineSegment(from, to)) {
            // A second segment outside finds the break already there and adds none.
            if (!clipped.empty() && !isPenUp(clipped.back())) clipped.push_back(breakPoint);
            continue;
        }
        // Segments that follow on share a point: A, B, C inside give three points, not A, B, B, C.
        if (clipped.empty() || clipped.back() != from) clipped.push_back(from);
        clipped.push_back(to);
    }
    return clipped;
}
