/*
 * Finds where lines, segments and circles cross, with the arithmetic done in doubles. A crossing
 * is found as a fraction, alpha, of the way along a segment: a quotient of two cross products over
 * a shared determinant, where a determinant of about 0 means parallel. segIntersectCoords writes
 * into a record owned by the caller and passes segments on one line to handleCollinearMERGE, whose
 * result handleCollinear turns into text. In that record the status has to be read first, since
 * other fields may hold leftovers after a miss.
 */
#include "geometry/intersections.h"

#include "core/numbers.h"
#include "geometry/mathBasics.h"

#include <algorithm>
#include <cmath>

namespace MyMath {

namespace {

// Lines whose determinant rounds to 0 at 7 decimals count as parallel.
constexpr double parallelLimit = 0.00000005;

// Positive when b points counter-clockwise from a with y upwards, 0 when they are parallel or one
// has no length: (1,0) and (0,1) give 1.
double cross(double ax, double ay, double bx, double by) {
    return ax * by - bx * ay;
}

// Under the default rounding mode halves go to the even digit. 0.99996 becomes 1.
double round4(double value) {
    return std::nearbyint(value * 10000) / 10000;
}

}  // namespace

void getLineIntersectionCoords(float x1, float y1, float x2, float y2, float x3, float y3, float x4, float y4,
                               float& x, float& y) {
    double exactX = 0;
    double exactY = 0;
    getLineIntersectionVariants(x1, y1, x2, y2, x3, y3, x4, y4, exactX, exactY);
    x = toSingle(exactX);
    y = toSingle(exactY);
}

// Solves for the fraction alpha of p1-p2 at which the line p3-p4 is met. Alpha may lie outside 0
// to 1, as both lines are endless. For (0,0)-(4,0) and (2,-1)-(2,1) the determinant is 8 and alpha
// 4 / 8 = 0.5, which gives (2,0).
void getLineIntersectionVariants(double x1, double y1, double x2, double y2, double x3, double y3, double x4,
                                 double y4, double& x, double& y) {
    const double determinant = cross(x2 - x1, y2 - y1, x4 - x3, y4 - y3);
    // Parallel lines return p1, which a caller cannot tell from a true crossing there.
    x = x1;
    y = y1;
    if (toSingle(determinant) == 0) return;
    const double alpha = cross(x3 - x1, y3 - y1, x4 - x3, y4 - y3) / determinant;
    x += (x2 - x1) * alpha;
    y += (y2 - y1) * alpha;
}

bool getLineIntersectionPoints(MyPoint p1, MyPoint p2, MyPoint p3, MyPoint p4, MyPoint& result) {
    const double dx = double{p2.x} - p1.x;
    const double dy = double{p2.y} - p1.y;
    const double otherDx = double{p4.x} - p3.x;
    const double otherDy = double{p4.y} - p3.y;
    const double determinant = cross(dx, dy, otherDx, otherDy);
    // Set ahead of the test for parallels, so that the result is defined even when false comes
    // back.
    result = p1;
    if (std::fabs(determinant) <= parallelLimit) return false;
    const double alpha = cross(double{p3.x} - p1.x, double{p3.y} - p1.y, otherDx, otherDy) / determinant;
    result = toPoint(p1.x + dx * alpha, p1.y + dy * alpha);
    return true;
}

// Compares the slopes of a-b and a-c by cross-multiplying, so that upright lines need no division.
// Three points in line give false.
bool ccw(MyPoint a, MyPoint b, MyPoint c) {
    return toSingle((double{c.x} - a.x) * (double{b.y} - a.y)) <
           toSingle((double{b.x} - a.x) * (double{c.y} - a.y));
}

// True when c-d parts a from b and a-b parts c from d. Four points on one line make all the turns
// false, so overlapping segments do not count.
bool doSegmentsIntersect(MyPoint a, MyPoint b, MyPoint c, MyPoint d) {
    return ccw(a, c, d) != ccw(b, c, d) && ccw(a, b, c) != ccw(a, b, d);
}

// The result is written on success alone, but alpha1 is already set when the crossing falls
// outside either segment.
bool segIntersect(MyPoint p0, MyPoint p1, MyPoint p2, MyPoint p3, MyPoint& result, float& alpha1,
                  float& alpha2) {
    const double dx1 = double{p1.x} - p0.x;
    const double dy1 = double{p1.y} - p0.y;
    const double dx2 = double{p3.x} - p2.x;
    const double dy2 = double{p3.y} - p2.y;
    const double determinant = cross(dx1, dy1, dx2, dy2);
    if (toSingle(determinant) == 0) return false;
    const double fromX = double{p0.x} - p2.x;
    const double fromY = double{p0.y} - p2.y;
    alpha1 = toSingle(cross(dx2, dy2, fromX, fromY) / determinant);
    if (!inBounds(alpha1, 0, 1)) return false;
    alpha2 = toSingle(cross(dx1, dy1, fromX, fromY) / determinant);
    if (!inBounds(alpha2, 0, 1)) return false;
    result = toPoint(p2.x + dx2 * alpha2, p2.y + dy2 * alpha2);
    return true;
}

void segIntersectCoords(float x0, float y0, float x1, float y1, float x2, float y2, float x3, float y3,
                        intersectParms& record) {
    // Set first, so that each early return below reports a miss. Segment 1 alone is tested for a
    // break; segment 2 has to consist of real points.
    record.status = "miss";
    if (x0 == penUp || x1 == penUp) return;

    // Differences are held as floats, so that segments drawn upon one another are seen to be parallel.
    const double dx1 = toSingle(double{x1} - x0);
    const double dy1 = toSingle(double{y1} - y0);
    const double dx2 = toSingle(double{x3} - x2);
    const double dy2 = toSingle(double{y3} - y2);
    const double fromX = toSingle(double{x0} - x2);
    const double fromY = toSingle(double{y0} - y2);
    const double determinant = cross(dx1, dy1, dx2, dy2);
    const double along1 = cross(dx2, dy2, fromX, fromY);
    const double along2 = cross(dx1, dy1, fromX, fromY);
    if (toSingle(determinant) == 0) {
        // Parallel segments share a line when the way from one start to the other is parallel to
        // both as well.
        const bool onOneLine = toSingle(along1) == 0 && toSingle(along2) == 0;
        if (onOneLine) handleCollinearMERGE(x0, y0, x1, y1, x2, y2, x3, y3, record);
        return;
    }
    // Rounding pulls a crossing that misses an end by a hair onto it: -0.00003 becomes 0 and still
    // hits.
    record.alpha1 = toSingle(round4(along1 / determinant));
    record.alpha2 = toSingle(round4(along2 / determinant));
    // Segment 2 excludes its own end, so in a chain a crossing at a corner belongs to the segment
    // that starts there. An alpha2 of 0.99997 has been rounded to 1 and is a miss.
    if (record.alpha1 < 0 || record.alpha1 > 1 || record.alpha2 < 0 || record.alpha2 >= 1) return;
    record.status = "hit";
    // Taken from the rounded alpha2, so the point lies on segment 2. A hit leaves x2 and y2 of the
    // record as they were.
    record.x1 = toSingle(dx2 * record.alpha2 + x2);
    record.y1 = toSingle(dy2 * record.alpha2 + y2);
}

void segIntersectCoordsMERGE(float x0, float y0, float x1, float y1, float x2, float y2, float x3, float y3,
                             intersectParms& record) {
    segIntersectCoords(x0, y0, x1, y1, x2, y2, x3, y3, record);
}

// Lists the fractions along p1-p2 in the order of the edges, not sorted. A crossing at a corner
// can appear once for either edge that meets there.
std::string getIntersections(std::span<const MyPoint> polygon, MyPoint p1, MyPoint p2) {
    std::string result;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        const MyPoint start = polygon[i];
        // The last corner joins the first. If the list repeats its first corner at the end, that
        // edge has no length, its determinant is 0 and it is skipped.
        const MyPoint end = polygon[(i + 1) % polygon.size()];
        MyPoint crossing;
        float alpha1 = 0;
        float alpha2 = 0;
        if (!segIntersect(p1, p2, start, end, crossing, alpha1, alpha2)) continue;
        if (!result.empty()) result += ',';
        numbers::append(result, alpha1);
    }
    return result;
}

// Expects the third point to be on the line already; it is not projected. On (0,0)-(10,1) the
// point (20,2) gives 2, and a segment without length gives penUp.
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
    // The ends come in the direction of segment 1, but the record's alphas belong to the ends of
    // segment 2, so they are sorted here to match.
    return coordsToString(overlap.x1, overlap.y1, ",", 7) + ',' +
           coordsToString(overlap.x2, overlap.y2, ",", 7) + ',' +
           numbers::toText(std::min(overlap.alpha1, overlap.alpha2)) + ',' +
           numbers::toText(std::max(overlap.alpha1, overlap.alpha2));
}

// Does not check that the four points share a line. For (0,0)-(10,0) and (15,0)-(5,0) the alphas
// are 1.5 and 0.5; the ends are swapped, the far one is cut back to (10,0), and the record holds
// (5,0), (10,0), alpha1 1 and alpha2 0.5.
void handleCollinearMERGE(float x0, float y0, float x1, float y1, float x2, float y2, float x3, float y3,
                          intersectParms& record) {
    record.status = "miss";
    record.alpha1 = toSingle(getAlpha(x0, y0, x1, y1, x2, y2));
    record.alpha2 = toSingle(getAlpha(x0, y0, x1, y1, x3, y3));
    // Strict, so that segments which merely touch end to end still count, with both ends of the
    // overlap in one point.
    if (record.alpha1 > 1 && record.alpha2 > 1) return;
    if (record.alpha1 < 0 && record.alpha2 < 0) return;
    record.status = "colinear";

    // The ends of segment 2 in the order in which segment 1 passes them.
    MyPoint first{x2, y2};
    MyPoint last{x3, y3};
    // Pointers, so that a swap of the ends leaves each alpha in its own field of the record while
    // the clamping below reaches the right one.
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
    // Too far apart, one within the other, or about one centre. The last test also keeps the
    // divisions by square from dividing by 0.
    if (toSingle(sum) < toSingle(distance) || toSingle(distance) < toSingle(std::fabs(difference)) ||
        distance == 0) {
        return "NONE";
    }
    // From the middle of the common chord to its ends, across the line through the centres.
    const double square = distance * distance;
    // Heron's formula for the triangle of both radii and the distance. Touching circles can come
    // out slightly below 0, hence the max. Centres (0,0) and (6,0) with radii 5 give sqrt(64 * 36)
    // / 4 = 12, so acrossY is 4 and the points are (3,-4) and (3,4).
    const double area =
        std::sqrt(std::max(0.0, (sum * sum - square) * (square - difference * difference))) / 4;
    const double acrossX = (double{y2} - y1) * 2 * area / square;
    const double acrossY = (double{x2} - x1) * 2 * area / square;
    // Moves the middle between the centres toward the smaller circle; equal radii give 0.
    const double shift = sum * difference / square;
    const double middleX = ((double{x2} - x1) * shift + (double{x2} + x1)) / 2;
    const double middleY = ((double{y2} - y1) * shift + (double{y2} + y1)) / 2;

    const auto one = coordsToString(toSingle(middleX + acrossX), toSingle(middleY - acrossY), ",", 4);
    const auto other = coordsToString(toSingle(middleX - acrossX), toSingle(middleY + acrossY), ",", 4);
    // Compared as text, so that two points which are written alike count as one.
    return one == other ? "1POINT:" + one : "2POINTS:" + one + ':' + other;
}

}  // namespace MyMath
