// Images copied onto pixels: as they are, stretched or mirrored, and combined with what is there.
#pragma once

#include "platform/drawTypes.h"
#include "platform/raster/pixels.h"

#include <QImage>
#include <QRectF>

namespace platform::raster {

/// Copies an image (in Format_RGB32) to a place given in pixels. A negative size mirrors it: it then lies
/// left of or above its place. `isSmooth` stretches for the eye, else every pixel keeps its exact colour.
Bounds copyImage(const Surface& surface, const QImage& image, const QRectF& target, CopyMode mode,
                 bool isSmooth);

}  // namespace platform::raster
