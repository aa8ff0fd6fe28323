/*
 * Finds one point on each side of a closed loop's box and rewrites the loop to begin and end at
 * the left one. runsOn collects what lies on a side, matchEdgeRuns pairs opposite sides, and
 * applyEdgePoints inserts the missing points and renumbers. Distances to the middle are plain
 * absolute values, which holds only for a box centred on the origin.
 */
#include "placement/analysis/edgePoints.h"

#include "core/text/numbers.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float tolerance = 0.001F;

using Loop = std::vector<MyPoint>;
using Coordinate = float MyPoint::*;

// One of the four sides: the coordinate `across` has the value `at` on it.
struct Side {
    // Member pointers let the same code serve all four sides: on the left one, along is y and
    // across is x.
    Coordinate along, across;
    float at;
};

// A line of the loop that lies on a side, or a single point there.
struct Run {
    std::size_t index;
    float from, low, high;
};

// The point of that index, or a new one that is to follow it.
struct EdgeEntry {
    std::size_t index = 0;
    std::optional<MyPoint> newPoint;
};

std::vector<Run> runsOn(const Loop& loop, const Side& side) {
    const auto liesOnIt = [&](std::size_t i) {
        return i < loop.size() && isPlace(loop[i]) && std::fabs(loop[i].*side.across - side.at) <= tolerance;
    };
    std::vector<Run> runs;
    for (std::size_t i = 0; i < loop.size(); ++i) {
        if (!liesOnIt(i)) continue;
        const float from = loop[i].*side.along;
        // A line lies on the side only if its next point does too; otherwise the run is a single
        // point with low equal to high. The bounds check in liesOnIt covers i + 1 at the end.
        const float to = liesOnIt(i + 1) ? loop[i + 1].*side.along : from;
        runs.push_back({i, from, std::min(from, to), std::max(from, to)});
    }
    return runs;
}

EdgeEntry nearestMiddle(const std::vector<Run>& runs) {
    // Needs at least one run, which matchEdgeRuns has checked before it calls.
    return {std::ranges::min(runs, {}, [](const Run& run) { return std::fabs(run.from); }).index, {}};
}

EdgeEntry entryAt(const Run& run, const Side& side, float crossing) {
    if (std::fabs(run.from - crossing) <= tolerance) return {run.index, {}};
    MyPoint point;
    point.*side.along = crossing;
    point.*side.across = numbers::roundTo(side.at, 4);
    return {run.index, point};
}

// The line across the box, nearest its middle, that meets the loop on both of two opposite sides. Where there
// is none, each side has its own point.
std::optional<std::pair<EdgeEntry, EdgeEntry>> matchEdgeRuns(const Loop& loop, const Side& first,
                                                             const Side& second) {
    const auto firstRuns = runsOn(loop, first);
    const auto secondRuns = runsOn(loop, second);
    if (firstRuns.empty() || secondRuns.empty()) return {};
    float best = noMinimum;
    const Run *bestFirst = nullptr, *bestSecond = nullptr;
    for (const Run& a : firstRuns) {
        for (const Run& b : secondRuns) {
            if (a.high < b.low || a.low > b.high) continue;
            // The place nearest 0 in the stretch that both runs share: 0.1 to 0.4 and -0.2 to 0.3
            // share 0.1 to 0.3, so it is 0.1. The overlap test above keeps the clamp limits in
            // order.
            const float crossing = std::clamp(0.0F, std::max(a.low, b.low), std::min(a.high, b.high));
            // Equal crossings let the later pair win. Where a crossing falls on the end of one
            // run, the run that begins there is taken, and entryAt reuses its point instead of
            // adding a copy.
            if (std::fabs(crossing) > std::fabs(best)) continue;
            best = crossing;
            bestFirst = &a;
            bestSecond = &b;
        }
    }
    if (!bestFirst) return std::pair(nearestMiddle(firstRuns), nearestMiddle(secondRuns));
    best = numbers::roundTo(best, 4);
    return std::pair(entryAt(*bestFirst, first, best), entryAt(*bestSecond, second, best));
}

EdgePoints applyEdgePoints(Loop& loop, const std::array<EdgeEntry, 4>& entries) {
    EdgePoints edges;
    // Leaves out the closing point, a repeat of the first; the modulo below sends an index on it
    // to 0.
    const std::size_t count = loop.size() - 1;
    Loop ring;
    ring.reserve(count + entries.size() + 1);
    for (std::size_t i = 0; i < count; ++i) {
        const std::size_t position = ring.size();
        ring.push_back(loop[i]);
        for (std::size_t edge = 0; edge < entries.size(); ++edge) {
            if (entries[edge].index % count != i) continue;
            // position was noted before anything was added, so a corner of the loop can serve two
            // sides at once.
            edges.edgeIndices[edge] = entries[edge].newPoint ? ring.size() : position;
            if (entries[edge].newPoint) ring.push_back(*entries[edge].newPoint);
            const MyPoint point = ring[edges.edgeIndices[edge]];
            edges.edgePointList[edge] = {numbers::roundTo(point.x, 4), numbers::roundTo(point.y, 4)};
        }
    }

    const std::size_t start = edges.edgeIndices[EdgePoints::left];
    std::ranges::rotate(ring, ring.begin() + static_cast<std::ptrdiff_t>(start));
    // Adding the size first keeps the unsigned difference from wrapping. In a ring of 10 with left
    // at 7, top 9 becomes 2, right 2 becomes 5, bottom 4 becomes 7 and left 0.
    for (std::size_t& index : edges.edgeIndices)
        index = (index + ring.size() - start) % ring.size();
    edges.lastIndex = ring.size();
    ring.push_back(ring.front());
    loop = std::move(ring);

    constexpr std::string_view letters = "LTRB";
    edges.winding = letters;
    // Left has index 0 and stays in front; sides that share a point keep their order in "LTRB".
    std::ranges::stable_sort(edges.winding, {},
                             [&](char letter) { return edges.edgeIndices[letters.find(letter)]; });
    return edges;
}

}  // namespace

std::optional<IndexRange> EdgePoints::getIndices(std::string_view half) const {
    const std::size_t turn = edgeIndices[right];
    if (half == "TOP") return IndexRange{0, turn};
    // Stops at the closing point, not at index 0, so that the range runs forwards: with right at 5
    // and lastIndex 10 it is 5 to 10.
    if (half == "BTM") return IndexRange{turn, lastIndex};
    if (half == "TOPREV") return IndexRange{turn, 0};
    if (half == "BTMREV") return IndexRange{lastIndex, turn};
    return {};
}

std::string alignmentOf(float first, float second) {
    // Has to come first, as two places on the middle line would also pass for "S". Otherwise 0.2
    // and 0.2 give "S", 0.2 and -0.2 "Y", 0.2 and 0.1 "D".
    if (std::fabs(first) < tolerance && std::fabs(second) < tolerance) return "Z";
    if (std::fabs(first - second) < tolerance) return "S";
    return std::fabs(first + second) < tolerance ? "Y" : "D";
}

std::optional<EdgePoints> getEdgeIntersects(std::vector<MyPoint>& loop, const ExtentsTracker& box) {
    if (loop.size() < 2) return {};
    constexpr Coordinate x = &MyPoint::x, y = &MyPoint::y;
    const auto leftRight = matchEdgeRuns(loop, {y, x, box.minX()}, {y, x, box.maxX()});
    const auto topBottom = matchEdgeRuns(loop, {x, y, box.minY()}, {x, y, box.maxY()});
    if (!leftRight || !topBottom) return {};
    // The order must be that of EdgePoints::Edge. Only this step changes the loop, so the returns
    // above leave it as it was.
    return applyEdgePoints(loop, {leftRight->first, topBottom->first, leftRight->second, topBottom->second});
}
