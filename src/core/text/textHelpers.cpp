#include "core/text/textHelpers.h"

#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>
#include <array>
#include <charconv>

namespace {

std::string formatted(std::string text, int width, int decimals) {
    if (width < 0) return text;
    // A number in exponent form has no decimals to fill up.
    if (text.find('E') == std::string::npos) {
        const auto point = std::min(text.find('.'), text.size());
        if (point == text.size()) text += '.';
        text.resize(point + 1 + std::clamp(decimals, 0, 40), '0');
    }
    return Utils::padString(text, width, 2, " ");
}

}  // namespace

namespace Utils {

std::string padString(std::string_view text, int width, int mode, std::string_view pad) {
    const auto wanted = static_cast<std::size_t>(std::max(width, 0));
    const char filler = pad.empty() ? ' ' : pad.front();
    if (text.empty()) return std::string(wanted, filler);
    if (text.size() >= wanted) return std::string(text.substr(0, wanted));
    if (mode < 0 || mode > 2) return {};
    const auto spare = wanted - text.size();
    std::string padded(spare * mode / 2, filler);
    padded += text;
    padded.resize(wanted, filler);
    return padded;
}

std::string formatNumber(double value, int width, int decimals) {
    return formatted(numbers::toText(numbers::roundTo(value, decimals)), width, decimals);
}
std::string formatNumber(float value, int width, int decimals) {
    return formatted(numbers::toText(numbers::roundTo(value, decimals)), width, decimals);
}
std::string formatNumber(int value, int width, int decimals) {
    return formatted(numbers::toText(value), width, decimals);
}

std::string joinWith(std::string_view a, std::string_view b, std::string_view separator) {
    if (a.empty() || b.empty()) separator = {};
    return std::string(a).append(separator).append(b);
}

std::string wrapText(std::string_view text, std::string_view wrap) {
    return std::string(wrap).append(text).append(wrap);
}

std::string toHexPadded(unsigned number, int width) {
    std::array<char, 8> digits;
    const auto end = std::to_chars(digits.data(), digits.data() + digits.size(), number, 16).ptr;
    const int zeros = std::clamp(width - static_cast<int>(end - digits.data()), 0, 20);
    return std::string(zeros, '0') + text::upperCase({digits.data(), end});
}

int parseHex(std::string_view text) {
    unsigned number = 0;
    for (const char c : text::upperCase(text)) {
        const auto digit = std::string_view("0123456789ABCDEF").find(c);
        if (digit != std::string_view::npos) number = number * 16 + static_cast<unsigned>(digit);
    }
    return static_cast<int>(number);
}

}  // namespace Utils

namespace QuiltCtl {

std::string blankOutChar(std::string_view text, std::string_view character) {
    std::string blanked(text);
    if (character.size() == 1) std::replace(blanked.begin(), blanked.end(), character.front(), ' ');
    return std::string(text::trim(blanked));
}

std::string stripEnds(std::string_view text) {
    return std::string(text.size() < 3 ? std::string_view{} : text.substr(1, text.size() - 2));
}

std::string stripDelimiters(std::string_view text, std::string_view delimiter) {
    if (text.starts_with(delimiter)) text.remove_prefix(delimiter.size());
    if (text.ends_with(delimiter)) text.remove_suffix(delimiter.size());
    return std::string(text);
}

}  // namespace QuiltCtl
