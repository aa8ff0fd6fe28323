/*
 * Finds the nearest remaining points with a binary tree of boxes that lies in one array and is
 * built once. The constructor orders the points so that neighbours share a box, puts them into the
 * leaves and joins the boxes upwards. Both searches start at box 1, try the nearer half first and
 * skip a box when even its closest possible point is of no use. remove() leaves the tree's shape
 * alone and only updates which point comes first in each box.
 */
#include "geometry/points/NearestPoints.h"

#include "geometry/points/mathBasics.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <limits>
#include <numeric>
#include <utility>

namespace {

// The largest int, so that std::min() over two halves passes over an empty one.
constexpr int none = std::numeric_limits<int>::max();

double outside(double value, double low, double high) {
    // For the range 2 to 5, the value 7 gives 2, the value 1 gives 1 and the value 3 gives 0.
    return std::max({low - value, value - high, 0.0});
}

// Splits the points again and again into halves that lie beside or above one another. `begin` and `end` may
// reach beyond them, up to the next power of two.
void sortIntoBoxes(std::span<const MyPoint> points, std::vector<int>& order, std::size_t begin,
                   std::size_t end) {
    const auto middle = std::midpoint(begin, end);
    if (end - begin < 2 || begin >= order.size()) return;
    const auto from = order.begin() + static_cast<std::ptrdiff_t>(begin);
    const auto to = order.begin() + static_cast<std::ptrdiff_t>(std::min(end, order.size()));
    // When the middle lies behind the last point, all points belong to the left half and there is
    // nothing to divide.
    if (middle < order.size()) {
        const auto [left, right] =
            std::minmax_element(from, to, [&](int a, int b) { return points[a].x < points[b].x; });
        const auto [low, high] =
            std::minmax_element(from, to, [&](int a, int b) { return points[a].y < points[b].y; });
        // Cutting across the longer side keeps the boxes compact, so more of them can be skipped.
        const bool isWide = points[*right].x - points[*left].x > points[*high].y - points[*low].y;
        const auto coordinate = isWide ? &MyPoint::x : &MyPoint::y;
        // A full sort is not needed: each half only has to hold the right points, as it is divided
        // again.
        std::nth_element(from, order.begin() + static_cast<std::ptrdiff_t>(middle), to,
                         [&](int a, int b) { return points[a].*coordinate < points[b].*coordinate; });
    }
    sortIntoBoxes(points, order, begin, middle);
    sortIntoBoxes(points, order, middle, end);
}

}  // namespace

// Compared member by member in this order: the distance decides, and the smaller index breaks a
// tie.
struct NearestPoints::Candidate {
    float distance = std::numeric_limits<float>::infinity();
    int index = none;

    auto operator<=>(const Candidate&) const = default;
};

NearestPoints::NearestPoints(std::span<const MyPoint> points) : boxOfPoint(points.size()) {
    std::vector<int> order(points.size());
    for (std::size_t i = 0; i < order.size(); ++i)
        order[i] = static_cast<int>(i);
    // Five points get 8 leaves and 16 boxes: the points stand in 8 to 12, and 13 to 15 stay empty.
    // Box 0 is not used.
    const auto leaves = std::bit_ceil(std::max<std::size_t>(points.size(), 1));
    sortIntoBoxes(points, order, 0, leaves);

    // An empty box is inside out, so joining it to another does not widen that one.
    boxes.assign(2 * leaves, {{noMinimum, noMinimum}, {penUp, penUp}, none});
    for (std::size_t i = 0; i < order.size(); ++i) {
        const MyPoint point = points[order[i]];
        boxes[leaves + i] = {point, point, order[i]};
        boxOfPoint[order[i]] = leaves + i;
    }
    // Runs backwards because both halves must be finished before the box around them.
    for (std::size_t i = leaves - 1; i > 0; --i) {
        const Box& a = boxes[2 * i];
        const Box& b = boxes[2 * i + 1];
        boxes[i] = {{std::min(a.low.x, b.low.x), std::min(a.low.y, b.low.y)},
                    {std::max(a.high.x, b.high.x), std::max(a.high.y, b.high.y)},
                    std::min(a.first, b.first)};
    }
}

int NearestPoints::nearest(MyPoint place) const {
    Candidate best;
    search(1, closestPossible(1, place), place, best);
    return best.index == none ? -1 : best.index;
}

// Nothing in a box is nearer than its edge, nor stands before its first point.
NearestPoints::Candidate NearestPoints::closestPossible(std::size_t box, MyPoint place) const {
    const auto& [low, high, first] = boxes[box];
    const double dx = outside(place.x, low.x, high.x);
    const double dy = outside(place.y, low.y, high.y);
    return {MyMath::toSingle(std::sqrt(dx * dx + dy * dy)), first};
}

void NearestPoints::search(std::size_t box, Candidate possible, MyPoint place, Candidate& best) const {
    // The index counts too: a box at the same distance is still searched if its first point comes
    // before the best one.
    if (possible.index == none || possible >= best) return;
    const auto below = 2 * box;
    if (below >= boxes.size()) {
        // A leaf holds a single point, so its closest possible distance is the real one.
        best = possible;
        return;
    }
    const auto one = closestPossible(below, place);
    const auto other = closestPossible(below + 1, place);
    // The nearer half may improve the best so far and spare the other. Just one of the two
    // conditions holds, so no half is searched twice.
    if (one < other) search(below, one, place, best);
    search(below + 1, other, place, best);
    if (one >= other) search(below, one, place, best);
}

void NearestPoints::remove(int index) {
    auto box = boxOfPoint[index];
    // The corners of the boxes stay as they are: a box may then be larger than needed, but never
    // too small. From leaf 11 the way up is 5, 2, 1.
    boxes[box].first = none;
    for (box /= 2; box > 0; box /= 2)
        boxes[box].first = std::min(boxes[2 * box].first, boxes[2 * box + 1].first);
}

void NearestPoints::visitNear(MyPoint place, float reach, const std::function<float(int)>& visit) const {
    visitBox(1, closestPossible(1, place), place, reach, visit);
}

float NearestPoints::visitBox(std::size_t box, Candidate possible, MyPoint place, float reach,
                              const std::function<float(int)>& visit) const {
    // A point exactly at the reach is still shown.
    if (possible.index == none || possible.distance > reach) return reach;
    auto nearer = 2 * box;
    if (nearer >= boxes.size()) return visit(possible.index);
    auto farther = nearer + 1;
    if (closestPossible(farther, place) < closestPossible(nearer, place)) std::swap(nearer, farther);
    // The answer from the nearer half limits the farther one, whose closest candidate is worked
    // out only afterwards and so takes account of points removed meanwhile.
    reach = visitBox(nearer, closestPossible(nearer, place), place, reach, visit);
    return visitBox(farther, closestPossible(farther, place), place, reach, visit);
}
