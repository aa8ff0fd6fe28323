// The tiles that a fill offers without a pattern file: two that are drawn here, and those of the file of
// saved shapes. Each is a loop through the middles of the sides of a square.
#pragma once

#include "regions/fill/TextureBox.h"

namespace fill {

/// The saved ones, then "Shell" and "Core".
std::vector<std::string> getShapes();

/// In a square of twice the radius. Nothing for a name that is none of them.
TileSections makeShape(std::string_view shapeName, float radius);

/// The top left quarter, from the left to the top, and its three mirror images.
TileSections replicateQuadrants(const Path& quarter);

}  // namespace fill
