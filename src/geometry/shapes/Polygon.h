// The area and centre of a polygon and which of its corners point inwards. Polygon placement lays its
// patterns about that centre. Breaks among the corners do not count.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <vector>

class Polygon {
  public:
    static constexpr int polyTypeCONVEX = 0;
    static constexpr int polyTypeCONCAVE = 1;

    /// Positive when the corners run counter-clockwise, with y growing upwards.
    static float polyAreaArray(std::span<const MyPoint> polygon);

    /// The centre of the area, or of the corners when there is none. With `cornerMode` the middle between the
    /// first and the fourth corner.
    static MyPoint polygonCentroid(std::span<const MyPoint> polygon, bool cornerMode = false);

    /// Keeps the corners for the questions below.
    void initArray(std::span<const MyPoint> polygon);
    int vertexCount() const { return static_cast<int>(vertices.size()); }
    /// Whether a corner, counted from 0, points outwards; one on a straight side does.
    int vertexType(int index) const;
    /// Concave as soon as one corner is.
    int polygonType() const;

  private:
    std::vector<MyPoint> vertices;
    float signedArea = 0;
};
