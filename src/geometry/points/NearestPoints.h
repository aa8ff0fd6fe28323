// Tells which of many points lies nearest to a place while they are used up one after another, as paths are
// when they are put into an order with short ways between them.
#pragma once

#include "geometry/points/MyPoint.h"

#include <functional>
#include <span>
#include <vector>

class NearestPoints {
  public:
    explicit NearestPoints(std::span<const MyPoint> points);

    /// The index of the nearest point, the first of those equally near; -1 when none is left.
    int nearest(MyPoint place) const;
    void remove(int index);

    /// Shows the points that are left and no farther from a place than the reach, near ones first, but not in
    /// strict order. Each answer is the reach for those to come.
    void visitNear(MyPoint place, float reach, const std::function<float(int index)>& visit) const;

  private:
    // A box around some of the points, and the first of them that is left. The boxes are a complete binary
    // tree: below box i lie 2i and 2i + 1, and the single points stand at the end.
    struct Box {
        MyPoint low, high;
        int first;
    };
    struct Candidate;

    Candidate closestPossible(std::size_t box, MyPoint place) const;
    void search(std::size_t box, Candidate possible, MyPoint place, Candidate& best) const;
    float visitBox(std::size_t box, Candidate possible, MyPoint place, float reach,
                   const std::function<float(int)>& visit) const;

    std::vector<Box> boxes;
    std::vector<std::size_t> boxOfPoint;
};
