#include "core/text/flagWords.h"

#include "core/text/text.h"

#include <algorithm>

namespace Utils {

bool isOn(std::string_view value) {
    constexpr std::string_view words[] = {"ON", "YES", "TRUE", "1"};
    return std::any_of(std::begin(words), std::end(words),
                       [&](std::string_view word) { return text::equalIgnoringCase(value, word); });
}

std::string toggleOnOff(std::string_view value) {
    return formatOnOff(!isOn(value));
}

std::string formatOnOff(bool flag, std::string_view style) {
    const std::string word = text::upperCase(style);
    if (word == "0" || word == "1") return flag ? "1" : "0";
    if (word == "O") return flag ? "ON" : "OFF";
    if (word == "Y" || word == "N") return flag ? "YES" : "NO";
    return flag ? "TRUE" : "FALSE";
}

}  // namespace Utils
