/*
 * Measures directions and angles and decides on which side of a line, or within which box or
 * polygon, a point lies. pointInPolygon first rules out points beyond the polygon's box, then asks
 * windingNumber, which counts edges beside the point and turns to a sum of angles from GetAngleABC
 * when the point is on an edge. findPointInPolygon tries places beside each edge with that same
 * test until one fits.
 */
#include "geometry/lines/angles.h"

#include "core/text/numbers.h"
#include "geometry/lines/intersections.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/slopes.h"

#include <algorithm>
#include <cmath>

namespace MyMath {

namespace {

// Of the vectors from b to a and from b to c.
float dotProduct(MyPoint a, MyPoint b, MyPoint c) {
    return toSingle((double{c.x} - b.x) * (double{a.x} - b.x) + (double{c.y} - b.y) * (double{a.y} - b.y));
}

// The winding number by the angles under which each edge is seen. This also decides for a point that lies on
// an edge or a corner.
int windingByAngles(std::span<const MyPoint> polygon, MyPoint p) {
    // Each angle runs from the edge's end back to its start, which makes a counter-clockwise round
    // negative, as in windingNumber.
    double sum = 0;
    for (std::size_t i = 0; i < polygon.size(); ++i)
        sum += GetAngleABC(polygon[(i + 1) % polygon.size()], p, polygon[i]);
    return numbers::toInt32(sum / (2 * pi));
}

// Beyond a side means that all corners lie strictly to one side of p. An empty polygon satisfies
// this too, so every point is outside it.
bool isOutsideBox(std::span<const MyPoint> polygon, MyPoint p) {
    const auto all = [polygon](auto isBeyond) {
        return std::all_of(polygon.begin(), polygon.end(), isBeyond);
    };
    return all([p](MyPoint corner) { return corner.x < p.x; }) ||
           all([p](MyPoint corner) { return corner.x > p.x; }) ||
           all([p](MyPoint corner) { return corner.y < p.y; }) ||
           all([p](MyPoint corner) { return corner.y > p.y; });
}

}  // namespace

double getAnglePoints(MyPoint p1, MyPoint p2, bool degrees) {
    const double angle = directionAngle(double{p2.x} - p1.x, double{p2.y} - p1.y);
    return degrees ? 180 * angle / pi : angle;
}

double angleDiff(double a1, double a2, bool degrees) {
    const double halfTurn = degrees ? 180 : pi;
    const double difference = std::fabs(a1 - a2);
    // Goes the shorter way round: 350 and 10 degrees differ by 340, which becomes 20. Expects
    // directions no more than one turn apart.
    return difference > halfTurn ? std::fabs(difference - 2 * halfTurn) : difference;
}

float angleDiffNew(float a1, float a2, bool degrees) {
    return angleDiffAsSingle(a1, a2, degrees);
}

float GetAngleABC(MyPoint a, MyPoint b, MyPoint c) {
    // The lengths of both arms cancel out in the quotient, so neither has to be scaled to 1.
    return ATan2(CrossProductLength(a, b, c), dotProduct(a, b, c));
}

int windingNumber(std::span<const MyPoint> polygon, MyPoint p) {
    // Counts the edges that pass the height of p to its right, upward ones against downward ones.
    int turns = 0;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        const MyPoint start = polygon[i];
        const MyPoint end = polygon[i + 1 == polygon.size() ? 0 : i + 1];
        if (!inBounds(p.y, start.y, end.y)) continue;
        // Positive when p lies to the left of the edge as it runs, 0 when it lies on its line.
        const double side = (double{end.x} - start.x) * (double{p.y} - start.y) -
                            (double{p.x} - start.x) * (double{end.y} - start.y);
        if (side == 0 && inBounds(p.x, start.x, end.x)) return windingByAngles(polygon, p);
        // One end counts and the other does not, so a corner at the height of p is not counted for
        // both its edges. Around (2,2) the square (0,0), (4,0), (4,4), (0,4) has one upward edge
        // to the right, with side 8, and gives -1.
        if (start.y <= p.y && end.y > p.y && side > 0) --turns;
        if (start.y > p.y && end.y <= p.y && side < 0) ++turns;
    }
    return turns;
}

bool pointInPolygon(std::span<const MyPoint> polygon, MyPoint p) {
    // The remainder of a negative count is -1, so the test is against 0 and not for 1.
    return !isOutsideBox(polygon, p) && windingNumber(polygon, p) % 2 != 0;
}

MyPoint findPointInPolygon(std::string_view polygon, float tolerance) {
    const auto corners = PointListUtils::pointListToArray(polygon);
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const MyPoint end = corners[i + 1 == corners.size() ? 0 : i + 1];
        // Repeated corners make an edge without direction, which has no bisector.
        if (corners[i] == end) continue;
        // Both sides are tried, so the sense in which the polygon runs does not matter.
        const auto [left, right] = getPerpPointBisector(corners[i], end, tolerance);
        for (const MyPoint candidate : {left, right}) {
            if (pointInPolygon(corners, candidate)) return candidate;
        }
    }
    return {};
}

bool pointToRight(MyPoint p1, MyPoint p2, MyPoint p) {
    // Crosses p1-p2 with the level line through p, which is spanned by p and the place 1 to its
    // left.
    return getLineIntersectionPoints(p1, p2, {p.x - 1, p.y}, p).point.x >= p.x;
}

bool PointsOnSameSide(MyPoint p1, MyPoint p2, MyPoint a, MyPoint b) {
    // Equal signs give a positive product. A point on the line gives 0 and so agrees with either
    // side.
    return double{CrossProductLength(b, a, p1)} * CrossProductLength(b, a, p2) >= 0;
}

bool inboxCoords(double x1, double y1, double x2, double y2, double x, double y) {
    return inBounds(x, x1, x2) && inBounds(y, y1, y2);
}

bool inBoxPoints(MyPoint p1, MyPoint p2, MyPoint p) {
    return inboxCoords(p1.x, p1.y, p2.x, p2.y, p.x, p.y);
}

bool isContained(float itemMin, float itemMax, float targetMin, float targetMax, float tolerance) {
    // A target of 0 to 10 with tolerance 0.1 has a margin of 1 and takes items within -1 to 11.
    const double margin = std::fabs(double{targetMax} - targetMin) * tolerance;
    return toSingle(targetMin - margin) <= itemMin && toSingle(targetMax + margin) >= itemMax;
}

void rotateArray(std::span<MyPoint> points, MyPoint centre, float angle) {
    const double cosine = std::cos(angle);
    const double sine = std::sin(angle);
    for (MyPoint& point : points) {
        // Turning a mark would make an ordinary point of it.
        if (!isPlace(point)) continue;
        // Both offsets are taken before the point is overwritten, as each new coordinate needs
        // both old ones.
        const double x = double{point.x} - centre.x;
        const double y = double{point.y} - centre.y;
        point = toPoint(centre.x + x * cosine - y * sine, centre.y + x * sine + y * cosine);
    }
}

}  // namespace MyMath
