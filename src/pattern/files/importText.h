// The readers of stitching formats that hold one point or line of the path in each line of text. The import
// takes the one for the file's extension.
#pragma once

#include "pattern/files/ForeignPattern.h"

#include <string_view>

namespace Import {

/// What a line of the author's notice begins with in formats that have no mark of their own for it. Readers
/// of other programs skip such lines.
inline constexpr std::string_view noticeMark = "#NOTICE:";
/// The same for a break in the one format that has none.
inline constexpr std::string_view breakMark = "#BREAK";

// Each takes the whole text of a file and refuses one that it cannot read. Numbers are inches as they stand
// there.

ForeignPattern importCSV(std::string_view file);
ForeignPattern importTXT(std::string_view file);
ForeignPattern importXY(std::string_view file);
ForeignPattern importTAP(std::string_view file);
ForeignPattern importCMD(std::string_view file);
/// The same format.
inline ForeignPattern importCQP(std::string_view file) {
    return importCMD(file);
}
ForeignPattern importSSD(std::string_view file);
ForeignPattern importQDATA(std::string_view file);
ForeignPattern importHQF(std::string_view file);

}  // namespace Import
