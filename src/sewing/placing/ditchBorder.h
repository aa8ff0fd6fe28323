// The ditch: the outline of a block, moved inwards by the ditch margins, which is sewn along the seam in
// place of the pattern.
#pragma once

#include <string_view>

namespace rvQuiltTransformations {

bool hasDitchBorder(std::string_view placementMethod);

/// Makes the outline of the placement the plot object's first border, and the ditch line its second.
void makeDitchBorder();

}  // namespace rvQuiltTransformations
