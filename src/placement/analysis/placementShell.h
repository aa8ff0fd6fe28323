// The shell of a pattern: a convex polygon of few of its own points, drawn tightly around it. A placement
// moves the shell, and the pattern follows. Here it is found, and made simpler corner by corner.
#pragma once

#include "geometry/points/MyPoint.h"

#include <optional>
#include <span>
#include <string_view>
#include <vector>

namespace placementShell {

/// The corners of a pattern's convex hull, in inches or any other measure.
std::vector<MyPoint> outermost(std::span<const MyPoint> pattern);

/// Of a pattern whose longer side is 1. Counter-clockwise with y upwards; of a straight line its two ends,
/// the left one first.
std::vector<MyPoint> shellOf(std::span<const MyPoint> pattern);

/// The corner nearest to the endless line p1-p2.
std::optional<MyPoint> findClosestPointToLine(std::span<const MyPoint> shell, MyPoint p1, MyPoint p2);

/// A regular polygon, or for "CUBESIDE" a rhombus, far around a shell.
std::vector<MyPoint> MakePolygon(std::span<const MyPoint> shell, std::string_view numSides, bool onPoint);

}  // namespace placementShell

/// An outline with ever fewer corners, down to a triangle: each time the shortest side gives way to the place
/// where its neighbours meet. Outlines go by their last index, so that of 2 is the triangle. Where the
/// neighbours run apart, what follows is turned inside out.
class ShortenedHulls {
  public:
    void makeShortestHullList(std::span<const MyPoint> outline);

    /// Empty when there is none of that size.
    std::span<const MyPoint> getShortenedHullList(std::size_t lastIndex) const;
    /// Its perimeter by that of the first outline.
    float getSimplicityCoeff(std::size_t lastIndex) const;
    /// The last one before the perimeter grows by more than 2.5 % in one step, with four corners at least.
    std::span<const MyPoint> getSimpleConvexHull() const;

  private:
    std::vector<std::vector<MyPoint>> shortenedHulls;
    std::vector<float> hullCosts;
};
