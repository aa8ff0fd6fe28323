/*
 * Keeps the points that place a pattern and derives from them what the fill methods need: centre,
 * angle, size, outline and border lines. Points come in through addPoint(), setPoints() or
 * setPlacementCoordinates() and land in numbered slots, but for the two ends of a virtual longarm
 * slice. The getters work from the slots as they stand, except that a tilted block is answered
 * from the rectangle that initTiltedBlock() found last. The first slots belong to the plot object;
 * the rest go on in a list held here. y grows downwards, so upper corners have the smaller y.
 */
#include "sewing/placing/PlacementPoints.h"

#include "geometry/lines/intersections.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "geometry/shapes/Polygon.h"
#include "pattern/plot/plotObject.h"
#include "pattern/PlotCtl.h"

#include <algorithm>
#include <cmath>

namespace {

// By reference, since setSlot(), clear() and setPlacementCoordinates() write through it into the
// plot object.
auto& plotSlots() {
    return plotObject::shared().placementPoints;
}

MyPoint middleOfSafeArea() {
    return {sewingValues::state.safeAreaWidth / 2, sewingValues::state.safeAreaHeight / 2};
}

float angleOf(MyPoint from, MyPoint to) {
    return PlotCtl::vectorAngle(from.x, from.y, to.x, to.y);
}

/// Measures along the base of a block, from its left end, and at right angles to it.
class BaseFrame {
  public:
    // `inwards` brings the left end to the origin and then turns the base level; `outwards` undoes
    // that with the opposite steps in the opposite order. On a base from (10, 50) to (40, 50) the
    // point (12, 20) measures (2, -30), and onQuilt(2, -30) gives (12, 20) again.
    BaseFrame(MyPoint left, MyPoint right) : angle(angleOf(left, right)) {
        inwards.resetTransform();
        inwards.SetTranslateMatrix(-left.x, -left.y);
        inwards.SetRotateMatrixDeg(-angle);
        outwards.resetTransform();
        outwards.SetRotateMatrixDeg(angle);
        outwards.SetTranslateMatrix(left.x, left.y);
    }

    MyPoint measure(MyPoint point) const { return inwards.transformToNewPoint(point.x, point.y); }
    MyPoint onQuilt(float x, float y) const { return outwards.transformToNewPoint(x, y); }

    float angle;

  private:
    transform inwards, outwards;
};

/// What lies between w0 and w1 as s does between s0 and s1.
float interpolate(float s, float s0, float s1, float w0, float w1) {
    return MyMath::toSingle(MyMath::interpolateY(s, s0, s1, w0, w1));
}

}  // namespace

std::vector<PlotLine> closedOutline(std::span<const MyPoint> points) {
    std::vector<PlotLine> lines;
    for (std::size_t i = 0; i < points.size(); ++i) {
        // The remainder leads from the last point back to the first. A single point gives one line
        // of no length, two points give a line there and one back.
        const MyPoint next = points[(i + 1) % points.size()];
        lines.push_back({points[i].x, points[i].y, next.x, next.y});
    }
    return lines;
}

MyPoint PlacementPoints::slot(int number) const {
    if (number < 1) return {};
    const auto index = static_cast<std::size_t>(number - 1);
    if (index < plotSlots().size()) return plotSlots()[index];
    // The numbering goes on without a gap: the first number past the plot object's slots is entry
    // 0 of furtherPoints.
    const std::size_t further = index - plotSlots().size();
    return further < furtherPoints.size() ? furtherPoints[further] : MyPoint();
}

void PlacementPoints::setSlot(int number, MyPoint point) {
    if (number < 1) return;
    const auto index = static_cast<std::size_t>(number - 1);
    if (index < plotSlots().size()) {
        plotSlots()[index] = point;
        return;
    }
    const std::size_t further = index - plotSlots().size();
    // Entries that are skipped on the way read as (0, 0) until they are set.
    if (further >= furtherPoints.size()) furtherPoints.resize(further + 1);
    furtherPoints[further] = point;
}

PlacementPoints::Corners PlacementPoints::corners() const {
    return {slot(1), slot(2), slot(3), slot(4)};
}

void PlacementPoints::setPlacementCoordinates(const Corners& corners) {
    // All four are written unchecked, so the plot object must have at least four slots.
    // placementPointCount stays as it was.
    std::ranges::copy(corners, plotSlots().begin());
}

void PlacementPoints::setPoints(std::span<const MyPoint> points) {
    // Slots past the new count keep their old points; readers that go by the count do not reach
    // them.
    placementPointCount = 0;
    for (const MyPoint& point : points)
        setSlot(++placementPointCount, point);
}

void PlacementPoints::clear() {
    plotSlots() = {};
    furtherPoints.clear();
    // With this flag down and slot 2 at zero, onePoint() falls back to the middle of the safe
    // area.
    isOnePointCaptured = false;
    pointsClosed = false;
}

std::vector<MyPoint> PlacementPoints::firstSlots(int count) const {
    std::vector<MyPoint> points;
    for (int number = 1; number <= count; ++number)
        points.push_back(slot(number));
    return points;
}

// Capture

int PlacementPoints::slotOfButton(std::string_view placementMethod, int pointButton) {
    if (pointButton < 1 || pointButton > 4) return 0;
    // The buttons run top, left, right, bottom but the slots run clockwise, so button 2 fills slot
    // 4 and button 4 fills slot 3.
    constexpr int onPointSlots[] = {1, 4, 2, 3};
    return placementMethod == "On Point" ? onPointSlots[pointButton - 1] : pointButton;
}

void PlacementPoints::addPoint(std::string_view method, int pointButton, float x, float y) {
    const MyPoint point{x, y};
    if (method == "Multi-Point") return addOutlinePoint(point);
    if (method == "Poly") return setSlot(polyPointIndex, point);
    if (method == "One Point") {
        // Read before slot 2 changes. With nothing captured, button 2 starts from the middle of
        // the safe area. A half height of 5 moves y from 20 to 30; one of 0 leaves the point in
        // place.
        const MyPoint last = onePoint();
        if (pointButton == 1) setSlot(2, point);
        if (pointButton == 2) setSlot(2, {last.x, last.y + 2 * handOver::state.designBlockHalfHeight});
        isOnePointCaptured |= pointButton == 1 || pointButton == 2;
        return;
    }
    // 0 for a button outside 1 to 4, for which setSlot() and setBlockCorner() change nothing.
    const int number = slotOfButton(method, pointButton);
    if (method == "Block") {
        setBlockCorner(number, point);
    } else if (method == "Tilted Block") {
        setSlot(number, point);
        if (number == 2) setSlot(1, point);  // either upper corner tells the height
        // Comes after the slots are set, because the rectangle is worked out from slots 1, 3 and
        // 4.
        initTiltedBlock();
    } else if (method == "VL Placement" && (number == 1 || number == 2)) {
        (number == 1 ? vlStart : vlEnd) = point;
    } else if (method == "Two Points" || method == "Triangle" || method == "Four Points" ||
               method == "On Point" || method == "VL Placement") {
        setSlot(number, point);
    }
    separateCorners(method == "Two Points" ? 2 : method == "Triangle" ? 3 : 4);
}

void PlacementPoints::addOutlinePoint(MyPoint point) {
    constexpr float apart = 0.05F;
    pointsClosed = false;
    // A second press on the same spot would make a line of no length, so x 10 is stored as 10.05.
    // Only the last point is compared.
    if (placementPointCount > 0 && point == slot(placementPointCount)) point.x += apart;
    setSlot(++placementPointCount, point);
}

// Keeps the block upright: the corner above or below takes the new x, the one beside it the new y,
// and the opposite corner stays. From empty slots, corner 1 at (10, 20) and then corner 3 at (40,
// 50) give 2 = (40, 20) and 4 = (10, 50), so two opposite corners are enough.
void PlacementPoints::setBlockCorner(int number, MyPoint point) {
    if (number == 0) return;
    const int aboveOrBelow = 5 - number;
    const int beside = number % 2 == 1 ? number + 1 : number - 1;
    setSlot(number, point);
    setSlot(aboveOrBelow, {point.x, slot(aboveOrBelow).y});
    setSlot(beside, {slot(beside).x, point.y});
}

// Hands neighbouring slots to the plot object in pairs: 1-2 for two points, also 2-3 for three,
// and for four also 3-4 and 4-1.
void PlacementPoints::separateCorners(int count) {
    for (int number = 1; number < count; ++number)
        plotObject::shared().checkPoints(number, number + 1);
    if (count == 4) plotObject::shared().checkPoints(4, 1);
}

void PlacementPoints::removePoint() {
    pointsClosed = false;
    // Only the count drops; the slot keeps its point until the next one overwrites it.
    placementPointCount = std::max(placementPointCount - 1, 0);
}

void PlacementPoints::closeMultiPoints() {
    if (pointsClosed || placementPointCount <= 2) return;
    // Must come before the flag is set, because addOutlinePoint() clears it. Three points become
    // four, the fourth repeating the first.
    addOutlinePoint(slot(1));
    pointsClosed = true;
}

void PlacementPoints::initTiltedBlock() {
    const BaseFrame base(slot(4), slot(3));
    // Negative when the upper corner lies above the base, and used with that sign to find the
    // corners; only the stored size is made positive. With slot 4 at (10, 50), slot 3 at (40, 50)
    // and slot 1 at (12, 20), height is -30 and width 30. The upper corners become (10, 20) and
    // (40, 20): how far slot 1 lies along the base does not count.
    const float height = base.measure(slot(1)).y;
    const float width = base.measure(slot(3)).x;
    tiltedBlockCorners = {base.onQuilt(0, height), base.onQuilt(width, height), base.onQuilt(width, 0),
                          base.onQuilt(0, 0)};
    tiltedBlock = {.centre = base.onQuilt(width / 2, height / 2),
                   .angle = base.angle,
                   .height = std::fabs(height),
                   .width = std::fabs(width)};
}

// What follows from them

MyPoint PlacementPoints::onePoint() const {
    // A slot that was filled by another way than addPoint() is recognised by its x; a captured
    // point at x 0 needs the flag.
    return isOnePointCaptured || slot(2).x != 0 ? slot(2) : middleOfSafeArea();
}

std::optional<PointsParms> PlacementPoints::getPointsParms(std::string_view method) const {
    using MyMath::averagePoints;
    const auto [p1, p2, p3, p4] = corners();
    if (method == "One Point") return PointsParms{.centre = onePoint()};
    // The width is the level distance, not the length of the line: (10, 20) and (40, 60) give 30,
    // though they lie 50 apart.
    if (method == "Two Points")
        return PointsParms{p1, p2, averagePoints(p1, p2), angleOf(p1, p2), 1, std::fabs(p1.x - p2.x)};
    if (method == "Block")
        return PointsParms{.centre = {(p4.x + p3.x) / 2, (p1.y + p4.y) / 2},
                           .height = std::fabs(p1.y - p4.y),
                           .width = std::fabs(p4.x - p3.x)};
    if (method == "Tilted Block") return tiltedBlock;
    if (method == "Four Points") return PointsParms{.centre = Polygon::polygonCentroid(corners())};
    if (method == "On Point")
        return PointsParms{.centre = averagePoints(averagePoints(p1, p2), averagePoints(p3, p4))};
    if (method == "Multi-Point")
        return PointsParms{.centre = placementPointCount > 0 ? Polygon::polygonCentroid(outline(method))
                                                             : middleOfSafeArea()};
    return {};
}

std::optional<DitchDims> PlacementPoints::getDitchDims(std::string_view method) const {
    if (method == "One Point") return DitchDims();
    if (method == "Two Points") return DitchDims{0, getPointsParms(method)->width};
    if (method == "Block" || method == "Tilted Block") {
        const PointsParms block = *getPointsParms(method);
        return DitchDims{block.height, block.width};
    }
    if (method != "Four Points" && method != "Multi-Point") return {};
    // A ditch without size, as distinct from no answer at all, which the line above gives for
    // other methods.
    if (placementPointCount <= 0) return DitchDims();
    const auto [width, height] = ExtentsTracker::of(outline(method)).getSides();
    return DitchDims{MyMath::toSingle(height), MyMath::toSingle(width)};
}

std::vector<MyPoint> PlacementPoints::outline(std::string_view method) const {
    if (method == "One Point") return {onePoint()};
    if (method == "Two Points") return firstSlots(2);
    if (method == "Triangle") return firstSlots(3);
    if (method == "Tilted Block") return {tiltedBlockCorners.begin(), tiltedBlockCorners.end()};
    if (method == "Block" || method == "Four Points" || method == "On Point" || method == "Rotate")
        return firstSlots(4);
    if (method == "Multi-Point" || method == "Poly") return firstSlots(placementPointCount);
    return {};
}

// Starts from the closed outline and drops the closing line where it does not belong. One point
// leaves 0 lines, two points 1, a block 4. Three open points of "Multi-Point" leave 2; once
// closeMultiPoints() has added the fourth, 3 remain, and the line dropped is the one without
// length.
int PlacementPoints::convertPointsToBorder(std::string_view method) const {
    SegmentArray& border = plotObject::shared().border1Ary;
    border.lines = closedOutline(outline(method));
    // An outline is as the quilter has left it: open, or closed by a point of its own.
    if (!border.lines.empty() && (border.count() < 3 || method == "Multi-Point")) border.lines.pop_back();
    border.analyzeSections();
    return border.count();
}

std::string PlacementPoints::getPlacementPoints() const {
    return PointListUtils::pointArrayToList(firstSlots(4));
}

float PlacementPoints::getTopPlacementEdge() const {
    // In a tilted placement slot 1 need not be the highest, so all four are compared.
    return std::ranges::min(corners(), {}, &MyPoint::y).y;
}

// Exact for an upright placement. A tilted one is carried on as if each side were level or upright.
MyPoint PlacementPoints::mapToPlacement(MyPoint point, const PlotLine& box) const {
    // Finds the point's share along each side of the box, marks it on the matching side of the
    // placement, and crosses the two connecting lines. For a box from (0, 0) to (10, 10) placed
    // into (100, 100) to (120, 120), the point (5, 2.5) gives x 110 above and below, y 105 at both
    // sides, hence (110, 105). Without a crossing the result is (0, 0).
    const auto [p1, p2, p3, p4] = corners();
    const MyPoint top{interpolate(point.x, box.x1, box.x2, p1.x, p2.x), p1.y};
    const MyPoint right{p2.x, interpolate(point.y, box.y1, box.y2, p2.y, p3.y)};
    const MyPoint bottom{interpolate(point.x, box.x2, box.x1, p3.x, p4.x), p3.y};
    const MyPoint left{p4.x, interpolate(point.y, box.y2, box.y1, p4.y, p1.y)};
    const auto crossing = MyMath::getLineIntersectionPoints(top, bottom, right, left);
    return crossing.isFound ? crossing.point : MyPoint();
}

PlacementPoints::Corners PlacementPoints::nextCorners(const PlotLine& current, const PlotLine& next) const {
    return {mapToPlacement({next.x1, next.y1}, current), mapToPlacement({next.x2, next.y1}, current),
            mapToPlacement({next.x2, next.y2}, current), mapToPlacement({next.x1, next.y2}, current)};
}

void PlacementPoints::getNextPlacementBorder(const PlotLine& current, const PlotLine& next) {
    // All four are worked out from the old corners before one is written; moving them singly would
    // shift the frame for the rest.
    setPlacementCoordinates(nextCorners(current, next));
}
