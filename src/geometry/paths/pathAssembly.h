// Makes paths that can be sewn with few breaks out of the sections of a point list: sections that meet are
// joined, pieces that were cut out of a path are put back in order, short gaps are closed.
#pragma once

#include <string>
#include <string_view>

namespace PointListUtils {

/// A closed outline once round, beginning with the entry behind the index. The place where it is entered is
/// put before and behind it, unless it stands there already; without one the second entry comes first.
std::string rotateListStart(std::string_view outline, std::string_view entry, int index);

/// Joins sections whose ends meet, to 2 decimals, turned round where needed. Each path begins with the first
/// section that is left and takes on, in one go through the later ones, whatever fits its ends.
std::string mergeTouchingSections(std::string_view list);

/// The pieces that were cut out of a path, in the order and the direction in which they lie on it.
std::string assemblePathPieces(std::string_view path, std::string_view pieces);

/// The list without the breaks no longer than a stitch, and without separators at its ends.
std::string connectSections(std::string_view list, float stitchesPerInch);

}  // namespace PointListUtils
