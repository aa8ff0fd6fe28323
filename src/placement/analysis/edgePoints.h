// Where a closed pattern touches the four sides of its box, as near their middles as it can. Copies that
// stand side by side meet there, so that a row of them can be sewn as upper halves out and lower halves back.
#pragma once

#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/MyPoint.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A stretch of a path by its first and last index. It runs backwards when the first is the greater.
struct IndexRange {
    std::size_t start = 0, stop = 0;
};

struct EdgePoints {
    enum Edge { left, top, right, bottom };

    std::array<MyPoint, 4> edgePointList;
    std::array<std::size_t, 4> edgeIndices{};  // in the loop as it has been rewritten
    std::size_t lastIndex = 0;
    std::string winding;  // "LTRB" in the order in which the loop passes them

    /// "TOP" is the half that the loop runs through first, wherever it lies, and "BTM" the other; "TOPREV"
    /// and "BTMREV" run backwards.
    std::optional<IndexRange> getIndices(std::string_view half) const;
};

/// How two places lie across a pattern's middle line, from their distances to it: "Z" both on it, "S" the
/// same distance, "Y" mirrored, "D" different.
std::string alignmentOf(float first, float second);

/// Of a normalised loop whose last point is its first. It gets the edge points that it lacks, and begins and
/// ends at the left one. Nothing, and the loop as it was, when it does not reach one of the sides.
std::optional<EdgePoints> getEdgeIntersects(std::vector<MyPoint>& loop, const ExtentsTracker& box);
