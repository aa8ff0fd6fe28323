// Finds the rows of a pantograph among its stitches, for the scaling of block patterns.
#pragma once

#include "pattern/PlotLine.h"

#include <span>
#include <string>

/// The rows as BlockScaling::loadData takes them: the stitches at which they begin and end, turn by turn at
/// the right and the left edge of the pattern, and how far down each one reaches.
std::string findRows(std::span<const PlotLine> stitches);
