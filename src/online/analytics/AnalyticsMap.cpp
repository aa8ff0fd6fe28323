#include "online/analytics/AnalyticsMap.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "platform/files.h"

#include <algorithm>

namespace {

// With the star the element has no end, and so counts as missing.
constexpr std::string_view endWhenOn = "</MAXFIELDS>";
constexpr std::string_view endWhenOff = "</MAXFIELDS*>";

std::string mapFile() {
    return Defines::installed(R"(supt\auxfiles\analytics\Map\AnalyticsMap.txt)");
}

}  // namespace

std::string eventField(std::string_view name) {
    std::string field(name);
    std::ranges::replace_if(
        field, [](char c) { return c == ',' || c == '^'; }, ' ');
    return field;
}

AnalyticsMap AnalyticsMap::fromFile() {
    AnalyticsMap map;
    map.text = fileManager::readTextFile(mapFile());
    return map;
}

bool AnalyticsMap::isSwitchedOn() const {
    return !xmiUtils::viewTag(text, "MAXFIELDS").empty();
}

bool AnalyticsMap::switchOn(bool isOn) const {
    if (text.empty()) return !isOn;
    return platform::writeFile(mapFile(), isOn ? text::replaceAll(text, endWhenOff, endWhenOn)
                                               : text::replaceAll(text, endWhenOn, endWhenOff));
}

std::string AnalyticsMap::eventCode(std::string_view eventName) const {
    const auto pieces = text::split(eventName, ":");
    if (pieces.size() < 2) return {};
    const std::string_view screen = pieces[0], button = pieces[1];
    const std::string_view number = xmiUtils::viewTag(xmiUtils::viewTag(text, "IDXMAP"), screen);
    if (number.empty()) return {};
    const std::string_view fields = xmiUtils::viewTag(text, number);
    // The buttons of some screens have names that nobody knows beforehand.
    if (number == "1") return text::replaceAll(xmiUtils::viewTag(fields, screen), "#", eventField(button));
    return xmiUtils::getTag(fields, button);
}

std::size_t AnalyticsMap::chunkSize() const {
    constexpr int usual = 20'000;
    const int size = numbers::toInt(xmiUtils::viewTag(text, "CHUNKSIZE"));
    return static_cast<std::size_t>(size > 0 ? size : usual);
}
