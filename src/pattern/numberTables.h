// Tables of numbers, stored and listed line by line. The sewing-order editor keeps its steps back in such
// files. A table is its rows one after another, each `width` numbers long.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Flatten {

/// False when the file could not be written; then the old one is as it was.
bool saveArrayFile(std::span<const double> table, int width, std::string_view path);
/// Lines may hold more or fewer numbers than a row: what is too much is left out, what is missing is 0. Empty
/// without a file.
std::vector<double> loadArrayFile(int width, std::string_view path);

/// Lists the rows with their numbers, from 1, in the debug log.
void printArray(std::span<const double> table, int width);

/// A line of the file and one of the list.
std::string formatFileRow(std::span<const double> row);
std::string formatListingRow(std::span<const double> row);

}  // namespace Flatten
