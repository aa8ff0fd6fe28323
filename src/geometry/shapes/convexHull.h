// The outermost of many points, and the two of them farthest apart.
#pragma once

#include "geometry/points/MyPoint.h"

#include <optional>
#include <span>
#include <utility>
#include <vector>

namespace MyMath {

/// The indexes of the corners, counter-clockwise with y upwards; of points in one place the first. Breaks and
/// missing points do not count.
std::vector<int> convexHull(std::span<const MyPoint> points);

/// The indexes of the two points farthest apart, the smaller first; of pairs equally far apart the first one
/// in that order. Nothing for fewer than two points.
std::optional<std::pair<int, int>> farthestPair(std::span<const MyPoint> points);

}  // namespace MyMath
