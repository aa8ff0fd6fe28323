// Between the lines of a pattern and the path that is cut into stitches. plotObject::stitcheTate makes the
// stitches of every placement this way.
#pragma once

#include "pattern/PlotLine.h"

#include <span>
#include <vector>

/// A joint stands there once. Between lines that are farther apart in x or y, there is a break.
std::vector<MyPoint> linesToPath(std::span<const PlotLine> lines, float widestJoint = 0.0005F);

/// A line from each point to the next that lies elsewhere, none across a break. What goes beyond the largest
/// array is left out.
std::vector<PlotLine> pathToLines(std::span<const MyPoint> path);

/// The sides of the safe area on which a path leaves it.
int sidesLeft(std::span<const MyPoint> path);
