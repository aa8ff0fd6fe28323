// One continuous piece of a pattern: where its lines stand, how far it reaches and when it is sewn. The flat
// lines are described by them, and the sewing-order editor works on them.
#pragma once

#include "geometry/points/MyPoint.h"

#include <algorithm>

struct patternExtents {
    // Its lines, counted from 0, both included.
    int firstPos = 0, lastPos = 0;
    float xFirst = 0, yFirst = 0;
    float xLast = 0, yLast = 0;

    float minX = 0, maxX = 0;
    float minY = 0, maxY = 0;
    float ceX = 0, ceY = 0;  // the middle of this box

    float cX = 0, cY = 0;  // the place on its path where its number stands
    int SequenceNum = 0;   // its place in the sewing order, from 1
    bool Reverse = false;  // sewn from its last point to its first

    /// The box takes the next point, whatever that is.
    void resetMinMax() {
        minX = minY = noMinimum;
        maxX = maxY = -noMinimum;
    }
    void setMinMaxX(float x) {
        minX = std::min(minX, x);
        maxX = std::max(maxX, x);
    }
    void setMinMaxY(float y) {
        minY = std::min(minY, y);
        maxY = std::max(maxY, y);
    }
};
