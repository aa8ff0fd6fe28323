// Outlines drawn at a margin around or within another: of placement boxes and of the boxes of a full border.
#pragma once

#include "geometry/points/MyPoint.h"

#include <array>
#include <string>
#include <string_view>

namespace MyMath {

/// Moves every edge of a closed outline by the margin, to its right when positive, and gives the corners at
/// which neighbours then meet, one for each point of the outline, rounded to 3 decimals. Where neighbours are
/// parallel, the corner stands beside its point.
std::string makeMarginLines(std::string_view outline, float margin);

/// The same for the four corners of a block whose first and third edge have the vertical margin, the others
/// the horizontal one. Points after the fourth do not count; with fewer the result is empty.
std::string makeBlockMargins(std::string_view outline, float hMargin, float vMargin);

/// The cross line at the start (side < 0) or the end of a band made by getPerpsFromSegment.
std::string getPerpsEndLine(const std::array<MyPoint, 4>& band, float side);

/// Works out the margin of a diamond, to be watched in a debugger.
void testGetMarginLines();

/// How far p lies to the left of the directed line p1-p2, negative to its right.
float distancePointToLineSigned(MyPoint p1, MyPoint p2, MyPoint p);

}  // namespace MyMath
