// One side of a polygon into which patterns are fitted: places on it are told as ratios, from 0 at its first
// end to 1 at its second. See pointByRatio.h.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>

struct pointSegment {
    MyPoint p1;
    MyPoint p2;

    /// With `clip` both ends are first brought back to the safe area, 24 stitches beyond its far sides.
    void setSegment(MyPoint a, MyPoint b, bool clip = false);

    /// How far along the side a place on it lies, told by its x or its y; by the other one on a side that
    /// runs straight across.
    float xRatio(MyPoint p) const;
    float yRatio(MyPoint p) const;

    /// Whether the upright line through a point crosses the side, and how far above the crossing the point
    /// lies, to 4 decimals. On a line that follows the side, the crossing is its first end.
    bool isPointXBracketed(MyPoint p, float& dy) const;
    /// The same for the level line, and how far to the right.
    bool isPointYBracketed(MyPoint p, float& dx) const;
    /// 1 when the upright line crosses the side, 2 when the level line does, 3 for both.
    int isPointBracketed(MyPoint p, float& dx, float& dy) const;

    MyPoint getBorderPoint(float ratio) const;
    float getOrthoPointX(float ratio) const { return getBorderPoint(ratio).x; }
    float getOrthoPointY(float ratio) const { return getBorderPoint(ratio).y; }

    /// The ratio of the place on the side that is nearest to a point.
    float nearestRatio(MyPoint p) const;
    /// -1 when the point lies beside neither: see MyMath::distancePointToLineSegment.
    float pointToSegDistance(MyPoint p) const;
    /// Where the line a-b meets the line of the side; a when they are parallel.
    MyPoint lineIntersection(MyPoint a, MyPoint b) const;

    /// The four coordinates with blanks between them.
    std::string toString() const;
};
