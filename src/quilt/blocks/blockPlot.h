// The one routine that turns a block into lines on the quilt. Screen, thumbnail, print, export and sewing all
// get theirs here.
#pragma once

#include "geometry/points/MyPoint.h"
#include "platform/drawTypes.h"

#include <functional>
#include <optional>
#include <span>

struct Block;

namespace PatternCtl {

/// Lines in the order of sewing, never none. They have gaps only where the quilt's edge has cut them.
struct Stroke {
    std::span<const platform::Line> lines;
    bool followsPenUp;
};
using Sink = std::function<void(const Stroke& stroke)>;

/// What leaves the quilt is cut off just outside it; at the sides it comes in again with "Row wrap".
void plotCell(const Block& block, const Sink& sink);

struct PlotEnds {
    MyPoint first, last;
};
/// Where the block's pattern starts and ends, with all its repeats. Nothing without a pattern, for triangles
/// and for a pattern that ends where it starts.
std::optional<PlotEnds> openEnds(const Block& block);

}  // namespace PatternCtl
