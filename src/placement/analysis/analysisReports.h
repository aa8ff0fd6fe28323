// The analysis of a pattern in words and drawings: the short report for the quilter, the rest for developers.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <string>
#include <string_view>

class PatternCharacterization;

namespace analysisReports {

/// Points before and after the simplification, size, nature and type.
std::string MakeReport(const PatternCharacterization& pattern);
std::string getReport(const PatternCharacterization& pattern);

// On a picture in normalised units

/// Dots stand on the corners that a line starts from.
void plotPoints(platform::Picture& picture, std::span<const MyPoint> points, int colour, bool closeLoop,
                bool showVertices);
void plotDots(platform::Picture& picture, std::span<const MyPoint> points, int colour);
void plotSource(platform::Picture& picture, const PatternCharacterization& pattern);
void plotExtents(platform::Picture& picture, const PatternCharacterization& pattern);
/// Dots on the points of those indexes: "3-5#8".
void plotPointsByIdx(platform::Picture& picture, const PatternCharacterization& pattern,
                     std::string_view ranges, int colour);

/// In the plot tester, with its edge points.
void showPlot(const PatternCharacterization& pattern);

}  // namespace analysisReports
