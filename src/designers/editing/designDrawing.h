// Draws the designer's design upon its background: mirrors, lines with their reflections, nodes, trims and
// the transform box. Lines are collected and drawn in one go, and nothing that lies out of sight.
#pragma once

#include "geometry/curves/Segment.h"

#include <span>

namespace ArrayHandler {

/// All of it, but for the segments at these positions, which are in their order.
void redrawPattern(platform::Picture& picture, std::span<const int> leftOut = {});
/// The segments at these positions alone, with all that belongs to them.
void drawWithReflections(platform::Picture& picture, std::span<const int> positions);
void drawBottomLayer(platform::Picture& picture);

/// Just their lines.
void drawSegments(platform::Picture& picture, std::span<const Segment> segments, int colour);

}  // namespace ArrayHandler

namespace Boxors {

/// With the selection as it would be after the drag, unless that is too much to follow a finger.
void drawBox(platform::Picture& picture);

}  // namespace Boxors
