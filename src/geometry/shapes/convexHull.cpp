#include "geometry/shapes/convexHull.h"

#include "geometry/points/mathBasics.h"
#include "geometry/points/Vector.h"

#include <algorithm>
#include <tuple>

namespace MyMath {

namespace {

// Twice the area of a triangle, positive when it runs counter-clockwise.
double turn(MyPoint a, MyPoint b, MyPoint c) {
    return cross(between(a, b), between(a, c));
}

std::vector<int> indexesOfPlaces(std::span<const MyPoint> points) {
    std::vector<int> indexes;
    for (std::size_t i = 0; i < points.size(); ++i)
        if (isPlace(points[i])) indexes.push_back(static_cast<int>(i));
    return indexes;
}

// Adds the corners passed on the way along the points, all of which lie to the left of them.
template <typename Iterator>
void addChain(std::span<const MyPoint> points, Iterator begin, Iterator end, std::vector<int>& hull) {
    const auto start = hull.size();
    for (auto i = begin; i != end; ++i) {
        while (hull.size() >= start + 2 &&
               turn(points[hull[hull.size() - 2]], points[hull.back()], points[*i]) <= 0) {
            hull.pop_back();
        }
        hull.push_back(*i);
    }
    hull.pop_back();  // it begins the next chain
}

}  // namespace

std::vector<int> convexHull(std::span<const MyPoint> points) {
    auto order = indexesOfPlaces(points);
    std::ranges::sort(order, {}, [&](int i) { return std::tuple(points[i].x, points[i].y, i); });
    order.erase(
        std::ranges::unique(order, {}, [&](int i) { return std::pair(points[i].x, points[i].y); }).begin(),
        order.end());
    if (order.size() < 3) return order;
    std::vector<int> hull;
    addChain(points, order.begin(), order.end(), hull);
    addChain(points, order.rbegin(), order.rend(), hull);
    return hull;
}

std::optional<std::pair<int, int>> farthestPair(std::span<const MyPoint> points) {
    const auto hull = convexHull(points);
    const auto count = hull.size();
    if (count < 2) {
        const auto places = indexesOfPlaces(points);
        if (places.size() < 2) return {};
        return std::pair(places[0], places[1]);
    }
    std::pair<int, int> best;
    double longest = -1;
    const auto consider = [&](std::size_t a, std::size_t b) {
        const auto pair = std::minmax({hull[a % count], hull[b % count]});
        const double distance = distancePoints(points[pair.first], points[pair.second]);
        if (distance < longest || (distance == longest && pair >= best)) return;
        longest = distance;
        best = pair;
    };
    // One of the two ends a side from which the other lies farthest away. Going round the sides, that corner
    // goes round too. From parallel sides two corners are equally far away.
    std::size_t opposite = 1;
    for (std::size_t side = 0; side < count; ++side) {
        const auto distanceFromSide = [&](std::size_t corner) {
            return turn(points[hull[side]], points[hull[(side + 1) % count]], points[hull[corner % count]]);
        };
        while (distanceFromSide(opposite + 1) > distanceFromSide(opposite))
            ++opposite;
        for (const auto corner : {opposite, opposite + 1}) {
            consider(side, corner);
            consider(side + 1, corner);
        }
    }
    return best;
}

}  // namespace MyMath
