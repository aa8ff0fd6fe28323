// Filling an area from a pixel outwards, over neighbours above, below, left and right.
#pragma once

#include "platform/raster/pixels.h"

#include <QPoint>

namespace platform::raster {

/// Fills all connected pixels that have the colour of the first one.
Bounds fillSurface(const Surface& surface, QPoint start, int colour);

/// Fills up to a closed line of the border colour, whatever colours lie within.
Bounds fillToBorder(const Surface& surface, QPoint start, int borderColour, int colour);

}  // namespace platform::raster
