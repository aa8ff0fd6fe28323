// Checks of the corners that were captured for a placement: the placement engine makes them after every
// captured point, the sewing run before it starts.
#pragma once

#include "geometry/paths/pointListClipping.h"

#include <span>

/// Moves the corner behind corner i a little when corner j is the same as corner i, so that the outline keeps
/// its four sides. Corners are numbered from 1.
void keepCornersApart(std::span<MyPoint, 4> corners, int i, int j);

/// The sides of the box on which a corner lies outside, as bits of boxSides.h.
int sidesCrossed(std::span<const MyPoint, 4> corners, const PointListUtils::BoxSides& box);
