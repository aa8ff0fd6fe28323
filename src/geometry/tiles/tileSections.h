// The sections of a fill tile: brought to fractions of the tile, and laid into the cells of a fill, which may
// be any quadrilateral. A tile is one section, two, or the four quarters of its box; breaks may stand in
// each.
#pragma once

#include "geometry/points/MyPoint.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace PointListUtils {

using TileSections = std::vector<std::vector<MyPoint>>;

/// Four points round a box or cell. Corners start where both fractions are 0 and go on along x; side points
/// lie between one corner and the next.
using FourPoints = std::array<MyPoint, 4>;

struct CellFrame {
    FourPoints sides;
    MyPoint centre;
};

/// The sections of a tile, which stand between "%", without a "$" block behind them.
TileSections splitTile(std::string_view tile);
/// The tile as text, with "%" between its sections and breaks without colons.
std::string joinTile(const TileSections& sections);

/// The middles of the sides and the crossing of the diagonals.
CellFrame getBoxFrame(MyPoint low, MyPoint high);
CellFrame getQuadFrame(const FourPoints& corners);

/// The points of a section as fractions of a box; 0 along a side without length.
void normalizeSectionToBox(std::vector<MyPoint>& section, MyPoint low, MyPoint high);
std::string normalizeSectionToBox(std::string_view section, MyPoint low, MyPoint high);

/// Sections as fractions of the tile's box, those of a tile of four each as fractions of its quarter. Nothing
/// for another number of sections.
TileSections fitTileSections(TileSections sections);
std::string fitTileSections(std::string_view tile);

/// A list in the middle of the origin, scaled so that its longer side has a size. One without size comes back
/// as it is.
std::string scaleToMaxSize(std::string_view list, float size);

/// A tile with its box behind a "$", brought to a width and height of 2. One without a box or without size
/// comes back as it is.
std::string normalizeTile(std::string_view tile);

/// The points of a section from fractions to their places in a cell.
void mapSectionToQuad(std::vector<MyPoint>& section, const FourPoints& corners);
/// The section in the cell, rounded to 3 decimals; behind a "$" its exact box, behind another how it starts
/// and ends.
std::string mapSectionToQuad(std::string_view section, const FourPoints& corners);

/// The sections in a cell, those of a tile of four each in its quarter. Nothing for another number of
/// sections.
TileSections skewTileSections(TileSections sections, const FourPoints& corners, const FourPoints& sidePoints);
/// The same as text, again followed by the exact box and by how each section starts and ends, with "^"
/// between these records.
std::string skewTileSections(std::string_view tile, const FourPoints& corners, const FourPoints& sidePoints);

/// Where a section starts and where it goes from there, and its slope there and at its end: 10000 and -10000
/// upright, up and down.
std::string getSectionEndSlopes(const std::vector<MyPoint>& section);

}  // namespace PointListUtils
