// 4DQ files: an exchange format with the notice as its header. Lines and curves come back as they were, to a
// millionth of an inch.
#pragma once

#include "pattern/files/ForeignPattern.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace vsmImportExport {

/// Takes the whole file; a damaged one is refused.
ForeignPattern import4DQ(std::string_view file);

/// The whole file. Nothing for a pattern that reaches farther than the format.
std::optional<std::string> export4DQ(std::span<const Segment> segments, std::string_view notice);

}  // namespace vsmImportExport
