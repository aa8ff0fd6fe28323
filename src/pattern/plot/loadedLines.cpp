/*
 * Sorts out the short leftovers of cutting: removeFragments splits the lines into joined runs,
 * tests each run's two ends against the edge of the part and its length against fragmentLength,
 * and closes the gaps in place.
 */
#include "pattern/plot/loadedLines.h"

#include "geometry/points/sewingValues.h"
#include "pattern/activeJob.h"

#include <algorithm>
#include <cmath>

namespace {

using Line = std::vector<Flatten::FlatLine>::iterator;

// Gives the line behind the run, or end; the first line must exist.
Line endOfRun(Line line, Line end) {
    constexpr double gap = 0.001;
    while (++line != end) {
        if (MyMath::distancePoints((line - 1)->end(), line->start()) > gap) break;
    }
    return line;
}

// Compares with each side's coordinate alone, so a point on a side's extension counts too.
bool isOnEdge(MyPoint point, const PlotLine& part) {
    constexpr float rounding = 0.001F;
    const auto areClose = [](float a, float b) { return std::fabs(a - b) <= rounding; };
    return areClose(point.x, part.x1) || areClose(point.x, part.x2) || areClose(point.y, part.y1) ||
           areClose(point.y, part.y2);
}

bool isLongerThan(Line line, Line end, double length) {
    for (; line != end && length >= 0; ++line)
        length -= line->length();
    return length < 0;
}

}  // namespace

bool isPatternToPlace() {
    const int job = activeJob::state.activeJobType;
    return job == activeJob::singlePattern || job == activeJob::designerPattern;
}

double fragmentLength() {
    const auto& sewing = sewingValues::state;
    return (sewing.REMOVEFRAGMENTS ? 2 : 0.9) / sewing.stitchesPerInch();
}

void removeFragments(std::vector<Flatten::FlatLine>& lines, const PlotLine& part) {
    const double fragment = fragmentLength();
    Line kept = lines.begin();
    for (Line run = lines.begin(); run != lines.end();) {
        const Line end = endOfRun(run, lines.end());
        const bool isCut = isOnEdge(run->start(), part) || isOnEdge((end - 1)->end(), part);
        // While nothing has been dropped, the run stays where it is; later runs move forward over
        // the gap.
        if (!isCut || isLongerThan(run, end, fragment)) kept = kept == run ? end : std::copy(run, end, kept);
        run = end;
    }
    lines.erase(kept, lines.end());
}
