#include "core/text/formatOutput.h"

#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>

namespace {

std::string blanks(std::size_t count) {
    constexpr std::size_t most = 73;
    return std::string(std::min(count, most), ' ');
}

std::string fitted(std::string_view field, std::string_view entry) {
    if (entry.empty()) return std::string(field);
    const auto width = static_cast<std::size_t>(std::max(numbers::toInt(entry.substr(1)), 0));
    if (field.size() > width) return std::string(field.substr(0, width));
    const auto spare = width - field.size();
    switch (entry.front()) {
        case 'l':
        case 'L':
            return std::string(field) + blanks(spare);
        case 'r':
        case 'R':
            return blanks(spare).append(field);
        case 'c':
        case 'C':
            return blanks(spare / 2).append(field) + blanks(spare - spare / 2);
        default:
            return std::string(field);
    }
}

}  // namespace

std::string formatOutput::formatLine(std::string_view line, std::string_view delimiter) const {
    const auto entries = text::split(format, ",");
    std::string result;
    std::size_t index = 0;
    text::forEachPiece(line, delimiter, [&](std::string_view field) {
        result += fitted(field, index < entries.size() ? entries[index] : std::string_view{});
        ++index;
    });
    return result;
}
