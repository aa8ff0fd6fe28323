#include "placement/polygon/CornerEnvelope.h"

#include "geometry/lines/intersections.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>
#include <bit>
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

// A stretch of the path, by the points at which its lines end, with the largest x and y on it.
struct Stretch {
    int first, end;
    MyPoint reach;
};

// Of all lines but the last.
std::vector<Stretch> stretchesOf(Points points) {
    constexpr int length = 256;
    const int last = static_cast<int>(points.size()) - 1;
    std::vector<Stretch> stretches;
    for (int first = 1; first < last; first += length) {
        Stretch stretch{first, std::min(first + length, last), points[first - 1]};
        for (int i = first; i < stretch.end; ++i)
            stretch.reach = {std::max(stretch.reach.x, points[i].x), std::max(stretch.reach.y, points[i].y)};
        stretches.push_back(stretch);
    }
    return stretches;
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

MyPoint notchBeside(Points points, std::span<const Stretch> stretches, int peak, float minX) {
    const MyPoint top = points[peak];
    float x = std::max(points.front().x, minX);  // a pattern may begin with a break
    for (const auto& [first, end, reach] : stretches) {
        if (reach.y < top.y || reach.x <= x) continue;
        for (int i = first; i < end; ++i)
            if (!isPenUp(points[i]) && i != peak) x = pushedBy(points[i - 1], points[i], x, top, minX);
    }
    return {x, top.y};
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
    auto byHeight = peaks;
    std::ranges::stable_sort(byHeight, {}, [&](int peak) { return points[peak].y; });
    const auto stretches = stretchesOf(points);
    for (const int peak : byHeight)
        notchList.push_back(notchBeside(points, stretches, peak, box.minX()));
}

MyPoint CornerEnvelope::getMaxNotch() const {
    if (notchList.empty()) return {};
    return *std::ranges::max_element(
        notchList, {}, [&](MyPoint notch) { return (farCorner.x - notch.x) * (farCorner.y - notch.y); });
}
