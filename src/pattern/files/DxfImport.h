// Reads DXF files as drawing programs write them: everything that a drawing shows in its model space as one
// path, blocks included.
#pragma once

#include "pattern/files/ForeignPattern.h"

#include <string_view>

namespace DxfImport {

/// Takes the whole text of a file and refuses one that it cannot read. Its numbers are inches, whatever unit
/// the file names: many programs name one that nobody has chosen.
ForeignPattern importDXF(std::string_view file);

}  // namespace DxfImport
