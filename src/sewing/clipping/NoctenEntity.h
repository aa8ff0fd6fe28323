// One clipping region: the outline that the quilter has set point by point, and what follows from it.
#pragma once

#include "sewing/clipping/clipPaths.h"

class EditBox;

class NoctenEntity {
  public:
    clipping::Path points;  // the first is not repeated, unless they came closed from elsewhere
    bool selected = false;

    clipping::Bounds box() const;
    /// Half the shorter side of the box. Of regions that overlap, a touch means the smaller one.
    float eSize() const;
    /// Within the box, edges included.
    bool isItMe(float x, float y) const;

    struct Winding {
        int windingNumber = 0;  // its sign tells the sense; 0 when no point inside was found
        MyPoint insidePoint;
    };
    /// About a point beside the first side that has the inside near it.
    Winding getWindingNumber() const;

    /// The record: SELECTED, BOX and WINDINGNUMBER. Only the first is read back; the others follow from the
    /// points.
    std::string toString() const;
    void toObject(std::string_view record);

    enum class Look { plain, withSelection };
    void plot(platform::Picture& picture, Look look) const;
    /// What goes beneath the outline of the current region, and the dot on its last point.
    void plotHighlight(platform::Picture& picture) const;
    void plotLastPoint(platform::Picture& picture) const;

    /// The points in the middle of a box of that size at the origin, filling that share of it. None when they
    /// have no size and, after a message, when there are none.
    clipping::Path scalePointList(float width, float height, float factor) const;
    void drawEditBoxLines(EditBox& editBox) const;
    /// Moves, sizes and turns the region as the box has been since it was laid on it.
    void transformEntity(const EditBox& editBox, bool flipH, bool flipV);
};
