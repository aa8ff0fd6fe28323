/*
 * Orders sections greedily: the first is picked by its fit to the start, each later one by the
 * free end nearest to where the chain has arrived. The text version splits the list, gets the
 * order from the version for points and writes the sections out again, reversed where needed. The
 * remaining functions keep the order and only remove breaks, by a mark in the text or by the
 * length of the gap.
 */
#include "geometry/paths/pointListChains.h"

#include "core/text/text.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/NearestPoints.h"
#include "geometry/points/pointListText.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

namespace PointListUtils {

namespace {

constexpr double touchingDistance = 0.01;

// An open coordinate adds nothing to the distance: from (penUp, 5) to (100, 7) it is 2.
double difference(float from, float to) {
    const bool isOpen = from == penUp || from == emptyPoint;
    return isOpen ? 0 : double{to} - from;
}

double distanceFrom(MyPoint place, MyPoint point) {
    const double dx = difference(place.x, point.x);
    const double dy = difference(place.y, point.y);
    return std::sqrt(dx * dx + dy * dy);
}

// With a section end given, both ends count, so a section lying the other way round fits badly
// unless it is reversed.
float mismatch(const ChainStart& start, MyPoint first, MyPoint last) {
    const double atEnd = start.sectionEnd ? distanceFrom(*start.sectionEnd, last) : 0;
    return MyMath::toSingle(distanceFrom(start.place, first) + atEnd);
}

ChainStart readStart(std::string_view text) {
    const auto points = pointListToArray(text);
    ChainStart start{points.empty() ? breakPoint : points.front(), {}};
    if (points.size() > 1) start.sectionEnd = points[1];
    return start;
}

// The separator stays in front of the rest, so that it can be appended directly. A section of one
// point leaves nothing.
std::string_view withoutFirstPoint(std::string_view section) {
    const auto end = section.find_first_of(":%");
    return end == std::string_view::npos ? std::string_view() : section.substr(end);
}

}  // namespace

ChainLink findNearestSection(const ChainStart& start, std::span<const EndPoints> sections, bool noReverse) {
    ChainLink best;
    float bestMismatch = std::numeric_limits<float>::infinity();
    const auto consider = [&](int section, bool reversed, float value) {
        // Equal values don't replace the best, so the earlier section wins, and its own direction
        // before the reversed one.
        if (value >= bestMismatch) return;
        bestMismatch = value;
        best = {section, reversed};
    };
    for (std::size_t i = 0; i < sections.size(); ++i) {
        const auto [first, last] = sections[i];
        const int section = static_cast<int>(i);
        consider(section, false, mismatch(start, first, last));
        if (!noReverse) consider(section, true, mismatch(start, last, first));
    }
    return best;
}

std::vector<ChainLink> chainSections(std::span<const EndPoints> sections, const ChainStart& start,
                                     bool noReverse) {
    // Section i has its first point at index 2i and its last at 2i + 1; the index of an end
    // therefore tells both the section and the direction.
    std::vector<MyPoint> ends;
    ends.reserve(2 * sections.size());
    for (const auto& [first, last] : sections)
        ends.insert(ends.end(), {first, last});
    NearestPoints free(ends);
    // With the last points gone, a section can only be entered at its first.
    for (std::size_t i = 1; noReverse && i < ends.size(); i += 2)
        free.remove(static_cast<int>(i));

    std::vector<ChainLink> chain;
    chain.reserve(sections.size());
    for (ChainLink link = findNearestSection(start, sections, noReverse); link.section >= 0;) {
        chain.push_back(link);
        const int first = 2 * link.section;
        // Both ends must go before the search, or the section just added would be found again by
        // its own end.
        free.remove(first);
        free.remove(first + 1);
        // The search starts at the end where the section is left. If it finds index 7, section 3
        // is entered at its last point, so it is reversed and will be left at index 6.
        const int next = free.nearest(ends[link.reversed ? first : first + 1]);
        link = next < 0 ? ChainLink() : ChainLink{next / 2, next % 2 != 0};
    }
    return chain;
}

std::string chainSections(std::string_view text, std::string_view delimiter, std::string_view start,
                          bool noReverse, bool joinTouching, bool) {
    if (text.find(',') == std::string_view::npos) return {};
    const auto delimited = text::replaceAll(mergeMarkedJoins(text), "#", delimiter);
    const auto sections = splitSections(delimited, delimiter);
    // A single section comes back as the original text, with any "#=" still in it.
    if (sections.size() < 2) return std::string(text);

    std::vector<EndPoints> ends;
    ends.reserve(sections.size());
    for (const auto section : sections)
        ends.push_back(splitEndPoints(section));

    std::string result;
    result.reserve(delimited.size());
    MyPoint end;
    for (const auto [section, reversed] : chainSections(ends, readStart(start), noReverse)) {
        // These are copies, so the swap leaves `ends` alone.
        auto [first, last] = ends[section];
        if (reversed) std::swap(first, last);
        const auto points = reversed ? reversePointList(sections[section]) : std::string(sections[section]);
        if (result.empty()) {
            result = points;
        } else if (joinTouching && MyMath::distancePoints(end, first) < touchingDistance) {
            result += withoutFirstPoint(points);
        } else {
            (result += delimiter) += points;
        }
        end = last;
    }
    return result;
}

std::string mergeMarkedJoins(std::string_view text) {
    std::string merged;
    merged.reserve(text.size());
    for (;;) {
        const auto mark = text.find("#=");
        merged += text.substr(0, mark);
        if (mark == std::string_view::npos) return merged;
        // The search starts behind the "#" of the mark, and what it passes is the "=" and the
        // repeated point. "0,0:5,5#=5,5:9,9" becomes "0,0:5,5:9,9".
        const auto end = text.find_first_of(":#%", mark + 1);
        if (end == std::string_view::npos) return merged;
        text.remove_prefix(end);
    }
}

void closeSmallBreaks(std::vector<MyPoint>& points, float closed) {
    // The list is packed in place: `kept` never overtakes the point being read, which is a copy
    // anyway.
    std::size_t kept = 0;
    for (const MyPoint point : points) {
        if (kept > 1 && isPlace(point) && isPenUp(points[kept - 1]) && isPlace(points[kept - 2])) {
            const double gap = MyMath::distancePoints(points[kept - 2], point);
            // Taking one off `kept` drops the break. With `closed` at 0.5, a gap of 0.3 keeps the
            // new point and is sewn as a line; a gap of 0.005 loses the point too.
            if (gap < touchingDistance || gap < closed) --kept;
            if (gap < touchingDistance) continue;
        }
        points[kept++] = point;
    }
    points.resize(kept);
}

std::string closeSmallBreaks(std::string_view text) {
    if (text.find('#') == std::string_view::npos) return std::string(text);
    auto points = pointListToArray(text);
    closeSmallBreaks(points, 0);
    // Beside a break at an end of the list stands an empty point that nobody wrote.
    std::erase_if(points, isEmptyPoint);
    return pointArrayToList(points);
}

void closeTrims(std::vector<MyPoint>& points, double closed) {
    constexpr double hardlySeen = 0.04;
    // A gap as long as the option stays, whatever the rounding has made of it.
    closed -= 0.001;
    std::vector<MyPoint> joined;
    joined.reserve(points.size());
    double before = 0;  // from end to end of the line before, as it was drawn
    for (auto start = std::ranges::find_if(points, isPlace); start != points.end();) {
        const auto end = std::find_if_not(start, points.end(), isPlace);
        const double across = MyMath::distancePoints(*start, *(end - 1));
        // With `closed` at 3, lines of 22 and 33 allow gaps below 22 / 11 = 2, and lines of 5.5
        // gaps below 0.5. A figure that ends where it begins measures 0, which leaves 0.04. An
        // option of 0 makes the limit negative, so that even touching ends stay apart.
        const double shorter = std::min(closed, std::max(hardlySeen, std::min(before, across) / 11));
        if (!joined.empty() && MyMath::distancePoints(joined.back(), *start) >= shorter)
            joined.push_back(breakPoint);
        joined.insert(joined.end(), start, end);
        // Measures this section alone, even if it was joined to the one before; a row of short
        // dashes thus doesn't grow into a long line that would permit wider gaps.
        before = across;
        start = std::find_if(end, points.end(), isPlace);
    }
    points = std::move(joined);
}

}  // namespace PointListUtils
