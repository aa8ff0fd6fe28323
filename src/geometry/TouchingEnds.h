// Finds sections of a path by where they end, while they are joined and used up one after another.
#pragma once

#include "geometry/pointListEnds.h"

#include <limits>
#include <set>
#include <span>

class TouchingEnds {
  public:
    explicit TouchingEnds(std::span<const PointListUtils::EndPoints> sections);

    /// Closer than what a coordinate with 2 decimals can tell. Breaks and missing points touch nothing.
    static bool touch(MyPoint a, MyPoint b) { return isPlace(a) && isPlace(b) && a.isEqualTo(b, 2); }

    static constexpr int none = std::numeric_limits<int>::max();
    /// The first section behind another one that starts or ends at a place.
    int next(MyPoint place, int behind) const;
    void remove(int section);

  private:
    // Ordered by squares of 0.01 inch: what touches a place lies in its square or in one beside it.
    struct End {
        double column, row;
        float x, y;
        int section;

        auto operator<=>(const End&) const = default;
    };
    static End endAt(MyPoint place, int section);

    std::span<const PointListUtils::EndPoints> all;
    std::set<End> left;
};
