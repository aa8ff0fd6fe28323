/*
 * Finds the ends of a list by searching for separators from either side, and turns lists round by
 * cutting entries off their end. firstEntry and lastEntry return views into the text, which the
 * public functions copy into strings or parse into points. Whether a list is turned depends on the
 * x of its two ends.
 */
#include "geometry/paths/pointListEnds.h"

#include "core/text/text.h"

namespace PointListUtils {

namespace {

constexpr std::string_view separators = ":#%";

std::string_view firstEntry(std::string_view text) {
    const auto end = text.find_first_of(separators);
    // An opening "#" is an entry of its own, so "#1,2:3,4" gives "#", while an opening ":" gives
    // an empty entry. For empty text the search gives npos, so front() is not reached.
    const bool opensWithMark = end == 0 && text.front() != ':';
    return text.substr(0, opensWithMark ? 1 : end);
}

std::string_view lastEntry(std::string_view text) {
    if (text.find(',') == std::string_view::npos) return {};
    if (text.back() == ':') text.remove_suffix(1);
    const auto separator = text.find_last_of(separators);
    if (separator == std::string_view::npos) return text;
    // "1,2:3,4#" gives "#", but a colon still left at the end gives an empty entry.
    const bool closesWithMark = separator + 1 == text.size() && text.back() != ':';
    return text.substr(closesWithMark ? separator : separator + 1);
}

std::string withBreaksBetweenColons(std::string_view text) {
    // Closing up first keeps a break that already has colons from getting a second pair.
    return text::replaceAll(text::replaceAll(text, ":#:", "#"), "#", ":#:");
}

}  // namespace

std::vector<std::string_view> splitSections(std::string_view text, std::string_view delimiter) {
    std::vector<std::string_view> sections;
    text::forEachPiece(text, delimiter, [&](std::string_view section) {
        const auto begin = section.find_first_not_of(':');
        if (begin == std::string_view::npos) return;
        sections.push_back(section.substr(begin, section.find_last_not_of(':') + 1 - begin));
    });
    return sections;
}

std::string getFirstPoint(std::string_view text) {
    return std::string(firstEntry(text));
}

std::string getLastPoint(std::string_view text) {
    return std::string(lastEntry(text));
}

std::string getEndPoints(std::string_view text) {
    return getFirstPoint(text) + ':' + getLastPoint(text);
}

void reduceListsToEnds(std::vector<std::string>& lists) {
    for (auto& list : lists)
        list = getEndPoints(list);
}

EndPoints splitEndPoints(std::string_view text) {
    EndPoints ends;
    ends.first.toObject(firstEntry(text));
    ends.last.toObject(lastEntry(text));
    return ends;
}

std::string reversePointList(std::string_view text, bool leftToRight) {
    if (leftToRight) {
        const auto [first, last] = splitEndPoints(text);
        if (first.x <= last.x) return withBreaksBetweenColons(text);
    }
    std::string reversed;
    reversed.reserve(text.size());
    for (;;) {
        const auto separator = text.find_last_of(separators);
        if (separator == std::string_view::npos) break;
        // "1,1#2,2:3,3" comes out as "3,3:2,2#1,1": each separator follows the entry it used to
        // precede.
        reversed += text.substr(separator + 1);
        reversed += text[separator];
        text.remove_suffix(text.size() - separator);
    }
    return reversed += text;
}

std::string makeRightToLeft(std::string_view text) {
    const auto [first, last] = splitEndPoints(text);
    // Ends with equal x are turned here, whereas reversePointList with leftToRight leaves them.
    return first.x > last.x ? withBreaksBetweenColons(text) : reversePointList(text);
}

}  // namespace PointListUtils
