// Reads DXF files as drawing programs write them: everything that a drawing shows in its model space as one
// path, blocks included.
#pragma once

#include "pattern/files/ForeignPattern.h"

#include <string_view>

namespace DxfImport {

/// Takes the whole text of a file and refuses one that it cannot read.
ForeignPattern importDXF(std::string_view file);

}  // namespace DxfImport
