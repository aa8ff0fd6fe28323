// A border design as tagged text: the body of a border file, and the whole of an undo step.
#pragma once

#include "borders/design/BorderDesign.h"

namespace borders {

/// `copyright` is that of its patterns; it is never read back.
std::string toString(const BorderDesign& design, std::string_view copyright);

/// False, with the design as it was, for a text without a known style or a strip with length and height.
[[nodiscard]] bool toObject(std::string_view text, BorderDesign& design);

}  // namespace borders
