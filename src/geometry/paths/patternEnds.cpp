#include "geometry/paths/patternEnds.h"

#include <algorithm>

namespace {

/// Give or take what drawing or tracing has left between its ends.
bool isOpen(const ExtentsTracker& line) {
    return line.getEndPointsLength() > 0.01F * line.getDiagonal();
}

}  // namespace

ExtentsTracker::EndPoints patternEnds(std::span<const MyPoint> points) {
    if (points.empty()) return {};
    if (isOneLine(points)) return {points.front(), points.back()};
    std::vector<MyPoint> ends;
    for (auto start = points.begin(); start != points.end();) {
        const auto end = std::find_if(start, points.end(), isPenUp);
        ExtentsTracker line;
        line.init();
        std::for_each(start, end, [&line](MyPoint point) { line.updatePointExtents(point); });
        if (start != end && isOpen(line)) ends.insert(ends.end(), {*start, *(end - 1)});
        start = std::find_if_not(end, points.end(), isPenUp);
    }
    if (ends.empty()) return {points.front(), points.front()};
    const auto [left, right] = std::ranges::minmax(ends, {}, &MyPoint::x);
    return {left, right};
}

bool isOneLine(std::span<const MyPoint> points) {
    return std::ranges::none_of(points, isPenUp);
}
