// The running box of the pattern designer. It differs from an ExtentsTracker in that a new one already holds
// (0, 0), which then belongs to the box unless initMinMax() comes first.
#pragma once

#include <algorithm>
#include <array>

class MinMaxClass {
  public:
    /// The next point alone makes the box.
    void initMinMax() { box = {10000000, 10000000, -10000000, -10000000}; }

    void setMinMax(float x, float y) {
        auto& [minX, minY, maxX, maxY] = box;
        minX = std::min(minX, x);
        minY = std::min(minY, y);
        maxX = std::max(maxX, x);
        maxY = std::max(maxY, y);
    }

    /// minX, minY, maxX, maxY.
    std::array<float, 4> getMinMax() const { return box; }

  private:
    std::array<float, 4> box{};
};
