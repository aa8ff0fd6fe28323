// The antialiased counterparts of lines and circles.
#pragma once

#include "platform/raster/lines.h"
#include "platform/raster/pixelMap.h"
#include "platform/raster/shapes.h"

#include <QImage>

#include <optional>
#include <span>

namespace platform::raster {

// Draws over what is there even if stroke.inverts is set. The bounds returned may reach beyond the
// image.
Bounds drawSmoothLines(QImage& image, const PixelMap& map, std::span<const Line> lines,
                       std::span<const int> colours, const Stroke& stroke);

// Without a fill colour the inside stays as it was.
Bounds drawSmoothCircle(QImage& image, const Circle& circle, int lineWidth, int colour,
                        std::optional<int> fillColour);

}  // namespace platform::raster
