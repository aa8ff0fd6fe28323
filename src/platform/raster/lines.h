// Straight lines on pixels: exact, without antialiasing, as fast as the memory takes them.
//
// A line covers the same pixels in either direction, however much of it lies outside. The copying pen draws
// both ends. The inverting pen leaves out the end further to the right (of a vertical line the lower one), so
// that a path is inverted once where its lines meet; only where it turns back in x a single pixel shows
// nothing. All pixels of one call, or of many, are simply combined by exclusive or: drawing the same lines
// again, in any order, grouping or direction, gives back what was there.
#pragma once

#include "platform/drawTypes.h"
#include "platform/raster/pixelMap.h"
#include "platform/raster/pixels.h"

#include <span>

namespace platform::raster {

struct Stroke {
    int width = 1;  // pixels
    DrawStyle style = DrawStyle::solid;
    bool inverts = false;
};

/// Draws the lines; the colours take turns, one line each. Returns what it may have touched.
Bounds drawLines(const Surface& surface, const PixelMap& map, std::span<const Line> lines,
                 std::span<const int> colours, const Stroke& stroke);

/// The part of a line (in pixels) that comes within `reach` of the origin, the same for both directions.
/// False when there is none, or when a coordinate is no number.
bool bringNear(double& x1, double& y1, double& x2, double& y2, double reach);

/// Whether a dash covers this pixel, which must not be negative. The dashes of lines are counted along the
/// surface: so they run on where lines meet.
bool isDash(const Stroke& stroke, int position);

}  // namespace platform::raster
