// The corners of the style "BLOCK".
#pragma once

#include "borders/design/PatternSlot.h"

namespace borders {

/// The four corners into which the corner pattern goes: the corner square, or for a join by the ends the box
/// that brings its end to that of its neighbour, where the two patterns allow it.
std::vector<MyPoint> makeEndBlock(const BorderDesign& design, BorderSide side, const StripPoints& margins,
                                  const BorderParts& parts, const PatternSlots& patterns);

}  // namespace borders
