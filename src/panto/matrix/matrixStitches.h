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
/// The lines of the design in its own size, to three decimals. They are thinned in the same way only when
/// there are more than can be exported.
std::vector<PlotLine> flattenSinglePattern(const Quennet& design);

/// Fills the shared holder, while the quilter is shown how far that is: a pattern for each copy.
void loadQIHolderQuennet(const Quennet& design);

}  // namespace matrixStitches
