// From a border that has been laid out to what the sewing screen gets: one path for a border that is sewn
// where it lies, the holder's patterns for one that is cut into zones, and the files that tell of the strip.
#pragma once

#include "borders/design/sewSelection.h"
#include "geometry/points/MyPoint.h"

class BorderObj;

namespace borderSewing {

/// The chosen parts and gaps from left to right, with a break wherever two do not meet.
std::vector<MyPoint> getBorderData(const BorderObj& border, const sewSelection::Lists& chosen);

/// It is longer than the safe area, on a frame on which the fabric can be moved sideways.
bool needsZones(const BorderObj& border);

/// Fills the border's plotPts and the holder, and writes the files. False when there is nothing to sew, or a
/// file could not be written, which the user has been told.
bool makePlotData(BorderObj& border, const sewSelection::Lists& chosen);

/// Gives the plot object the path of the shared border.
void loadPointArray();

}  // namespace borderSewing
