#include "core/xmiUtils.h"

#include "core/numbers.h"
#include "core/text.h"

#include <algorithm>
#include <charconv>
#include <cstdint>

namespace {

constexpr auto missing = std::string_view::npos;

// Where the first element of a name lies: both markers are looked for from the start of the text.
struct Element {
    std::size_t opening = missing;  // the "<" of the opening marker
    std::size_t value = missing;    // behind the opening marker
    std::size_t closing = missing;  // the "<" of the closing marker
    std::size_t end = missing;      // behind the closing marker

    bool isWhole() const { return opening != missing && closing != missing && closing >= value; }
};

Element findElement(std::string_view text, std::string_view name) {
    Element element;
    const auto opening = xmiUtils::openTag(name);
    const auto closing = xmiUtils::closeTag(name);
    element.opening = text.find(opening);
    element.closing = text.find(closing);
    if (element.opening != missing) element.value = element.opening + opening.size();
    if (element.closing != missing) element.end = element.closing + closing.size();
    return element;
}

std::string_view valueOf(const Element& element, std::string_view text) {
    if (!element.isWhole()) return {};
    return text::trim(text.substr(element.value, element.closing - element.value));
}

// The index that a marker like "<17>" or "</17>" names, seen from behind its "<" or "</"; -1 for any other.
int markerIndex(std::string_view text, int count) {
    int index = -1;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), index);
    if (error != std::errc{} || end == text.data() + text.size() || *end != '>') return -1;
    const bool isPlain = text.front() != '-' && (text.front() != '0' || end == text.data() + 1);
    return isPlain && index < count ? index : -1;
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
    return valueOf(findElement(text, name), text);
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
    std::vector<Element> elements(std::min<std::size_t>(std::max(count, 0), most));
    const auto known = static_cast<int>(elements.size());
    for (auto at = text.find('<'); at != missing; at = text.find('<', at + 1)) {
        const bool closes = text.substr(at + 1, 1) == "/";
        const auto name = text.substr(at + (closes ? 2 : 1));
        const int index = name.empty() ? -1 : markerIndex(name, known);
        if (index < 0) continue;
        auto& element = elements[index];
        if (closes && element.closing == missing) element.closing = at;
        if (!closes && element.opening == missing) {
            element.opening = at;
            element.value = text.find('>', at) + 1;
        }
    }
    std::vector<std::string_view> items;
    items.reserve(elements.size());
    for (const auto& element : elements)
        items.push_back(valueOf(element, text));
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

std::string removeTag(std::string_view text, std::string_view name) {
    const auto element = findElement(text, name);
    if (!element.isWhole()) return std::string(text);
    return std::string(text.substr(0, element.opening)).append(text::trim(text.substr(element.end)));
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
