// Points and shapes for the tests of the geometry library: the same random ones at every run.
#pragma once

#include "geometry/points/mathBasics.h"

#include <gmock/gmock.h>
#include <random>
#include <vector>

/// A point at a place, but for the rounding of coordinates.
MATCHER_P2(isAt, x, y, "") {
    *result_listener << "which is " << arg.x << ',' << arg.y;
    return std::abs(arg.x - x) < 0.0001 && std::abs(arg.y - y) < 0.0001;
}

/// The distance from a place to the endless line through two others.
inline double distanceToLine(MyPoint p1, MyPoint p2, MyPoint p) {
    const double cross =
        (double{p2.x} - p1.x) * (double{p.y} - p1.y) - (double{p2.y} - p1.y) * (double{p.x} - p1.x);
    return std::abs(cross) / MyMath::distancePoints(p1, p2);
}

class RandomShapes {
  public:
    double number(double from, double to) { return std::uniform_real_distribution<>(from, to)(generator); }
    MyPoint point(double reach = 40) { return MyMath::toPoint(number(-reach, reach), number(-reach, reach)); }

    /// A convex polygon that runs counter-clockwise round its centre.
    std::vector<MyPoint> convexPolygon(MyPoint centre, double radius, int corners) {
        std::vector<double> angles(corners);
        for (int i = 0; i < corners; ++i)
            angles[i] = 2 * MyMath::pi * (i + number(0, 0.8)) / corners;
        std::vector<MyPoint> polygon;
        for (const double angle : angles)
            polygon.push_back(
                MyMath::toPoint(centre.x + radius * std::cos(angle), centre.y + radius * std::sin(angle)));
        return polygon;
    }

  private:
    std::mt19937 generator{20240229};
};
