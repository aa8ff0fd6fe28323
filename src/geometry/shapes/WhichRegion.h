// Tells which part of its own box an outline keeps to, and whether it is closed: for whoever sorts patterns
// by their shape. In the pictures of the regions y grows upward.
#pragma once

#include "geometry/points/MyPoint.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

class WhichRegion {
  public:
    /// All at once: measures a list, takes its points and gives the answer, such as "ONPOINT:CLOSED" or
    /// "COMMON:OPEN-12%". Breaks do not count.
    std::string evaluatePointList(std::string_view list);

    /// Begins anew with a box and what is known of the ends.
    void init(MyPoint minCorner, MyPoint maxCorner, std::string_view endsNature);
    void evaluateSinglePoint(MyPoint point);
    /// The regions that hold all points so far, "COMMON" when there is none, and the nature of the ends.
    std::string getEvaluationResult() const;

  private:
    // In the order in which they are named.
    enum Region {
        onPoint,        // the diamond through the middles of the sides
        posSlopeRight,  // the halves beside the rising diagonal
        posSlopeLeft,
        negSlopeLeft,  // and beside the falling one
        negSlopeRight,
        up,  // the triangles on one side of the box with their tip on the opposite one
        right,
        down,
        left,
        regionCount
    };
    struct Border {
        Region region;
        MyPoint from, to;
        int outside;  // the side of the line from-to that does not belong to the region
    };

    std::vector<Border> borders;
    std::array<bool, regionCount> holdsAll{};
    std::string nature;
};
