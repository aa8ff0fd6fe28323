// What a foreign file holds, in one line of text.
#pragma once

#include "geometry/points/pointListText.h"
#include "pattern/files/ForeignPattern.h"

#include <string>

/// The path as a point list, or "refused".
inline std::string listOf(const ForeignPattern& pattern) {
    return pattern.isRefused() ? "refused" : PointListUtils::pointArrayToList(pattern.path);
}
