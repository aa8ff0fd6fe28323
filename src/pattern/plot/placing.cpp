/*
 * Runs each line through the transform and writes the results in the same order.
 */
#include "pattern/plot/placing.h"

namespace {

MyPoint place(MyPoint point, const transform& steps) {
    return isPlace(point) ? steps.transformToNewPoint(point.x, point.y) : point;
}

}  // namespace

void transformLines(const std::vector<PlotLine>& source, const transform& steps,
                    std::vector<PlotLine>& target) {
    target.resize(source.size());
    MyPoint lastEnd, placedEnd;
    for (std::size_t i = 0; i < source.size(); ++i) {
        const PlotLine line = source[i];
        // A shared point is placed once, so joined lines stay joined exactly. The unplaced end is
        // kept apart, as the source may already be overwritten.
        const bool isJoined = i > 0 && line.start() == lastEnd;
        const MyPoint start = isJoined ? placedEnd : place(line.start(), steps);
        lastEnd = line.end();
        placedEnd = place(lastEnd, steps);
        target[i] = {start.x, start.y, placedEnd.x, placedEnd.y, line.colour};
    }
}
