/*
 * Sorts an outline by ruling regions out. init() describes each region by the lines that bound it
 * and lets all of them hold; evaluateSinglePoint() strikes out those that a point leaves, and
 * nothing puts a region back before the next init(). evaluatePointList() therefore goes over the
 * points twice, first for the box and the ends, then against the lines drawn from that box.
 */
#include "geometry/shapes/WhichRegion.h"

#include "core/text/numbers.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/slopes.h"

namespace {

// "CLOSED", or how far the ends are apart in percent of the diagonal.
std::string natureOf(const ExtentsTracker& extents) {
    const auto [start, end] = extents.getStartEndPoints();
    // Ends less than 0.0005 apart round to 0 and count as closed. A gap of 5 in a box with a
    // diagonal of 50 gives "OPEN-10%".
    const double gap = numbers::roundTo(MyMath::distancePoints(start, end), 3);
    if (gap == 0) return "CLOSED";
    return "OPEN-" + numbers::toText(numbers::toInt32(gap * 100 / extents.getDiagonal())) + '%';
}

}  // namespace

void WhichRegion::init(MyPoint minCorner, MyPoint maxCorner, std::string_view endsNature) {
    const auto [x0, y0] = minCorner;
    const auto [x1, y1] = maxCorner;
    const auto [cx, cy] = MyMath::averagePoints(minCorner, maxCorner);
    // One percent of the diagonal is the leeway of the diamond and the triangles: a box of 30 by
    // 40 has t = 0.5, so their lines stand half a unit further out in x. The two diagonals get
    // none.
    const float t = MyMath::toSingle(MyMath::distancePoints(minCorner, maxCorner) * 0.01);
    borders = {
        {onPoint, {x0 - t, cy}, {cx - t, y0}, 1},  {onPoint, {cx + t, y0}, {x1 + t, cy}, 1},
        {onPoint, {x1 + t, cy}, {cx + t, y1}, 1},  {onPoint, {cx - t, y1}, {x0 - t, cy}, 1},
        {posSlopeRight, minCorner, maxCorner, -1}, {posSlopeLeft, minCorner, maxCorner, 1},
        {negSlopeRight, {x1, y0}, {x0, y1}, -1},   {negSlopeLeft, {x1, y0}, {x0, y1}, 1},
        {up, {x0 - t, y1}, {cx - t, y0}, 1},       {up, {cx + t, y0}, {x1 + t, y1}, 1},
        {right, {x0 + t, y0}, {x1 + t, cy}, 1},    {right, {x1 + t, cy}, {x0 + t, y1}, 1},
        {down, {x1 + t, y0}, {cx + t, y1}, 1},     {down, {cx - t, y1}, {x0 - t, y0}, 1},
        {left, {x1 - t, y1}, {x0 - t, cy}, 1},     {left, {x0 - t, cy}, {x1 - t, y0}, 1},
    };
    holdsAll.fill(true);
    nature = endsNature;
}

void WhichRegion::evaluateSinglePoint(MyPoint point) {
    // A region with several lines is lost as soon as a point is outside one of them, so it has to
    // be convex.
    for (const auto& [region, from, to, outside] : borders) {
        if (MyMath::whichSideOfLine(point.x, point.y, from.x, from.y, to.x, to.y) == outside)
            holdsAll[region] = false;
    }
}

std::string WhichRegion::getEvaluationResult() const {
    // The places must match the order of Region, because the same number indexes both arrays.
    constexpr std::array<const char*, regionCount> names{"ONPOINT",      "POSSLOPERIGHT", "POSSLOPELEFT",
                                                         "NEGSLOPELEFT", "NEGSLOPERIGHT", "UP",
                                                         "RIGHT",        "DOWN",          "LEFT"};
    std::string result;
    for (int region = 0; region < regionCount; ++region) {
        if (!holdsAll[region]) continue;
        if (!result.empty()) result += ',';
        result += names[region];
    }
    return (result.empty() ? "COMMON" : result) + ':' + nature;
}

std::string WhichRegion::evaluatePointList(std::string_view list) {
    const auto points = PointListUtils::pointListToArray(list);
    const auto extents = ExtentsTracker::of(points);
    const auto [minX, minY, maxX, maxY] = extents.GetExtents();
    init({minX, minY}, {maxX, maxY}, natureOf(extents));
    for (const MyPoint& point : points) {
        if (isPlace(point)) evaluateSinglePoint(point);
    }
    return getEvaluationResult();
}
