#include "placement/polygon/CornerEnvelope.h"

#include "geometry/lines/intersections.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <functional>
#include <limits>
#include <utility>

namespace {

using Points = std::span<const MyPoint>;

// Peaks, from which those that a point reaches in both x and y are taken without a look at all the others:
// they stand in the order of their x at the foot of a tree in which every node knows the lowest y below it.
class PeakTree {
  public:
    PeakTree(Points path, std::vector<int> peaks)
        : points(path),
          byX(std::move(peaks)),
          leaves(std::bit_ceil(byX.size())),
          lowest(2 * leaves, none),
          leafOf(points.size()) {
        std::ranges::sort(byX, {}, [&](int peak) { return points[peak].x; });
        for (std::size_t i = 0; i < byX.size(); ++i) {
            leafOf[byX[i]] = leaves + i;
            set(leaves + i, points[byX[i]].y);
        }
    }

    bool has(int peak) const { return lowest[leafOf[peak]] != none; }
    void remove(int peak) { set(leafOf[peak], none); }
    void removeDominatedBy(int index) { removeBelow(1, 0, leaves, index); }

  private:
    static constexpr float none = std::numeric_limits<float>::infinity();

    void set(std::size_t node, float y) {
        lowest[node] = y;
        for (node /= 2; node > 0; node /= 2)
            lowest[node] = std::min(lowest[2 * node], lowest[2 * node + 1]);
    }

    void removeBelow(std::size_t node, std::size_t first, std::size_t count, int index) {
        if (lowest[node] > points[index].y || points[byX[first]].x > points[index].x) return;
        if (count == 1) {
            if (byX[first] != index) set(node, none);
            return;
        }
        removeBelow(2 * node, first, count / 2, index);
        removeBelow(2 * node + 1, first + count / 2, count / 2, index);
    }

    Points points;
    std::vector<int> byX;
    std::size_t leaves;
    std::vector<float> lowest;
    std::vector<std::size_t> leafOf;
};

std::vector<int> findYMax(Points points) {
    const int last = static_cast<int>(points.size()) - 1;
    std::vector<int> peaks;
    for (int i = 1; i < last; ++i)
        if (!isPenUp(points[i]) && points[i].y >= std::max(points[i - 1].y, points[i + 1].y))
            peaks.push_back(i);
    peaks.push_back(last);
    return peaks;
}

// A point that outdoes the last peak of the list takes only that one, so a few that are outdone may stay.
void filterYMax(Points points, std::vector<int>& peaks) {
    PeakTree tree(points, peaks);
    for (int i = 0; i < static_cast<int>(points.size()) && !peaks.empty(); ++i) {
        if (isPenUp(points[i])) continue;
        const int last = peaks.back();
        if (last != i && points[i].x >= points[last].x && points[i].y >= points[last].y) {
            tree.remove(last);
        } else {
            tree.removeDominatedBy(i);
        }
        while (!peaks.empty() && !tree.has(peaks.back()))
            peaks.pop_back();
    }
    std::erase_if(peaks, [&](int peak) { return !tree.has(peak); });
}

// Worked out in the box stretched to a square, whose diagonal is x = y.
MyPoint diagonalNotch(Points points, const ExtentsTracker& box) {
    const double width = box.getSides().width;
    const double height = box.getSides().height;
    if (height == 0) return {box.maxX(), box.maxY()};
    const double fx = width == 0 || width > height ? 1 : height / width;
    const double fy = width > height ? width / height : 1;
    double best = penUp;
    MyPoint before = breakPoint;
    for (const MyPoint point : points) {
        const MyPoint previous = std::exchange(before, point);
        if (isPenUp(point)) continue;
        const double x = point.x * fx, y = point.y * fy;
        best = std::max(best, std::min(x, y));
        const double px = previous.x * fx, py = previous.y * fy;
        if (isPenUp(previous) || !((x >= y && px < py) || (x <= y && px > py))) continue;
        const auto crossing = MyMath::getLineIntersectionVariants(
            x, y, px, py, fx * box.minX(), fy * box.minY(), fx * box.maxX(), fy * box.maxY());
        best = std::max(best, crossing.first);
    }
    return MyMath::toPoint(best / fx, best / fy);
}

// How far to the right a line pushes the notch at x that lies level with a peak.
float pushedBy(MyPoint from, MyPoint to, float x, MyPoint top, float minX) {
    const bool rises = from.y < top.y && ((to.x < x && to.y >= top.y) || (to.x > x && to.y > top.y));
    const bool falls = from.y > top.y && to.y < top.y && to.x > x;
    if ((rises || falls) && !isPenUp(from)) {
        const float crossing = MyMath::getLineIntersectionPoints(from, to, top, {minX, top.y}).point.x;
        if (crossing < top.x) x = std::max(x, crossing);
    }
    return to.y > top.y ? std::max(x, to.x) : x;
}

// The lines of a path but for the last, by the points at which they end. They are the leaves of a tree in
// which every node knows the largest x and y below it, so that those which cannot push a notch cost nothing.
class LineTree {
  public:
    explicit LineTree(Points path)
        : points(path),
          last(static_cast<int>(path.size()) - 1),
          leaves(std::bit_ceil(path.size() / leafLength + 1)),
          reach(2 * leaves, {-none, -none}) {
        for (int i = 1; i < last; ++i)
            for (const MyPoint end : {points[i - 1], points[i]})
                widen(reach[leaves + static_cast<std::size_t>(i / leafLength)], end);
        for (std::size_t node = leaves - 1; node > 0; --node)
            for (const std::size_t child : {2 * node, 2 * node + 1})
                widen(reach[node], reach[child]);
    }

    /// From x on, in the order of the path.
    float push(float x, int peak, float minX) const { return push(1, x, peak, minX); }

  private:
    static constexpr float none = std::numeric_limits<float>::infinity();
    static constexpr int leafLength = 32;

    static void widen(MyPoint& most, MyPoint point) {
        most = {std::max(most.x, point.x), std::max(most.y, point.y)};
    }

    float push(std::size_t node, float x, int peak, float minX) const {
        const MyPoint top = points[peak];
        if (reach[node].y < top.y || reach[node].x <= x) return x;
        if (node < leaves) return push(2 * node + 1, push(2 * node, x, peak, minX), peak, minX);
        const int first = static_cast<int>(node - leaves) * leafLength;
        for (int i = std::max(first, 1); i < std::min(first + leafLength, last); ++i)
            if (!isPenUp(points[i]) && i != peak) x = pushedBy(points[i - 1], points[i], x, top, minX);
        return x;
    }

    Points points;
    int last;
    std::size_t leaves;
    std::vector<MyPoint> reach;
};

// For each peak, from the lowest on. Every point above a peak pushes its notch at least as far as that point,
// so the search begins a hair before the farthest of them.
std::vector<MyPoint> notchesBeside(Points points, std::vector<int> peaks, float minX) {
    const LineTree lines(points);
    std::ranges::stable_sort(peaks, {}, [&](int peak) { return points[peak].y; });
    std::vector<MyPoint> fromTop;
    for (std::size_t i = 1; i + 1 < points.size(); ++i)
        if (!isPenUp(points[i])) fromTop.push_back(points[i]);
    std::ranges::sort(fromTop, std::greater(), &MyPoint::y);

    const float start = std::max(points.front().x, minX);  // a pattern may begin with a break
    float farthest = start;
    std::vector<MyPoint> notches(peaks.size());
    auto above = fromTop.begin();
    for (std::size_t i = peaks.size(); i-- > 0;) {
        const MyPoint top = points[peaks[i]];
        for (; above != fromTop.end() && above->y > top.y; ++above)
            farthest = std::max(farthest, above->x);
        const float x = std::max(start, std::nextafter(farthest, minX));
        notches[i] = {lines.push(x, peaks[i], minX), top.y};
    }
    return notches;
}

}  // namespace

CornerEnvelope::CornerEnvelope(Points points) {
    if (std::ranges::all_of(points, isPenUp)) return;
    ExtentsTracker box;
    box.init();
    for (const MyPoint point : points)
        box.updatePointExtents(point);
    farCorner = {box.maxX(), box.maxY()};
    peaks = findYMax(points);
    filterYMax(points, peaks);

    notchList = {diagonalNotch(points, box)};
    if (points.size() == 1 || isPenUp(points.back())) return;
    const std::vector<MyPoint> beside = notchesBeside(points, peaks, box.minX());
    notchList.insert(notchList.end(), beside.begin(), beside.end());
}

MyPoint CornerEnvelope::getMaxNotch() const {
    if (notchList.empty()) return {};
    return *std::ranges::max_element(
        notchList, {}, [&](MyPoint notch) { return (farCorner.x - notch.x) * (farCorner.y - notch.y); });
}
