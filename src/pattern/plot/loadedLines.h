// What becomes of gaps and short lines while a design is loaded.
#pragma once

#include "pattern/Flatten.h"

/// A single pattern gets its size only when it is placed: what is a small trim before may be a long line
/// then.
bool isPatternToPlace();

/// What clipping leaves over is dropped up to this length, in inches: nine tenths of a stitch, or two
/// stitches if the user wants them removed.
double fragmentLength();

/// Drops what cutting a design has left over: every run of joined lines that begins or ends on the edge of
/// its part and is not longer than a fragment. Lines that are as short by design stay.
void removeFragments(std::vector<Flatten::FlatLine>& lines, const PlotLine& part);
