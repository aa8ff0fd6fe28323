// Polygons whose sides are moved parallel to themselves: the margins of blocks, triangles and polygons, and
// their ditch lines. Side i runs from corner i to the next, and every corner keeps its number.
#pragma once

#include "geometry/points/Vector.h"

#include <span>
#include <vector>

namespace MyMath {

/// The sides moved inwards, whichever way round the corners run; outwards by a negative margin. Margins that
/// leave no room count as 0, and 0 gives the very same corners.
std::vector<MyPoint> insetPolygon(std::span<const MyPoint> polygon, double margin);
/// The same with a margin for each side.
std::vector<MyPoint> insetPolygon(std::span<const MyPoint> polygon, std::span<const double> margins);
/// Four corners, clockwise from the upper left one: the left and the right side moved by the margin of the
/// width, the other two by that of the height. One that leaves no room does not take the other one away.
std::vector<MyPoint> insetBlock(std::span<const MyPoint, 4> corners, double width, double height);

/// How far each corner moves when every side moves to its right (with y upwards) by its margin. Between
/// parallel sides a corner moves with the one that ends there; sides without length do not count.
std::vector<Vector> cornerShifts(std::span<const MyPoint> polygon, std::span<const double> margins);

}  // namespace MyMath
