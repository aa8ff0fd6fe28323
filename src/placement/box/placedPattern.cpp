/*
 * Works out where a pattern's points go for a given set of marks. Either the hull's envelope is
 * bent onto the marks, or it is moved as a whole and takes the pattern along, or a straight line
 * gets two new ends on the sides of the shape. For triangles and rhombuses fillShape chooses
 * between the line and the block way. Nothing is kept between calls, and an empty list stands for
 * a case that cannot be placed.
 */
#include "placement/box/placedPattern.h"

#include "geometry/lines/angles.h"
#include "geometry/lines/intersections.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/transform.h"
#include "geometry/points/Vector.h"
#include "placement/box/fitIntoShape.h"
#include "placement/box/RatioHull.h"

#include <algorithm>

using namespace MyMath;

namespace placedPattern {

namespace {

using Points = std::vector<MyPoint>;
using Shape = std::span<const MyPoint>;
using Ends = ExtentsTracker::EndPoints;

// Moved, turned and scaled as a whole, the envelope takes the pattern along without bending it.
Points moveEnvelope(const RatioHull& hull, const transform& steps) {
    Points envelope = hull.getEnvelope();
    steps.transformPoints(envelope);
    return hull.doTransform(envelope);
}

// The outermost points decide how far the pattern can grow, but the steps found with them are
// applied to the envelope, which carries the whole pattern. The shape needs as many corners as the
// envelope, each of them a real place.
Points doFit(const RatioHull& hull, Shape shape) {
    if (shape.size() != hull.getEnvelope().size() || shape.empty() || !std::ranges::all_of(shape, isPlace))
        return {};
    const float slant = hull.isUpright ? 0 : BoundingBoxes::getSlantAngle(shape, hull.slantDefinition());
    return moveEnvelope(hull, fitIntoShape(hull.getTransformedHull(), shape, slant));
}

// Two points

constexpr float leastWay = 0.1F;  // in inches

// Flipped from left to right they change places, so that the pattern is not turned over to bring them to
// their marks.
Ends inMarkedOrder(const RatioHull& hull, Ends ends) {
    if (hull.getFlips().x == -1) ends.start.swap(ends.end);
    return ends;
}

/// What comes to lie on the two marks, in the envelope: the pattern's ends, or of a closed one the middle of
/// its left and of its right side.
std::optional<Ends> endsToMark(const RatioHull& hull) {
    const auto ends = hull.placeEnds(hull.getEnvelope());
    if (!ends) return {};
    const auto box = ExtentsTracker::of(hull.getEnvelope());
    // The ends of a closed pattern almost coincide, so a length or an angle taken from them would
    // mean nothing. The middles of the box sides give a steady direction from left to right
    // instead.
    if (!isClosed(ends->start, ends->end, {box.getWidth(), box.getHeight()}))
        return inMarkedOrder(hull, *ends);
    const float middle = box.getCenterPoint().y;
    return Ends{{box.minX(), middle}, {box.maxX(), middle}};
}

// The point is in the coordinates of the envelope; the mark is 0 or 1, an index into the two
// marks.
struct Hold {
    MyPoint point;
    std::size_t mark;
};

/// What a fill holds the pattern by, and on which of the two marks.
Hold holdOf(const RatioHull& hull, std::string_view fill, const Ends& ends) {
    // These may differ from the ends passed in, which for a closed pattern are the middles of the
    // box sides.
    const Ends sewn = inMarkedOrder(hull, *hull.placeFirstAndLast(hull.getEnvelope()));
    if (fill == "Start Point") return {sewn.start, 0};
    if (fill == "End Point") return {sewn.end, 1};
    return {ends.start, 0};
}

// Straight lines. A diagonal is laid through a regular shape so large that only its direction counts; where
// it crosses the sides there, it crosses those of the marked shape.

constexpr float referenceSide = 10000;

// The crossing may lie beyond the side's two corners; getTriangleLinePoints relies on that to tell
// which sides a line meets.
MyPoint crossingOf(const PatternCharacterization& line, MyPoint from, MyPoint to) {
    const auto& ends = line.getConvexHullArray();
    return getLineIntersectionPoints(ends.front(), ends.back(), from, to).point;
}

// This holds only for reference sides 10000 long: a crossing 2500 away from the first corner gives
// 0.25.
float shareOfSide(const PatternCharacterization& line, MyPoint from, MyPoint to) {
    return toSingle(distancePoints(from, crossingOf(line, from, to)) / referenceSide);
}

MyPoint onSide(Shape shape, std::size_t from, std::size_t to, float share) {
    return getNewSegmentByPercent(shape[from], shape[to], share);
}

Ends getTriangleLinePoints(const PatternCharacterization& line, Shape shape) {
    if (line.typeOfPattern() == PatternType::hLine)
        return {onSide(shape, 0, 1, 0.5F), onSide(shape, 2, 0, 0.5F)};
    if (line.typeOfPattern() == PatternType::vLine) return {shape[0], onSide(shape, 1, 2, 0.5F)};

    // An equilateral triangle with sides of 10000 and a height of 8660, its tip at corner 0 and
    // the origin halfway up.
    constexpr MyPoint reference[] = {{0, -4330}, {5000, 4330}, {-5000, 4330}};
    const auto carried = [&](std::size_t from, std::size_t to) {
        return onSide(shape, from, to, shareOfSide(line, reference[from], reference[to]));
    };
    // The base runs from x = -5000 to 5000. A line that crosses its level further out is shallow
    // and meets the two upper sides. With a crossing at 2000 the line comes from the left side and
    // ends on the base, (5000 - 2000) / 10000 = 0.3 of the way from corner 1 to corner 2. In each
    // case the left end comes first.
    const float onBase = crossingOf(line, reference[1], reference[2]).x;
    if (std::fabs(onBase) > reference[1].x) return {carried(2, 0), carried(0, 1)};
    return onBase > 0 ? Ends{carried(2, 0), carried(1, 2)} : Ends{carried(1, 2), carried(0, 1)};
}

// Between opposite sides of a rhombus, each end so far from the corner at the left or the right.
Ends acrossRhombus(PatternType type, Shape shape, float share) {
    if (type == PatternType::hLine) return {shape[3], shape[1]};
    if (type == PatternType::vLine) return {shape[0], shape[2]};
    // One share is counted from corner 3 and the same from corner 1, on opposite sides, so the
    // line passes through the middle of the rhombus. Towards 0 it nears the horizontal diagonal,
    // towards 1 the vertical one.
    if (type == PatternType::downDiagonal) return {onSide(shape, 3, 0, share), onSide(shape, 1, 2, share)};
    return {onSide(shape, 3, 2, share), onSide(shape, 1, 0, share)};
}

Ends getOnPointLinePoints(const PatternCharacterization& line, Shape shape) {
    const Vector way = between(line.getConvexHullArray().front(), line.getConvexHullArray().back());
    // In a square that stands on its corner, a line through the middle meets a side at this share
    // from the left or right corner. A way of (30, 10) gives 10 / 40 = 0.25.
    const float share = toSingle(std::fabs(way.y) / (std::fabs(way.x) + std::fabs(way.y)));
    return acrossRhombus(line.typeOfPattern(), shape, share);
}

Ends getCubeSideLinePoints(const PatternCharacterization& line, Shape shape) {
    // The reference rhombus has corners 8660 to the left and right and 5000 above and below, which
    // makes its sides about 10000 long. The tip is picked so that the right-hand side tested is
    // the one that the diagonal runs to; by symmetry its share serves for both ends.
    const float tip = line.typeOfPattern() == PatternType::downDiagonal ? 5000 : -5000;
    return acrossRhombus(line.typeOfPattern(), shape, shareOfSide(line, {8660, 0}, {0, tip}));
}

Points fillShape(const RatioHull& hull, Shape shape, std::string_view fill, std::size_t corners,
                 Ends (*linePoints)(const PatternCharacterization&, Shape)) {
    const auto& pattern = hull.analysis();
    if (!pattern.isLine()) return doBlock(hull, shape, fill);
    // The line functions use fixed corner numbers, so the count has to be right before they are
    // called.
    if (shape.size() != corners || !std::ranges::all_of(shape, isPlace)) return {};
    const auto [from, to] = linePoints(pattern, shape);
    return pattern.stretchLine(from, to);
}

}  // namespace

std::vector<MyPoint> doBlock(const RatioHull& hull, std::span<const MyPoint> shape, std::string_view fill) {
    if (fill == "Stretch") return hull.doTransform(shape);
    return fill == "Fit" ? doFit(hull, shape) : Points{};
}

bool isClosed(MyPoint start, MyPoint end, MyPoint size) {
    // A pattern of 20 by 8 inches counts as closed below 0.01 * 20 = 0.2 inches; up to a size of
    // 10 the fixed 0.1 applies.
    return distancePoints(start, end) < std::max(leastWay, 0.01F * std::max(size.x, size.y));
}

std::optional<ExtentsTracker::EndPoints> marksWhereItLies(const RatioHull& hull, std::string_view fill) {
    const auto ends = endsToMark(hull);
    if (!ends) return {};
    const auto [anchor, mark] = holdOf(hull, fill, *ends);
    // doTwoPoints brings the anchor onto its mark. Both ends are therefore shifted by the way from
    // the held end to the anchor, so that this mark falls on the anchor and the move comes to
    // nothing.
    const Vector way = between(mark == 0 ? ends->start : ends->end, anchor);
    return Ends{moved(ends->start, way), moved(ends->end, way)};
}

std::vector<MyPoint> doTwoPoints(const RatioHull& hull, std::span<const MyPoint> marks,
                                 std::string_view fill) {
    const auto ends = endsToMark(hull);
    if (!ends || marks.size() < 2 || !std::ranges::all_of(marks, isPlace)) return {};
    const double length = distancePoints(ends->start, ends->end);
    // Ends 4 inches apart and marks 10 apart give 2.5. Below the least way the pattern keeps its
    // size, as the quotient would run towards infinity.
    const double growth = length < leastWay ? 1 : distancePoints(marks[0], marks[1]) / length;
    const auto [anchor, mark] = holdOf(hull, fill, *ends);

    transform steps;
    steps.resetTransform();
    // The order of the steps matters. With the anchor at the origin, turning and scaling leave it
    // in place. The first turn lays the ends along the x axis, so that "Stretch" lengthens only in
    // their direction; then the pattern is turned to the direction of the marks and the anchor is
    // put on its own.
    steps.SetTranslateMatrix(-anchor.x, -anchor.y);
    steps.SetRotateMatrix(-getAnglePoints(ends->start, ends->end));
    if (fill == "Stretch") steps.SetScaleMatrix(growth, 1);
    if (fill == "Fit") steps.SetScaleMatrix(growth, growth);
    steps.SetRotateMatrix(getAnglePoints(marks[0], marks[1]));
    steps.SetTranslateMatrix(marks[mark].x, marks[mark].y);
    return moveEnvelope(hull, steps);
}

std::vector<MyPoint> doTriangle(const RatioHull& hull, std::span<const MyPoint> shape,
                                std::string_view fill) {
    return fillShape(hull, shape, fill, 3, getTriangleLinePoints);
}

std::vector<MyPoint> doOnPoint(const RatioHull& hull, std::span<const MyPoint> shape, std::string_view fill) {
    return fillShape(hull, shape, fill, 4, getOnPointLinePoints);
}

std::vector<MyPoint> doCubeSide(const RatioHull& hull, std::span<const MyPoint> shape,
                                std::string_view fill) {
    return fillShape(hull, shape, fill, 4, getCubeSideLinePoints);
}

std::vector<MyPoint> doClosed(const RatioHull& hull, std::span<const MyPoint> shape, std::string_view half) {
    const auto range = hull.analysis().getIndices(half);
    return range ? hull.doTransform(shape, *range) : Points{};
}

}  // namespace placedPattern
