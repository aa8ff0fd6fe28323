#include "pattern/plot/SegmentArray.h"

#include <algorithm>

namespace {

// Breaks that a loader took for points do not count.
void widen(sectionInfo& info, MyPoint point) {
    if (!isPlace(point)) return;
    info.xMin = std::min(info.xMin, point.x);
    info.xMax = std::max(info.xMax, point.x);
    info.yMin = std::min(info.yMin, point.y);
    info.yMax = std::max(info.yMax, point.y);
}

}  // namespace

void SegmentArray::analyzeSections() {
    info.sections.clear();
    if (lines.empty()) return;

    info.xMin = info.yMin = noMinimum;
    info.xMax = info.yMax = -noMinimum;
    int first = 0;
    for (int i = 0; i < count(); ++i) {
        const PlotLine& line = lines[i];
        if (i == 0 || line.start() != lines[i - 1].end()) {
            if (i > 0) info.sectAdd(first, i - 1);
            first = i;
            // Only a section's first start is measured, since the other starts equal the end
            // before them.
            widen(info, line.start());
        }
        widen(info, line.end());
    }
    info.sectAdd(first, count() - 1);
    // No point counted as a place, so the limits are still reversed; zeros keep the width and
    // height from being negative.
    if (info.xMax < info.xMin) info.xMin = info.xMax = info.yMin = info.yMax = 0;

    info.xFirst = lines.front().x1;
    info.yFirst = lines.front().y1;
    info.xLast = lines.back().x2;
    info.yLast = lines.back().y2;
    info.width = info.xMax - info.xMin;
    info.height = info.yMax - info.yMin;
    info.XCenter = (info.xMax + info.xMin) / 2;
    info.YCenter = (info.yMax + info.yMin) / 2;
}
