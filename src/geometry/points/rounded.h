// Ends that files and cutting have moved by a hair are compared at three decimals.
#pragma once

#include "core/text/numbers.h"
#include "geometry/points/MyPoint.h"

inline MyPoint rounded(MyPoint point) {
    return {numbers::roundTo(point.x, 3), numbers::roundTo(point.y, 3)};
}
