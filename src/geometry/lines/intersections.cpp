#include "geometry/lines/intersections.h"

#include "core/text/numbers.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/Vector.h"

#include <algorithm>
#include <cmath>

namespace MyMath {

namespace {

// Lines whose determinant rounds to 0 at 7 decimals count as parallel.
constexpr double parallelLimit = 0.00000005;

}  // namespace

MyPoint getLineIntersectionCoords(float x1, float y1, float x2, float y2, float x3, float y3, float x4,
                                  float y4) {
    const auto [x, y] = getLineIntersectionVariants(x1, y1, x2, y2, x3, y3, x4, y4);
    return toPoint(x, y);
}

std::pair<double, double> getLineIntersectionVariants(double x1, double y1, double x2, double y2, double x3,
                                                      double y3, double x4, double y4) {
    const Vector way{x2 - x1, y2 - y1};
    const Vector other{x4 - x3, y4 - y3};
    const double determinant = cross(way, other);
    if (toSingle(determinant) == 0) return {x1, y1};
    const double alpha = cross({x3 - x1, y3 - y1}, other) / determinant;
    return {x1 + way.x * alpha, y1 + way.y * alpha};
}

LineCrossing getLineIntersectionPoints(MyPoint p1, MyPoint p2, MyPoint p3, MyPoint p4) {
    const Vector way = between(p1, p2);
    const Vector other = between(p3, p4);
    const double determinant = cross(way, other);
    if (std::fabs(determinant) <= parallelLimit) return {p1, false};
    return {moved(p1, way, cross(between(p1, p3), other) / determinant), true};
}

bool ccw(MyPoint a, MyPoint b, MyPoint c) {
    return toSingle((double{c.x} - a.x) * (double{b.y} - a.y)) <
           toSingle((double{b.x} - a.x) * (double{c.y} - a.y));
}

bool doSegmentsIntersect(MyPoint a, MyPoint b, MyPoint c, MyPoint d) {
    return ccw(a, c, d) != ccw(b, c, d) && ccw(a, b, c) != ccw(a, b, d);
}

std::optional<SegmentCrossing> segIntersect(MyPoint p0, MyPoint p1, MyPoint p2, MyPoint p3) {
    const Vector way1 = between(p0, p1);
    const Vector way2 = between(p2, p3);
    const Vector offset = between(p2, p0);
    const double determinant = cross(way1, way2);
    if (toSingle(determinant) == 0) return {};
    const float alpha1 = toSingle(cross(way2, offset) / determinant);
    const float alpha2 = toSingle(cross(way1, offset) / determinant);
    if (!inBounds(alpha1, 0, 1) || !inBounds(alpha2, 0, 1)) return {};
    return SegmentCrossing{moved(p2, way2, alpha2), alpha1, alpha2};
}

void segIntersectCoords(float x0, float y0, float x1, float y1, float x2, float y2, float x3, float y3,
                        intersectParms& record) {
    record.status = "miss";
    if (x0 == penUp || x1 == penUp) return;

    // Differences are held as floats, so that segments drawn upon one another are seen to be parallel.
    const auto way = [](float fromX, float fromY, float toX, float toY) {
        return Vector{toSingle(double{toX} - fromX), toSingle(double{toY} - fromY)};
    };
    const Vector way1 = way(x0, y0, x1, y1);
    const Vector way2 = way(x2, y2, x3, y3);
    const Vector offset = way(x2, y2, x0, y0);
    const double determinant = cross(way1, way2);
    const double along1 = cross(way2, offset);
    const double along2 = cross(way1, offset);
    if (toSingle(determinant) == 0) {
        const bool onOneLine = toSingle(along1) == 0 && toSingle(along2) == 0;
        if (onOneLine) handleCollinearMERGE(x0, y0, x1, y1, x2, y2, x3, y3, record);
        return;
    }
    record.alpha1 = toSingle(numbers::roundTo(along1 / determinant, 4));
    record.alpha2 = toSingle(numbers::roundTo(along2 / determinant, 4));
    if (record.alpha1 < 0 || record.alpha1 > 1 || record.alpha2 < 0 || record.alpha2 >= 1) return;
    record.status = "hit";
    record.x1 = toSingle(way2.x * record.alpha2 + x2);
    record.y1 = toSingle(way2.y * record.alpha2 + y2);
}

void segIntersectCoordsMERGE(float x0, float y0, float x1, float y1, float x2, float y2, float x3, float y3,
                             intersectParms& record) {
    segIntersectCoords(x0, y0, x1, y1, x2, y2, x3, y3, record);
}

std::string getIntersections(std::span<const MyPoint> polygon, MyPoint p1, MyPoint p2) {
    std::string result;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        const auto crossing = segIntersect(p1, p2, polygon[i], polygon[(i + 1) % polygon.size()]);
        if (!crossing) continue;
        if (!result.empty()) result += ',';
        numbers::append(result, crossing->alpha1);
    }
    return result;
}

double getAlpha(float x0, float y0, float x1, float y1, float x2, float y2) {
    const double dx = double{x1} - x0;
    const double dy = double{y1} - y0;
    if (dx == 0 && dy == 0) return penUp;
    // The longer way says it most exactly.
    return std::fabs(dx) >= std::fabs(dy) ? (double{x2} - x0) / dx : (double{y2} - y0) / dy;
}

std::string handleCollinear(float x0, float y0, float x1, float y1, float x2, float y2, float x3, float y3) {
    intersectParms overlap;
    handleCollinearMERGE(x0, y0, x1, y1, x2, y2, x3, y3, overlap);
    if (overlap.status == "miss") return {};
    return coordsToString(overlap.x1, overlap.y1, ",", 7) + ',' +
           coordsToString(overlap.x2, overlap.y2, ",", 7) + ',' +
           numbers::toText(std::min(overlap.alpha1, overlap.alpha2)) + ',' +
           numbers::toText(std::max(overlap.alpha1, overlap.alpha2));
}

void handleCollinearMERGE(float x0, float y0, float x1, float y1, float x2, float y2, float x3, float y3,
                          intersectParms& record) {
    record.status = "miss";
    record.alpha1 = toSingle(getAlpha(x0, y0, x1, y1, x2, y2));
    record.alpha2 = toSingle(getAlpha(x0, y0, x1, y1, x3, y3));
    if (record.alpha1 > 1 && record.alpha2 > 1) return;
    if (record.alpha1 < 0 && record.alpha2 < 0) return;
    record.status = "colinear";

    // The ends of segment 2 in the order in which segment 1 passes them.
    MyPoint first{x2, y2};
    MyPoint last{x3, y3};
    float* firstAlpha = &record.alpha1;
    float* lastAlpha = &record.alpha2;
    if (record.alpha2 <= record.alpha1) {
        std::swap(first, last);
        std::swap(firstAlpha, lastAlpha);
    }
    if (*firstAlpha <= 0) {
        first = {x0, y0};
        *firstAlpha = 0;
    }
    if (*lastAlpha > 1) {
        last = {x1, y1};
        *lastAlpha = 1;
    }
    record.x1 = first.x;
    record.y1 = first.y;
    record.x2 = last.x;
    record.y2 = last.y;
}

std::string intersectionOfTwoCircles(float x1, float y1, float r1, float x2, float y2, float r2) {
    const double distance = distanceCoords(x1, y1, x2, y2);
    const double sum = double{r1} + r2;
    const double difference = double{r1} - r2;
    if (toSingle(sum) < toSingle(distance) || toSingle(distance) < toSingle(std::fabs(difference)) ||
        distance == 0) {
        return "NONE";
    }
    // From the middle of the common chord to its ends, across the line through the centres.
    const double square = distance * distance;
    const double area =
        std::sqrt(std::max(0.0, (sum * sum - square) * (square - difference * difference))) / 4;
    const double acrossX = (double{y2} - y1) * 2 * area / square;
    const double acrossY = (double{x2} - x1) * 2 * area / square;
    const double shift = sum * difference / square;
    const double middleX = ((double{x2} - x1) * shift + (double{x2} + x1)) / 2;
    const double middleY = ((double{y2} - y1) * shift + (double{y2} + y1)) / 2;

    const auto one = coordsToString(toSingle(middleX + acrossX), toSingle(middleY - acrossY), ",", 4);
    const auto other = coordsToString(toSingle(middleX - acrossX), toSingle(middleY + acrossY), ",", 4);
    return one == other ? "1POINT:" + one : "2POINTS:" + one + ':' + other;
}

}  // namespace MyMath
