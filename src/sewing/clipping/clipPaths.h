// The form in which the clipping regions, the pattern beneath them and what is left of it are handed about:
// paths without breaks. Text is made of them only for those who ask for it.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace clipping {

using Path = std::vector<MyPoint>;
using Paths = std::vector<Path>;

enum class Keep { in, out };

/// What cannot be clipped. ClipperController::attempt() tells the quilter.
struct ClipError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Throws for a point that is no number, or lies farther away than any quilt reaches.
void checkPlaces(std::span<const MyPoint> points);

/// The stretches between the breaks; none is empty.
Paths splitAtBreaks(std::span<const MyPoint> points);
/// Of a point list with "#" between its paths. Throws for a point that cannot be read.
Paths readPaths(std::string_view list);
/// Empty paths are left out.
std::string pathsText(std::span<const Path> paths);
inline std::string pathText(const Path& path) {
    return pathsText({&path, 1});
}

/// With its first point once more at its end, unless it ends there already.
Path closed(Path outline);

inline bool isRegion(const Path& outline) {
    return outline.size() >= 3;
}

struct Bounds {
    MyPoint low{noMinimum, noMinimum};
    MyPoint high{penUp, penUp};

    void widen(std::span<const MyPoint> points);
    MyPoint centre() const;
};

/// Leaves the pen solid and at width 1.
void plotPaths(platform::Picture& picture, std::span<const Path> paths, int colour, int width);

}  // namespace clipping
