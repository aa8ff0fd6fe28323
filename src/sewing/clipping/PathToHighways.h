// What is left to sew at one region's outline, for the path arranger: the fragments that come back to it,
// those that end freely, and the lanes, which lead to other regions.
#pragma once

#include <array>
#include <compare>
#include <map>
#include <set>
#include <vector>

namespace clipping {

/// The end of a fragment, by its position along the outline.
struct Stop {
    double position = 0;
    int fragment = 0;
    int end = 0;

    auto operator<=>(const Stop&) const = default;
};
using Stops = std::set<Stop>;

/// The next one in each direction from a position, round the outline's beginning if need be; of several in
/// one place the first. There has to be one.
std::array<Stop, 2> neighbours(const Stops& stops, double position);

class PathToHighways {
  public:
    Stops loopbacks, internals;
    std::map<int, Stops> lanes;  // by the region at their other end

    /// The regions from which this one was reached over multi-lanes, the latest last.
    std::vector<int> laneStack;
    /// -1 when it is empty.
    int getFromStack() const { return laneStack.empty() ? -1 : laneStack.back(); }
    void popFromStack();

    // Each in the order of the regions; no set is empty.
    using Groups = std::vector<const Stops*>;
    /// To regions with several lanes, but for the one to which the way leads back.
    Groups getMultiLanes() const;
    Groups getReturnRoutes() const;
    /// To regions with a single lane.
    Groups getDeadEnds() const;
};

}  // namespace clipping
