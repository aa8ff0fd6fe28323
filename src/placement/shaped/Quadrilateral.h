// Four corners into which a rectangle is bent so that its edges stay straight. Zones and the cells of a zoned
// border carry their patterns along this way.
#pragma once

#include "geometry/points/mathBasics.h"

struct Quadrilateral {
    MyPoint topLeft, topRight, bottomRight, bottomLeft;

    /// The place at a fraction of the way across and of the way down; beyond 0 and 1 it lies outside.
    MyPoint at(double across, double down) const {
        const auto part = [](double from, double to, double fraction) {
            return from + (to - from) * fraction;
        };
        return MyMath::toPoint(
            part(part(topLeft.x, topRight.x, across), part(bottomLeft.x, bottomRight.x, across), down),
            part(part(topLeft.y, topRight.y, across), part(bottomLeft.y, bottomRight.y, across), down));
    }
};
