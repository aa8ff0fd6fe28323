/*
 * Writes tables as text, a line for each row with spaces between the numbers, and reads them back.
 * Saving and listing both cut the table with forEachRow, while loading fits each line to the width
 * by itself. The width is not stored in the file, so the reader has to pass the one used for
 * writing.
 */
#include "pattern/numberTables.h"

#include "core/files/fileManager.h"
#include "core/program/Debug.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "geometry/points/mathBasics.h"

namespace Flatten {

namespace {

// Coordinates come from floats: then seven digits say it all.
void append(std::string& text, double value) {
    const float single = MyMath::toSingle(value);
    const bool isWhole = numbers::roundTo(value, 0) == value;
    if (double{single} == value && !isWhole) {
        numbers::append(text, single);
    } else {
        numbers::append(text, value);
    }
}

// The width must be above 0, or the loop would not end. Numbers left over at the end are dropped:
// seven of them at width 3 give two rows.
template <typename Use>
void forEachRow(std::span<const double> table, int width, Use use) {
    for (std::size_t first = 0; first + width <= table.size(); first += width)
        use(table.subspan(first, width));
}

}  // namespace

std::string formatFileRow(std::span<const double> row) {
    std::string text;
    for (const double value : row) {
        if (!text.empty()) text += ' ';
        append(text, value);
    }
    return text;
}

bool saveArrayFile(std::span<const double> table, int width, std::string_view path) {
    std::string text;
    forEachRow(table, width, [&](std::span<const double> row) {
        if (!text.empty()) text += text::lineEnd;
        text += formatFileRow(row);
    });
    return fileManager::writeTextFile(path, text);
}

std::vector<double> loadArrayFile(int width, std::string_view path) {
    constexpr std::size_t longestWithoutRow = 5;
    std::vector<double> table;
    const std::string file = fileManager::readTextFile(path);
    text::forEachPiece(file, text::lineEnd, [&](std::string_view line) {
        // Lines this short, blank ones among them, give no row, not even one of zeros.
        if (line.size() <= longestWithoutRow) return;
        const std::size_t rowEnd = table.size() + width;
        text::forEachPiece(line, " ", [&](std::string_view field) {
            if (table.size() < rowEnd) table.push_back(numbers::toDouble(field));
        });
        // At width 4 the line "1.5 2.5 3" brings three numbers and this adds a 0, so that the next
        // row starts at a multiple of the width.
        table.resize(rowEnd);
    });
    return table;
}

std::string formatListingRow(std::span<const double> row) {
    std::string text;
    // Three decimals are for reading: 1.23456 is listed as 1.235, so the log cannot restore a
    // table.
    for (const double value : row)
        text += Utils::padString(numbers::toText(numbers::roundTo(value, 3)), 10, 2, " ");
    return text;
}

void printArray(std::span<const double> table, int width) {
    Debug::debugPrint("");
    int number = 0;
    forEachRow(table, width, [&](std::span<const double> row) {
        Debug::debugPrint(Utils::padString(numbers::toText(++number), 6, 2, " ") + formatListingRow(row));
    });
}

}  // namespace Flatten
