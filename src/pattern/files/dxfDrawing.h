// Reads the text of a DXF file as drawing programs write it: everything that it shows in its model space as
// one path, blocks included. DxfImport gets its patterns here.
#pragma once

#include "pattern/files/ForeignPattern.h"

#include <string_view>

/// Refused with the reason when it cannot be read.
ForeignPattern readDxfDrawing(std::string_view file);
