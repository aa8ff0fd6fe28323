// One stitch with its direction and length, and where it meets a circle.
#pragma once

#include "geometry/points/MyPoint.h"

#include <optional>

class Stitch {
  public:
    void SetV(float startX, float startY, float endX, float endY);
    MyPoint start() const { return from; }
    MyPoint end() const { return to; }

    /// In radians, from +x towards +y.
    float angle() const { return direction; }
    float LENGTH() const { return size; }
    /// From a place to the end of the stitch.
    float DistToEnd(float x, float y) const;
    /// Where the line of the stitch crosses a circle: on the stitch, if it does so there. None when it passes
    /// by.
    std::optional<MyPoint> FindCircleIntersection(float centreX, float centreY, float radius) const;

  private:
    MyPoint from, to;
    float direction = 0;
    float size = 0;
};
