// The sides of a compensation border sorted into narrow strips of x and of y. A pattern point is then held
// against the few sides that its upright and its level line can cross, not against hundreds.
#pragma once

#include "geometry/shapes/pointByRatio.h"

#include <vector>

class SideIndex {
  public:
    explicit SideIndex(std::vector<pointSegment> allSides);

    /// The very ratios that a look at all sides gives.
    pointByRatio ratiosOf(MyPoint point);

  private:
    class Strips {
      public:
        Strips(std::span<const pointSegment> sides, float MyPoint::*coordinate);
        /// The numbers of the sides that reach into the strip of that coordinate, rising.
        const std::vector<int>& sidesAt(float value) const { return strips[stripOf(value)]; }

      private:
        std::size_t stripOf(float value) const;

        double start = 0;
        double stripsPerInch = 0;
        std::vector<std::vector<int>> strips;
    };

    std::vector<pointSegment> sides;
    Strips columns, rows;
    // Of the last point; kept for their memory.
    std::vector<int> numbers;
    std::vector<pointSegment> candidates;
};
