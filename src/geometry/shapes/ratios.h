// Places as fractions of a box, so that what lies in one placement box can be put into another. Boxes are
// point lists of four corners that run round them; a box with fewer leaves every point as it is.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>
#include <string_view>

namespace MyMath {

/// Where p lies in an upright box: 0 at its first corner, 1 at the far sides. A coordinate along which the
/// box has no size stays as it is.
std::string ratioizePoint(std::string_view box, MyPoint p);

/// The place in an upright box that ratioizePoint gave.
std::string deRatioizePoint(std::string_view box, MyPoint ratio);

/// The place in a tilted box. `flips` is "x,y", each 1 unless that direction is flipped.
std::string deRatioizePointTiltedBox(std::string_view box, MyPoint ratio, std::string_view flips);

/// Where the ray from cp through p meets the line s1-s2, if it passes between s1 and s2 as seen from cp; else
/// the pen-up point. Of the two only the one seen first, counter-clockwise, counts as between.
MyPoint angularIntersect(MyPoint cp, MyPoint p, MyPoint s1, MyPoint s2);

}  // namespace MyMath
