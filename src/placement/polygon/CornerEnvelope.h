// Finds the notch of a corner pattern: the inner corner of an L around it, which leaves out as much as it can
// of the pattern's box toward the largest x and y. The base border "corner" is that L.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <vector>

class CornerEnvelope {
  public:
    /// The points of a pattern that is centred on 0,0, with its breaks.
    explicit CornerEnvelope(std::span<const MyPoint> points);

    /// The indexes, ascending, of the path's peaks in y and of its last point, but for those that another
    /// point reaches in both x and y.
    const std::vector<int>& yMaxList() const { return peaks; }

    /// The farthest that the pattern gets along the diagonal of its box; then for each peak, from the lowest
    /// on, the place to its left from which on the pattern stays below it.
    const std::vector<MyPoint>& getCornerNotches() const { return notchList; }

    /// The first of those that leave out the most.
    MyPoint getMaxNotch() const;

  private:
    MyPoint farCorner;
    std::vector<int> peaks;
    std::vector<MyPoint> notchList;
};
