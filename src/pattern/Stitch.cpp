/*
 * Keeps the two ends of a stitch and derives length and direction from them once, in SetV, so
 * these always fit the ends. The circle search works from the ends alone.
 */
#include "pattern/Stitch.h"

#include "geometry/points/mathBasics.h"
#include "geometry/points/slopes.h"

#include <cmath>

void Stitch::SetV(float startX, float startY, float endX, float endY) {
    from = {startX, startY};
    to = {endX, endY};
    size = MyMath::toSingle(MyMath::distancePoints(from, to));
    direction = MyMath::getAngleFromCoords(startX, startY, endX, endY, false);
}

float Stitch::DistToEnd(float x, float y) const {
    return MyMath::toSingle(MyMath::distancePoints({x, y}, to));
}

std::optional<MyPoint> Stitch::FindCircleIntersection(float centreX, float centreY, float radius) const {
    // Of two crossings the one further to the right comes first, on an upright line the one with the larger
    // y.
    const bool isTurned = from.x != to.x ? from.x > to.x : from.y > to.y;
    const MyPoint start = isTurned ? to : from;
    const MyPoint end = isTurned ? from : to;
    const double length = MyMath::distancePoints(start, end);
    const double alongX = length > 0 ? (double{end.x} - start.x) / length : 0;
    // A stitch without length counts as pointing to +y, which avoids a division by zero.
    const double alongY = length > 0 ? (double{end.y} - start.y) / length : 1;

    const double centre = (centreX - double{start.x}) * alongX + (centreY - double{start.y}) * alongY;
    const double aside = (centreX - double{start.x}) * alongY - (centreY - double{start.y}) * alongX;
    const double square = double{radius} * radius - aside * aside;
    // Written as a negation so that a result that is not a number also gives none.
    if (!(square >= 0)) return {};
    double crossing = centre + std::sqrt(square);
    // For a stitch from (0, 0) to (10, 0) and radius 5, a centre at (8, 3) gives 12, past the end,
    // so 4 is taken. This second crossing is not checked and may lie off the stitch.
    if (crossing < 0 || crossing > length) crossing = centre - std::sqrt(square);
    return MyMath::toPoint(start.x + crossing * alongX, start.y + crossing * alongY);
}
