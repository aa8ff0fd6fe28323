/*
 * Turns points into fractions of a box and back, reading the box from its text on each call. In
 * the upright case corner 0 is the origin, corner 1 gives the width and corner 3 the height; the
 * tilted case uses all four corners. angularIntersect stands apart and compares directions as seen
 * from a centre.
 */
#include "geometry/shapes/ratios.h"

#include "geometry/lines/angles.h"
#include "geometry/lines/intersections.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"

#include <utility>

namespace MyMath {

std::string ratioizePoint(std::string_view box, MyPoint p) {
    const auto corners = PointListUtils::pointListToArray(box);
    if (corners.size() < 4) return p.toString();
    // Width and height keep their signs, so the direction of the box does not matter. With corner
    // 0 at (10,50), width 20 and height -40, the point (15,40) becomes 0.25,0.25, and
    // deRatioizePoint leads it back.
    const double width = double{corners[1].x} - corners[0].x;
    const double height = double{corners[3].y} - corners[0].y;
    const double x = width == 0 ? p.x : (double{p.x} - corners[0].x) / width;
    const double y = height == 0 ? p.y : (double{p.y} - corners[0].y) / height;
    return toPoint(x, y).toString();
}

std::string deRatioizePoint(std::string_view box, MyPoint ratio) {
    const auto corners = PointListUtils::pointListToArray(box);
    if (corners.size() < 4) return ratio.toString();
    const double width = double{corners[1].x} - corners[0].x;
    const double height = double{corners[3].y} - corners[0].y;
    return toPoint(corners[0].x + ratio.x * width, corners[0].y + ratio.y * height).toString();
}

std::string deRatioizePointTiltedBox(std::string_view box, MyPoint ratio, std::string_view flips) {
    auto corners = PointListUtils::pointListToArray(box);
    if (corners.size() < 4) return ratio.toString();
    MyPoint flip;
    flip.toObject(flips);
    // Flipping renames the corners instead of changing the ratio, and any value but 1 counts as a
    // flip. Both flips together exchange each corner with the opposite one.
    if (flip.x != 1) {
        std::swap(corners[0], corners[1]);
        std::swap(corners[3], corners[2]);
    }
    if (flip.y != 1) {
        std::swap(corners[0], corners[3]);
        std::swap(corners[1], corners[2]);
    }
    // Goes the same part along the first edge and the edge opposite, which corner 3 begins, then
    // along the line between these two places.
    const MyPoint start = getNewSegmentByPercent(corners[0], corners[1], ratio.x);
    const MyPoint end = getNewSegmentByPercent(corners[3], corners[2], ratio.x);
    return getNewSegmentByPercent(start, end, ratio.y).toString();
}

MyPoint angularIntersect(MyPoint cp, MyPoint p, MyPoint s1, MyPoint s2) {
    const double direction = getAnglePoints(cp, p);
    double from = getAnglePoints(cp, s1);
    double to = getAnglePoints(cp, s2);
    // The smaller of the two sectors; when it holds the angle 0, it ends before it begins.
    if (to < from) std::swap(from, to);
    if (to - from > toSingle(pi)) std::swap(from, to);
    // In degrees, 10 and 350 are exchanged, so the sector runs from 350 through 0 to 10 and holds
    // both 355 and 5. The start belongs to the sector but the end does not.
    const bool isBetween =
        from <= to ? from <= direction && direction < to : direction >= from || direction < to;
    const auto [crossing, isFound] = getLineIntersectionPoints(cp, p, s1, s2);
    return isBetween && isFound ? crossing : breakPoint;
}

}  // namespace MyMath
