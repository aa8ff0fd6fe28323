/*
 * Rebuilds the array of lines after a change to the sewing order or the trims. Lines are gathered
 * section by section into a new vector, which then replaces the old one; the sections are analyzed
 * again afterwards, as their positions still refer to the old array.
 */
#include "pattern/plot/sewingOrder.h"

#include <algorithm>

// Order and direction both have to turn: A-B, B-C becomes C-B, B-A, which is still one unbroken
// run.
void reverseAll(std::span<PlotLine> lines) {
    std::reverse(lines.begin(), lines.end());
    for (PlotLine& line : lines)
        line = {line.x2, line.y2, line.x1, line.y1, line.colour};
}

void updateSequenceOrder(SegmentArray& array) {
    std::vector<PlotLine> ordered;
    ordered.reserve(array.lines.size());
    for (const int number : array.info.sewingOrder()) {
        const auto section = array.linesOf(*array.info.section(number));
        ordered.insert(ordered.end(), section.begin(), section.end());
    }
    array.lines = std::move(ordered);
    array.analyzeSections();
}

void closeTrims(SegmentArray& array, const std::function<bool(int trim)>& isToBeClosed) {
    // Every closed trim costs one extra line, so the free room in the array limits how many can be
    // closed.
    const int mostTrims = SegmentArray::mostLines - array.count();
    int closed = 0;
    std::vector<PlotLine> lines;
    lines.reserve(array.lines.size() + array.info.sections.size());
    for (int number = 1; number <= array.info.totalSections(); ++number) {
        const auto section = array.linesOf(*array.info.section(number));
        // Trim 1 lies between sections 1 and 2. Once the room is used up, the callback is no
        // longer asked.
        if (number > 1 && closed < mostTrims && isToBeClosed(number - 1)) {
            const PlotLine& next = section.front();
            lines.push_back({lines.back().x2, lines.back().y2, next.x1, next.y1, next.colour});
            ++closed;
        }
        lines.insert(lines.end(), section.begin(), section.end());
    }
    array.lines = std::move(lines);
    array.analyzeSections();
}
