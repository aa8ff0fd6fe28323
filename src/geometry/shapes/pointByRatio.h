// One point of a pattern told by where it lies between the sides of a polygon, so that it can be put into the
// same place of another one. Polygon placement and fabric compensation keep one for every point of a pattern.
// The sides of both polygons must have the same order; they may include lines inside. They are numbered from
// 1; 0 means none.
#pragma once

#include "geometry/shapes/pointSegment.h"

#include <span>
#include <string>

struct pointByRatio {
    /// A place on a side, and how far along it.
    struct SidePlace {
        int side = 0;
        float ratio = 0;

        MyPoint on(std::span<const pointSegment> sides) const {
            return sides[side - 1].getBorderPoint(ratio);
        }
    };

    // The point itself is the left place.
    bool onSide = false;

    // Where the sides nearest to the point cross the level line through it, to its left and right, and the
    // upright line, at a larger and at a smaller y. The left ratio is penUp for a break.
    SidePlace left, right, upper, lower;
    // How far from the left to the right crossing the point lies, and from the upper to the lower one; below
    // 0 or above 1 outside the polygon.
    float crossX = 0;
    float crossY = 0;

    /// Finds the sides and ratios. False for a point that does not lie between sides in all four directions:
    /// it is then told by two crossings in one direction, or, where there are not two or they lie too close
    /// together to tell a direction, by the nearest place on any side.
    bool findSeg(MyPoint p, std::span<const pointSegment> sides);
    /// Finds how far the same point lies between the crossings; getCompensatedPoint needs it.
    void getCrossRatios(MyPoint p, std::span<const pointSegment> sides);

    /// The place in another polygon: where the lines between opposite crossings meet. With `ortho` its x is
    /// that of the upper crossing and its y that of the left one.
    MyPoint getTransformedPoint(std::span<const pointSegment> targetSides, bool ortho = false) const;
    /// The place in another polygon at the same part of the way between the crossings, to 3 decimals.
    MyPoint getCompensatedPoint(std::span<const pointSegment> targetSides) const;

    bool isGap() const { return left.ratio == penUp; }

    /// Sides and ratios in lines, for a look in the debugger; the older form without the last line.
    std::string toString() const;
    std::string toStringOLD() const;

    /// Whether two of n sides that run round a polygon follow each other.
    static bool isAdjacentSide(int a, int b, int n);

  private:
    void takeNearestSide(MyPoint p, std::span<const pointSegment> sides);
    bool fits(std::span<const pointSegment> sides) const;
    std::string listSides() const;
};
