/*
 * Finds a crossing of a circle and a segment by dropping the centre onto the segment's line and
 * going half a chord either way from there.
 */
#include "geometry/lines/circleCrossing.h"

#include "geometry/points/mathBasics.h"

#include <utility>

namespace MyMath {

namespace {

bool isWithinRange(double value, double a, double b) {
    constexpr double tolerance = 0.001;
    return inBounds(value, std::min(a, b) - tolerance, std::max(a, b) + tolerance);
}

}  // namespace

std::optional<MyPoint> circleLineIntersect(MyPoint centre, float radius, MyPoint start, MyPoint end) {
    const bool isUpright = std::fabs(end.x - start.x) < 0.0001F;
    // Puts the end with the smaller coordinate first, so that the nearer crossing below is the one
    // promised.
    if (isUpright ? end.y < start.y : end.x < start.x) std::swap(start, end);
    const double length = distancePoints(start, end);
    const double dx = isUpright ? 0 : (double{end.x} - start.x) / length;
    const double dy = isUpright ? 1 : (double{end.y} - start.y) / length;
    // For centre (5,3), radius 5 and (0,0)-(10,0), foot is 5, beside -3 and halfChord 4, so (1,0)
    // is tried first.
    const double foot = (double{centre.x} - start.x) * dx + (double{centre.y} - start.y) * dy;
    const double beside = (double{centre.x} - start.x) * dy - (double{centre.y} - start.y) * dx;
    // Keeps the root below from going negative.
    if (std::fabs(beside) > radius) return {};
    const double halfChord = std::sqrt(double{radius} * radius - beside * beside);
    for (const double along : {foot - halfChord, foot + halfChord}) {
        const MyPoint crossing = toPoint(start.x + along * dx, start.y + along * dy);
        if (isWithinRange(crossing.x, start.x, end.x) && isWithinRange(crossing.y, start.y, end.y))
            return crossing;
    }
    return {};
}

}  // namespace MyMath
