// Reads QLI files, the motion programs of a two-axis controller: it replays their moves and arcs and keeps
// what is stitched.
#pragma once

#include "pattern/files/ForeignPattern.h"

#include <string_view>

namespace flattenGalil {

inline constexpr std::string_view noticeMark = "NO INFO ";

/// Refused with the reason when a position or an arc cannot be read.
ForeignPattern read(std::string_view file);

}  // namespace flattenGalil
