/*
 * Writes flat lines into one string and reads them back. The parts are divided by #: the count,
 * the width, then one part per line with commas between its values, so two lines of width 6 begin
 * with 2#6# and go on with two groups of six. Reading checks the count but does not use the width.
 */
#include "pattern/files/flatArrayFileHandler.h"

#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>
#include <array>
#include <utility>

namespace flatArrayFileHandler {

namespace {

constexpr std::size_t mostValues = 6;

Flatten::FlatLine readLine(std::string_view item) {
    // Missing fields stay 0 and those past the sixth are dropped, so a line saved with width 4
    // comes back with colour and segment 0.
    std::array<float, mostValues> values{};
    std::size_t count = 0;
    text::forEachPiece(item, ",", [&](std::string_view field) {
        if (count < mostValues) values[count++] = numbers::toFloat(field);
    });
    const auto [x1, y1, x2, y2, colour, segment] = values;
    return {{x1, y1, x2, y2, numbers::toInt32(colour)}, numbers::toInt32(segment)};
}

}  // namespace

bool saveFlatArray(std::span<const Flatten::FlatLine> lines, int width, const std::string& path) {
    std::string file = numbers::toText(static_cast<int>(lines.size())) + '#' + numbers::toText(width);
    // A negative width becomes 0 before it turns into an unsigned number, where it would be huge.
    const auto count = std::min<std::size_t>(std::max(width, 0), mostValues);
    for (const auto& line : lines) {
        const std::array values{line.x1, line.y1, line.x2, line.y2};
        const std::array wholeValues{line.colour, line.segment};
        char separator = '#';
        for (std::size_t i = 0; i < count; ++i) {
            file += std::exchange(separator, ',');
            if (i < values.size()) {
                numbers::append(file, values[i]);
            } else {
                numbers::append(file, wholeValues[i - values.size()]);
            }
        }
    }
    return fileManager::writeTextFile(path, file);
}

bool readFlatArray(std::vector<Flatten::FlatLine>& lines, const std::string& path) {
    const std::string file = fileManager::readTextFile(path);
    const auto items = text::split(file, "#");
    if (items.size() < 2) return false;
    const auto rows = std::span(items).subspan(2);
    // A file cut off between two lines has fewer rows than its count says.
    if (rows.size() > Flatten::mostLines || numbers::toInt(items.front()) != static_cast<int>(rows.size()))
        return false;
    lines.resize(rows.size());
    std::ranges::transform(rows, lines.begin(), readLine);
    return true;
}

}  // namespace flatArrayFileHandler
