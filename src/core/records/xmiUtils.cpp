#include "core/records/xmiUtils.h"

#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>
#include <charconv>

namespace {

constexpr auto missing = std::string_view::npos;

// Where the value of a name's first element lies: both markers are looked for from the start of the text.
struct Element {
    std::size_t value = missing;    // behind the opening marker
    std::size_t closing = missing;  // the "<" of the closing marker

    bool isWhole() const { return closing != missing && value <= closing; }
};

Element findElement(std::string_view text, std::string_view name) {
    const auto openTag = xmiUtils::openTag(name);
    const auto opening = text.find(openTag);
    return {opening == missing ? missing : opening + openTag.size(), text.find(xmiUtils::closeTag(name))};
}

// Which of an element's two markers was met last; behind the first closing one nothing counts any more.
enum class Marker : char { none, opening, closing };

// The index that a marker like "<17>" or "</17>" names, seen from behind its "<" or "</"; -1 for any other.
int markerIndex(std::string_view text, std::size_t count) {
    unsigned index = 0;
    const auto end = text.data() + text.size();
    const auto [behind, error] = std::from_chars(text.data(), end, index);
    if (error != std::errc{} || behind == end || *behind != '>' || index >= count) return -1;
    const bool hasZeroInFront = text.front() == '0' && behind != text.data() + 1;
    return hasZeroInFront ? -1 : static_cast<int>(index);
}

}  // namespace

namespace xmiUtils {

std::string openTag(std::string_view name) {
    std::string marker;
    marker.reserve(name.size() + 2);
    return marker.append("<").append(name).append(">");
}

std::string closeTag(std::string_view name) {
    std::string marker;
    marker.reserve(name.size() + 3);
    return marker.append("</").append(name).append(">");
}

std::string makeTag(std::string_view value, std::string_view name) {
    std::string element;
    element.reserve(value.size() + 2 * name.size() + 5);
    return element.append("<").append(name).append(">").append(value).append("</").append(name).append(">");
}

std::string makeTag(std::string_view value, int index) {
    return makeTag(value, numbers::toText(index));
}

std::string_view viewTag(std::string_view text, std::string_view name) {
    if (text.empty() || name.empty()) return {};
    const auto element = findElement(text, name);
    if (!element.isWhole()) return {};
    return text::trim(text.substr(element.value, element.closing - element.value));
}

std::string getTag(std::string_view text, std::string_view name) {
    return std::string(viewTag(text, name));
}
std::string getTag(std::string_view text, int index) {
    return getTag(text, numbers::toText(index));
}

std::string getTagElement(std::string_view text, std::string_view name) {
    return makeTag(viewTag(text, name), name);
}

int getCount(std::string_view text) {
    return numbers::toInt(viewTag(text, "iCOUNT"));
}

std::vector<std::string_view> getItems(std::string_view text, int count) {
    // A damaged count must not fill the memory: a long list has no more items than its text has room for.
    constexpr std::size_t shortList = 65'536;
    const auto most = std::max(shortList, text.size() / std::string_view("<0></0>").size());
    const auto size = std::min<std::size_t>(std::max(count, 0), most);
    std::vector<std::string_view> items(size);
    std::vector<Marker> seen(size, Marker::none);
    for (auto at = text.find('<'); at != missing; at = text.find('<', at + 1)) {
        const bool closes = text.substr(at + 1, 1) == "/";
        const int index = markerIndex(text.substr(at + (closes ? 2 : 1)), size);
        if (index < 0) continue;
        auto& item = items[index];
        if (closes) {
            if (seen[index] == Marker::opening) item = text::trim({item.data(), text.data() + at});
            seen[index] = Marker::closing;
        } else if (seen[index] == Marker::none) {
            // Empty, but where the value begins.
            item = text.substr(text.find('>', at) + 1, 0);
            seen[index] = Marker::opening;
        }
    }
    return items;
}

std::string replaceTagValue(std::string_view text, std::string_view value, std::string_view name,
                            bool onLines) {
    const auto element = findElement(text, name);
    if (!element.isWhole()) return {};
    const std::string_view separator = onLines ? text::lineEnd : std::string_view{};
    std::string result;
    result.reserve(text.size() + value.size() + 4);
    return result.append(text.substr(0, element.value))
        .append(separator)
        .append(value)
        .append(separator)
        .append(text.substr(element.closing));
}

std::string setTagValue(std::string_view text, std::string_view value, std::string_view name) {
    std::string changed = replaceTagValue(text, value, name);
    return changed.empty() ? std::string(text) + makeTag(value, name) : changed;
}

std::string removeTag(std::string_view text, std::string_view name) {
    const auto element = findElement(text, name);
    if (!element.isWhole()) return std::string(text);
    const auto opening = element.value - openTag(name).size();
    const auto end = element.closing + closeTag(name).size();
    return std::string(text.substr(0, opening)).append(text::trim(text.substr(end)));
}

std::string getTagNames(std::string_view text, std::string_view name) {
    const auto scanned = name.empty() ? text : viewTag(text, name);
    std::string names;
    std::size_t start = 0;
    for (;;) {
        const auto opening = scanned.find('<', start);
        const auto end = opening == missing ? missing : scanned.find('>', opening);
        if (end == missing) return names;
        const auto candidate = scanned.substr(opening + 1, end - opening - 1);
        if (candidate.substr(0, 3) == "!--") {
            start = opening + 1;
            continue;
        }
        if (!names.empty()) names += ',';
        names += candidate;
        // Behind the closing marker's "</", which is also where the text's second character would be if
        // there were none: an element at the very start may stay open.
        const auto closing = scanned.find(closeTag(candidate), start);
        start = closing == missing ? 1 : closing + 2;
        if (start <= opening) return names;
    }
}

}  // namespace xmiUtils

namespace modDraw {

std::string wrapTag(std::string_view value, std::string_view name, std::string_view mode) {
    const std::string_view separator = mode == "inline" ? " " : text::lineEnd;
    return xmiUtils::openTag(name).append(separator).append(value).append(separator).append(
        xmiUtils::closeTag(name));
}

}  // namespace modDraw
