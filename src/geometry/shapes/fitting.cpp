/*
 * Scales a polygon about an anchor until it just fits a boundary, and does small sums for sizes
 * and whole parts. keepPolyInPoly() parses the texts and asks roomForPolygon() for one factor,
 * which sends a ray from the anchor through each corner with reachOfRay() and keeps the tightest
 * limit. All reaches are multiples of the distance from anchor to corner, so they can be compared
 * directly and used as the scale. A reach of 0 stands for no meeting, and a room of 1 for no
 * change.
 */
#include "geometry/shapes/fitting.h"

#include "core/text/numbers.h"
#include "geometry/lines/angles.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"

#include <algorithm>
#include <cmath>

namespace MyMath {

namespace {

// A carriage that stands this close to the edge of the safe area stands on it.
constexpr double touching = 0.001;

}  // namespace

double roomForPolygon(std::span<const MyPoint> polygon, std::span<const MyPoint> boundary, MyPoint anchor) {
    // From outside, a ray first enters the boundary and is stopped where it leaves it again.
    const bool isInside = pointInPolygon(boundary, anchor);
    double room = 0;
    bool mayGrow = true;
    for (const MyPoint corner : polygon) {
        // A corner on the anchor gives no direction for a ray and stays where it is at any scale.
        if (!isPlace(corner) || distancePoints(anchor, corner) < touching) continue;
        const RayReach reach =
            reachOfRay(anchor, double{corner.x} - anchor.x, double{corner.y} - anchor.y, boundary, touching);
        const double limit = isInside ? reach.nearest : reach.farthest;
        // A corner that is outside as soon as it leaves the anchor fits at no size.
        if (limit == 0) mayGrow = false;
        // The smallest limit wins: a corner 4 away with an edge at 2 gives 0.5, and another that
        // could double gives 2, so the whole polygon is halved.
        if (limit > 0 && (room == 0 || limit < room)) room = limit;
    }
    // A corner without a limit forbids growing only; a room below 1 still shrinks the polygon.
    return room == 0 || (room > 1 && !mayGrow) ? 1 : room;
}

RayReach reachOfRay(MyPoint start, double dx, double dy, std::span<const MyPoint> boundary, double tooClose) {
    const double length = std::sqrt(dx * dx + dy * dy);
    RayReach reach;
    for (std::size_t i = 0; i < boundary.size(); ++i) {
        const MyPoint from = boundary[i];
        const MyPoint to = boundary[i + 1 == boundary.size() ? 0 : i + 1];
        if (!isPlace(from) || !isPlace(to)) continue;
        const double edgeX = double{to.x} - from.x;
        const double edgeY = double{to.y} - from.y;
        const double determinant = dx * edgeY - dy * edgeX;
        // Parallel lines have no single meeting point. This also drops edges without length, which
        // would otherwise divide by 0 in the tolerance.
        if (determinant == 0) continue;
        const double awayX = double{from.x} - start.x;
        const double awayY = double{from.y} - start.y;
        // Solves start + alongRay * ray = from + alongEdge * edge. From 0,0 with the ray (4, 0)
        // and an edge from 2,-1 to 2,3 the determinant is 16, alongRay 8 / 16 = 0.5 and alongEdge
        // 4 / 16 = 0.25.
        const double alongRay = (awayX * edgeY - awayY * edgeX) / determinant;
        const double alongEdge = (awayX * dy - awayY * dx) / determinant;
        // A ray that runs along one edge is stopped by the end of the next.
        const double tolerance = touching / std::sqrt(edgeX * edgeX + edgeY * edgeY);
        if (alongRay <= 0 || alongRay * length < tooClose) continue;
        if (!inBounds(alongEdge, -tolerance, 1 + tolerance)) continue;
        if (reach.nearest == 0 || alongRay < reach.nearest) reach.nearest = alongRay;
        reach.farthest = std::max(reach.farthest, alongRay);
    }
    return reach;
}

std::string keepPolyInPoly(std::string_view polygon, std::string_view boundary, std::string_view anchor) {
    MyPoint centre;
    centre.toObject(anchor);
    const auto corners = PointListUtils::pointListToArray(polygon);
    const double room = roomForPolygon(corners, PointListUtils::pointListToArray(boundary), centre);
    // Hands back the caller's own text, so that its numbers are not written anew.
    if (room == 1) return std::string(polygon);

    std::string fitted;
    for (const MyPoint corner : corners) {
        const MyPoint moved =
            isPlace(corner) ? getNewSegmentByPercent(centre, corner, toSingle(room)) : corner;
        if (!fitted.empty()) fitted += ':';
        moved.appendTo(fitted);
    }
    return fitted;
}

std::string setSize(std::string_view command, MyPoint size, float value, bool lock) {
    constexpr float smallest = 0.25F;
    const bool isWidth = command == "SIZEX" || command == "SETSIZEX";
    const bool isHeight = command == "SIZEY" || command == "SETSIZEY";
    MyPoint result = size;
    // References into the result, so that one piece of code serves both directions. A side of 0 is
    // turned away below, as the lock divides by it.
    float& side = isWidth ? result.x : result.y;
    float& otherSide = isWidth ? result.y : result.x;
    if ((!isWidth && !isHeight) || side == 0) return size.toString();

    const float before = side;
    const bool replaces = command.substr(0, 3) == "SET";
    side = std::max(smallest, replaces ? value : toSingle(double{side} + value));
    // Follows the side after it was held at the minimum: 2 by 4 with "SIZEX" and -3 becomes 0.25
    // wide and 4 * 0.25 / 2 = 0.5 high.
    if (lock) otherSide = toSingle(double{otherSide} * side / before);
    return result.toString();
}

std::string intDivide(int numerator, int denominator) {
    std::string parts;
    if (denominator < 1) return parts;
    int part = numerator / denominator;
    int rest = numerator % denominator;
    // Division rounds towards 0, so a negative numerator leaves a negative rest. Borrowing one
    // from each part makes it positive: -7 by 3 goes from -2 rest -1 to -3 rest 2, giving
    // "-2,-2,-3".
    if (rest < 0) {
        --part;
        rest += denominator;
    }
    for (int i = 0; i < denominator; ++i) {
        if (i > 0) parts += ',';
        // The first parts take one each from the rest, which keeps the sum exact: 10 by 4 gives
        // "3,3,2,2".
        numbers::append(parts, i < rest ? part + 1 : part);
    }
    return parts;
}

int ceiling(float s) {
    return numbers::toInt32(std::ceil(s));
}

}  // namespace MyMath
