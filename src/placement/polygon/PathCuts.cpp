/*
 * Measures a path up to each point, then walks it once to store a cut for percent 0 to 100, so
 * that later questions are lookups. A cut holds the point where the part after it starts and the
 * one where the part before it ends; they differ where the cut falls on a break.
 */
#include "placement/polygon/PathCuts.h"

#include "geometry/points/Vector.h"

#include <algorithm>

namespace {

constexpr int whole = 100;

// How long the path is up to each point. A break, and the point after it, add nothing.
std::vector<double> pathLengths(std::span<const MyPoint> points) {
    std::vector<double> lengths(points.size());
    for (std::size_t i = 1; i < points.size(); ++i) {
        const bool isLine = !isPenUp(points[i - 1]) && !isPenUp(points[i]);
        lengths[i] = lengths[i - 1] + (isLine ? MyMath::distancePoints(points[i - 1], points[i]) : 0);
    }
    return lengths;
}

int entryOf(double percent) {
    return std::clamp(numbers::toInt32(percent), 0, whole);
}

}  // namespace

PathCuts::PathCuts(std::span<const MyPoint> points) {
    const auto lengths = pathLengths(points);
    if (lengths.empty() || lengths.back() == 0) return;
    const double total = lengths.back();
    // The first point at full length, which keeps lengths[i + 1] below in range and leaves out
    // breaks at the end.
    const int last = static_cast<int>(std::ranges::lower_bound(lengths, total) - lengths.begin());
    // The point from which the path moves on, after breaks and points that stand in one place.
    const auto goesOnAt = [&](int i) {
        while (i < last && lengths[i + 1] == lengths[i])
            ++i;
        return i;
    };
    // A point within 0.005 percent of a cut is the cut.
    const auto hundredthsOfPercentAt = [&](int i) {
        return numbers::toInt32(lengths[i] / total * whole * 100);
    };

    int i = goesOnAt(0);
    for (int percent = 0; percent <= whole; ++percent) {
        while (hundredthsOfPercentAt(i) < percent * 100)
            ++i;
        if (hundredthsOfPercentAt(i) == percent * 100) {
            const int next = goesOnAt(i);
            // For points at x 0, 0.5 and 1 the cut at 50 has i = 1: whole points go on at number 3
            // and stop at number 1.
            pathPercs.push_back({points[next], next + 2, points[i], i});
            i = next;
        } else {
            // The length grows from i - 1 to i here, so the divisor is not 0 and the line is no
            // jump.
            const double part = (total * percent / whole - lengths[i - 1]) / (lengths[i] - lengths[i - 1]);
            const MyPoint cut = MyMath::moved(points[i - 1], MyMath::between(points[i - 1], points[i]), part);
            pathPercs.push_back({cut, i + 1, cut, i});
        }
    }
}

const pathPerc& PathCuts::fromStart(double percent) const {
    return pathPercs[entryOf(percent)];
}

const pathPerc& PathCuts::fromEnd(double percent) const {
    return pathPercs[entryOf(whole - percent)];
}

PathCuts::Kept PathCuts::truncatePattern(double startPerc, double endPerc) const {
    const pathPerc& start = fromStart(startPerc);
    const pathPerc& end = fromEnd(endPerc);
    // Both refer to one table in the order of percents, so addresses compare as cuts do: 60 off
    // the start and 50 off the end are entries 60 and 50, which overlap.
    if (&start >= &end) return {start.startPoint, start.startPoint, 1, 0, true};
    return {start.startPoint, end.endPoint, start.startIDX, end.endIDX};
}
