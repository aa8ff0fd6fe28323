#include "geometry/shapes/insetPolygon.h"

#include "geometry/lines/intersections.h"
#include "geometry/shapes/Polygon.h"

#include <algorithm>
#include <array>

namespace MyMath {

namespace {

// The direction of an edge, one unit long (or 0,0 for an edge without length), and how far it moves to its
// right.
struct Edge {
    double x = 0;
    double y = 0;
    double margin = 0;

    bool hasLength() const { return x != 0 || y != 0; }
};

Edge makeEdge(MyPoint start, MyPoint end, double margin) {
    const double length = distancePoints(start, end);
    if (length == 0) return {};
    return {(double{end.x} - start.x) / length, (double{end.y} - start.y) / length, margin};
}

// The next edge that has a length, found by steps round the outline.
Edge edgeWithLength(const std::vector<Edge>& edges, std::size_t index, std::size_t step) {
    for (std::size_t tries = 0; tries < edges.size() && !edges[index].hasLength(); ++tries)
        index = (index + step) % edges.size();
    return edges[index];
}

// Where the moved edges meet, measured from where the first of them ends. Lines that are all but parallel
// meet anywhere or nowhere.
Vector getMarginCorner(const Edge& before, const Edge& after) {
    constexpr double parallel = 0.0001;
    const double sine = before.x * after.y - before.y * after.x;
    const double cosine = before.x * after.x + before.y * after.y;
    const double onward = std::fabs(sine) < parallel ? 0 : (after.margin - before.margin * cosine) / sine;
    return {before.y * before.margin + before.x * onward, before.y * onward - before.x * before.margin};
}

// Sides that have passed each other leave an outline that is mirrored, or turned by half a turn.
bool leavesRoom(std::span<const MyPoint> polygon, double area, std::span<const MyPoint> inset) {
    constexpr double leastPart = 0.000001;
    const double partLeft = area == 0 ? 0 : Polygon::polyAreaArray(inset) / area;
    if (partLeft < leastPart || partLeft > 1) return false;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        const std::size_t next = (i + 1) % polygon.size();
        if (dot(between(polygon[i], polygon[next]), between(inset[i], inset[next])) > 0) return true;
    }
    return false;
}

// At the narrow end of a wedge a side can be used up: those beside it meet before they reach it. A trace of
// it stays there, as whoever fits a pattern goes by the directions of all four.
std::vector<MyPoint> insetFourSides(std::span<const MyPoint, 4> corners, std::array<double, 4> margins) {
    constexpr double trace = 0.0005;
    const auto inset = insetPolygon(corners, margins);
    auto joined = inset;
    int usedUp = 0;
    for (std::size_t i = 0; i < 4; ++i) {
        const std::size_t next = (i + 1) % 4, afterNext = (i + 2) % 4, before = (i + 3) % 4;
        const Vector side = between(corners[i], corners[next]);
        if (dot(side, between(inset[i], inset[next])) >= 0) continue;
        if (++usedUp > 1) return {corners.begin(), corners.end()};
        const MyPoint tip =
            getLineIntersectionPoints(inset[before], inset[i], inset[next], inset[afterNext]).point;
        joined[i] = moved(tip, side, -trace);
        joined[next] = moved(tip, side, trace);
    }
    return joined;
}

}  // namespace

std::vector<Vector> cornerShifts(std::span<const MyPoint> polygon, std::span<const double> margins) {
    const std::size_t count = polygon.size();
    std::vector<Edge> edges(count);
    for (std::size_t i = 0; i < count; ++i)
        edges[i] = makeEdge(polygon[i], polygon[(i + 1) % count], margins[i]);

    std::vector<Vector> shifts(count);
    for (std::size_t i = 0; i < count; ++i) {
        const Edge before = edgeWithLength(edges, (i + count - 1) % count, count - 1);
        shifts[i] = getMarginCorner(before, edgeWithLength(edges, i, 1));
    }
    return shifts;
}

std::vector<MyPoint> insetPolygon(std::span<const MyPoint> polygon, double margin) {
    return insetPolygon(polygon, std::vector(polygon.size(), margin));
}

std::vector<MyPoint> insetPolygon(std::span<const MyPoint> polygon, std::span<const double> margins) {
    const double area = Polygon::polyAreaArray(polygon);
    const auto shifts = cornerShifts(polygon, margins);
    std::vector<MyPoint> inset(polygon.size());
    for (std::size_t i = 0; i < inset.size(); ++i)
        inset[i] = moved(polygon[i], shifts[i], area < 0 ? 1 : -1);
    const bool onlyShrinks = std::ranges::none_of(margins, [](double margin) { return margin < 0; });
    if (onlyShrinks && !leavesRoom(polygon, area, inset)) return {polygon.begin(), polygon.end()};
    return inset;
}

std::vector<MyPoint> insetBlock(std::span<const MyPoint, 4> corners, double width, double height) {
    auto inset = insetFourSides(corners, {height, width, height, width});
    if (!std::ranges::equal(inset, corners)) return inset;
    const auto narrowed = insetFourSides(corners, {0, width, 0, width});
    const auto lowered = insetFourSides(corners, {height, 0, height, 0});
    for (std::size_t i = 0; i < inset.size(); ++i)
        inset[i] = moved(narrowed[i], between(corners[i], lowered[i]));
    return inset;
}

}  // namespace MyMath
