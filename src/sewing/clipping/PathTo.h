// The ways along one region's outline, on which the path arranger travels from one cut end to the next.
#pragma once

#include "sewing/clipping/PathInfo.h"

namespace clipping {

class PathTo {
  public:
    using End = PathInfo::End;

    /// It is closed whether or not its first point is repeated.
    explicit PathTo(Path outline);

    /// How far along the outline an end lies.
    double positionOf(const End& end) const;
    /// Of the shorter way between two positions.
    float distance(double from, double to) const;

    /// The shorter way, forwards where both are alike: the two ends and the corners between them.
    Path findShortestPath(const End& from, const End& to) const;
    /// Once round and back to that end.
    Path loopFrom(const End& end) const;

    const Path& outline() const { return boundaryPoints; }

  private:
    Path boundaryPoints;
    std::vector<double> positions;  // of each corner, and last the whole length
};

}  // namespace clipping
