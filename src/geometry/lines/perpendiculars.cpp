#include "geometry/lines/perpendiculars.h"

#include "geometry/points/mathBasics.h"
#include "geometry/points/Vector.h"

#include <cmath>

namespace MyMath {

namespace {

// The vector turned a quarter to the right.
Vector turnedRight(Vector vector) {
    return {vector.y, -vector.x};
}

// How many times a vector makes a distance; a vector without length goes nowhere.
double timesFor(Vector vector, double distance) {
    const double length = vector.length();
    return length == 0 ? 0 : distance / length;
}

// The places at a distance from another one, at right angles to p1-p2.
SidePoints besideLine(MyPoint p1, MyPoint p2, MyPoint place, float distance) {
    const Vector right = turnedRight(between(p1, p2));
    const double times = timesFor(right, distance);
    return {moved(place, right, -times), moved(place, right, times)};
}

}  // namespace

PerpBisector getPerpBisector(float x1, float y1, float x2, float y2) {
    return getPerpBisectorPoints({x1, y1}, {x2, y2});
}

PerpBisector getPerpBisectorPoints(MyPoint p1, MyPoint p2, bool mirror) {
    const auto [dx, dy] = between(p1, p2);
    const bool isLevel = dy == 0 && dx != 0;
    const Vector step = isLevel ? Vector{0, 3} : Vector{3, dx == 0 ? 0 : -3 * dx / dy};
    const MyPoint centre = averagePoints(p1, p2);
    return {centre, moved(centre, step, mirror ? -1 : 1)};
}

double distancePointToLineSegment(double x1, double y1, double x2, double y2, double x3, double y3) {
    const double dx = x2 - x1;
    const double dy = y2 - y1;
    const double square = dx * dx + dy * dy;
    if (square == 0) return distanceCoords(x1, y1, x3, y3);
    // Rounding alone takes nobody off the end of a segment.
    constexpr double tolerance = 0.000005;
    const double along = ((x3 - x1) * dx + (y3 - y1) * dy) / square;
    if (!inBounds(along, -tolerance, 1 + tolerance)) return -1;
    return distanceCoords(x1 + dx * along, y1 + dy * along, x3, y3);
}

DistantPoint distancePointToSegReturnPoint(MyPoint p1, MyPoint p2, MyPoint p) {
    const Vector way = between(p1, p2);
    const Vector offset = between(p1, p);
    const double square = dot(way, way);
    const double along = square == 0 ? -1 : dot(offset, way) / square;
    if (!inBounds(along, 0, 1)) return {p1, -1};
    const MyPoint foot = moved(p1, way, along);
    return {foot, toSingle(distancePoints(p, foot))};
}

float distancePointToLineNotBracketed(MyPoint p1, MyPoint p2, MyPoint p) {
    return getPerpPointLineIntersection(p1, p2, p).distance;
}

DistantPoint getPerpPointLineIntersection(MyPoint p1, MyPoint p2, MyPoint p) {
    const Vector way = between(p1, p2);
    const Vector offset = between(p1, p);
    if (way.x == 0) return {{p1.x, p.y}, toSingle(std::fabs(offset.x))};
    const double square = dot(way, way);
    return {moved(p1, way, dot(offset, way) / square),
            toSingle(std::fabs(cross(way, offset)) / std::sqrt(square))};
}

MyPoint getPerpPointFromLine(MyPoint p1, MyPoint p2) {
    return moved(p2, turnedRight(between(p1, p2)));
}

SidePoints getPerpLine(MyPoint p1, MyPoint p2, float multiplier) {
    const Vector right = turnedRight(between(p1, p2));
    return {moved(p2, right, -multiplier), moved(p2, right, multiplier)};
}

MyPoint getPerpEndSeg(MyPoint p1, MyPoint p2, float length, MyPoint target) {
    const auto [left, right] = besideLine(p1, p2, p2, length);
    return distancePoints(right, target) < distancePoints(left, target) ? right : left;
}

DistantPoint getPerpEndSeg(MyPoint p1, MyPoint p2, MyPoint target) {
    const float length = distancePointToLineNotBracketed(p1, p2, target);
    return {getPerpEndSeg(p1, p2, length, target), length};
}

MyPoint getPerpPoint(MyPoint p1, MyPoint p2, float s) {
    const MyPoint centre = averagePoints(p1, p2);
    // Without a direction it goes off at 45 degrees.
    return p1 == p2 ? moved(centre, {1, -1}, s) : besideLine(p1, p2, centre, s).right;
}

SidePoints getPerpPointBisector(MyPoint p1, MyPoint p2, float distance) {
    return besideLine(p1, p2, averagePoints(p1, p2), distance);
}

std::array<MyPoint, 4> getPerpsFromSegment(float width, MyPoint p1, MyPoint p2) {
    const SidePoints start = besideLine(p1, p2, p1, width);
    const SidePoints end = besideLine(p1, p2, p2, width);
    return {start.right, start.left, end.right, end.left};
}

MyPoint makeParallelLine(MyPoint p1, MyPoint p2, MyPoint p) {
    return moved(p, between(p1, p2));
}

MyPoint getNewSegmentByLength(MyPoint p1, MyPoint p2, float d) {
    return getInlineSegment(p1, p2, p1, d);
}

MyPoint getNewSegmentByPercent(MyPoint p1, MyPoint p2, float fraction) {
    return moved(p1, between(p1, p2), fraction);
}

MyPoint addDistanceToLine(MyPoint p1, MyPoint p2, float d) {
    return p1 == p2 ? toPoint(double{p2.x} + d, p2.y) : getInlineSegment(p1, p2, p2, d);
}

MyPoint getInlineSegment(MyPoint s1, MyPoint s2, MyPoint start, float length) {
    const Vector way = between(s1, s2);
    return moved(start, way, timesFor(way, length));
}

MyPoint getCorrespondingPoint(MyPoint p1a, MyPoint p1b, MyPoint p, MyPoint p2a, MyPoint p2b) {
    const double length = distancePoints(p1a, p1b);
    return length == 0 ? p2a : moved(p2a, between(p2a, p2b), distancePoints(p1a, p) / length);
}

std::pair<MyPoint, MyPoint> scaleSegByPoints(MyPoint s1a, MyPoint s1b, MyPoint p1, MyPoint s2a, MyPoint s2b,
                                             MyPoint p2) {
    const double distance1 = distancePoints(p1, s1b);
    const double distance2 = distancePoints(p2, s2b);
    if (s2a == s2b || distance1 == 0 || distance2 == 0) return {s1a, s1b};
    return {s1a, moved(s1a, between(s1a, s1b), distance2 / distance1)};
}

double solveForY(double x, MyPoint p1, MyPoint p2) {
    return interpolateY(x, p1.x, p2.x, p1.y, p2.y);
}

float solveForYcoords(float x, float x1, float y1, float x2, float y2) {
    return toSingle(interpolateY(x, x1, x2, y1, y2));
}

}  // namespace MyMath
