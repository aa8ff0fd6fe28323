// Where the loop of a fill tile is cut into an upper and a lower half: on its left and on its right side at
// one height, so that the halves run on into those of the tiles beside it.
#pragma once

#include "geometry/points/MyPoint.h"

#include <optional>
#include <vector>

namespace PointListUtils {

/// A cut in a loop: at an element that moves to the point, or at a new point behind the element.
struct TileCut {
    int index = 0;
    bool isNew = false;
    MyPoint point;
};

struct TileSplit {
    TileCut left;
    TileCut right;
    float score = 0;  // how far from the centre line
};

/// The cuts at the common height nearest to the centre line. The elements on the left and on the right edge
/// are given in ascending order; heights count as one within the tolerance. When the sides have no common
/// height, the cuts go to the two elements nearest in height. Nothing without elements on both edges.
std::optional<TileSplit> findBestSplit(const std::vector<MyPoint>& loop, const std::vector<int>& left,
                                       const std::vector<int>& right, float centreY, float tolerance);

}  // namespace PointListUtils
