// Fitting a shape into a boundary, stepping the size of a placement, and dividing into whole parts.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <string>
#include <string_view>

namespace MyMath {

/// Where a ray meets a closed boundary, in multiples of its length. Both are 0 when it meets none.
struct RayReach {
    double nearest = 0;
    double farthest = 0;
};

/// The ray is (dx, dy) from its start. What lies closer to the start than `tooClose` does not count.
RayReach reachOfRay(MyPoint start, double dx, double dy, std::span<const MyPoint> boundary,
                    double tooClose = 0);

/// How many times as large a polygon may be, seen from the anchor, to just fit into a closed boundary. One
/// that fits at no size, because the anchor stands on the edge that it crosses, does not grow; 1 when nothing
/// else sets a limit.
double roomForPolygon(std::span<const MyPoint> polygon, std::span<const MyPoint> boundary, MyPoint anchor);

/// Scales a polygon about the anchor "x,y" by its room in the boundary. All are point lists.
std::string keepPolyInPoly(std::string_view polygon, std::string_view boundary, std::string_view anchor);

/// The new size "width,height" after a command: "SIZEX" and "SIZEY" add the value to a side, "SETSIZEX" and
/// "SETSIZEY" replace it. It never becomes less than 0.25; a side of 0 stays. With `lock` the other side
/// follows in proportion.
std::string setSize(std::string_view command, MyPoint size, float value, bool lock);

/// As many whole parts as the denominator says, as equal as can be, joined by commas. Empty when it is
/// below 1.
std::string intDivide(int numerator, int denominator);

/// The next whole number, unless s is one.
int ceiling(float s);

}  // namespace MyMath
