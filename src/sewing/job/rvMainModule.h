// Gets the plot object ready for a design that the sewing screen is given.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>

struct PlotLine;

namespace rvMainModule {

struct PatternBounds {
    MyPoint least, most, centre;
};
/// The least goes by the starts of the lines alone and the most by their ends, as plots of quilts expect it.
PatternBounds computePatternCenter(std::span<const PlotLine> lines);

/// Loads the first zone of the holder's design. With `placeNow` it is placed, and the front panel for that
/// is shown.
void initDesignPlacement(bool placeNow);
/// The colours of the stitches.
void applySewParametersToPlot();

}  // namespace rvMainModule
