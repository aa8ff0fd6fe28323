/*
 * Works on point lists as text, where '#' parts sections and ':' parts entries. Merging reduces
 * each section to its two ends, grows paths out of section numbers, and only then writes the text,
 * turning sections round where needed. Putting pieces back leaves the search to PieceFinder and
 * sorts by what it finds. Closing breaks keeps the order and merely chooses the separator between
 * neighbours.
 */
#include "geometry/paths/pathAssembly.h"

#include "core/text/text.h"
#include "geometry/paths/PieceFinder.h"
#include "geometry/paths/pointListChains.h"
#include "geometry/paths/TouchingEnds.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"

#include <algorithm>
#include <cstdint>
#include <deque>
#include <span>
#include <tuple>
#include <utility>
#include <vector>

namespace PointListUtils {

namespace {

std::string directed(std::string_view section, bool reversed) {
    return reversed ? reversePointList(section) : std::string(section);
}

// Joining sections

struct EndRelation {
    bool inFront = false;   // of the path, where its start is met
    bool reversed = false;  // the section, for that
};

// How a section that touches an end of a path is joined to it.
EndRelation getEndRelation(const EndPoints& path, const EndPoints& section) {
    // The path's end is tried before its start, so a section that fits both is put behind. The
    // last case takes for granted that the section touches the path's start, as `growPath` has
    // just found it by one of the two ends. With the path starting at (0,0), a section from (0,0)
    // to (3,0) is turned round, to arrive there from (3,0).
    if (TouchingEnds::touch(path.last, section.first)) return {false, false};
    if (TouchingEnds::touch(path.last, section.last)) return {false, true};
    return {true, !TouchingEnds::touch(path.first, section.last)};
}

// Only the outer ends remain: a path from A to B with a section from B to C behind it becomes A to
// C.
EndPoints mergeEndPairs(EndRelation relation, const EndPoints& path, EndPoints section) {
    if (relation.reversed) std::swap(section.first, section.last);
    return relation.inFront ? EndPoints{section.first, path.last} : EndPoints{path.first, section.last};
}

// The path that begins with a section. What it consists of is no longer left.
std::deque<ChainLink> growPath(int seed, std::span<const EndPoints> sections, TouchingEnds& left) {
    std::deque<ChainLink> path{{seed, false}};
    EndPoints ends = sections[seed];
    left.remove(seed);
    for (int section = seed;;) {
        // The number of the section just added is the lower bound for the next, so the search only
        // moves forward and ends. `none` is the highest int, so the minimum prefers any real
        // section.
        section = std::min(left.next(ends.first, section), left.next(ends.last, section));
        if (section == TouchingEnds::none) return path;
        const auto relation = getEndRelation(ends, sections[section]);
        path.insert(relation.inFront ? path.begin() : path.end(), {section, relation.reversed});
        ends = mergeEndPairs(relation, ends, sections[section]);
        // Keeps paths begun later from taking this section a second time.
        left.remove(section);
    }
}

// Closing breaks

std::string_view trimCharacters(std::string_view text, std::string_view set) {
    const auto first = text.find_first_not_of(set);
    if (first == std::string_view::npos) return text;
    return text.substr(first, text.find_last_not_of(set) + 1 - first);
}

// At 10 stitches per inch the gap is 0.1: ends 0.08 apart are joined with ':', ends 0.15 apart
// keep their '#'. An end that is no place keeps the break too.
char getSectionJoinMark(MyPoint from, MyPoint to, float gap) {
    const bool isClose = isPlace(from) && isPlace(to) && MyMath::distancePoints(from, to) <= gap;
    return isClose ? ':' : '#';
}

}  // namespace

std::string rotateListStart(std::string_view outline, std::string_view entry, int index) {
    const auto entries = text::split(outline, ":");
    if (entries.empty()) return {};
    // Adding in 64 bits keeps the highest index from overflowing. An index of -1 or less begins
    // with the first entry, one at or beyond the last wraps round to it. For "a:b:c:d", entry "e"
    // and index 1 the result is "e:c:d:a:b:e".
    auto next = static_cast<std::size_t>(entry.empty() ? 1 : std::max(index, -1) + std::int64_t{1});
    std::vector<std::string_view> rotated;
    rotated.reserve(entries.size() + 2);
    if (!entry.empty()) rotated.push_back(entry);
    for (std::size_t i = 0; i < entries.size(); ++i, ++next) {
        if (next >= entries.size()) next = 0;
        // Drops an entry equal to the one before it, such as the closing point of "a:b:c:a", which
        // meets its own start once the list is rotated.
        if (rotated.empty() || rotated.back() != entries[next]) rotated.push_back(entries[next]);
    }
    if (!entry.empty() && rotated.back() != entry) rotated.push_back(entry);
    return text::join(rotated, ":");
}

std::string mergeTouchingSections(std::string_view list) {
    if (list.find('#') == std::string_view::npos) return std::string(list);
    const auto sections = splitSections(list, "#");
    std::vector<EndPoints> ends;
    ends.reserve(sections.size());
    for (const auto section : sections)
        ends.push_back(splitEndPoints(section));

    TouchingEnds left(ends);
    std::vector<bool> isJoined(sections.size());
    std::string merged;
    // Each "#=" is one character longer than the '#' it replaces, hence the extra room.
    merged.reserve(list.size() + sections.size());
    for (int seed = 0; seed < static_cast<int>(sections.size()); ++seed) {
        if (isJoined[seed]) continue;
        std::string_view separator = merged.empty() ? "" : "#";
        // '#' begins a new path, while "#=" marks a join inside one for `mergeMarkedJoins` to
        // close at the end. Sections already taken by an earlier path are passed over as seeds.
        for (const auto [section, reversed] : growPath(seed, ends, left)) {
            merged.append(separator).append(directed(sections[section], reversed));
            separator = "#=";
            isJoined[section] = true;
        }
    }
    return mergeMarkedJoins(merged);
}

std::string assemblePathPieces(std::string_view path, std::string_view pieces) {
    const PieceFinder finder(path);
    std::vector<std::tuple<int, bool, std::string_view>> order;
    for (const auto piece : splitSections(pieces, "#")) {
        const auto fit = finder.findBestPieceOffset(pointListToArray(piece));
        order.emplace_back(fit.offset, fit.reversed, piece);
    }
    // By offset, then pieces that run like the path before reversed ones, then by text, so the
    // result does not depend on the order in which the pieces came.
    std::ranges::sort(order);

    std::string assembled;
    assembled.reserve(pieces.size());
    for (const auto& [offset, reversed, piece] : order) {
        if (!assembled.empty()) assembled += '#';
        assembled += directed(piece, reversed);
    }
    return assembled;
}

std::string connectSections(std::string_view list, float stitchesPerInch) {
    const auto path = trimCharacters(list, "#%:, \r\n");
    // Without a positive stitch count the gap is 0, and only ends at the very same place are
    // joined.
    const float gap = stitchesPerInch > 0 ? 1 / stitchesPerInch : 0;
    std::string connected;
    connected.reserve(path.size());
    MyPoint end;
    for (const auto section : splitSections(path, "#")) {
        const auto [first, last] = splitEndPoints(section);
        if (!connected.empty()) connected += getSectionJoinMark(end, first, gap);
        connected += section;
        end = last;
    }
    return connected;
}

}  // namespace PointListUtils
