// Finds the sections that meet at a place, while they are joined to paths and used up one after another.
#pragma once

#include "geometry/paths/pointListEnds.h"

#include <array>
#include <limits>
#include <span>
#include <vector>

class TouchingEnds {
  public:
    explicit TouchingEnds(std::span<const PointListUtils::EndPoints> sections);

    /// Equal to 2 decimals. Breaks and missing points touch nothing.
    static bool touch(MyPoint a, MyPoint b) { return isPlace(a) && isPlace(b) && a.isEqualTo(b, 2); }

    static constexpr int none = std::numeric_limits<int>::max();
    /// The first section behind another one that is left and starts or ends at a place.
    int next(MyPoint place, int behind);
    void remove(int section);

  private:
    // A place where sections start or end. Spots are kept in squares, column by column, so that those around
    // a place are found together.
    struct Spot {
        double column = 0, row = 0;
        MyPoint place;
        std::size_t begin = 0;  // of its sections, which end where those of the next spot begin
    };

    std::size_t firstLeft(std::size_t index);

    std::vector<Spot> spots;
    std::vector<int> sections;      // by spots, in ascending order
    std::vector<std::size_t> left;  // for each of these itself, or one behind it when it is gone
    std::vector<std::array<std::size_t, 2>> indexes;  // where the ends of each section stand
};
