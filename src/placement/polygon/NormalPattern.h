// A pattern as PolygonPlacement keeps it, centred on 0,0 with its larger side 1 long, and what a border has
// to know of it to join it to its neighbours. Of an empty one every measure is 0.
#pragma once

#include "geometry/points/ExtentsTracker.h"
#include "placement/polygon/PathCuts.h"

#include <array>
#include <string_view>
#include <vector>

class NormalPattern {
  public:
    NormalPattern() = default;
    /// Empty when the points have no extent, or their path no length.
    explicit NormalPattern(std::vector<MyPoint> points);

    bool isEmpty() const { return patternPoints.empty(); }
    const std::vector<MyPoint>& points() const { return patternPoints; }
    const PathCuts& cuts() const { return pathCuts; }

    /// minX, minY, maxX, maxY.
    std::array<float, 4> getPatternExtents() const { return patternBox.GetExtents(); }
    MyPoint getPatternCenter() const { return patternBox.getCenterPoint(); }
    float getNormalWidth() const { return patternBox.getWidth(); }
    float getNormalHeight() const { return patternBox.getHeight(); }
    /// As patternEnds tells them.
    ExtentsTracker::EndPoints getNormalEndPoints() const { return ends; }

    // Where the ends and the mitre points lie in the pattern's box: 0 at its smallest x or y, 1 at its
    // largest.

    float getStartXfromBasePercentage() const { return partOfWidth(getNormalEndPoints().start); }
    float getStartYfromBasePercentage() const { return partOfHeight(getNormalEndPoints().start); }
    float getEndXfromBasePercentage() const { return partOfWidth(getNormalEndPoints().end); }
    float getEndYfromBasePercentage() const { return partOfHeight(getNormalEndPoints().end); }
    float getLeftMiterFromBasePercentage() const { return partOfHeight(miters.leftMiter); }
    float getRightMiterFromBasePercentage() const { return partOfHeight(miters.rightMiter); }

    struct AtEnds {
        float start = 0, end = 0;
    };
    /// Of a corner pattern: the same for the y of its start and the x of its end.
    AtEnds getCornerEndPointPercents() const;
    /// How far the pattern reaches to the left and to the right of the middle between its ends, in distances
    /// of those ends.
    AtEnds getStartAndEndScaleX() const;

    /// How far apart the ends lie in x, and that as a part of the width.
    float getNormalEndPointWidth() const;
    float nestRatio() const;

    /// Where lines at 45 degrees first touch the side of the largest y, from the left and from the right; and
    /// the same of the pattern with its y negated.
    struct MiterPoints {
        MyPoint leftMiter, rightMiter, vFlippedLeftMiter, vFlippedRightMiter;
    };
    const MiterPoints& getMiterPoints() const { return miters; }

    /// "BLOCK" when it ends about where it starts, "CANTELEVERED" when it reaches beyond its ends (mitred:
    /// also beyond the mitres through them), else "STANDARD".
    std::string_view patternType(bool mitered) const;

  private:
    float partOfWidth(MyPoint point) const;
    float partOfHeight(MyPoint point) const;

    std::vector<MyPoint> patternPoints;
    ExtentsTracker patternBox;
    ExtentsTracker::EndPoints ends;
    PathCuts pathCuts;
    MiterPoints miters;
};
