// Smooths one section of a path through points that stay where they are. Fabric compensation bends the border
// of a quilt this way through the places that were measured on it.
#pragma once

#include "geometry/curves/MySpline.h"

#include <span>
#include <string_view>
#include <vector>

class MySmoothing {
  public:
    /// The indexes of the fixed points in ascending order, joined by ",". A 0 at the end stands for a section
    /// that runs to the end of the path and closes at its first point.
    void init(std::string_view idxList);
    /// Lays a chain of curves through the fixed points. Their handles are as long as this fraction of the way
    /// to the neighbouring fixed point.
    void makeSplineHandles(std::span<const MyPoint> path, float handleFraction);
    /// Moves the points between the fixed ones onto the chain. Seen along the straight line from its start to
    /// its end they then stand at even distances, the first at `startOffset` and the others `splitLength`
    /// apart. A point whose place the chain does not pass stays, as all do when a fixed point is not on the
    /// path.
    void makeSmoothingSpline(std::span<MyPoint> path, float startOffset, float splitLength);

  private:
    std::vector<int> anchors;
    std::vector<MySpline> pieces;  // from each fixed point to the next
};
