// Filling an area from a pixel outwards, over neighbours above, below, left and right.
#pragma once

#include "platform/raster/pixels.h"

#include <QPoint>

namespace platform::raster {

/// Fills all connected pixels that have the colour of the first one.
Bounds fillSurface(const Surface& surface, QPoint start, int colour);

}  // namespace platform::raster
