// Points told by where they lie in a polygon: which side the ray from its centre through them meets, where
// on that side, and how far out along the ray. When the corners move, the points follow. The centre is the
// mean of the corners.
#pragma once

#include "geometry/points/MyPoint.h"

#include <cstdint>
#include <span>
#include <vector>

struct RadialCoord {
    static constexpr std::int32_t noSide = -1;  // a break
    static constexpr float onSide = -1;         // the radial ratio in a polygon that is a mere line

    std::int32_t side = noSide;  // from the corner of that index to the next
    float sideRatio = 0;
    float radialRatio = 0;  // 0 at the centre, 1 on the side
};

/// The polygon is convex and runs counter-clockwise with y upwards; or it is the two ends of a line.
std::vector<RadialCoord> makeRadials(std::span<const MyPoint> polygon, std::span<const MyPoint> points);

/// The points in a polygon that has as many corners, in the same order, wherever they lie now.
std::vector<MyPoint> mapRadials(std::span<const MyPoint> polygon, std::span<const RadialCoord> radials);
