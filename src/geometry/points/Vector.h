// The way from one place to another, in double precision: what constructions are worked out with before their
// result becomes a point again.
#pragma once

#include "geometry/points/mathBasics.h"

#include <cmath>

namespace MyMath {

struct Vector {
    double x = 0;
    double y = 0;

    double length() const { return std::sqrt(x * x + y * y); }
};

inline Vector between(MyPoint from, MyPoint to) {
    return {double{to.x} - from.x, double{to.y} - from.y};
}

inline double dot(Vector a, Vector b) {
    return a.x * b.x + a.y * b.y;
}
/// Positive when b points to the left of a, with y upwards.
inline double cross(Vector a, Vector b) {
    return a.x * b.y - a.y * b.x;
}

/// The point moved along a vector, so many times its length.
inline MyPoint moved(MyPoint point, Vector vector, double times = 1) {
    return toPoint(point.x + vector.x * times, point.y + vector.y * times);
}

}  // namespace MyMath
