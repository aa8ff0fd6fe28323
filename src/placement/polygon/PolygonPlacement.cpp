/*
 * Fits a pattern into a border of any size. Loading normalises the pattern, builds a base border
 * for it and stores the ratios of each point to the sides of that border; placing applies the
 * ratios to the sides of another border. That border goes from placedBorder through
 * createPatternMargin to marginBorder, which the transforming methods read. getTransformedPattern
 * renews it by itself, while transformPoints and the const truncating methods need
 * createPatternMargin to be called first after a move or scale.
 */
#include "placement/polygon/PolygonPlacement.h"

#include "core/text/text.h"
#include "geometry/points/Vector.h"
#include "geometry/shapes/insetPolygon.h"
#include "geometry/shapes/Polygon.h"
#include "placement/polygon/ColouredPath.h"

#include <algorithm>

using Points = PolygonPlacement::Points;

void PolygonPlacement::setBorderSides(std::string_view shape) {
    setSettings({std::string(shape), shapeSettings.innerCircleFlag, shapeSettings.flatBaseFlag});
}

// The border comes from the number of sides alone, without the pattern. The ratios stay those of
// the earlier shape until a pattern is loaded again.
void PolygonPlacement::setSettings(PolygonSettings settings) {
    shapeSettings = std::move(settings);
    base = BaseBorder(borderSidesNum());
    marginBorder = placedBorder = base.baseBorder();
}

void PolygonPlacement::serializeSegments(std::span<const PlotLine> lines) {
    auto path = ColouredPath::of(lines);
    normalPattern = NormalPattern(std::move(path.points));
    pointColors = std::move(path.colours);
    makeNewBorder();
    base.transformBorder({.dScale = 1});
    ratioizePattern();
}

// These points come without colours. With pointColors empty, getTransformedPattern yields no
// lines, and transformPoints gives the result instead.
void PolygonPlacement::loadPointAry(Points points) {
    normalPattern = NormalPattern(std::move(points));
    pointColors.clear();
    makeNewBorder();
    ratioizePattern();
}

void PolygonPlacement::makeNewBorder() {
    base = BaseBorder(shapeSettings, normalPattern);
    marginBorder = placedBorder = base.baseBorder();
}

void PolygonPlacement::finalizeBorderPoints() {
    base.finalizeBorderPoints();
    placedBorder = base.baseBorder();
}

// A border of more than four sides is divided, so that a point is told by the sides of the part it lies in:
// the L by its mitre, all others by spokes to their centre.
PolygonPlacement::Sides PolygonPlacement::buildSideSegments(std::span<const MyPoint> border) const {
    Sides sides;
    // A border with another number of vertices gives no sides, which callers take as nothing to
    // map. A hexagon gives 6 sides and 6 spokes, a square only its 4 sides.
    if (border.size() < 3 || std::ssize(border) != borderSidesNum()) return sides;
    for (std::size_t i = 0; i < border.size(); ++i)
        sides.push_back({border[i], border[(i + 1) % border.size()]});
    if (shapeSettings.shape() == PolygonSettings::Shape::corner) {
        sides.push_back({border[0], border[3]});
    } else if (border.size() > 4) {
        const MyPoint centroid = Polygon::polygonCentroid(border);
        for (const MyPoint vertex : border)
            sides.push_back({vertex, centroid});
    }
    return sides;
}

// Entry i belongs to point i of the pattern, which placedPoint and the colours count on. Without
// sides the list is emptied, so that no old ratios are left.
void PolygonPlacement::ratioizePattern() {
    const Points& points = normalPattern.points();
    ratioSides = buildSideSegments(base.normalBorder());
    ratioPoints.resize(ratioSides.empty() ? 0 : points.size());
    for (std::size_t i = 0; i < ratioPoints.size(); ++i)
        ratioPoints[i].findSeg(points[i], ratioSides);
}

void PolygonPlacement::setPlaceBorder(std::span<const MyPoint> border) {
    // Surplus vertices are dropped, since buildSideSegments refuses a border whose count differs
    // from the number of sides.
    border = border.first(std::min<std::size_t>(border.size(), borderSidesNum()));
    placedBorder = Points(border.begin(), border.end());
}

void PolygonPlacement::movePlacedBorder(double dx, double dy) {
    for (MyPoint& vertex : placedBorder)
        vertex = MyMath::moved(vertex, {dx, dy});
}

void PolygonPlacement::scalePlacedBorder(double factor) {
    for (MyPoint& vertex : placedBorder)
        vertex = MyMath::toPoint(vertex.x * factor, vertex.y * factor);
}

void PolygonPlacement::createPatternMargin() {
    marginBorder = MyMath::insetPolygon(placedBorder, margin);
}

Points PolygonPlacement::createPolyMargins(std::span<const MyPoint> polygon, float margin, float margin2,
                                           std::string_view marginSides) {
    if (marginSides.empty()) return MyMath::insetPolygon(polygon, margin);
    // Sides that neither list names keep a margin of 0. On a square, "1,3:2" with margins 5 and 8
    // gives 5, 8, 5, 0. A side in both lists ends up with the second margin.
    std::vector<double> margins(polygon.size());
    const auto give = [&](std::string_view list, float value) {
        text::forEachPiece(list, ",", [&](std::string_view entry) {
            const int side = numbers::toInt(entry);
            if (side >= 1 && side <= std::ssize(margins)) margins[side - 1] = value;
        });
    };
    const auto lists = text::split(marginSides, ":");
    give(lists[0], margin);
    if (lists.size() > 1) give(lists[1], margin2);
    return MyMath::insetPolygon(polygon, margins);
}

// None when there is nothing to map, or when the ratios are those of another shape.
PolygonPlacement::Sides PolygonPlacement::marginSides() const {
    Sides sides = buildSideSegments(marginBorder);
    if (!hasPattern() || sides.size() != ratioSides.size()) return {};
    return sides;
}

MyPoint PolygonPlacement::placedPoint(int number, const Sides& sides, bool ortho) const {
    // Numbers outside the path give a break instead of a read past the list; NEXTTOLAST of a
    // single point arrives here as 0.
    if (number < 1 || number > std::ssize(ratioPoints)) return breakPoint;
    return ratioPoints[number - 1].getTransformedPoint(sides, ortho);
}

MyPoint PolygonPlacement::placedCut(MyPoint cut, const Sides& sides, bool ortho) const {
    // A cut may lie between two points and so have no stored ratios. They are worked out against
    // ratioSides, in which the pattern was measured, and not against the sides it is placed on.
    pointByRatio ratio;
    ratio.findSeg(cut, ratioSides);
    return ratio.getTransformedPoint(sides, ortho);
}

void PolygonPlacement::addPlacedPoints(Points& placed, int first, int last, const Sides& sides,
                                       bool ortho) const {
    placed.reserve(placed.size() + std::max(0, last - first + 1) + 1);
    for (int number = first; number <= last; ++number)
        placed.push_back(placedPoint(number, sides, ortho));
}

void PolygonPlacement::getTransformedPattern(std::vector<PlotLine>& lines) {
    createPatternMargin();
    const Sides sides = marginSides();
    if (sides.empty()) return lines.clear();
    ColouredPath::toLines(
        pointColors, [&](std::size_t i) { return ratioPoints[i].getTransformedPoint(sides); }, lines);
}

Points PolygonPlacement::transformPoints() const {
    const Sides sides = marginSides();
    Points placed;
    if (!sides.empty()) addPlacedPoints(placed, 1, static_cast<int>(ratioPoints.size()), sides);
    return placed;
}

Points PolygonPlacement::truncateAndTransformPoints(double startPerc, double endPerc, bool ortho) const {
    const Sides sides = marginSides();
    if (sides.empty()) return {};
    const auto kept = normalPattern.cuts().truncatePattern(startPerc, endPerc);
    // When nothing is kept, first 1 and last 0 add no whole points, and the result is the start
    // cut twice.
    Points placed{placedCut(kept.start, sides, ortho)};
    addPlacedPoints(placed, kept.first, kept.last, sides, ortho);
    placed.push_back(placedCut(kept.end, sides, ortho));
    return placed;
}

std::array<MyPoint, 4> PolygonPlacement::truncAndTransGapPoints(double startPerc, double endPerc) const {
    const Sides sides = marginSides();
    if (sides.empty()) return {breakPoint, breakPoint, breakPoint, breakPoint};
    const auto kept = normalPattern.cuts().truncatePattern(startPerc, endPerc);
    const MyPoint start = placedCut(kept.start, sides);
    // Without this, first 1 and last 0 would give the path's first point and a break.
    if (kept.isNothing) return {start, start, start, start};
    return {start, placedPoint(kept.first, sides), placedPoint(kept.last, sides), placedCut(kept.end, sides)};
}

Points PolygonPlacement::getStartTruncPoints(double startPerc) const {
    const Sides sides = marginSides();
    if (sides.empty()) return {};
    const pathPerc& cut = normalPattern.cuts().fromStart(startPerc);
    Points placed;
    // startIDX is the first whole point that is kept, so the part cut off ends one before it. A
    // cut that falls on a point lists that point twice, as itself and as the cut.
    addPlacedPoints(placed, 1, cut.startIDX - 1, sides);
    placed.push_back(placedCut(cut.startPoint, sides));
    return placed;
}

Points PolygonPlacement::getEndTruncPoints(double endPerc) const {
    const Sides sides = marginSides();
    if (sides.empty()) return {};
    const pathPerc& cut = normalPattern.cuts().fromEnd(endPerc);
    Points placed{placedCut(cut.endPoint, sides)};
    // endIDX is the last whole point that is kept, so the part cut off goes on from the next one.
    addPlacedPoints(placed, cut.endIDX + 1, static_cast<int>(ratioPoints.size()), sides);
    return placed;
}

// The margin and both borders stay replaced after the call, so a later getTransformedPattern works
// with them until they are set again.
PolygonPlacement::Sides PolygonPlacement::placeWithoutMargin(std::span<const MyPoint> border) {
    margin = 0;
    marginBorder = placedBorder = Points(border.begin(), border.end());
    return marginSides();
}

MyPoint PolygonPlacement::getSinglePlacedPoint(std::string_view which, std::span<const MyPoint> border,
                                               bool ortho) {
    const Sides sides = placeWithoutMargin(border);
    const int count = static_cast<int>(ratioPoints.size());
    if (which == "LAST") return placedPoint(count, sides, ortho);
    return placedPoint(which == "NEXTTOLAST" ? count - 1 : numbers::toInt(which), sides, ortho);
}

MyPoint PolygonPlacement::getSinglePlacedPointTruncated(std::string_view which,
                                                        std::span<const MyPoint> border, double startPerc,
                                                        double endPerc) {
    const Sides sides = placeWithoutMargin(border);
    if (sides.empty()) return breakPoint;
    const auto kept = normalPattern.cuts().truncatePattern(startPerc, endPerc);
    if (kept.isNothing || which == "1" || which == "FIRST") return placedCut(kept.start, sides);
    if (which == "LAST") return placedCut(kept.end, sides);
    if (which == "NEXTTOLAST") return placedPoint(kept.last, sides);
    const int number = which == "SECOND" ? 2 : numbers::toInt(which);
    if (number < 1 || number > std::ssize(ratioPoints)) return breakPoint;
    // The start cut counts as 1, so 2 is the first whole point: with kept.first at 4, "SECOND"
    // gives point 4 and "3" gives point 5.
    return placedPoint(kept.first + number - 2, sides);
}
