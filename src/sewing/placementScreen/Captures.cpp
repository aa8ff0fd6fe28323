/*
 * Collects paths to be sewn together and hands them out as one. Each path is stored with a verdict
 * on whether it lies in the safe area, taken when it is added and renewed by checkSafeArea. For
 * sewing, the paths are either cut at their breaks into sections that are reordered and reversed
 * for short ways, or, with chainPlacements, joined whole in the order of capture.
 */
#include "sewing/placementScreen/Captures.h"

#include "geometry/paths/pointListChains.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/mathBasics.h"
#include "placement/box/placementBox.h"

#include <algorithm>
#include <span>

namespace brevant {

namespace {

using Section = std::span<const MyPoint>;

// Breaks at the start, at the end or in a row give no empty sections: A B, break, break, C yields
// A B and C. The sections only refer to the points, so the path must stay alive and unchanged
// while they are in use.
void addSections(const Path& path, std::vector<Section>& sections) {
    for (auto start = std::ranges::find_if(path, isPlace); start != path.end();) {
        const auto end = std::find_if_not(start, path.end(), isPlace);
        sections.emplace_back(start, end);
        start = std::find_if(end, path.end(), isPlace);
    }
}

bool liesInSafeArea(const Path& path) {
    placementBox ruler;
    ruler.measurePlaced(path);
    return ruler.inBounds();
}

}  // namespace

void Captures::add(Path path) {
    const auto isLine = [](MyPoint from, MyPoint to) { return isPlace(from) && isPlace(to) && from != to; };
    // This test comes before the sewn set is dropped, so a path of lone or repeated points leaves
    // everything as it was.
    if (std::ranges::adjacent_find(path, isLine) == path.end()) return;
    // Starting over also clears the flags, chainPlacements among them. Whoever wants copies
    // chained must set it after this.
    if (areSewn) *this = {};
    // Measured before the path is moved into the list, as it would be empty afterwards.
    const bool isInside = liesInSafeArea(path);
    list.push_back({std::move(path), isInside});
    areKept = false;
}

void Captures::removeLast() {
    // The list must not be empty. MultiPanel checks that before it gets here.
    list.pop_back();
    areSewn &= !list.empty();
}

bool Captures::contains(const Path& path) const {
    // Once the set is sewn nothing counts as contained, so the same outline can open the next set.
    // The comparison is exact, point by point.
    return !areSewn && std::ranges::find(list, path, &Item::path) != list.end();
}

bool Captures::areInSafeArea() const {
    // With no captures this is true.
    return std::ranges::all_of(list, &Item::isInSafeArea);
}

void Captures::checkSafeArea() {
    for (Item& item : list)
        item.isInSafeArea = liesInSafeArea(item.path);
}

Path Captures::getMultiPlacedData() const {
    if (chainPlacements) return joinPlacementsEndToEnd();
    std::vector<Section> sections;
    for (const Item& item : list)
        addSections(item.path, sections);
    // One unbroken line keeps the direction that the quilter has given it.
    if (sections.size() == 1) return {sections[0].begin(), sections[0].end()};

    std::vector<PointListUtils::EndPoints> ends;
    // The chaining sees only the two ends of each section; the points between follow from the
    // index.
    ends.reserve(sections.size());
    for (const Section section : sections)
        ends.push_back({section.front(), section.back()});
    Path all;
    for (const auto [index, isReversed] : PointListUtils::chainSections(ends, PointListUtils::ChainStart{})) {
        if (!all.empty()) all.push_back(breakPoint);
        const Section section = sections[static_cast<std::size_t>(index)];
        all.insert(all.end(), section.begin(), section.end());
        // Turns round only the section just appended. After one of three points, that is the last
        // three of the whole path.
        if (isReversed) std::reverse(all.end() - std::ssize(section), all.end());
    }
    return all;
}

Path Captures::joinPlacementsEndToEnd() const {
    constexpr double widestJoin = 0.05;
    Path all;
    for (const Item& item : list) {
        // Ends 0.03 apart are sewn on without a break, ends 0.05 or more apart get one. Taking the
        // front is possible because add lets no empty path in.
        if (!all.empty() && MyMath::distancePoints(all.back(), item.path.front()) >= widestJoin)
            all.push_back(breakPoint);
        all.insert(all.end(), item.path.begin(), item.path.end());
    }
    return all;
}

Path Captures::corners() const {
    if (list.empty()) return {};
    Path extremes;
    for (const Item& item : list) {
        const auto [left, top, right, bottom] = ExtentsTracker::of(item.path).GetExtents();
        extremes.insert(extremes.end(), {{left, top}, {right, bottom}});
    }
    // The box around the opposite corners of each box is the box around all: (0, 0) to (4, 2) and
    // (3, 1) to (6, 5) give (0, 0) to (6, 5).
    const auto [left, top, right, bottom] = ExtentsTracker::of(extremes).GetExtents();
    return {{left, top}, {right, top}, {right, bottom}, {left, bottom}};
}

}  // namespace brevant
