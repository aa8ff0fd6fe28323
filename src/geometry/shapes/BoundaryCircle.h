// The smallest circle around some points, which gives regular polygons around a pattern their size, and a
// triangle within the points that follows from that circle. Breaks do not count.
#pragma once

#include "geometry/shapes/triangles.h"

#include <optional>
#include <span>
#include <utility>

class BoundaryCircle {
  public:
    /// No point, or one, has a circle of radius 0.
    explicit BoundaryCircle(std::span<const MyPoint> points);

    MyPoint circleCenter() const { return centre; }
    float circleRadius() const { return radius; }

    /// The points that hold the circle. Without a third one the two are a diameter.
    struct Perimeter {
        MyPoint first, second;
        std::optional<MyPoint> third;
    };
    const Perimeter& getPerimiterPoints() const { return perimeter; }

    /// The longest way between those points; where two are as long, from the third point to the first.
    std::pair<MyPoint, MyPoint> getBaseLine() const;
    /// That line with the point that lies farthest from it; of a flat top, its middle.
    MyMath::Triangle getInnerTriangle(std::span<const MyPoint> points) const;

    /// -1 inside the triangle or on a side, 0 on a corner, else the number of the side beyond which it lies.
    static int pointInTriangle(const MyMath::Triangle& triangle, MyPoint point);

  private:
    void calculateCircle();

    Perimeter perimeter;
    MyPoint centre;
    float radius = 0;
};
