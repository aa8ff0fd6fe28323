/*
 * Connects the polygon engine with the loaded pattern and the placement points. "On Point" has an
 * engine of its own that is fed when the pattern changes, while "Poly" works on the shared one.
 */
#include "sewing/placing/PolygonPlacing.h"

#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/plotObject.h"
#include "sewing/placing/PlacementPoints.h"

#include <utility>

void PolygonPlacing::initOnPointCoords() {
    const auto& lines = plotObject::shared().aryA.lines;
    const Fingerprint loaded = fingerprintOf(lines);
    // Stores the new fingerprint and compares the former one in a single step. Before the first
    // call there is none, which equals no pattern, so the engine is then loaded.
    if (std::exchange(pattern, loaded) == loaded) return;
    onPoint.setBorderSides("on point");
    onPoint.serializeSegments(lines);
}

void PolygonPlacing::initOnPointCorners() {
    const float x = sewingValues::state.safeAreaWidth / 2;
    const float y = sewingValues::state.safeAreaHeight / 2;
    // A quarter of the safe area's height. In an area 200 wide and 100 high the corners are (100,
    // 25), (125, 50), (100, 75) and (75, 50).
    const float reach = y / 2;
    const MyPoint corners[] = {{x, y - reach}, {x + reach, y}, {x, y + reach}, {x - reach, y}};
    PlacementPoints::shared().setPoints(corners);
    PlacementPoints::shared().convertPointsToBorder("On Point");
}

void PolygonPlacing::doOnPointStretch(float margin) {
    initOnPointCoords();
    // Handed over at each call, since the corners may move while the pattern stays the same.
    onPoint.setPlaceBorder(PlacementPoints::shared().corners());
    onPoint.margin = margin;
    SegmentArray& placed = plotObject::shared().aryB;
    onPoint.getTransformedPattern(placed.lines);
    placed.analyzeSections();
}

std::vector<MyPoint> PolygonPlacing::getOnPointBorderMargins(float ditchMargin) {
    return PolygonPlacement::createPolyMargins(PlacementPoints::shared().corners(), ditchMargin);
}

void PolygonPlacing::initPolyCoords() {
    polygonPlacement::shared.readPolyPlace(PolygonSettings::fileName);
    polygonPlacement::shared.serializeSegments(plotObject::shared().aryA.lines);
}

void PolygonPlacing::initPolyPlacement() {
    PolygonPlacement& polygon = polygonPlacement::shared;
    if (polygon.getBorderPoints().empty()) return;
    const auto [width, height] = ExtentsTracker::of(polygon.getBorderPoints()).getSides();
    const double areaWidth = sewingValues::state.safeAreaWidth;
    const double areaHeight = sewingValues::state.safeAreaHeight;
    const double share = std::max(width / areaWidth, height / areaHeight);
    // Put as a negation so that NaN returns as well as 0, by which the next line would divide.
    if (!(share > 0)) return;
    // The side that fills more of the area decides. A polygon of 100 by 100 in an area of 200 by
    // 100 has a share of 1 and shrinks to 50 by 50. Scaling goes first, while it still lies around
    // the origin.
    polygon.scalePlacedBorder(0.5 / share);
    polygon.movePlacedBorder(areaWidth / 2, areaHeight / 2);

    PlacementPoints& points = PlacementPoints::shared();
    points.polyPointIndex = 1;
    points.setPoints(polygon.getBorderPoints());
    points.convertPointsToBorder("Poly");
}
