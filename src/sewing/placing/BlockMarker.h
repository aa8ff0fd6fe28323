// An outline that stays on the sewing screen's picture for comparison while the placement changes.
#pragma once

#include "geometry/points/MyPoint.h"

#include <vector>

class BlockMarker {
  public:
    static BlockMarker& shared();

    void blockMarkerClear() { blockMarkerPoints.clear(); }
    void blockMarkerAdd(MyPoint point) { blockMarkerPoints.push_back(point); }
    /// Adds a last point, and the way back to the first when there are three.
    void blockMarkerClose(MyPoint point);
    void blockMarkerRemove();
    bool blockLockOn() const { return !blockMarkerPoints.empty(); }
    /// Takes the outline of the placement; a second time it takes the marker away.
    void blockSnapShot();
    void blockMarkerDraw(platform::Picture& picture) const;

  private:
    std::vector<MyPoint> blockMarkerPoints;
};
