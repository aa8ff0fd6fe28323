/*
 * Converts between points and ratios along one side, and tells where level and upright lines cross
 * it. The two bracket tests share crossing, with the roles of x and y exchanged, and
 * isPointBracketed joins their answers into bits for pointByRatio. The sums run in double
 * precision and are brought back to single at the end.
 */
#include "geometry/shapes/pointSegment.h"

#include "core/text/numbers.h"
#include "geometry/lines/intersections.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"
#include "geometry/points/Vector.h"

#include <algorithm>

namespace {

// With a width of 100 and a stitch length of 0.5 the allowance is 12, so an x of 150 becomes 112,
// while 99 stays. Negative coordinates become 0.
void clampToSafeArea(MyPoint& point) {
    const auto& area = sewingValues::state;
    const float allowance = 24 * area.stitchLength();
    if (point.x > area.safeAreaWidth) point.x = area.safeAreaWidth + allowance;
    if (point.y > area.safeAreaHeight) point.y = area.safeAreaHeight + allowance;
    point.x = std::max(point.x, 0.0F);
    point.y = std::max(point.y, 0.0F);
}

// Where a line at `at` crosses the way from (along1, across1) to (along2, across2), and how far beyond that
// `value` lies.
bool crossing(float at, float along1, float along2, float across1, float across2, float value,
              float& offset) {
    // On a miss the offset is left as the caller set it.
    if (!MyMath::inBounds(at, along1, along2)) return false;
    // For the side (0,0) to (10,20) and the point (5,14) the ratio is 0.5, the crossing lies at 10
    // and the offset is 4. A side that follows the line would divide by 0 and takes its first end
    // instead.
    const double ratio = along1 == along2 ? 0 : (double{at} - along1) / (double{along2} - along1);
    const double across = across1 + (double{across2} - across1) * ratio;
    // findSeg compares the offset with exactly 0, so rounding lets a point 0.00003 away still
    // count as on the side.
    offset = MyMath::toSingle(numbers::roundTo(value - across, 4));
    return true;
}

}  // namespace

void pointSegment::setSegment(MyPoint a, MyPoint b, bool clip) {
    if (clip) {
        clampToSafeArea(a);
        clampToSafeArea(b);
    }
    p1 = a;
    p2 = b;
}

float pointSegment::xRatio(MyPoint p) const {
    // The test for a side without length also keeps xRatio and yRatio from calling each other
    // without end. The result is not limited to 0 to 1.
    if (p1.x == p2.x) return p1.y == p2.y ? 0 : yRatio(p);
    return MyMath::toSingle((double{p.x} - p1.x) / (double{p2.x} - p1.x));
}

float pointSegment::yRatio(MyPoint p) const {
    if (p1.y == p2.y) return p1.x == p2.x ? 0 : xRatio(p);
    return MyMath::toSingle((double{p.y} - p1.y) / (double{p2.y} - p1.y));
}

bool pointSegment::isPointXBracketed(MyPoint p, float& dy) const {
    return crossing(p.x, p1.x, p2.x, p1.y, p2.y, p.y, dy);
}

bool pointSegment::isPointYBracketed(MyPoint p, float& dx) const {
    return crossing(p.y, p1.y, p2.y, p1.x, p2.x, p.x, dx);
}

int pointSegment::isPointBracketed(MyPoint p, float& dx, float& dy) const {
    return (isPointXBracketed(p, dy) ? 1 : 0) + (isPointYBracketed(p, dx) ? 2 : 0);
}

MyPoint pointSegment::getBorderPoint(float ratio) const {
    return MyMath::toPoint(p1.x + (double{p2.x} - p1.x) * ratio, p1.y + (double{p2.y} - p1.y) * ratio);
}

// Projects the point onto the side and holds the result between its ends: for (0,0) to (10,0) the
// point (13,5) gives 130 / 100, cut to 1. A side without length gives 0 rather than a division by
// 0.
float pointSegment::nearestRatio(MyPoint p) const {
    const auto way = MyMath::between(p1, p2);
    const double square = MyMath::dot(way, way);
    if (square == 0) return 0;
    return MyMath::toSingle(std::clamp(MyMath::dot(MyMath::between(p1, p), way) / square, 0.0, 1.0));
}

float pointSegment::pointToSegDistance(MyPoint p) const {
    return MyMath::toSingle(MyMath::distancePointToLineSegment(p1.x, p1.y, p2.x, p2.y, p.x, p.y));
}

MyPoint pointSegment::lineIntersection(MyPoint a, MyPoint b) const {
    return MyMath::getLineIntersectionCoords(a.x, a.y, b.x, b.y, p1.x, p1.y, p2.x, p2.y);
}

std::string pointSegment::toString() const {
    std::string text;
    for (const float coordinate : {p1.x, p1.y, p2.x, p2.y}) {
        if (!text.empty()) text += ' ';
        numbers::append(text, coordinate);
    }
    return text;
}
