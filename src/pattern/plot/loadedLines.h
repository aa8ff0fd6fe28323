// Mends the lines of a pattern while the plot object loads it.
#pragma once

#include "pattern/Flatten.h"

#include <vector>

/// Drops every run of joined lines that is not longer than a fragment: nine tenths of a stitch, or two
/// stitches if the user wants the leftovers of clipping removed.
void removeFragments(std::vector<Flatten::FlatLine>& lines);

/// Closes the jumps over which `isNear(end, start)`: the line behind starts where the one before ends.
template <typename IsNear>
void closeJumps(std::vector<PlotLine>& lines, IsNear isNear) {
    for (std::size_t i = 1; i < lines.size(); ++i) {
        const MyPoint end = lines[i - 1].end();
        if (lines[i].start() == end || !isNear(end, lines[i].start())) continue;
        lines[i].x1 = end.x;
        lines[i].y1 = end.y;
    }
}
