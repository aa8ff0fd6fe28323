// Moves, turns and scales the lines of a pattern. The plot object places the loaded pattern with it.
#pragma once

#include "geometry/points/transform.h"
#include "pattern/PlotLine.h"

#include <vector>

/// Breaks among the points stay what they are. Source and target may be one.
void transformLines(const std::vector<PlotLine>& source, const transform& steps,
                    std::vector<PlotLine>& target);
