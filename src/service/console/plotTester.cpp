/*
 * Turns point lists into the form the tester keeps, with single colons between the elements and
 * breaks as elements of their own, and cuts or numbers such lists. partOf() and numbered() split
 * at the colons and so rely on normalised() having run first.
 */
#include "service/console/plotTester.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"

#include <algorithm>

namespace plotTester {

std::string normalised(std::string_view list) {
    std::string result;
    result.reserve(list.size() + list.size() / 8);
    const auto separate = [&result] {
        if (!result.empty() && result.back() != ':') result += ':';
    };
    // Each break ends up between single colons, however it was written: 0,0#5,6 and 0,0:#:5,6 both
    // give 0,0:#:5,6, as separate() adds nothing after a colon.
    for (const char c : list) {
        if (c == ':' || c == '\r' || c == '\n') {
            separate();
        } else if (c == '#' || c == '%' || c == '$') {
            separate();
            result += c == '$' ? '#' : c;
            result += ':';
        } else if (c != ' ' && c != '\t') {
            result += c;
        }
    }
    if (result.ends_with(':')) result.pop_back();
    return result;
}

std::string partOf(std::string_view list, std::string_view range) {
    const auto comma = std::min(range.find(','), range.size());
    const auto elements = text::split(list, ":");
    const auto size = static_cast<int>(elements.size());
    const int start = std::clamp(numbers::toInt(range.substr(0, comma)), 0, size);
    const int count = numbers::toInt(range.substr(std::min(comma + 1, range.size())));
    std::string part;
    // Capping the count at the size bounds the loop for huge counts. Part "2,2" of a:b:c is "c:",
    // its second element empty.
    for (int i = 0; i < std::min(count, size); ++i) {
        if (i > 0) part += ':';
        if (start + i < size) part += elements[start + i];
    }
    return part;
}

std::string numbered(std::string_view list) {
    constexpr int width = 10;
    std::string lines;
    int number = 0;
    text::forEachPiece(list, ":", [&](std::string_view element) {
        const std::string_view gap = element == "#" ? "GAP" : element == "%" ? "CLIPGAP" : "";
        const bool isPoint = gap.empty() && !element.empty();
        // Breaks get blanks instead of a number, so the count runs on from 0 across them.
        lines += Utils::padString(isPoint ? numbers::toText(number++) : "", width, 0, " ");
        lines.append(isPoint ? element : gap).append(text::lineEnd);
    });
    return lines;
}

}  // namespace plotTester
