// Cuts a fill tile so that a whole grid of them can be sewn as one path: its pieces then run from one side of
// a cell to another and meet those of the cells beside it. The full-fill designer calls it for every tile it
// reads.
#pragma once

#include <string>

namespace PointListUtils {

/// Rewrites a tile of one section and tells its kind; its box follows behind a "$".
/// "ENDTOEND": an open path, turned so that it starts on its left.
/// "QUAD": a loop, cut in the middle of each side of its box, from left to bottom, on to the right, to the
/// top and back. Bottom is where y is smallest. "SPLIT": any other loop, cut on its left and its right side
/// at one height; see tileSplit.h. Empty, with the tile as it was, when it is none of these. Heights count as
/// one within the tolerance.
std::string makeTileContinuous(std::string& tile, float tolerance);

}  // namespace PointListUtils
