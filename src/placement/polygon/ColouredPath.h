// The lines of a pattern as points, and back: polygons and triangles map each point once, so that lines that
// met before still meet exactly.
#pragma once

#include "pattern/PlotLine.h"

#include <span>
#include <vector>

struct ColouredPath {
    std::vector<MyPoint> points;  // with breaks
    std::vector<int> colours;     // for each point that of the line which ends there

    /// Lines less than 0.01 apart are joined.
    static ColouredPath of(std::span<const PlotLine> lines);

    /// Replaces the lines by those between the points that `placeOf` gives for the indexes of the colours.
    template <typename PlaceOf>
    static void toLines(std::span<const int> colours, PlaceOf placeOf, std::vector<PlotLine>& lines) {
        lines.resize(colours.size());
        auto line = lines.begin();
        MyPoint from = breakPoint;
        for (std::size_t i = 0; i < colours.size(); ++i) {
            const MyPoint to = placeOf(i);
            if (!isPenUp(from) && !isPenUp(to)) *line++ = {from.x, from.y, to.x, to.y, colours[i]};
            from = to;
        }
        lines.erase(line, lines.end());
    }
};
