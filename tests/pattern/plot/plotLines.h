// Lines for tests of the plot object.
#pragma once

#include "pattern/plot/SegmentArray.h"

#include <vector>

/// A path through all the points, without the sections being known.
inline std::vector<PlotLine> linesThrough(const std::vector<MyPoint>& points) {
    std::vector<PlotLine> lines;
    for (std::size_t i = 1; i < points.size(); ++i)
        lines.push_back({points[i - 1].x, points[i - 1].y, points[i].x, points[i].y});
    return lines;
}
