// How fast each stitch is sewn: slowly round corners and at the ends of sections, with ramps in between. The
// export of the stitches for the sewing run calls it.
#pragma once

#include "pattern/plot/moveTable.h"
#include "pattern/plot/SegmentArray.h"
#include "pattern/speedSource.h"

#include <span>
#include <vector>

/// The angle between two stitches in degrees: 180 goes straight on, 0 straight back.
float jointAngle(const PlotLine& stitch, const PlotLine& next);

/// A speed that the controller knows: 0 would not even bear the sign that ends a section.
int toSpeedLevel(double speed);

/// The outlines of the clipping regions that were put in force last. Whoever clips the pattern fills them in,
/// and the first run without regions forgets them.
inline std::vector<std::vector<MyPoint>> clippingOutlines;

/// Makes the last stitch of each section at least 0.07 inch long, in its own direction. The first stitch of a
/// pattern stays as it is, and so does one that would leave the safe area or cross a clipping outline.
void stretchShortStitches(SegmentArray& stitches);

/// Fills in the two speeds of each move, for machines without smoothing, and stretches short stitches. A
/// profile with one speed throughout only marks the ends of sections: it neither stretches nor rests.
void setSpeedNew(std::span<MoveRecord> moves, SegmentArray& stitches, const SpeedProfile& profile);
