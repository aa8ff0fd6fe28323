/*
 * Builds the outline of the chosen shape around a normalised pattern, then scales, turns and
 * shifts it on request. The constructor picks one builder and stores its vertices twice, as the
 * base and as the fitted copy. Each fitting is computed afresh from the base, so fittings replace
 * one another instead of adding up, until finalizeBorderPoints makes the fitted copy the new base.
 * To hold an edge, its place must have been recorded by getVerticalExtents beforehand.
 */
#include "placement/polygon/BaseBorder.h"

#include "geometry/points/Vector.h"
#include "geometry/shapes/BoundaryCircle.h"
#include "placement/polygon/CornerEnvelope.h"
#include "placement/polygon/NormalPattern.h"
#include "placement/polygon/PolygonSettings.h"

#include <algorithm>

using namespace MyMath;

namespace {

// A radius left at 0 marks a border that scaling does not change.
struct ShapeBorder {
    std::vector<MyPoint> vertices;
    double radius = 0;
};

// At 270 degrees the cosine is 0 and the sine -1, so the first vertex lies straight below the
// centre with y upwards.
constexpr double towardSmallestY = 1.5 * pi;

// Every second vertex lies at `inner` times the radius.
ShapeBorder aroundCentre(const NormalPattern& pattern, int sides, double radius, double start, double inner) {
    ShapeBorder border{{}, radius};
    for (int i = 0; i < sides; ++i) {
        const double angle = start + i * 2 * pi / sides;
        border.vertices.push_back(moved(pattern.getPatternCenter(), {std::cos(angle), std::sin(angle)},
                                        i % 2 == 0 ? radius : radius * inner));
    }
    return border;
}

ShapeBorder makePolyBorder(const NormalPattern& pattern, const PolygonSettings& settings) {
    const int sides = settings.borderSidesNum();
    const double halfStep = pi / sides;
    // Dividing by the cosine makes the sides touch the circle, where otherwise the vertices lie on
    // it: for a square around a circle of radius 5 the vertices are about 7.07 out.
    const double radius =
        getEncompassingCircle(pattern) / (settings.innerCircleFlag ? 1 : std::cos(halfStep));
    // Half a step back gives two vertices the same smallest y, the left one first: a square then
    // starts at 225 degrees instead of 270.
    return aroundCentre(pattern, sides, radius, towardSmallestY - (settings.flatBaseFlag ? halfStep : 0), 1);
}

// The even vertices are the five tips, the odd ones the inner corners between them.
ShapeBorder makeStarBorder(const NormalPattern& pattern) {
    constexpr int sides = 10;
    constexpr double inner = 0.4;
    const double radius = getEncompassingCircle(pattern) / std::cos(pi / sides);
    return aroundCentre(pattern, sides, radius, towardSmallestY, inner);
}

ShapeBorder makeBoxBorder(const NormalPattern& pattern) {
    auto [minX, minY, maxX, maxY] = pattern.getPatternExtents();
    // Taken before any widening, so the radius is that of the pattern's own extents.
    const double radius = distanceCoords(0, 0, minX, minY);
    // A straight line runs through the middle of a box half as wide as it is long.
    const auto widen = [](float& min, float& max, float length) {
        if (min != max) return;
        min -= length / 4;
        max += length / 4;
    };
    widen(minX, maxX, maxY - minY);
    widen(minY, maxY, maxX - minX);
    return {{{minX, minY}, {maxX, minY}, {maxX, maxY}, {minX, maxY}}, radius};
}

ShapeBorder makeRightTriangleBorder(const NormalPattern& pattern) {
    const auto [minX, minY, maxX, maxY] = pattern.getPatternExtents();
    // The sides rise at 45 degrees from an apex on x = 0, which must lie low enough for every
    // point. A point at 3,1 needs it at -2; with a largest y of 4 the height is 6 and the upper
    // corners are at 6,4 and -6,4.
    double apex = minY;
    for (const MyPoint point : pattern.points())
        if (!isPenUp(point)) apex = std::min(apex, double{point.y} - std::fabs(point.x));
    const double height = maxY - apex;
    return {{toPoint(0, apex), toPoint(height, maxY), toPoint(-height, maxY)}, height};
}

ShapeBorder makeOnPointBorder(const NormalPattern& pattern) {
    const auto& [left, right, flippedLeft, flippedRight] = pattern.getMiterPoints();
    // A 45-degree line through a point meets x = 0 at y - x or y + x, which gives the distance of
    // a tip from the origin. With high 4 and low 2 the half is 3, and the vertices are 0,-2, 3,1,
    // 0,4 and -3,1.
    const auto reach = [](MyPoint a, MyPoint b) {
        return std::max(std::fabs(a.y - a.x), std::fabs(b.y + b.x));
    };
    const double high = reach(left, right);
    const double low = reach(flippedLeft, flippedRight);
    const double half = (high + low) / 2;
    return {{toPoint(0, -low), toPoint(half, half - low), toPoint(0, high), toPoint(-half, half - low)},
            half};
}

// An L: the pattern's box without the notch at its largest x and y.
ShapeBorder makeCornerBorder(const NormalPattern& pattern) {
    MyPoint notch = CornerEnvelope(pattern.points()).getMaxNotch();
    auto [minX, minY, maxX, maxY] = pattern.getPatternExtents();
    // No side may vanish, and no leg.
    const auto keepOffSides = [](float& min, float& at, float& max) {
        // A notch at the largest value pushes that side out a little. One at the smallest splits
        // the difference: from 0, 0 and 8 come -2, 2 and 8.
        if (at == max) max += 0.001F;
        if (at != min) return;
        const float quarter = (max - min) / 4;
        min -= quarter;
        at += quarter;
    };
    keepOffSides(minX, notch.x, maxX);
    keepOffSides(minY, notch.y, maxY);
    // Moves the outer sides and the notch away from the pattern by a ten-thousandth of the shorter
    // side, so that its outermost points do not lie exactly on the border.
    const float clearance = std::min(maxX - minX, maxY - minY) * 0.0001F;
    const MyPoint min{minX - clearance, minY - clearance};
    const MyPoint max{maxX + clearance, maxY + clearance};
    notch = {notch.x + clearance, notch.y + clearance};
    return {{min, {max.x, min.y}, {max.x, notch.y}, notch, {notch.x, max.y}, {min.x, max.y}}};
}

ShapeBorder makeShapeBorder(const PolygonSettings& settings, const NormalPattern& pattern) {
    using enum PolygonSettings::Shape;
    // There is nothing to build around, but the border still gets as many vertices as the settings
    // ask for.
    if (pattern.isEmpty() || settings.borderSidesNum() < 3)
        return {std::vector<MyPoint>(settings.borderSidesNum())};
    switch (settings.shape()) {
        case box:
            return makeBoxBorder(pattern);
        case rightTriangle:
            return makeRightTriangleBorder(pattern);
        case star:
            return makeStarBorder(pattern);
        case onPoint:
            return makeOnPointBorder(pattern);
        case corner:
            return makeCornerBorder(pattern);
        case regular:
            break;
    }
    return makePolyBorder(pattern, settings);
}

}  // namespace

float getEncompassingCircle(const NormalPattern& pattern) {
    return BoundaryCircle(pattern.points()).circleRadius();
}

BaseBorder::BaseBorder(const PolygonSettings& settings, const NormalPattern& pattern)
    : circleCenter(pattern.getPatternCenter()) {
    auto [vertices, radius] = makeShapeBorder(settings, pattern);
    // Both lists need the same length, because transformBorder writes into `normal` without
    // resizing it.
    normal = built = std::move(vertices);
    borderRadius = settings.borderSides == "on point" ? 0 : radius;
}

// The change is a length, not a factor: 1 added to a radius of 4 gives 1.25. The test for 0 also
// prevents a division by zero.
double BaseBorder::scaleFor(double dScale) const {
    return borderRadius == 0 ? 1 : (borderRadius + dScale) / borderRadius;
}

// With a radius of 4 this permits a change down to about -3.8. transformBorder does not test it,
// so the caller has to ask first.
bool BaseBorder::allowsScale(double dScale) const {
    constexpr double smallest = 0.05;
    return scaleFor(dScale) >= smallest;
}

void BaseBorder::transformBorder(const Fitting& fitting, LockEdge lockEdge) {
    // The scale is folded into the sine and cosine. The shift is added after them, so it is
    // neither turned nor scaled.
    const double cosine = std::cos(fitting.rotateAngle) * scaleFor(fitting.dScale);
    const double sine = std::sin(fitting.rotateAngle) * scaleFor(fitting.dScale);
    std::ranges::transform(built, normal.begin(), [&](MyPoint vertex) {
        const auto [x, y] = between(circleCenter, vertex);
        return moved(circleCenter, {x * cosine - y * sine + fitting.dx, x * sine + y * cosine + fitting.dy});
    });
    if (lockEdge == LockEdge::none) return;
    const auto box = ExtentsTracker::of(normal);
    // If the smallest y was -3 and is now -5, the offset is -2, and taking it off brings the edge
    // back to -3. Without a lock the previous offset stays.
    verticalOffset = lockEdge == LockEdge::maxY ? box.maxY() - refMaxY : box.minY() - refMinY;
    for (MyPoint& vertex : normal)
        vertex.y = toSingle(vertex.y - verticalOffset);
}

// Reads the fitted border, so it has to be called before the fitting that is to keep the edge.
void BaseBorder::getVerticalExtents() {
    const auto box = ExtentsTracker::of(normal);
    refMinY = box.minY();
    refMaxY = box.maxY();
}
