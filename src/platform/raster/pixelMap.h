// The way from a picture's user units to its pixels. Everything that is drawn goes it, so that one place of
// the design is one pixel whatever is drawn there.
#pragma once

#include "platform/drawTypes.h"

#include <bit>
#include <cmath>
#include <cstdint>
#include <limits>

namespace platform::raster {

/// The nearest whole number, halves to even, of a value within +-2^31. Adding 1.5 * 2^52 leaves it in the low
/// bits, which is several times faster than the library's way.
inline int nearest(double value) {
    return static_cast<int>(std::bit_cast<std::int64_t>(value + 6755399441055744.0));
}

class PixelMap {
  public:
    /// A line on the very edge of a scale that a person chose shall be seen: it gets the last pixel that is
    /// there, not the first one beyond. A scale in pixels or twips counts the pixels as they are.
    enum class FarEdge { inside, beyond };

    PixelMap(const Scale& scale, int width, int height, FarEdge farEdge)
        : left(scale.left),
          top(scale.top),
          perUnitX(width / scale.width),
          perUnitY(height / scale.height),
          edgeX(farEdge == FarEdge::inside ? width : none),
          edgeY(farEdge == FarEdge::inside ? height : none) {}

    double x(double userX) const { return inside((userX - left) * perUnitX, edgeX); }
    double y(double userY) const { return inside((userY - top) * perUnitY, edgeY); }

    /// Pixels to one user unit; never negative.
    double scaleX() const { return std::fabs(perUnitX); }
    double scaleY() const { return std::fabs(perUnitY); }

  private:
    static constexpr double none = std::numeric_limits<double>::quiet_NaN();

    static double inside(double pixel, double edge) {
        return std::fabs(pixel - edge) <= 0.5 ? edge - 1 : pixel;
    }

    double left, top, perUnitX, perUnitY, edgeX, edgeY;
};

}  // namespace platform::raster
