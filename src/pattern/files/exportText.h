// Writes a path in the stitching formats that are texts; the readers in importText.h and flattenGalil.h get
// the same path back. The export calls it for each type of file that was chosen.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <string>
#include <string_view>

namespace Export {

/// The file in the format of an extension in upper case; empty when it is none of them. `remarks` are whole
/// lines in the format's own style.
std::string writeText(std::span<const MyPoint> path, std::string_view remarks, std::string_view extension);

}  // namespace Export
