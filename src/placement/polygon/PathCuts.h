// Where the path of a pattern is cut at every whole percent of its length: borders shorten their patterns so,
// to make room for the joins. Points are numbered from 1, and jumps have no length.
#pragma once

#include "geometry/paths/pathPerc.h"

#include <span>
#include <vector>

class PathCuts {
  public:
    PathCuts() = default;
    explicit PathCuts(std::span<const MyPoint> points);

    /// For a path without length. It has no cuts to ask for.
    bool isEmpty() const { return pathPercs.empty(); }

    /// The cut that takes so many percent off the start, or off the end; at least 0 and at most 100.
    const pathPerc& fromStart(double percent) const;
    const pathPerc& fromEnd(double percent) const;

    /// What is left between two cuts.
    struct Kept {
        MyPoint start, end;
        int first = 0, last = 0;  // the whole points between them; none when last < first
        bool isNothing = false;   // the cuts meet or overlap, and both points are the start cut
    };
    Kept truncatePattern(double startPerc, double endPerc) const;

  private:
    std::vector<pathPerc> pathPercs;
};
