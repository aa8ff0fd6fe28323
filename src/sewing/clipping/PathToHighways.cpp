/*
 * Finds the nearest stops round an outline and groups one region's lanes by their number and by
 * whether they lead back. The groups are pointers into `lanes`, so each is good only as long as
 * its entry there.
 */
#include "sewing/clipping/PathToHighways.h"

#include <iterator>

namespace clipping {

std::array<Stop, 2> neighbours(const Stops& stops, double position) {
    const auto ahead = stops.lower_bound({position});
    // The step back lands on the last stop of a place, so its position is looked up again for the
    // first. With stops at 2 and 8, position 1 gives 2 ahead and 8 behind.
    const auto behind = std::prev(ahead == stops.begin() ? stops.end() : ahead);
    return {ahead == stops.end() ? *stops.begin() : *ahead, *stops.lower_bound({behind->position})};
}

void PathToHighways::popFromStack() {
    if (!laneStack.empty()) laneStack.pop_back();
}

PathToHighways::Groups PathToHighways::getMultiLanes() const {
    Groups groups;
    for (const auto& [region, stops] : lanes)
        if (stops.size() > 1 && region != getFromStack()) groups.push_back(&stops);
    return groups;
}

PathToHighways::Groups PathToHighways::getReturnRoutes() const {
    const auto back = lanes.find(getFromStack());
    return back == lanes.end() || back->second.empty() ? Groups() : Groups{&back->second};
}

PathToHighways::Groups PathToHighways::getDeadEnds() const {
    // The region on top of the stack is not left out here, unlike in getMultiLanes().
    Groups groups;
    for (const auto& [region, stops] : lanes)
        if (stops.size() == 1) groups.push_back(&stops);
    return groups;
}

}  // namespace clipping
