// Small drawings that many screens make on their pictures, and the polygon test by pixels: a region is filled
// in one colour, and a point lies inside where that colour is found.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>

class PictureBox;

namespace platform {
class Picture;
}

namespace Utils {

/// Erases what is drawn above the kept picture, and that one too when asked.
void clearPicture(platform::Picture& picture, bool clearKept);

/// From now on clearing returns to what is there now.
void keepPictureImage(platform::Picture& picture);

void showPictureOnTop(PictureBox& picture, bool visible);

/// Gives a box the place, size and scale of another one in the same frame.
void copyPictureGeometry(PictureBox& source, PictureBox& target);

/// A filled circle; its radius is the picture's width divided by `divisor`.
void drawDot(platform::Picture& picture, const MyPoint& point, int colour, int divisor);

/// Nothing when one of the points is a break.
void drawSegment(platform::Picture& picture, const MyPoint& point1, const MyPoint& point2, int colour,
                 int drawWidth);

}  // namespace Utils

namespace PolyFiller {

/// Pixels to one unit of the picture. Points are measured from the picture's top left corner.
float scaleOf(const platform::Picture& picture);

void fillPolygon(platform::Picture& picture, std::span<const MyPoint> points, int colour);

/// The colour under a point. Where that is not pure blue, the pixel is marked green.
int testPixel(platform::Picture& picture, const MyPoint& point, float scale);

}  // namespace PolyFiller
