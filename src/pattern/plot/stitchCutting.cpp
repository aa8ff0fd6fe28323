/*
 * Turns lines into a path of points and a path back into lines, with a break point wherever the
 * path is interrupted. A check beside them gathers the sides on which a path leaves the safe area.
 */
#include "pattern/plot/stitchCutting.h"

#include "geometry/points/sewingValues.h"
#include "pattern/plot/boxSides.h"
#include "pattern/plot/SegmentArray.h"

#include <algorithm>
#include <cmath>

namespace {

bool areOne(MyPoint a, MyPoint b, float apart) {
    return std::fabs(a.x - b.x) <= apart && std::fabs(a.y - b.y) <= apart;
}

}  // namespace

std::vector<MyPoint> linesToPath(std::span<const PlotLine> lines, float widestJoint) {
    std::vector<MyPoint> path;
    if (lines.empty()) return path;
    path.reserve(lines.size() + 1);
    path.push_back(lines.front().start());
    for (std::size_t i = 1; i < lines.size(); ++i) {
        // At a joint only the start of the next line is kept, which closes a tiny gap. At a real
        // gap the end of the line before is needed as well, ahead of the break.
        if (!areOne(lines[i - 1].end(), lines[i].start(), widestJoint)) {
            path.push_back(lines[i - 1].end());
            path.push_back(breakPoint);
        }
        path.push_back(lines[i].start());
    }
    path.push_back(lines.back().end());
    return path;
}

std::vector<PlotLine> pathToLines(std::span<const MyPoint> path) {
    std::vector<PlotLine> lines;
    lines.reserve(std::min<std::size_t>(path.size(), SegmentArray::mostLines));
    // Points into the path itself; null means that the next place begins a new run.
    const MyPoint* previous = nullptr;
    for (const MyPoint& point : path) {
        if (isPenUp(point)) previous = nullptr;
        if (!isPlace(point)) continue;
        // A repeated point adds no line: A, A, B gives just A-B.
        if (previous != nullptr && *previous != point) {
            if (lines.size() == SegmentArray::mostLines) break;
            lines.push_back({previous->x, previous->y, point.x, point.y});
        }
        previous = &point;
    }
    return lines;
}

// Joins the side bits of every place on the path; breaks are skipped, and an empty path gives 0.
int sidesLeft(std::span<const MyPoint> path) {
    const auto& sewing = sewingValues::state;
    const PointListUtils::BoxSides safeArea{0, 0, sewing.safeAreaWidth, sewing.safeAreaHeight};
    int sides = 0;
    for (const MyPoint& point : path) {
        if (isPlace(point)) sides |= sidesBeyond(safeArea, point);
    }
    return sides;
}
