// The guides of a placement on the sewing screen's picture: the outline that its points form, a small square
// on each point that can be captured, and a dot behind the one that was captured last.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <string_view>

namespace placementGuides {

/// `hilitePoint` is the number of a point button, 0 for none. The labels are the letters at a zone's corners.
void drawPlacementLines(platform::Picture& picture, std::string_view placementMethod, int hilitePoint,
                        bool drawLabels);

/// The edges of a border that comes placed, by its eight points.
void drawPlacedBC(platform::Picture& picture, std::span<const MyPoint> points);

}  // namespace placementGuides
