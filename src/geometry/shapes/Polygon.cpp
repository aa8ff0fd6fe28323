/*
 * Splits a polygon into a fan of triangles from its first corner and sums their signed areas and
 * moments; area, centroid and corner types all follow from those sums. initArray() stores the
 * corners and the area whose sign vertexType() compares with, so it has to run before the
 * questions about corners.
 */
#include "geometry/shapes/Polygon.h"

#include "geometry/points/mathBasics.h"
#include "geometry/shapes/arcs.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

// A polygon with less area than this part of its reach is a line, or crosses itself.
constexpr double flat = 0.000001;

struct Moments {
    double area = 0;
    double x = 0;
    double y = 0;
    double reach = 0;  // the square of the longest diagonal from the first corner
};

std::vector<MyPoint> places(std::span<const MyPoint> points) {
    std::vector<MyPoint> result;
    std::ranges::copy_if(points, std::back_inserter(result), isPlace);
    return result;
}

// The area and its moments about the first corner, where they are small enough to be exact.
Moments measure(std::span<const MyPoint> corners) {
    Moments sum;
    // Triangles outside a concave polygon come out with the opposite sign and cancel. For a square
    // of side 2 from (0, 0) the two areas are 2 and 2 and the x moments 8/3 and 4/3, so the centre
    // is 4 / 4 = 1. Fewer than three corners leave every sum at 0.
    for (std::size_t i = 1; i + 1 < corners.size(); ++i) {
        const double ax = double{corners[i].x} - corners[0].x;
        const double ay = double{corners[i].y} - corners[0].y;
        const double bx = double{corners[i + 1].x} - corners[0].x;
        const double by = double{corners[i + 1].y} - corners[0].y;
        const double area = (ax * by - bx * ay) / 2;
        sum.reach = std::max({sum.reach, ax * ax + ay * ay, bx * bx + by * by});
        sum.area += area;
        sum.x += area * (ax + bx) / 3;
        sum.y += area * (ay + by) / 3;
    }
    return sum;
}

}  // namespace

float Polygon::polyAreaArray(std::span<const MyPoint> polygon) {
    return MyMath::toSingle(measure(places(polygon)).area);
}

MyPoint Polygon::polygonCentroid(std::span<const MyPoint> polygon, bool cornerMode) {
    const auto corners = places(polygon);
    // Corners are counted after breaks are dropped. With fewer than four the mode has no effect.
    if (cornerMode && corners.size() >= 4) return MyMath::averagePoints(corners[0], corners[3]);
    if (corners.empty()) return {};
    const Moments sum = measure(corners);
    // Dividing by so small an area would throw the centre far away. The bound grows with the
    // polygon, and equality lets a single point, 0 <= 0, take this way too.
    if (std::fabs(sum.area) <= sum.reach * flat) return MyMath::getCentroid(corners);
    return MyMath::toPoint(corners[0].x + sum.x / sum.area, corners[0].y + sum.y / sum.area);
}

void Polygon::initArray(std::span<const MyPoint> polygon) {
    vertices = places(polygon);
    signedArea = polyAreaArray(vertices);
}

int Polygon::vertexType(int index) const {
    const int count = vertexCount();
    if (index < 0 || index >= count) return polyTypeCONVEX;
    const std::array corner{vertices[(index + count - 1) % count], vertices[index],
                            vertices[(index + 1) % count]};
    // A corner whose own triangle runs against the whole points inwards, whichever way the polygon
    // is drawn. A product of 0, as on a straight side, is convex.
    const bool turnsBack = polyAreaArray(corner) * signedArea < 0;
    return turnsBack ? polyTypeCONCAVE : polyTypeCONVEX;
}

int Polygon::polygonType() const {
    for (int i = 0; i < vertexCount(); ++i)
        if (vertexType(i) == polyTypeCONCAVE) return polyTypeCONCAVE;
    return polyTypeCONVEX;
}
