// Keeps the flat lines in files of one line: their number, how many values each has, then the values. The
// slices of a quilt that is sewn in parts wait in such files.
#pragma once

#include "pattern/Flatten.h"

#include <span>
#include <string>
#include <vector>

namespace flatArrayFileHandler {

/// The first `width` of the six values of each line. False when the file could not be written.
bool saveFlatArray(std::span<const Flatten::FlatLine> lines, int width, const std::string& path);
/// False, and the lines stay as they were, when the file is missing or not whole.
bool readFlatArray(std::vector<Flatten::FlatLine>& lines, const std::string& path);

}  // namespace flatArrayFileHandler
