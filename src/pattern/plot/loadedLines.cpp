#include "pattern/plot/loadedLines.h"

#include "geometry/points/sewingValues.h"

#include <algorithm>

namespace {

using Line = std::vector<Flatten::FlatLine>::iterator;

Line endOfRun(Line line, Line end) {
    constexpr double gap = 0.001;
    while (++line != end) {
        if (MyMath::distancePoints((line - 1)->end(), line->start()) > gap) break;
    }
    return line;
}

bool isLongerThan(Line line, Line end, double length) {
    for (; line != end && length >= 0; ++line)
        length -= line->length();
    return length < 0;
}

}  // namespace

void removeFragments(std::vector<Flatten::FlatLine>& lines) {
    const auto& sewing = sewingValues::state;
    const double fragment = (sewing.REMOVEFRAGMENTS ? 2 : 0.9) / sewing.stitchesPerInch();
    Line kept = lines.begin();
    for (Line run = lines.begin(); run != lines.end();) {
        const Line end = endOfRun(run, lines.end());
        if (isLongerThan(run, end, fragment)) kept = kept == run ? end : std::copy(run, end, kept);
        run = end;
    }
    lines.erase(kept, lines.end());
}
