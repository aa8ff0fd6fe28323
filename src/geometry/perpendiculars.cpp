/*
 * Builds points from a line by taking the vector between two points, turning it if a perpendicular
 * is wanted, and moving a point along a multiple of it. To go a given distance, that distance is
 * divided by the vector's length, so a segment without length is handled before the division.
 * Positive multiples of the turned vector lie to the right and negative ones to the left. Points
 * to read are mostly passed by value, so a result may be written into a variable that was also an
 * input.
 */
#include "geometry/perpendiculars.h"

#include "geometry/mathBasics.h"

#include <cmath>

namespace MyMath {

namespace {

// Kept in double, so that the steps between do not round to float.
struct Vector {
    double x = 0;
    double y = 0;

    double length() const { return std::sqrt(x * x + y * y); }
};

Vector between(MyPoint from, MyPoint to) {
    return {double{to.x} - from.x, double{to.y} - from.y};
}

// The point moved along a vector, so many times its length.
MyPoint moved(MyPoint point, Vector vector, double times) {
    return toPoint(point.x + vector.x * times, point.y + vector.y * times);
}

// The vector turned a quarter to the right.
Vector turnedRight(Vector vector) {
    // (1, 0) becomes (0, -1). The length stays, so callers can still divide by it.
    return {vector.y, -vector.x};
}

MyPoint middle(MyPoint p1, MyPoint p2) {
    MyPoint result;
    averagePoints(p1, p2, result);
    return result;
}

}  // namespace

// From (0, 0) to (4, 2) the middle is (2, 1). The slope across is -4/2, so 3 further in x is 6
// lower in y, and the second point is (5, -5).
void getPerpBisector(float x1, float y1, float x2, float y2, float& xc, float& yc, float& x3, float& y3) {
    constexpr float step = 3;
    const auto [dx, dy] = between({x1, y1}, {x2, y2});
    const MyPoint centre = middle({x1, y1}, {x2, y2});
    MyPoint second = toPoint(double{centre.x} + step, centre.y - step * (dy == 0 ? 0 : dx / dy));
    // A level segment has an upright bisector with no slope to follow, so the step goes into y.
    // Two equal points keep the step in x.
    if (dy == 0 && dx != 0) second = toPoint(centre.x, double{centre.y} + step);
    xc = centre.x;
    yc = centre.y;
    x3 = second.x;
    y3 = second.y;
}

void getPerpBisectorPoints(MyPoint p1, MyPoint p2, MyPoint& centre, MyPoint& second, bool mirror) {
    getPerpBisector(p1.x, p1.y, p2.x, p2.y, centre.x, centre.y, second.x, second.y);
    // (5, -5) about the middle (2, 1) becomes (-1, 7).
    if (mirror) second = moved(centre, between(centre, second), -1);
}

double distancePointToLineSegment(double x1, double y1, double x2, double y2, double x3, double y3) {
    const double dx = x2 - x1;
    const double dy = y2 - y1;
    const double square = dx * dx + dy * dy;
    // Two equal points give the plain distance here, not -1 as in distancePointToSegReturnPoint.
    if (square == 0) return distanceCoords(x1, y1, x3, y3);
    // Rounding alone takes nobody off the end of a segment.
    constexpr double tolerance = 0.000005;
    // The fraction of the way at which the perpendicular meets the line. For (0, 0)-(10, 0), the
    // point (5, 3) gives 0.5 and distance 3, while (12, 3) gives 1.2 and so -1.
    const double along = ((x3 - x1) * dx + (y3 - y1) * dy) / square;
    if (!inBounds(along, -tolerance, 1 + tolerance)) return -1;
    return distanceCoords(x1 + dx * along, y1 + dy * along, x3, y3);
}

float distancePointToSegReturnPoint(MyPoint p1, MyPoint p2, MyPoint p, MyPoint& foot) {
    const Vector way = between(p1, p2);
    const Vector offset = between(p1, p);
    const double square = way.x * way.x + way.y * way.y;
    if (square == 0) {
        foot = p1;
        return -1;
    }
    const double along = (offset.x * way.x + offset.y * way.y) / square;
    // The bounds are not widened as in distancePointToLineSegment, so the two can differ right at
    // an end.
    if (!inBounds(along, 0, 1)) return -1;
    foot = moved(p1, way, along);
    return toSingle(distancePoints(p, foot));
}

float distancePointToLineNotBracketed(MyPoint p1, MyPoint p2, MyPoint p) {
    MyPoint foot;
    return getPerpPointLineIntersection(p1, p2, p, foot);
}

float getPerpPointLineIntersection(MyPoint p1, MyPoint p2, MyPoint p, MyPoint& foot) {
    const Vector way = between(p1, p2);
    const Vector offset = between(p1, p);
    // Also catches two equal points, so the square below is never 0 for them.
    if (way.x == 0) {
        foot = {p1.x, p.y};
        return toSingle(std::fabs(offset.x));
    }
    const double square = way.x * way.x + way.y * way.y;
    foot = moved(p1, way, (offset.x * way.x + offset.y * way.y) / square);
    // The cross product divided by the length. For (0, 0)-(4, 3) and the point (5, 0) it is 15 / 5
    // = 3, with the foot at (3.2, 2.4).
    return toSingle(std::fabs(way.x * offset.y - way.y * offset.x) / std::sqrt(square));
}

void getPerpPointFromLine(MyPoint p1, MyPoint p2, MyPoint& p) {
    // (0, 0)-(2, 0) gives (2, -2).
    p = moved(p2, turnedRight(between(p1, p2)), 1);
}

void getPerpLine(MyPoint p1, MyPoint& p2, MyPoint& p3, float multiplier) {
    const Vector right = turnedRight(between(p1, p2));
    // p2 is both input and result, so its old place is kept for both ends. For (0, 0)-(2, 0) and
    // multiplier 0.5, p3 is (2, -1) and p2 becomes (2, 1).
    const MyPoint foot = p2;
    p3 = moved(foot, right, multiplier);
    p2 = moved(foot, right, -multiplier);
}

void getPerpEndSeg(MyPoint p1, MyPoint p2, MyPoint p, MyPoint& result, float& d, MyPoint target) {
    // Here -1 is a signal, not a length. The caller's d is overwritten with the measured distance
    // and the target passed in is ignored, so set d again before another such call.
    const bool reachesLikeP = d == -1;
    if (reachesLikeP) {
        d = distancePointToLineNotBracketed(p1, p2, p);
        target = p;
    }
    const Vector right = turnedRight(between(p1, p2));
    const double length = right.length();
    const double times = length == 0 ? 0 : d / length;
    const MyPoint onTheRight = moved(p2, right, times);
    const MyPoint onTheLeft = moved(p2, right, -times);
    // With (0, 0)-(4, 0), p at (1, 3) and d = -1, the ends are (4, -3) and (4, 3), and the second
    // is nearer. A tie goes to the left.
    const bool rightIsNearer = distancePoints(onTheRight, target) < distancePoints(onTheLeft, target);
    result = rightIsNearer ? onTheRight : onTheLeft;
}

// (0, 0)-(4, 0) with s = 1 gives (2, -1). Two equal points give a place s further in x and s lower
// in y.
void getPerpPoint(MyPoint p1, MyPoint p2, float s, MyPoint& p3) {
    const Vector way = between(p1, p2);
    const double length = way.length();
    // Without a direction it goes off at 45 degrees.
    const Vector right = length == 0 ? Vector{1, -1} : turnedRight({way.x / length, way.y / length});
    p3 = moved(middle(p1, p2), right, s);
}

bool getPerpPointBisector(MyPoint p1, MyPoint p2, float distance, MyPoint& p3, MyPoint& p4) {
    const Vector right = turnedRight(between(p1, p2));
    const double length = right.length();
    // Zero puts both places in the middle, and only the return value tells the caller. A negative
    // distance swaps the sides.
    const double times = length == 0 ? 0 : distance / length;
    const MyPoint centre = middle(p1, p2);
    p3 = moved(centre, right, -times);
    p4 = moved(centre, right, times);
    return length != 0;
}

void getPerpsFromSegment(float width, MyPoint p1, MyPoint p2, std::array<MyPoint, 4>& band) {
    const Vector right = turnedRight(between(p1, p2));
    const double length = right.length();
    const double times = length == 0 ? 0 : width / length;
    // The band is twice the width across. To walk around its outline take the corners 0, 1, 3, 2;
    // in stored order the path would cross itself.
    band = {moved(p1, right, times), moved(p1, right, -times), moved(p2, right, times),
            moved(p2, right, -times)};
}

void makeParallelLine(MyPoint p1, MyPoint p2, MyPoint p, MyPoint& target) {
    target = moved(p, between(p1, p2), 1);
}

void getNewSegmentByLength(MyPoint p1, MyPoint p2, float d, MyPoint& result) {
    getInlineSegment(p1, p2, p1, d, result);
}

void getNewSegmentByPercent(MyPoint p1, MyPoint p2, float fraction, MyPoint& result) {
    // 0.25 is a quarter of the way. Nothing is clamped, so 1.5 lies beyond p2 and a negative
    // fraction behind p1.
    result = moved(p1, between(p1, p2), fraction);
}

void addDistanceToLine(MyPoint p1, MyPoint p2, float d, MyPoint& result) {
    // Without a direction getInlineSegment would return p2 unmoved.
    if (p1 == p2) {
        result = toPoint(double{p2.x} + d, p2.y);
        return;
    }
    getInlineSegment(p1, p2, p2, d, result);
}

void getInlineSegment(MyPoint s1, MyPoint s2, MyPoint start, float length, MyPoint& result) {
    const Vector way = between(s1, s2);
    const double wayLength = way.length();
    // Direction (0, 0)-(3, 4) with start (1, 1) and length 10 goes twice the vector, to (7, 9). A
    // negative length goes backward.
    result = wayLength == 0 ? start : moved(start, way, length / wayLength);
}

void getCorrespondingPoint(MyPoint p1a, MyPoint p1b, MyPoint p, MyPoint p2a, MyPoint p2b, MyPoint& result) {
    const double length = distancePoints(p1a, p1b);
    // Only the distance of p counts, not its side. If p is 4 away on a segment of length 10, the
    // place on (0, 0)-(5, 0) is (2, 0).
    result = length == 0 ? p2a : moved(p2a, between(p2a, p2b), distancePoints(p1a, p) / length);
}

void scaleSegByPoints(MyPoint s1a, MyPoint s1b, MyPoint p1, MyPoint s2a, MyPoint s2b, MyPoint p2, MyPoint& r1,
                      MyPoint& r2) {
    const double distance1 = distancePoints(p1, s1b);
    const double distance2 = distancePoints(p2, s2b);
    // Copied first, so that the early return leaves the segment unchanged.
    r1 = s1a;
    r2 = s1b;
    if (s2a == s2b || distance1 == 0 || distance2 == 0) return;
    // Distances of 4 and 2 halve the segment: (0, 0)-(10, 0) ends at (5, 0).
    r2 = moved(s1a, between(s1a, s1b), distance2 / distance1);
}

double solveForY(double x, MyPoint p1, MyPoint p2) {
    return interpolateY(x, p1.x, p2.x, p1.y, p2.y);
}

float solveForYcoords(float x, float x1, float y1, float x2, float y2) {
    // interpolateY takes both x before both y, unlike the parameters here.
    return toSingle(interpolateY(x, x1, x2, y1, y2));
}

}  // namespace MyMath
