// The corners of the style "BLOCK".
#pragma once

#include "borders/design/PatternSlot.h"

namespace borders {

/// Whether both corners can be joined to their neighbours by the ends. If not, neither is.
bool areCornersJoinable(const BorderParts& parts, const PatternSlots& patterns);

/// The four corners into which the corner pattern goes: the corner square, or for a join by the ends the box
/// that brings its end to that of its neighbour, where the two patterns allow it.
std::vector<MyPoint> makeEndBlock(const BorderDesign& design, BorderSide side, const StripPoints& margins,
                                  const BorderParts& parts, const PatternSlots& patterns);

}  // namespace borders
