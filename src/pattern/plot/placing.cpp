#include "pattern/plot/placing.h"

namespace {

MyPoint place(MyPoint point, const transform& steps) {
    return isPlace(point) ? steps.transformToNewPoint(point.x, point.y) : point;
}

}  // namespace

void transformLines(const std::vector<PlotLine>& source, const transform& steps,
                    std::vector<PlotLine>& target) {
    target.resize(source.size());
    for (std::size_t i = 0; i < source.size(); ++i) {
        const MyPoint start = place(source[i].start(), steps);
        const MyPoint end = place(source[i].end(), steps);
        target[i] = {start.x, start.y, end.x, end.y, source[i].colour};
    }
}
