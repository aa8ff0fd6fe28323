// Triangles, and places told by the sector in which they lie as seen from a triangle's centre: so a pattern
// goes from one triangle into another.
#pragma once

#include "geometry/points/Vector.h"

#include <array>

namespace MyMath {

using Triangle = std::array<MyPoint, 3>;

/// False when the corners lie within 0.0001 of one line.
bool hasArea(const Triangle& triangle);

struct SectorPlace {
    int sector = 0;  // 1 between the first and the second corner, 2, 3; 0 for a break
    // The way from the centre, as multiples of the ways to the two corners of the sector.
    float toFirst = 0, toSecond = 0;

    /// 0 at the centre, 1 on the triangle's outline.
    double radialRatio() const { return double{toFirst} + toSecond; }
};

/// The ways from a centre inside a triangle to its corners.
class Spokes {
  public:
    Spokes(const Triangle& triangle, MyPoint hub);

    /// A place on a spoke lies in the sector with the lower number. In a triangle without area, in none.
    SectorPlace placeOf(MyPoint point) const;

    MyPoint pointAt(SectorPlace place) const {
        if (place.sector == 0) return breakPoint;
        const Vector& first = ways[place.sector - 1];
        const Vector& second = ways[place.sector];
        return toPoint(centre.x + first.x * place.toFirst + second.x * place.toSecond,
                       centre.y + first.y * place.toFirst + second.y * place.toSecond);
    }

  private:
    MyPoint centre;
    std::array<Vector, 4> ways;  // the first once more at the end
};

}  // namespace MyMath
