/*
 * Joins the fragments by a greedy search, with a pen that moves from end to end. The constructor
 * settles for both ends of each fragment whether they are free or lie on a region's outline, and
 * files the latter as stops of that region; listStarts files the ends at which a run may begin.
 * arrangePaths picks a start, then goes from stop to stop along the outlines until none can be
 * reached. Fragments are consumed in takePath alone, which must clear both stops and starts, or a
 * fragment would be sewn twice.
 */
#include "sewing/clipping/PathArranger.h"

#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>
#include <iterator>
#include <tuple>
#include <utility>

namespace clipping {

using Location = PathInfo::Location;

PathArranger::PathArranger(const Paths& sources, Paths fragments, const Paths& borders,
                           const Path& clipBoundary, const ZoneSides& zone)
    : clippedPathPoints(std::move(fragments)) {
    // The pen's first place decides which fragment opens the first run.
    if (zone.startPoint) {
        pen.point = *zone.startPoint;
    } else if (!sources.empty()) {
        pen.point = sources.front().front();
    }
    std::vector<Bounds> boxes;
    for (const Path& border : borders) {
        // Regions, boxes and borders share one index, which is also the region number kept in each
        // end.
        regions.push_back({PathTo(border)});
        boxes.emplace_back().widen(border);
    }
    for (const Path& source : sources)
        sourcePaths.emplace_back(source, clipBoundary, zone);
    for (const Path& fragment : clippedPathPoints)
        clippedPaths.emplace_back(fragment, clipBoundary, zone).forceAsClipped();
    // The order matters. Fragment ends were first taken for cuts; this takes that back where a
    // source path itself ends, and assignToRegion then looks up a region for those still clipped.
    // Stops are filed by region, so they come last.
    setToInternal(clippedPaths, sourcePaths);
    for (int index = 0; index < std::ssize(clippedPaths); ++index) {
        clippedPaths[index].assignToRegion(borders, boxes);
        for (const int end : {0, 1})
            if (Stops* stops = stopsOf(clippedPaths[index], end)) stops->insert(stopAt({index, end}));
    }
    listStarts();
}

void PathArranger::listStarts() {
    Path freePoints, clippedPoints;
    for (int index = 0; index < std::ssize(clippedPaths); ++index) {
        const bool isClipped = clippedPaths[index].isClippedTwice();
        Path& points = isClipped ? clippedPoints : freePoints;
        for (const int end : {0, 1}) {
            const PathInfo::End& place = clippedPaths[index].ends[end];
            // A fragment with one end on an outline may begin only at its free end, so that the
            // pen comes out on the outline and the run can go on. One that is clipped twice may
            // begin at either end.
            const bool mayStart = isClipped || !place.isClipped();
            // Two entries for each fragment, found at 2 * fragment + end. If fragment 0 is clipped
            // twice and fragment 1 only at its end 1, the list is 0, 1, 0, -1.
            startIndex.push_back(mayStart ? static_cast<int>(points.size()) : -1);
            if (!mayStart) continue;
            points.push_back(place.point);
            (isClipped ? clippedStarts : freeStarts).entries.push_back({index, end});
        }
    }
    freeStarts.left.emplace(freePoints);
    clippedStarts.left.emplace(clippedPoints);
}

/// Null for a free end, and for a fragment that comes from an earlier zone: that one begins a run.
Stops* PathArranger::stopsOf(const PathInfo& fragment, int end) {
    // Depends only on locations and regions, which stay fixed after the constructor, so takePath
    // finds the same set again when it erases a stop.
    const PathInfo::End &own = fragment.ends[end], &other = fragment.ends[1 - end];
    if (!own.isClipped() || other.location == Location::adjoining) return nullptr;
    PathToHighways& ways = regions[own.region].ways;
    if (!other.isClipped()) return &ways.internals;
    // A fragment between regions 2 and 5 stands in lanes[5] of region 2 and in lanes[2] of region
    // 5. A loopback has both its ends in one set.
    return other.region == own.region ? &ways.loopbacks : &ways.lanes[other.region];
}

Stop PathArranger::stopAt(Entry entry) const {
    // The end must have a region, so callers first ask stopsOf, which gives null for a free end.
    const PathInfo::End& place = clippedPaths[entry.fragment].ends[entry.end];
    return {regions[place.region].routes.positionOf(place), entry.fragment, entry.end};
}

Paths PathArranger::arrangePaths() {
    if (sewRegions) listOutlines();
    while (true) {
        // Every fragment has at least one end in one of the two lists, so the loop stops when all
        // are taken. Those clipped twice wait, as they may still be picked up in passing along an
        // outline.
        auto first = findNearestEnd(freeStarts);
        if (!first) first = findNearestEnd(clippedStarts);
        if (!first) break;
        beginRun();
        takePath(*first);
        while (pen.isClipped() && continueAlongRegion()) {
        }
    }
    sewUnsewnRegions();
    // A copy goes out, because pathReport still reads the points from runs.
    return runs;
}

/// In the order of the fragments, an end replaces the choice when it is nearer than that one's distance in
/// whole inches. So only those can win that are about as near as the nearest.
std::optional<PathArranger::Entry> PathArranger::findNearestEnd(const Starts& starts) const {
    const int nearest = starts.left->nearest(pen.point);
    if (nearest < 0) return {};
    const auto distanceTo = [&](int index) {
        const Entry entry = starts.entries[index];
        return MyMath::distancePoints(pen.point, clippedPaths[entry.fragment].ends[entry.end].point);
    };
    const auto reach = static_cast<float>(numbers::toInt32(distanceTo(nearest))) + 0.5F;
    std::vector<int> rivals{nearest};
    starts.left->visitNear(pen.point, reach, [&](int index) {
        if (index != nearest) rivals.push_back(index);
        return reach;
    });
    // The loop below depends on the order of the fragments, which the search by distance need not
    // keep.
    std::ranges::sort(rivals);
    int chosen = nearest;
    double best = noMinimum;
    for (const int index : rivals) {
        const double distance = distanceTo(index);
        if (distance >= best) continue;
        chosen = index;
        // If an earlier fragment lies at 3.2 and a later one at 3.0, the first sets this to 3; 3.0
        // is not below 3, so the earlier one wins.
        best = numbers::toInt32(distance);
    }
    return starts.entries[chosen];
}

bool PathArranger::continueAlongRegion() {
    const int here = pen.region;
    Region& region = regions[here];
    // The exchange empties toSew, so neither a later visit nor sewUnsewnRegions sews this outline
    // again. The pen stays where it is.
    if (region.isFree && !std::exchange(region.toSew, {}).empty()) travel(region.routes.loopFrom(pen));

    PathToHighways& ways = region.ways;
    PathToHighways::Groups groups = ways.getMultiLanes();
    // Loopbacks and lanes both end on an outline, so the run can go on after them and pen.region
    // is a valid index.
    groups.insert(groups.begin(), &ways.loopbacks);
    if (takeNearestAlongBorder(groups)) {
        // The pen has already moved, so this tells the new region where it came from. A loopback
        // stays in its region and adds nothing.
        if (pen.region != here) regions[pen.region].ways.laneStack.push_back(here);
        return true;
    }
    groups = ways.getReturnRoutes();
    // The stack is popped even if no return route then proves passable.
    if (!groups.empty()) ways.popFromStack();
    // Internals come last: their other end is free, so taking one ends the run.
    return takeNearestAlongBorder(groups) || takeNearestAlongBorder(ways.getDeadEnds()) ||
           takeNearestAlongBorder({&ways.internals});
}

/// Only the next end in each direction counts: what bars the way to it bars the way to all behind it.
bool PathArranger::takeNearestAlongBorder(const PathToHighways::Groups& groups) {
    const PathTo& routes = regions[pen.region].routes;
    const double position = routes.positionOf(pen);
    std::vector<std::tuple<float, std::size_t, int, int>> candidates;
    for (std::size_t group = 0; group < groups.size(); ++group) {
        if (groups[group]->empty()) continue;
        for (const Stop& stop : neighbours(*groups[group], position))
            candidates.emplace_back(routes.distance(position, stop.position), group, stop.fragment, stop.end);
    }
    // Sorted by length, then by group, so at equal length a loopback goes before a lane.
    std::ranges::sort(candidates);
    for (const auto& [length, group, fragment, end] : candidates) {
        const Path route = routes.findShortestPath(pen, clippedPaths[fragment].ends[end]);
        // A route that leaves the limits is passed over, and the next longer one is tried.
        if (!isWithin(limits, route)) continue;
        travel(route);
        takePath({fragment, end});
        return true;
    }
    return false;
}

void PathArranger::takePath(Entry entry) {
    PathInfo& fragment = clippedPaths[entry.fragment];
    const Path& points = clippedPathPoints[entry.fragment];
    Path& run = runs.back();
    // Noted before the insertion, while run.size() is still the index of the first point to be
    // added. A run must have been opened by beginRun.
    pathList.push_back({entry, runs.size() - 1, run.size(), points.size()});
    if (entry.end == 0) {
        run.insert(run.end(), points.begin(), points.end());
    } else {
        // Entered at end 1, the points A, B, C are added as C, B, A, and the pen comes out at A.
        run.insert(run.end(), points.rbegin(), points.rend());
    }
    fragment.consumed = true;
    for (const int end : {0, 1}) {
        // Both ends go, not just the one entered; otherwise the other could still be chosen from
        // its own region.
        if (Stops* stops = stopsOf(fragment, end)) stops->erase(stopAt({entry.fragment, end}));
        const int start = startIndex[2 * entry.fragment + end];
        if (start >= 0) (fragment.isClippedTwice() ? clippedStarts : freeStarts).left->remove(start);
    }
    // The pen takes over location and region too, by which arrangePaths decides whether the run
    // goes on.
    pen = fragment.ends[1 - entry.end];
}

void PathArranger::travel(const Path& route) {
    Path& run = runs.back();
    // The empty entry has fragment -1, by which the report tells a travel from a fragment.
    pathList.push_back({{}, runs.size() - 1, run.size(), route.size()});
    run.insert(run.end(), route.begin(), route.end());
}

void PathArranger::beginRun() {
    runs.emplace_back();
}

// Must run before the first fragment is taken, since continueAlongRegion reads isFree and toSew.
void PathArranger::listOutlines() {
    const auto isSewn = [&](const Path& outline) {
        return std::ranges::any_of(
            limits, [&](const Limit& limit) { return std::ranges::count(limit.sewn, outline) > 0; });
    };
    for (Region& region : regions) {
        Path outline = region.routes.outline();
        // An outline sewn before, point for point the same, keeps an empty toSew and is left out
        // from here on.
        if (isSewn(outline)) continue;
        // If it is not free, an outline A, B, C, B, A has B at both index 1 and index 3, and is
        // cut to 5 / 2 + 1 = 3 points: A, B, C.
        region.isFree = isWithin(limits, outline);
        // What is left of one that goes there and back is sewn once.
        if (!region.isFree && outline[1] == outline[outline.size() - 2])
            outline.resize(outline.size() / 2 + 1);
        region.toSew = piecesWithin(limits, outline);
        std::erase_if(region.toSew, isSewn);
        // Listed in advance, as what stands in toSew is sewn later, in passing or at the end.
        sewn.insert(sewn.end(), region.toSew.begin(), region.toSew.end());
    }
}

void PathArranger::sewUnsewnRegions() {
    Paths outlines;
    for (Region& region : regions)
        std::ranges::move(std::exchange(region.toSew, {}), std::back_inserter(outlines));
    // All distances are measured from the pen's place after the last fragment, as travel does not
    // move it.
    std::ranges::stable_sort(outlines, {}, [&](const Path& outline) {
        return MyMath::distancePoints(pen.point, outline.front());
    });
    for (const Path& outline : outlines) {
        beginRun();
        travel(outline);
    }
}

// The report

namespace {

using numbers::toText;

std::string listText(const std::vector<int>& numbers) {
    std::string list;
    for (const int number : numbers)
        list += (list.empty() ? "" : ",") + toText(number);
    return list;
}

std::string listText(const PathToHighways::Groups& groups) {
    std::vector<int> all;
    for (const Stops* stops : groups) {
        // A loopback has two stops in its group, and the set names it once.
        std::set<int> fragments;
        for (const Stop& stop : *stops)
            fragments.insert(stop.fragment);
        all.insert(all.end(), fragments.begin(), fragments.end());
    }
    return listText(all);
}

std::string locationsOf(const PathInfo& path) {
    // The braces make a text of two characters, one for each end; the location values are
    // themselves characters.
    return {static_cast<char>(path.ends[0].location), static_cast<char>(path.ends[1].location)};
}

std::string endPointsOf(const PathInfo& path) {
    return path.ends[0].point.toString() + ':' + path.ends[1].point.toString();
}

}  // namespace

std::string PathArranger::pathReport() const {
    using xmiUtils::makeTag;
    const auto listPaths = [&](auto&& passes) {
        std::vector<int> indexes;
        for (int index = 0; index < std::ssize(clippedPaths); ++index)
            if (passes(clippedPaths[index])) indexes.push_back(index);
        return listText(indexes);
    };
    const int here = pen.region;
    const PathToHighways none;
    // The pen has no region before the first step or at a free end; the empty ways then leave the
    // lists blank.
    const PathToHighways& ways = here < 0 ? none : regions[here].ways;
    const std::string rule(29, '=');
    std::vector<std::string> lines{
        makeTag(toText(here), "REGIONIDX"),
        makeTag(listPaths([&](const PathInfo& path) { return path.touchesRegion(here); }), "ALL"),
        makeTag(listPaths([](const PathInfo& path) { return !path.consumed && path.touchesRegion(-1); }),
                "REMAINING"),
        makeTag(listText(ways.laneStack), "STACK"),
        "",
        makeTag(listPaths([&](const PathInfo& path) {
                    return !path.consumed && path.touchesRegion(here) && path.has(Location::adjoining);
                }),
                "ADJUSTS"),
        makeTag(listText(PathToHighways::Groups{&ways.internals}), "INTERNALS"),
        makeTag(listText(PathToHighways::Groups{&ways.loopbacks}), "LOOPBACKS"),
        "",
        makeTag(listText(ways.getMultiLanes()), "MULTILANES"),
        makeTag(listText(ways.getReturnRoutes()), "RETURNROUTES"),
        makeTag(listText(ways.getDeadEnds()), "DEADENDS"),
        "",
        "Path List",
        rule};
    for (const auto& [entry, run, first, count] : pathList) {
        if (run > 0 && first == 0) lines.emplace_back("BREAK#:");
        // Steps keep offsets instead of pointers, because the points move in memory as runs grow.
        const MyPoint* const points = runs[run].data() + first;
        lines.push_back(entry.fragment < 0
                            ? "REGION:" + pathText(Path(points, points + count))
                            : (entry.end == 0 ? "PATH2S:" : "PATH2E:") + toText(entry.fragment));
    }
    lines.insert(lines.end(), {"", "Clipped Fragments Properties", rule, ""});
    for (int index = 0; const PathInfo& path : clippedPaths)
        lines.insert(lines.end(),
                     {"Index:      " + toText(index++), "Consumed:   " + Utils::formatOnOff(path.consumed),
                      "Locations:  " + locationsOf(path),
                      "Regions:    " + toText(path.ends[0].region) + ':' + toText(path.ends[1].region),
                      "End Points: " + endPointsOf(path), ""});
    lines.insert(lines.end(), {"Source Path Properties", rule, ""});
    for (int index = 0; const PathInfo& path : sourcePaths)
        lines.insert(lines.end(), {"Index:      " + toText(index++), "Locations:  " + locationsOf(path),
                                   "End Points: " + endPointsOf(path), ""});
    return text::join(lines, text::lineEnd);
}

}  // namespace clipping
