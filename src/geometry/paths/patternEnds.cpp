/*
 * Decides which two places count as the ends of a pattern, narrowing the choice step by step. A
 * single line answers at once. Otherwise the points are split at the breaks, lines about as large
 * as the pattern push out the rest, and the ends of the open lines are tested for how far they
 * reach, first across, then down. When a test fails, the first point is returned twice, which
 * callers can tell by the equal places.
 */
#include "geometry/paths/patternEnds.h"

#include <algorithm>
#include <functional>

namespace {

/// Give or take what drawing or tracing has left between its ends.
bool isOpen(const ExtentsTracker& line) {
    // With a diagonal of 10, ends up to 0.1 apart count as closed.
    return line.getEndPointsLength() > 0.01F * line.getDiagonal();
}

std::vector<ExtentsTracker> linesOf(std::span<const MyPoint> points) {
    std::vector<ExtentsTracker> lines;
    for (auto start = points.begin(); start != points.end();) {
        const auto end = std::find_if(start, points.end(), isPenUp);
        if (start != end) lines.push_back(ExtentsTracker::of({start, end}));
        start = std::find_if_not(end, points.end(), isPenUp);
    }
    return lines;
}

}  // namespace

ExtentsTracker::EndPoints patternEnds(std::span<const MyPoint> points) {
    if (points.empty()) return {};
    if (isOneLine(points)) return {points.front(), points.back()};
    const ExtentsTracker::EndPoints none{points.front(), points.front()};
    const auto [width, height] = ExtentsTracker::of({points.begin(), points.end()}).getSides();
    // In a pattern 10 wide and 4 high, a line must be at least 9 by 3.6.
    const auto isMain = [=](const ExtentsTracker& line) {
        const auto [lineWidth, lineHeight] = line.getSides();
        return lineWidth >= 0.9F * width && lineHeight >= 0.9F * height;
    };
    // An outline that nearly closes comes back to where it began, and its ends do not span the pattern.
    const auto goesOn = [=](const ExtentsTracker& line) { return line.getEndPointsLength() >= 0.4F * width; };
    std::vector<ExtentsTracker> lines = linesOf(points);
    const bool hasMain = std::ranges::any_of(lines, isMain);
    if (hasMain) std::erase_if(lines, std::not_fn(isMain));
    // One large line whose ends are too near each other is enough to leave the whole pattern
    // without ends.
    if (hasMain && !std::ranges::all_of(lines, goesOn)) return none;

    std::vector<MyPoint> ends;
    for (const ExtentsTracker& line : lines)
        if (isOpen(line)) ends.insert(ends.end(), {line.getStartPoint(), line.getEndPoint()});
    if (ends.empty()) return none;
    constexpr float leastReach = 2.0F / 3;
    const auto [left, right] = std::ranges::minmax(ends, {}, &MyPoint::x);
    const float across = right.x - left.x;
    // The ends must also lie at least a third of the height apart, or a tall, narrow pattern would
    // pass as running across.
    if (hasMain || (across > leastReach * width && across >= height / 3)) return {left, right};
    const auto [upper, lower] = std::ranges::minmax(ends, {}, &MyPoint::y);
    // Width 3, height 12 and ends at (1,1) and (2,11): 1 across is too little, but 10 down is more
    // than 8, so the result is (1.5,1) and (1.5,11).
    if (height <= width || lower.y - upper.y <= leastReach * height) return none;
    // Without a distance across, whoever repeats it side by side goes by its width.
    const float middle = (upper.x + lower.x) / 2;
    return {{middle, upper.y}, {middle, lower.y}};
}

bool isOneLine(std::span<const MyPoint> points) {
    return std::ranges::none_of(points, isPenUp);
}
