// What the drawing routines of this folder work on. They serve Picture and know nothing of user units.
#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <limits>

namespace platform::raster {

/// As QImage holds it in Format_RGB32: 0xFFRRGGBB.
using Pixel = std::uint32_t;

inline constexpr Pixel opaque = 0xFF000000;

/// Colours of the program have red in the low byte.
constexpr Pixel pixelOf(int colour) {
    const auto c = static_cast<Pixel>(colour);
    return opaque | (c & 0xFF) << 16 | (c & 0xFF00) | (c >> 16 & 0xFF);
}

constexpr int colourOf(Pixel pixel) {
    return static_cast<int>((pixel & 0xFF) << 16 | (pixel & 0xFF00) | (pixel >> 16 & 0xFF));
}

struct Surface {
    Pixel* bits = nullptr;
    std::ptrdiff_t stride = 0;
    int width = 0;
    int height = 0;

    Pixel* at(int x, int y) const { return bits + y * stride + x; }
};

/// Replaces a pixel, or inverts it by exclusive or.
class Ink {
  public:
    Ink(int colour, bool inverts)
        : kept(inverts ? ~Pixel{0} : 0), value(inverts ? pixelOf(colour) & ~opaque : pixelOf(colour)) {}

    void on(Pixel& pixel) const { pixel = (pixel & kept) ^ value; }

  private:
    Pixel kept;
    Pixel value;
};

/// The pixels from left to right and from top to bottom, all four included. It begins empty.
struct Bounds {
    int left = std::numeric_limits<int>::max();
    int top = std::numeric_limits<int>::max();
    int right = std::numeric_limits<int>::min();
    int bottom = std::numeric_limits<int>::min();

    bool isEmpty() const { return right < left || bottom < top; }

    void add(int x1, int y1, int x2, int y2) {
        left = std::min(left, x1);
        top = std::min(top, y1);
        right = std::max(right, x2);
        bottom = std::max(bottom, y2);
    }
    void add(const Bounds& other) { add(other.left, other.top, other.right, other.bottom); }

    /// The part of it that lies on the surface.
    Bounds on(const Surface& surface) const {
        return {std::max(left, 0), std::max(top, 0), std::min(right, surface.width - 1),
                std::min(bottom, surface.height - 1)};
    }
};

}  // namespace platform::raster
