// Which points of a path are corners, for those who must not cut them off.
#pragma once

#include "geometry/points/MyPoint.h"

namespace PointListUtils {

/// Whether the way a, b, c turns by more than 70 degrees at b. Without two directions there is no turn.
inline bool turnsSharply(MyPoint a, MyPoint b, MyPoint c) {
    constexpr double squaredCosine = 0.11697777844051097;  // of 70 degrees
    const double inX = double{b.x} - a.x;
    const double inY = double{b.y} - a.y;
    const double outX = double{c.x} - b.x;
    const double outY = double{c.y} - b.y;
    const double dot = inX * outX + inY * outY;
    const double lengths = (inX * inX + inY * inY) * (outX * outX + outY * outY);
    return lengths > 0 && (dot <= 0 || dot * dot < squaredCosine * lengths);
}

}  // namespace PointListUtils
