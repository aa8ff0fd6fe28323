// Reads QLI files, the motion programs of a two-axis controller: it replays their moves and arcs and keeps
// what is stitched.
#pragma once

#include "pattern/files/ForeignPattern.h"

#include <string_view>

namespace flattenGalil {

inline constexpr std::string_view noticeMark = "NO INFO ";

/// Takes the whole text of a file and refuses one with a position or an arc that cannot be read.
ForeignPattern importQLI(std::string_view file);

}  // namespace flattenGalil
