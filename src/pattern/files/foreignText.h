// Readers and writers of the stitching formats that hold one point or line of the path in each line of text.
// Import and Export choose among them; numbers are inches as they stand in the file.
#pragma once

#include "pattern/files/ForeignPattern.h"

#include <string>
#include <string_view>

namespace foreignText {

/// What a line of the author's notice begins with in formats that have no mark of their own for it. Readers
/// of other programs skip such lines.
inline constexpr std::string_view noticeMark = "#NOTICE ";
/// The same for a break in the one format that has none.
inline constexpr std::string_view breakMark = "#BREAK";

// A file that cannot be read is refused with the reason. Lines end at CR, alone or before LF.

ForeignPattern readCSV(std::string_view file);
ForeignPattern readTXT(std::string_view file);
ForeignPattern readXY(std::string_view file);
ForeignPattern readTAP(std::string_view file);
/// CMD and CQP.
ForeignPattern readCMD(std::string_view file);
ForeignPattern readSSD(std::string_view file);
ForeignPattern readQDATA(std::string_view file);
ForeignPattern readHQF(std::string_view file);

/// Whether a line consists of two numbers with blanks or a comma between them.
bool isTwoNumbers(std::string_view line);

/// The file in the format of an extension in upper case: one of those above, or QLI. `comments` are whole
/// lines in the format's own style. Empty for any other extension.
std::string write(const std::vector<MyPoint>& path, std::string_view comments, std::string_view extension);

}  // namespace foreignText
