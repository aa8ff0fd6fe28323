// The outlines and letters by which the quilter matches a placement on the screen with the marks on the
// fabric.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <string_view>

namespace guides {

/// North is towards smaller y.
enum class Compass { northWest, northEast, southEast, southWest };

/// Through all corners and back to the first, at the picture's line width.
void drawOutline(platform::Picture& picture, std::span<const MyPoint> corners, int colour);

void printCentred(platform::Picture& picture, std::string_view text, MyPoint centre);

/// Diagonally beside a corner, so many times the width of "WW" away from it in x and in y.
void printLetter(platform::Picture& picture, char letter, MyPoint corner, Compass side, double distance);

}  // namespace guides
