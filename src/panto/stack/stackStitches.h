// What is sewn of a stack: as slices for prints and files, or in the holder for the sewing screen. Both begin
// with a fresh layout.
#pragma once

#include "geometry/points/MyPoint.h"
#include "pattern/PlotLine.h"

#include <span>
#include <vector>

class PantoQuilt;
class SlicedQuilt;

namespace stackStitches {

/// About a point every half stitch. The ends of the runs and corners of 95 degrees and more stay.
std::vector<MyPoint> reducePattern(std::span<const MyPoint> path);

/// A slice for each row that has stitches, from the top down, with empty ones in the gaps between them.
SlicedQuilt makePantoQuilt(PantoQuilt& stack, double xOffset = 0);
/// Its lines, every second row backwards.
std::vector<PlotLine> flattenAll(PantoQuilt& stack, double xOffset = 0);

/// Fills the shared holder, while the quilter is shown how far that is: a row for each row, a pattern for
/// each repeat. Its area is the quilt.
void makePantoQuiltNew(PantoQuilt& stack, double xOffset = 0);

}  // namespace stackStitches
