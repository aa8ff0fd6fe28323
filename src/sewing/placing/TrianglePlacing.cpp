/*
 * Hands the loaded pattern "a" to the triangle engine and leaves the engine's result as the placed
 * pattern "b". When a placement begins, the engine's triangle is written to the placement points.
 * Each fill reads slots 1 to 3 back as the captured corners. The engine keeps the pattern between
 * calls, so the fills first call takePattern(), which reloads it only when its fingerprint
 * differs.
 */
#include "sewing/placing/TrianglePlacing.h"

#include "geometry/lines/angles.h"
#include "geometry/points/sewingValues.h"
#include "geometry/shapes/insetPolygon.h"
#include "pattern/plot/plotObject.h"
#include "placement/box/fitIntoShape.h"
#include "sewing/placing/PlacementPoints.h"

#include <utility>

namespace {

TriangleBorders::Triangle capturedTriangle() {
    const PlacementPoints& points = PlacementPoints::shared();
    return {points.slot(1), points.slot(2), points.slot(3)};
}

}  // namespace

// The new fingerprint is stored before the comparison. An empty one equals no fingerprint, so
// after a reset the pattern is taken again even if it is the same.
bool TrianglePlacing::takePattern() {
    const auto& lines = plotObject::shared().aryA.lines;
    const Fingerprint loaded = fingerprintOf(lines);
    if (std::exchange(pattern, loaded) == loaded) return false;
    triangleBorders.serializeSegments(lines);
    return true;
}

void TrianglePlacing::initTrianglePlacement() {
    pattern.reset();
    pointsInit();
}

void TrianglePlacing::pointsInit() {
    if (takePattern()) {
        const MyPoint centre = triangleBorders.placedCenter();
        // With a safe area 20 wide and a centre at x = 4, the triangle moves by 20 / 2 - 4 = 6.
        triangleBorders.moveTrianglePoints(sewingValues::state.safeAreaWidth / 2 - centre.x,
                                           sewingValues::state.safeAreaHeight / 2 - centre.y);
    }
    triangleToBorder();
}

void TrianglePlacing::triangleToBorder() const {
    PlacementPoints::shared().setPoints(triangleBorders.getTrianglePoints());
    PlacementPoints::shared().convertPointsToBorder("Triangle");
}

void TrianglePlacing::pointsToTriangle() {
    triangleBorders.setPlaceBorder(capturedTriangle());
    triangleBorders.setNewCenterPoint();
}

void TrianglePlacing::placePattern() const {
    SegmentArray& placed = plotObject::shared().aryB;
    triangleBorders.getTransformedPattern(placed.lines);
    placed.analyzeSections();
}

void TrianglePlacing::doTriangleCenter() {
    takePattern();
    triangleBorders.centerWithinTriangle(capturedTriangle());
    placePattern();
}

void TrianglePlacing::doTriangleFit(std::span<const MyPoint> outermost, float margin) {
    takePattern();
    // Has to precede the reading of the corners, which come from the engine and not from the
    // placement points.
    pointsToTriangle();
    const auto& corners = triangleBorders.getTrianglePoints();
    plotObject& plot = plotObject::shared();
    plot.placementTransform = fitIntoShape(outermost, MyMath::insetPolygon(corners, margin),
                                           MyMath::getAnglePoints(corners[0], corners[1]));
    plot.doTransform("a", "b");
}

void TrianglePlacing::doTriangleStretch(float margin) {
    takePattern();
    pointsToTriangle();
    triangleBorders.margin = margin;
    // Takes no argument, so the margin must be in the engine beforehand.
    triangleBorders.createPatternMargin();
    placePattern();
}

TriangleBorders::Triangle TrianglePlacing::getTriangleBorderMargins(float ditchMargin) {
    triangleBorders.marginTriBorder = ditchMargin;
    return triangleBorders.getTriangleBorderMargins();
}
