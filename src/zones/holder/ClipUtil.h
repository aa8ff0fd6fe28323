// Clips to an upright rectangle whose edges belong to it: the rows of a design to the quilt, and what is
// larger than the safe area to its zones.
#pragma once

#include "geometry/lines/clippingBox.h"
#include "zones/model/DesignBox.h"

#include <span>
#include <vector>

class ClipUtil {
  public:
    enum Type { outside = -1, inside = 0, crossing = 1 };

    /// Its edges count to four decimals.
    explicit ClipUtil(const DesignBox& rectangle);
    const DesignBox& region() const { return box; }

    /// Moves both ends into the rectangle. True also where the segment only touches it; false, with the ends
    /// as they were, when it does not.
    bool clipLineSegment(MyPoint& from, MyPoint& to) const;

    /// Where a box lies, to three decimals. One that touches an edge is not outside, an empty one is.
    Type clipType(const DesignBox& extents) const;

    /// The parts of a path within the rectangle. A break stands only where a whole segment lay outside or the
    /// path had one, so also at the end: across a single point outside it runs from where it left to where it
    /// comes back.
    std::vector<MyPoint> clipPointList(std::span<const MyPoint> path) const;

  private:
    DesignBox box;
    clippingBox clipper;
};
