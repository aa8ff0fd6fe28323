// Where a circle crosses a segment: the place on it that lies one stitch away from another.
#pragma once

#include "geometry/points/MyPoint.h"

#include <optional>

namespace MyMath {

/// Of two crossings the one with the smaller x, on an upright segment that with the smaller y. One that
/// misses an end by no more than 0.001 counts.
std::optional<MyPoint> circleLineIntersect(MyPoint centre, float radius, MyPoint start, MyPoint end);

}  // namespace MyMath
