// Fits point lists into boxes and pictures, scales them, and unites the boxes of several. Designers show and
// size their patterns with it. Only places are moved; breaks and marks stay as they are.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>
#include <string_view>
#include <vector>

namespace PointListUtils {

/// The list in the middle of a box, as large as its proportions allow once a fraction of the box is left
/// free. Breaks and "%" marks come back without colons. "FALSE" for a list without size.
std::string fitPointListInBox(std::string_view list, float left, float top, float width, float height,
                              float margin);

/// The path in the middle of a picture whose scale starts at 0: `fraction` of its height, but never wider
/// than the picture. One without size is only moved.
void fitPathToPicture(std::vector<MyPoint>& path, float width, float height, float fraction);
std::string fitListToPicture(std::string_view list, float width, float height, float fraction);

/// Scales a list about the origin.
std::string scalePointList(std::string_view list, float factor);

/// Scales a list about a place, which becomes the origin, and rounds it. A list without any ":" has blanks
/// between its points.
std::string shiftAndScaleList(std::string_view list, float scale, float originX, float originY, int decimals);

/// The box around several, each given as "minX,minY:maxX,maxY": those whose indexes a text lists with commas
/// between them, or all in a text.
std::string getItemsExtents(const std::vector<std::string>& items, std::string_view indexList);
std::string mergeExtentsTexts(std::string_view text, std::string_view delimiter);

}  // namespace PointListUtils
