/*
 * Reduces the points to their convex hull, finds the two or three hull points that hold the
 * smallest circle, and computes centre and radius from them once, in the constructor. The later
 * questions work from those stored points: getBaseLine() picks a side of them, and
 * getInnerTriangle() adds an apex from points that the caller passes again, since the object does
 * not keep them.
 */
#include "geometry/shapes/BoundaryCircle.h"

#include "geometry/lines/perpendiculars.h"
#include "geometry/shapes/arcs.h"
#include "geometry/shapes/convexHull.h"

#include <algorithm>
#include <vector>

using namespace MyMath;

namespace {

// Only these can lie on the circle. They keep the order that they have among all points.
std::vector<MyPoint> outermost(std::span<const MyPoint> points) {
    auto indexes = convexHull(points);
    // Back in input order, so that of equal candidates below the one that came first is taken.
    std::ranges::sort(indexes);
    std::vector<MyPoint> corners;
    corners.reserve(indexes.size());
    for (const int index : indexes)
        corners.push_back(points[index]);
    return corners;
}

// Of the angle at a corner; less than any cosine when it has none.
double cosineAt(MyPoint corner, Vector way, MyPoint other) {
    const Vector otherWay = between(corner, other);
    const double lengths = way.length() * otherWay.length();
    return lengths == 0 ? -2 : dot(way, otherWay) / lengths;
}

double cosineAt(MyPoint corner, MyPoint a, MyPoint b) {
    return cosineAt(corner, between(corner, a), b);
}

// Starts with a side of the hull, and lengthens that chord until no angle over it is obtuse.
BoundaryCircle::Perimeter findPerimeter(const std::vector<MyPoint>& hull) {
    MyPoint first = std::ranges::max(hull, {}, &MyPoint::y);
    // Since no point lies higher than the first, the one seen from it closest to the horizontal,
    // to the right or to the left, gives a line with the whole hull on one side.
    MyPoint second = std::ranges::max(hull, {}, [&](MyPoint point) {
        return std::max(cosineAt(first, Vector{1, 0}, point), cosineAt(first, Vector{-1, 0}, point));
    });
    for (std::size_t pass = 0;; ++pass) {
        // The largest cosine is the smallest angle over the chord. The chord's own ends count as
        // -2 and so lose to a real angle.
        const MyPoint third =
            std::ranges::max(hull, {}, [&](MyPoint point) { return cosineAt(point, first, second); });
        // If even the smallest angle is obtuse, the circle with the chord as its diameter holds
        // the hull. A lone point ends here too, with -2.
        if (cosineAt(third, first, second) < 0) return {first, second, {}};
        const bool isObtuseAtFirst = cosineAt(first, second, third) < 0;
        const bool isObtuse = isObtuseAtFirst || cosineAt(second, first, third) < 0;
        // Without an obtuse angle the circle through the three is the smallest one. Otherwise the
        // obtuse corner is given up for the third point, which lengthens the chord; the pass count
        // bounds the loop.
        if (!isObtuse || pass == hull.size()) return {first, second, third};
        (isObtuseAtFirst ? first : second) = third;
    }
}

MyPoint getApex(std::span<const MyPoint> points, MyPoint from, MyPoint to) {
    constexpr double flatTop = 0.01;
    double farthest = penUp;
    Vector sum;
    int count = 1;
    for (const MyPoint point : points) {
        if (isPenUp(point)) continue;
        const double distance = distancePointToLineNotBracketed(from, to, point);
        // A point at least 0.01 farther starts a new top, one within 0.01 joins it: of the
        // distances 5, 8 and 8.005 the last two are counted.
        if (distance - farthest >= flatTop) {
            farthest = distance;
            sum = {point.x, point.y};
            count = 1;
        } else if (farthest - distance < flatTop) {
            sum.x += point.x;
            ++count;
        }
    }
    return toPoint(sum.x / count, sum.y);
}

}  // namespace

BoundaryCircle::BoundaryCircle(std::span<const MyPoint> points) {
    const auto hull = outermost(points);
    if (hull.empty()) return;
    perimeter = findPerimeter(hull);
    calculateCircle();
}

void BoundaryCircle::calculateCircle() {
    const auto& [first, second, third] = perimeter;
    centre = averagePoints(first, second);
    if (third) {
        const Vector chord = between(first, second);
        const double twiceArea = cross(chord, between(first, *third));
        const double along = dot(between(first, *third), between(second, *third));
        // Goes from the middle of the chord along its normal to the centre of the circle through
        // all three. For (0, 0), (4, 0), (0, 4) the factor is 16 / 32, so (2, 0) moves by half of
        // (0, 4) to (2, 2). Points in one line have no such circle and keep the middle.
        if (twiceArea != 0) centre = moved(centre, {-chord.y, chord.x}, along / (2 * twiceArea));
    }
    radius = toSingle(distancePoints(centre, first));
}

std::pair<MyPoint, MyPoint> BoundaryCircle::getBaseLine() const {
    const auto& [first, second, third] = perimeter;
    if (!third) return {first, second};
    const double d12 = distancePoints(first, second);
    const double d23 = distancePoints(second, *third);
    const double d31 = distancePoints(*third, first);
    if (d12 > d23 && d12 > d31) return {first, second};
    if (d23 > d12 && d23 > d31) return {second, *third};
    return {*third, first};
}

Triangle BoundaryCircle::getInnerTriangle(std::span<const MyPoint> points) const {
    const auto [from, to] = getBaseLine();
    return {from, to, getApex(points, from, to)};
}

int BoundaryCircle::pointInTriangle(const Triangle& triangle, MyPoint point) {
    if (std::ranges::find(triangle, point) != triangle.end()) return 0;
    const auto [a, b, c] = triangle;
    const double parts =
        double{areaTriangle(point, b, c)} + areaTriangle(a, point, c) + areaTriangle(a, b, point);
    // From a point inside, the three part triangles add up to the whole; from outside they come to
    // more. With corners (0, 0), (4, 0), (0, 4) of area 8, (1, 1) gives 4 + 2 + 2 = 8 but (4, 4)
    // gives 24. The 0.1 percent absorbs rounding on a side.
    if (parts <= 1.001 * areaTriangle(a, b, c)) return -1;
    return Spokes(triangle, getCentroid(triangle)).placeOf(point).sector;
}
