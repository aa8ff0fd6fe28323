// A straight line of a pattern on its way to the machine: as loaded, as placed, or one stitch. The plot
// object's arrays are made of them.
#pragma once

#include "geometry/points/mathBasics.h"
#include "geometry/points/MyPoint.h"

struct PlotLine {
    float x1 = 0, y1 = 0;
    float x2 = 0, y2 = 0;
    int colour = 0;

    MyPoint start() const { return {x1, y1}; }
    MyPoint end() const { return {x2, y2}; }
    /// In inches, like the coordinates.
    double length() const { return MyMath::distanceCoords(x1, y1, x2, y2); }

    bool operator==(const PlotLine&) const = default;
};
