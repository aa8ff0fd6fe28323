/*
 * Fits a pattern into a triangle by noting each point's place among spokes from the centroid of a
 * base triangle, then reading that place back among the spokes of another triangle. Loading sets
 * the base and the placed triangle, but the margin triangle, into which the pattern is mapped,
 * changes only in createPatternMargin(). After corners are set, setNewCenterPoint() and
 * createPatternMargin() have to follow before a transform shows the change.
 */
#include "placement/polygon/TriangleBorders.h"

#include "geometry/lines/angles.h"
#include "geometry/shapes/arcs.h"
#include "geometry/shapes/insetPolygon.h"

#include <algorithm>
#include <limits>

using namespace MyMath;

namespace {

Triangle inset(const Triangle& triangle, float margin) {
    const auto corners = insetPolygon(triangle, margin);
    return {corners[0], corners[1], corners[2]};
}

}  // namespace

Triangle createBaseBorder(std::span<const MyPoint> points) {
    // The legs are the lines y - x = rising and y + x = falling.
    double rising = std::numeric_limits<double>::infinity();
    double falling = rising;
    double base = -rising;
    // Each leg is pushed out to the outermost point on its side. A square from 0,0 to 2,2 gives
    // rising -2, falling 0 and base 2, so the long side runs from -2,2 to 4,2 and the apex is
    // 1,-1.
    for (const MyPoint point : points) {
        if (isPenUp(point)) continue;
        rising = std::min(rising, double{point.y} - point.x);
        falling = std::min(falling, double{point.y} + point.x);
        base = std::max(base, double{point.y});
    }
    // Without a point that counts, the limits are still infinite and would spoil the corners.
    if (std::isinf(base)) return {};
    return {toPoint(falling - base, base), toPoint(base - rising, base),
            toPoint((falling - rising) / 2, (falling + rising) / 2)};
}

void TriangleBorders::serializeSegments(std::span<const PlotLine> lines) {
    auto path = ColouredPath::of(lines);
    baseTriangle = createBaseBorder(path.points);
    // Clearing the whole path here empties the colours and the ratios alike, so hasPattern() turns
    // false.
    if (!hasArea(baseTriangle)) path = {};
    pointColors = std::move(path.colours);
    ratioizePattern(path.points);
    setPlaceBorder(baseTriangle);
    setNewCenterPoint();
}

void TriangleBorders::ratioizePattern(std::span<const MyPoint> points) {
    const Spokes spokes(baseTriangle, getCentroid(baseTriangle));
    ratioTable.resize(points.size());
    std::ranges::transform(points, ratioTable.begin(), [&](MyPoint point) { return spokes.placeOf(point); });
}

void TriangleBorders::setNewBorderPoint(MyPoint point, int corner) {
    if (corner >= 1 && corner <= 3) placedTriangle[corner - 1] = point;
}

void TriangleBorders::setNewCenterPoint() {
    centre = getCentroid(placedTriangle);
}

void TriangleBorders::moveTrianglePoints(float dx, float dy) {
    for (MyPoint& corner : placedTriangle)
        corner = addPoints(corner, {dx, dy});
    setNewCenterPoint();
    createPatternMargin();
}

// A target without area has no direction. It is taken as it is, and nothing is mapped into it.
Triangle TriangleBorders::baseTurnedLike(const Triangle& target) const {
    if (!hasPattern() || !hasArea(target)) return target;
    const double angle =
        getAnglePoints(target[0], target[1]) - getAnglePoints(baseTriangle[0], baseTriangle[1]);
    const double cosine = std::cos(angle);
    const double sine = std::sin(angle);
    const MyPoint from = getCentroid(baseTriangle);
    const MyPoint to = getCentroid(target);
    Triangle turned = baseTriangle;
    for (MyPoint& corner : turned) {
        const auto [x, y] = between(from, corner);
        // Each corner's offset from the base centroid is turned and set down at the target's. At a
        // quarter turn the offset 1,0 becomes 0,1.
        corner = moved(to, {x * cosine - y * sine, x * sine + y * cosine});
    }
    return turned;
}

void TriangleBorders::centerWithinTriangle(const Triangle& target) {
    margin = 0;
    // The placed triangle comes first, as the centre and the margin triangle are both derived from
    // it.
    setPlaceBorder(baseTurnedLike(target));
    setNewCenterPoint();
    createPatternMargin();
}

void TriangleBorders::createPatternMargin() {
    marginTriangle = inset(placedTriangle, margin);
}

Triangle TriangleBorders::getTriangleBorderMargins() const {
    return inset(placedTriangle, marginTriBorder);
}

// A wide margin can leave the centre of the placed triangle outside: the pattern would fold over the margin.
Spokes TriangleBorders::marginSpokes() const {
    return {marginTriangle, pointInPolygon(marginTriangle, centre) ? centre : getCentroid(marginTriangle)};
}

std::vector<MyPoint> TriangleBorders::transformPattern() const {
    if (!hasArea(marginTriangle)) return {};
    const Spokes spokes = marginSpokes();
    // Breaks keep their entry, so point i here is still point i of the loaded path.
    std::vector<MyPoint> points(ratioTable.size());
    std::ranges::transform(ratioTable, points.begin(),
                           [&](SectorPlace place) { return spokes.pointAt(place); });
    return points;
}

void TriangleBorders::getTransformedPattern(std::vector<PlotLine>& lines) const {
    if (!hasArea(marginTriangle)) return lines.clear();
    const Spokes spokes = marginSpokes();
    ColouredPath::toLines(
        pointColors, [&](std::size_t i) { return spokes.pointAt(ratioTable[i]); }, lines);
}
