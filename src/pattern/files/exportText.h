// The list of the formats that patterns are written in for other programs, and the writer of those that are
// texts: the readers in importText.h and flattenGalil.h get the same path back. The export calls it for each
// type of file that was chosen.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <string>
#include <string_view>

namespace Export {

/// Their extensions in upper case, with blanks between them, as the file dialog offers them.
std::string getExportFormats();

bool isExportFormat(std::string_view extension);

/// The file in the format of an extension; empty when that is none of the texts. `remarks` are whole lines in
/// the format's own style.
std::string writeText(std::span<const MyPoint> path, std::string_view remarks, std::string_view extension);

}  // namespace Export
