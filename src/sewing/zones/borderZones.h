// A top or a bottom border that is sewn in zones, which all lie in the first row: which piece of it a zone
// is, and where the zones meet. For other jobs there is nothing.
#pragma once

#include "geometry/points/MyPoint.h"

#include <optional>

namespace borderZones {

/// Sets the placement and the fill method for a zone, and builds the envelope of its piece.
void getPlacementMethod(int zoneColumn);

/// Where the sides of a zone cut the border, in the inches of the design. At its ends they are pen-up points.
struct Cuts {
    MyPoint upperLeft, lowerLeft, upperRight, lowerRight;
};
/// None for a zone that misses the border.
std::optional<Cuts> getZoneBorderPoints(int zoneColumn);

}  // namespace borderZones
