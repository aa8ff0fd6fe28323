#include "geometry/tiles/tileSplit.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <tuple>

namespace PointListUtils {

namespace {

using Loop = std::vector<MyPoint>;

// The heights that an element on an edge covers, by itself or together with the next one.
struct Span {
    float low;
    float high;
    int index;
    bool isSegment;

    bool holds(float height) const { return low <= height && height <= high; }
};
using Spans = std::vector<Span>;

Spans pointSpans(const Loop& loop, const std::vector<int>& edge) {
    Spans spans;
    for (const int i : edge)
        spans.push_back({loop[i].y, loop[i].y, i, false});
    return spans;
}

// Of the segments that run along an edge.
Spans segmentSpans(const Loop& loop, const std::vector<int>& edge) {
    Spans spans;
    for (std::size_t k = 0; k + 1 < edge.size(); ++k) {
        const int i = edge[k];
        if (edge[k + 1] != i + 1) continue;
        const auto [low, high] = std::minmax(loop[i].y, loop[i + 1].y);
        spans.push_back({low, high, i, true});
    }
    return spans;
}

// The same heights in as few spans as possible, from the lowest up.
Spans united(Spans spans) {
    std::ranges::sort(spans, {}, &Span::low);
    Spans result;
    for (const Span& span : spans) {
        if (result.empty() || result.back().high < span.low) result.push_back(span);
        result.back().high = std::max(result.back().high, span.high);
    }
    return result;
}

// The heights nearest to the centre that both sides cover: none, one, or one below and one above it.
std::vector<float> commonHeights(const Spans& left, const Spans& right, float centreY) {
    std::vector<float> nearest;
    const auto lefts = united(left);
    const auto rights = united(right);
    for (auto l = lefts.begin(), r = rights.begin(); l != lefts.end() && r != rights.end();) {
        const float low = std::max(l->low, r->low);
        const float high = std::min(l->high, r->high);
        if (low <= high) {
            const float height = std::clamp(centreY, low, high);
            const auto distance = [centreY](float y) { return std::fabs(y - centreY); };
            if (!nearest.empty() && distance(height) < distance(nearest.front())) nearest.clear();
            if (nearest.empty() || distance(height) == distance(nearest.front())) nearest.push_back(height);
        }
        ++(l->high < r->high ? l : r);
    }
    return nearest;
}

TileCut cutAt(const Loop& loop, const Spans& spans, float height) {
    const auto span = std::ranges::find_if(spans, [height](const Span& s) { return s.holds(height); });
    return {span->index, span->isSegment, {loop[span->index].x, height}};
}

std::optional<TileSplit> splitAtCommonHeight(const Loop& loop, const Spans& left, const Spans& right,
                                             float centreY) {
    std::optional<TileSplit> best;
    for (const float height : commonHeights(left, right, centreY)) {
        const TileSplit split{cutAt(loop, left, height), cutAt(loop, right, height),
                              std::fabs(height - centreY)};
        const auto place = [](const TileSplit& s) { return std::tie(s.left.index, s.right.index); };
        if (!best || place(split) < place(*best)) best = split;
    }
    return best;
}

struct PointPair {
    TileSplit split;
    float smallestGap;  // between the heights of any two
};

// One element on each edge, with the smallest gap that there is or hardly more, as near to the centre line as
// possible.
PointPair splitByPointPairs(const Loop& loop, const Spans& left, Spans right, float centreY,
                            float tolerance) {
    std::ranges::stable_sort(right, {}, &Span::low);
    // Hands out the two elements on the right edge above and below a height.
    const auto visitNeighbours = [&right](float height, const auto& visit) {
        const auto from = [&right](float y) { return std::ranges::lower_bound(right, y, {}, &Span::low); };
        const auto above = from(height);
        if (above != right.end()) visit(*above);
        if (above != right.begin()) visit(*from(std::prev(above)->low));
    };
    const auto pairUp = [&](const Span& l, const Span& r) {
        return TileSplit{{l.index, false, loop[l.index]},
                         {r.index, false, loop[r.index]},
                         std::fabs((l.low + r.low) * 0.5F - centreY)};
    };

    PointPair best{{}, std::numeric_limits<float>::infinity()};
    for (const Span& l : left) {
        visitNeighbours(l.low, [&](const Span& r) {
            const float gap = std::fabs(l.low - r.low);
            if (gap < best.smallestGap) best = {pairUp(l, r), gap};
        });
    }
    const float reach = best.smallestGap + tolerance;
    for (const Span& l : left) {
        // The best partner lies as far beyond the centre line as this element lies before it, or else at the
        // end of its reach.
        const float partner = std::clamp(2 * centreY - l.low, l.low - reach, l.low + reach);
        visitNeighbours(partner, [&](const Span& r) {
            const auto split = pairUp(l, r);
            if (std::fabs(l.low - r.low) <= reach && split.score < best.split.score) best.split = split;
        });
    }
    return best;
}

}  // namespace

std::optional<TileSplit> findBestSplit(const Loop& loop, const std::vector<int>& left,
                                       const std::vector<int>& right, float centreY, float tolerance) {
    if (left.empty() || right.empty()) return {};
    const auto leftPoints = pointSpans(loop, left);
    const auto rightPoints = pointSpans(loop, right);
    const auto leftSegments = segmentSpans(loop, left);
    const auto rightSegments = segmentSpans(loop, right);

    const auto pair = splitByPointPairs(loop, leftPoints, rightPoints, centreY, tolerance);
    std::optional<TileSplit> best;
    if (pair.smallestGap <= tolerance) best = pair.split;
    const auto consider = [&](const Spans& l, const Spans& r) {
        const auto split = splitAtCommonHeight(loop, l, r, centreY);
        if (split && (!best || split->score < best->score)) best = split;
    };
    consider(leftSegments, rightSegments);
    consider(leftSegments, rightPoints);
    consider(leftPoints, rightSegments);
    return best ? best : pair.split;
}

}  // namespace PointListUtils
