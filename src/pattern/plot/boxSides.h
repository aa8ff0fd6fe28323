// On which sides something lies beyond a box, such as the safe area: a bit for each.
#pragma once

#include "geometry/paths/pointListClipping.h"

// As seen on the screen, where y grows downwards.
inline constexpr int beyondTop = 1;
inline constexpr int beyondRight = 2;
inline constexpr int beyondBottom = 4;
inline constexpr int beyondLeft = 8;

/// By more than a hundredth of an inch.
inline int sidesBeyond(const PointListUtils::BoxSides& box, MyPoint point) {
    constexpr float least = 0.01F;
    return (point.y < box.minY - least ? beyondTop : 0) | (point.x > box.maxX + least ? beyondRight : 0) |
           (point.y > box.maxY + least ? beyondBottom : 0) | (point.x < box.minX - least ? beyondLeft : 0);
}
