// What is sewn of a matrix design: as one pattern for placing, printing and exporting, or row by row in the
// holder for the sewing screen. Where the quilt's edge cuts a copy, the setting "sew through" says whether
// the needle follows the edge.
#pragma once

#include "geometry/points/MyPoint.h"
#include "pattern/PlotLine.h"

#include <vector>

class Quennet;

namespace matrixStitches {

/// The rows back and forth, thinned as they would look in the height of the safe area.
std::vector<MyPoint> makeSinglePatternQuennet(const Quennet& design);
/// Its lines, to three decimals.
std::vector<PlotLine> flattenSinglePattern(const Quennet& design);
/// The same for prints and exports, which show the design in its own size: they are thinned like that only
/// when there are too many.
std::vector<PlotLine> flattenInOwnSize(const Quennet& design);

/// Fills the shared holder, while the quilter is shown how far that is: a pattern for each copy.
void loadQIHolderQuennet(const Quennet& design);

}  // namespace matrixStitches
