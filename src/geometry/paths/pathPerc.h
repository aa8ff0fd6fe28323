// A cut through the path of a pattern: where a part that begins there starts, and where one that ends there
// stops. Polygon placement keeps one for every percent of a path's length.
#pragma once

#include "core/text/numbers.h"
#include "geometry/points/MyPoint.h"

#include <string>

struct pathPerc {
    MyPoint startPoint;
    int startIDX = 0;  // the first whole point behind the cut
    MyPoint endPoint;
    int endIDX = 0;  // the last whole point before it

    void init() { *this = {{emptyPoint, emptyPoint}, -1, {emptyPoint, emptyPoint}, -1}; }

    std::string toString() const {
        return startPoint.toString() + "  " + numbers::toText(startIDX) + "  " + endPoint.toString() + "  " +
               numbers::toText(endIDX);
    }
};
