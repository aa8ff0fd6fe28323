// The outline of a block while it is being put together, corner by corner.
#pragma once

#include "geometry/points/MyPoint.h"

#include <vector>

class SewiingBlock {
  public:
    const std::vector<MyPoint>& blockPoints() const { return points; }

    void addBlockPoint(float x, float y) { points.push_back({x, y}); }
    void removeBlockPoint() {
        if (!points.empty()) points.pop_back();
    }
    void clearBlock() { points.clear(); }

  private:
    std::vector<MyPoint> points;
};
