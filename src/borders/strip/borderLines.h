// The strip of fabric into which a border is sewn, as it lies on the frame. A border design owns one. Its
// eight points, and those of the margin area inside it, are numbered alike on both edges of the quilt:
//
//     0---1-----------2---3      outer edge
//     |   |           |   |
//     7---6-----------5---4      inner edge
//     :   :           :   :      guide lines, which stand for the side borders and end in the skew points
#pragma once

#include "borders/strip/borderWords.h"
#include "geometry/points/ExtentsTracker.h"

#include <array>
#include <span>
#include <string>

using StripPoints = std::array<MyPoint, 8>;

class borderLines {
  public:
    // As the quilter wants them. A strip that is narrower, if only until its next corner is marked, takes no
    // more of them than it has room for.
    float outerMargin = 0;  // from the outer edge and the ends
    float innerMargin = 0;  // from the inner edge and the corner lines

    // Making it

    /// The area in which it lies. The guide lines are carried on to its far side.
    void setLineSpace(float height, float width, BorderEdge itsEdge);
    /// A level strip on the edge that was set, from its outer left corner.
    void makeDesignBorder(MyPoint origin, float length, float thickness);

    /// The element "BLINES", and what reads its content. What is missing is 0.
    std::string doString() const;
    void toObject(std::string_view text);

    // Its points

    const StripPoints& getBorder() const { return points; }
    /// With a gap, they lie that much nearer to the edges.
    StripPoints getMargins(float marginGap = 0) const;
    /// The margin area of a level strip of the same length and mean height.
    StripPoints getAvgMarginAry() const;

    // Measures

    /// The largest margin that leaves something between the two.
    float getMarginLimit() const;
    /// From the edge of the strip to that of the margin area, on both sides together.
    float marginsAcross() const { return usable(outerMargin) + usable(innerMargin); }
    /// From end to end in x, and the mean length of the ends.
    MyPoint getAvgDims() const;
    ExtentsTracker getBorderExtents() const;

    // The handles: 0 to 3 are the points 0, 6, 5 and 3, or 0, 7, 4 and 3 of a bare strip; 4 to 7 the skew
    // points.

    struct Following {
        float wid = 0;
        bool byWid = true;     // the opposite edge follows at that width
        bool lockVert = true;  // the guide lines stay upright
        /// No side borders meet it: the corner handles are its four corners.
        bool isBare = false;
    };
    /// A place that would leave no usable strip is refused with a message.
    void setBorderPoint(MyPoint place, int handle, const Following& following);
    MyPoint getPoint(int cornerHandle, bool isBare = false) const;
    /// The corner handle that moved last.
    int getLastIdx() const { return lastIdx; }

    // The files from which the sewing screen knows the strip. False when one could not be written.

    bool makeBorderLinesFile(const std::string& path, MyPoint shift) const;
    bool makeMarginLinesFile(const std::string& path) const;

  private:
    float usable(float margin) const;
    float farY() const { return edge == BorderEdge::top ? yMax : 0; }
    float inward() const { return edge == BorderEdge::top ? 1.0F : -1.0F; }
    MyPoint onFarLine(MyPoint from, MyPoint through) const;
    void initSkewPoints();

    void moveHandle(MyPoint place, int handle, const Following& following);
    void moveEnd(MyPoint place, int handle, const Following& following);
    bool checkBorderOverlap(MyPoint place, int handle, bool isBare);
    void shiftPlacement(MyPoint offset);
    bool checkPlacement(MyPoint place, int handle, const Following& following) const;
    void setSkewPoint(MyPoint place, int guide, bool lockVert);
    void makeUpright(std::initializer_list<int> guides);
    void rebuildInnerEdge(const Following& following);
    void rebuildOuterEdge(const Following& following);
    void skewCheck(int handle, const Following& following);
    void updateDerivedPoints();

    StripPoints points;
    std::array<MyPoint, 4> skewPoints;
    float yMax = 0, xMax = 0;
    BorderEdge edge = BorderEdge::top;
    int lastIdx = 0;
};

namespace borders {

/// A strip with square corners. Its height is negative on the bottom edge.
StripPoints levelStrip(MyPoint origin, float length, float height);

float distance(MyPoint from, MyPoint to);
/// Of two endless lines; `a` when they are parallel.
MyPoint meet(MyPoint a, MyPoint b, MyPoint c, MyPoint d);
/// The mean length of a strip's two ends.
float endHeight(const StripPoints& strip);

/// Of a strip or its margin area, to three decimals. The heights are those of the corner lines.
struct StripMeasures {
    explicit StripMeasures(const StripPoints& strip);

    float outerLength, innerLength, leftHeight, rightHeight, avgHeight;
};

}  // namespace borders
