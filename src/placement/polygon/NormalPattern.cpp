/*
 * Centres a pattern and scales it to unit size, then measures the result once: cuts, box, mitre
 * points and ends. Later questions are answered from these measures. The constructor returns
 * before it stores the points when there is no extent or no length, and isEmpty() rests on that.
 */
#include "placement/polygon/NormalPattern.h"

#include "geometry/paths/patternEnds.h"
#include "geometry/points/mathBasics.h"

#include <limits>

namespace {

// The first of the points that lie farthest to one side and up, once their y is multiplied by `flip`.
MyPoint miterPoint(std::span<const MyPoint> points, float side, float flip) {
    MyPoint farthest;
    float best = std::numeric_limits<float>::lowest();
    for (const MyPoint point : points) {
        const float score = point.y * flip + point.x * side;
        // Of equal scores the first point stays. With side -1 and flip 1 the score is y - x, so
        // (-0.5, 0.5) scores 1 and beats (0, 0.5) with 0.5.
        if (isPenUp(point) || score <= best) continue;
        best = score;
        farthest = {point.x, point.y * flip};
    }
    return farthest;
}

float partOf(float value, float from, float to) {
    return from == to ? 0 : (value - from) / (to - from);
}

}  // namespace

NormalPattern::NormalPattern(std::vector<MyPoint> points) {
    const auto box = ExtentsTracker::of(points);
    // Dividing both axes by the larger side keeps the proportions: a box of 200 by 50 becomes 1 by
    // 0.25.
    const double size = std::max(box.getWidth(), box.getHeight());
    if (size == 0) return;
    const MyPoint centre = box.getCenterPoint();
    for (MyPoint& point : points) {
        point = isPlace(point) ? MyMath::toPoint((double{point.x} - centre.x) / size,
                                                 (double{point.y} - centre.y) / size)
                               : breakPoint;
    }
    pathCuts = PathCuts(points);
    if (pathCuts.isEmpty()) return;
    patternBox = ExtentsTracker::of(points);
    miters = {miterPoint(points, -1, 1), miterPoint(points, 1, 1), miterPoint(points, -1, -1),
              miterPoint(points, 1, -1)};
    ends = patternEnds(points);
    // Moved last, since the steps above still read `points`.
    patternPoints = std::move(points);
}

float NormalPattern::partOfWidth(MyPoint point) const {
    return getNormalWidth() == 0 ? 0 : partOf(point.x, patternBox.minX(), patternBox.maxX());
}

float NormalPattern::partOfHeight(MyPoint point) const {
    return getNormalHeight() == 0 ? 0 : partOf(point.y, patternBox.minY(), patternBox.maxY());
}

NormalPattern::AtEnds NormalPattern::getCornerEndPointPercents() const {
    const auto [start, end] = getNormalEndPoints();
    const auto [minX, minY, maxX, maxY] = getPatternExtents();
    return {partOf(start.y, minY, maxY), partOf(end.x, minX, maxX)};
}

NormalPattern::AtEnds NormalPattern::getStartAndEndScaleX() const {
    const auto [start, end] = getNormalEndPoints();
    // The distance keeps its sign, so both results are negative when the end lies left of the
    // start. With ends at -0.25 and 0.25 in a box from -0.5 to 0.5 both are 0.5 / 0.5 = 1.
    const float distance = end.x - start.x;
    if (distance == 0) return {};
    const float middle = (start.x + end.x) / 2;
    return {(middle - patternBox.minX()) / distance, (patternBox.maxX() - middle) / distance};
}

float NormalPattern::getNormalEndPointWidth() const {
    const auto [start, end] = getNormalEndPoints();
    return std::fabs(end.x - start.x);
}

float NormalPattern::nestRatio() const {
    return getNormalWidth() == 0 ? 0 : getNormalEndPointWidth() / getNormalWidth();
}

std::string_view NormalPattern::patternType(bool mitered) const {
    // A pattern without width has the ratio 0 and so counts as a block too.
    if (nestRatio() < 0.1F) return "BLOCK";
    const auto [start, end] = getNormalEndPoints();
    const bool passesEnds = patternBox.minX() < start.x || patternBox.maxX() > end.x;
    const bool passesMiters = !miters.leftMiter.isEqualTo(start, 5) || !miters.rightMiter.isEqualTo(end, 5);
    return passesEnds || (mitered && passesMiters) ? "CANTELEVERED" : "STANDARD";
}
