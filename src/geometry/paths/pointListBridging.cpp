/*
 * Turns a path into sections, puts a bridge into each gap where both neighbours were cut, and then
 * tries once more with the last section reversed. A place is first given a side number of the
 * guide, and the two numbers decide whether the bridge is empty, one corner, two corners or a
 * break. Both passes use the same joining step, and the result with fewer breaks wins.
 */
#include "geometry/paths/pointListBridging.h"

#include "geometry/lines/perpendiculars.h"
#include "geometry/paths/pointListClipping.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"

#include <algorithm>
#include <limits>

namespace PointListUtils {

namespace {

constexpr int noSide = -1;

struct Guide {
    std::span<const MyPoint> corners;
    std::string_view mode;

    // Side i runs from corner i to corner i + 1; the remainder lets callers add to a side number
    // without wrapping it themselves.
    MyPoint corner(int index) const { return corners[index % 4]; }
    bool names(int side) const { return mode.find("trbl"[side % 4]) != std::string_view::npos; }
};

// The side a place lies on. Where all are allowed, "on none" counts as one more.
int getBoxSideOfPoint(MyPoint p, const Guide& guide) {
    // The first side less than 0.1 away wins, so a place at corner 1 belongs to side 0, not 1. A
    // count of 4 means that no side was near.
    int side = 0;
    while (side < 4 &&
           MyMath::distancePointToLineNotBracketed(guide.corner(side), guide.corner(side + 1), p) >= 0.1F)
        ++side;
    if (guide.mode.empty() || (side < 4 && guide.names(side))) return side;
    return noSide;
}

// From one side round two corners to the opposite one, the shorter way of those allowed.
std::vector<MyPoint> chooseCornerRoute(MyPoint a, MyPoint b, int side, const Guide& guide) {
    // Stands for a way along a side that the mode doesn't name. With an empty mode that is true of
    // both ways, which leaves the break at the end.
    constexpr float notAllowed = std::numeric_limits<float>::max();
    const auto getCornerRouteLength = [&](MyPoint first, MyPoint second, int along) {
        if (!guide.names(along)) return notAllowed;
        return MyMath::toSingle(MyMath::distancePoints(a, first) + MyMath::distancePoints(first, second) +
                                MyMath::distancePoints(second, b));
    };
    // In a box 10 by 4 with corners (0,0), (10,0), (10,4), (0,4), going from (7,0) to (8,4) takes
    // 3 + 4 + 2 = 9 forward and 7 + 4 + 8 = 19 backward, so forward is chosen. Equal lengths go
    // backward.
    const MyPoint forward[] = {guide.corner(side + 1), guide.corner(side + 2)};
    const MyPoint backward[] = {guide.corner(side), guide.corner(side + 3)};
    const float forwardLength = getCornerRouteLength(forward[0], forward[1], side + 1);
    const float backwardLength = getCornerRouteLength(backward[0], backward[1], side + 3);
    if (forwardLength < backwardLength) return {forward[0], forward[1]};
    if (backwardLength != notAllowed) return {backward[0], backward[1]};
    return {breakPoint};
}

// What lies between the end of one section and the start of the next: nothing, corners or a break.
std::vector<MyPoint> bridgeAlongBoxEdges(MyPoint a, MyPoint b, const Guide& guide) {
    const int from = getBoxSideOfPoint(a, guide);
    const int to = getBoxSideOfPoint(b, guide);
    if (from == noSide || to == noSide) return {breakPoint};
    if (from == 4 || to == 4) return {breakPoint};
    if (from == to) return {};
    // Neighbouring sides share the corner at which the later one begins: from side 3 to side 0
    // that is corner 0.
    if (to == (from + 1) % 4) return {guide.corner(to)};
    if (from == (to + 1) % 4) return {guide.corner(from)};
    return chooseCornerRoute(a, b, from, guide);
}

std::vector<MyPoint> joinSections(std::span<const MyPoint> path, const Guide& guide) {
    std::vector<MyPoint> joined;
    bool mayLead = false;
    for (auto start = std::ranges::find_if(path, isPlace); start != path.end();) {
        const auto end = std::find_if_not(start, path.end(), isPlace);
        const bool isCut = !isWholeFigure({start, end});
        // `mayLead` is only set once a section has been added, so `joined` isn't empty here and
        // ends with a place.
        if (mayLead && isCut) {
            const auto bridge = bridgeAlongBoxEdges(joined.back(), *start, guide);
            joined.insert(joined.end(), bridge.begin(), bridge.end());
        } else if (!joined.empty()) {
            joined.push_back(breakPoint);
        }
        joined.insert(joined.end(), start, end);
        mayLead = isCut;
        // Skips the whole run of breaks, so several become one and those at the ends of the path
        // vanish.
        start = std::find_if(end, path.end(), isPlace);
    }
    return joined;
}

}  // namespace

std::vector<MyPoint> bridgePath(std::vector<MyPoint> path, std::span<const MyPoint> guide,
                                std::string_view mode) {
    if (guide.size() < 4) return path;
    path = joinSections(path, {guide, mode});
    // The base of the reverse iterator is the point behind the last break, or the beginning when
    // there is none and so nothing to turn.
    const auto lastSection = std::find_if(path.rbegin(), path.rend(), isPenUp).base();
    if (lastSection == path.begin()) return path;
    // Its other end may lie where it can be reached.
    std::vector<MyPoint> turned(path.begin(), lastSection);
    turned.insert(turned.end(), path.rbegin(), std::reverse_iterator(lastSection));
    turned = joinSections(turned, {guide, mode});
    // Only a real gain turns the section; with equally many breaks it keeps its direction.
    return std::ranges::count_if(turned, isPenUp) < std::ranges::count_if(path, isPenUp) ? turned : path;
}

std::string bridgeSections(std::string_view list, std::string_view guide, std::string_view mode) {
    if (list.find('#') == std::string_view::npos) return std::string(list);
    // The guide's points are a temporary that lives until this whole expression ends, which is
    // long enough for the span that looks at them.
    return pointArrayToList(bridgePath(pointListToArray(list), pointListToArray(guide), mode), -1, 0, 0,
                            true);
}

}  // namespace PointListUtils
