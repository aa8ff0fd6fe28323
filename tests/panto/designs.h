// Small patterns for the tests of pantographs, and ways to tell whether two outputs show the same.
#pragma once

#include "geometry/points/sewingValues.h"
#include "pattern/files/nativeText.h"
#include "pattern/PlotLine.h"
#include "platform/picture.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/ZoneMargins.h"

#include <algorithm>
#include <cmath>
#include <gmock/gmock.h>

using Points = std::vector<MyPoint>;
using Lines = std::vector<PlotLine>;

/// 10 by 4, with no symmetry. Its ends are level, 1 and 2 inside its sides.
inline const Points hook{{1, 2}, {0, 0}, {4, 1}, {10, 4}, {8, 2}};
/// 8 by 4, from side to side.
inline const Points wave{{0, 2}, {1, 0}, {5, 4}, {8, 2}};
inline const Points diamond{{0, 2}, {2, 0}, {4, 2}, {2, 4}, {0, 2}};

inline Lines linesOf(std::span<const MyPoint> path) {
    Lines lines;
    for (std::size_t i = 1; i < path.size(); ++i)
        if (isPlace(path[i - 1]) && isPlace(path[i]))
            lines.push_back({path[i - 1].x, path[i - 1].y, path[i].x, path[i].y});
    return lines;
}

inline std::string patternFile(const Points& path) {
    std::vector<Segment> segments;
    for (const PlotLine& line : linesOf(path))
        segments.push_back({.Vx1 = line.x1, .Vy1 = line.y1, .Vx2 = line.x2, .Vy2 = line.y2});
    return nativeText::write(segments, nativeText::patternFormat, nativeText::Quotes::everywhere);
}

inline double distanceTo(const Lines& lines, MyPoint point) {
    double nearest = 1e9;
    for (const PlotLine& line : lines) {
        const double dx = line.x2 - line.x1, dy = line.y2 - line.y1;
        const double along = std::clamp(
            ((point.x - line.x1) * dx + (point.y - line.y1) * dy) / (dx * dx + dy * dy + 1e-18), 0.0, 1.0);
        const double offX = line.x1 + along * dx - point.x, offY = line.y1 + along * dy - point.y;
        nearest = std::min(nearest, offX * offX + offY * offY);
    }
    return std::sqrt(nearest);
}

/// Whether the lines of each stay that near to those of the other.
inline testing::AssertionResult agree(const Lines& a, const Lines& b, double tolerance = 0.0101) {
    for (const auto& [from, to] : {std::pair(&a, &b), std::pair(&b, &a)})
        for (const PlotLine& line : *from)
            for (const float share : {0.25F, 0.75F})
                if (distanceTo(*to, {std::lerp(line.x1, line.x2, share),
                                     std::lerp(line.y1, line.y2, share)}) > tolerance)
                    return testing::AssertionFailure()
                           << "only in the " << (from == &a ? "first: " : "second: ")
                           << line.start().toString() << " to " << line.end().toString();
    return testing::AssertionSuccess();
}

/// What the zones of the design in the holder sew, where it lies on the quilt.
Points sewnPath();

/// Whether a picture in inches has coloured pixels along these lines, and nowhere else.
testing::AssertionResult shows(const platform::Picture& picture, const Lines& lines);

class PantoTest : public testing::Test {
  protected:
    PantoTest();

    TemporaryInstallFolder folder;
    ScriptedAnswers answers;
};
