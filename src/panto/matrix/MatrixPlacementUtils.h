// How the copies of a matrix design meet the edges of the quilt, and how the pieces that are left are joined.
#pragma once

#include "zones/model/DesignBox.h"

#include <optional>
#include <span>
#include <vector>

namespace MatrixPlacementUtils {

using Path = std::vector<MyPoint>;

/// The region, unless the cell lies within it; its edges belong to it.
std::optional<DesignBox> getClipRegion(const DesignBox& cell, const DesignBox& region);

/// What lies between the pieces of a path.
enum class Gaps {
    jump,
    sewAlongEdges  // where both ends lie on an edge; and straight across when they are less than a stitch
                   // apart
};

/// A copy that was placed at the origin, moved into its cell and cut to the region. Its own breaks stay, and
/// a cut that is not sewn along the edges leaves a cut mark.
Path clipPts(std::span<const MyPoint> copy, const DesignBox& cell, const DesignBox& region, Gaps gaps);

/// Lets a path go on with another one. Ends that meet are always joined.
void append(Path& path, std::span<const MyPoint> next, const DesignBox& region, Gaps gaps);

/// The runs of a path between its breaks.
std::vector<std::span<const MyPoint>> sectionsOf(std::span<const MyPoint> path);

}  // namespace MatrixPlacementUtils
