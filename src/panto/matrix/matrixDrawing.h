// The picture of a matrix design, on a picture in the inches of its quilt.
#pragma once

#include <string>

class Quennet;
namespace platform {
class Picture;
}

namespace matrixDrawing {

void PlotPattern(platform::Picture& picture, const Quennet& design);

/// A frame of the size of the safe area, from the top of the first whole row. None on a quilt that fits into
/// it.
void plotSafeArea(platform::Picture& picture, const Quennet& design);

/// Writes a square bitmap with the quilt in its middle. False when that failed.
bool makeThumb(const Quennet& design, const std::string& path);

}  // namespace matrixDrawing
