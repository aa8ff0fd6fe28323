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

/// What turns and scales `from` into `to`: x along it, y to its left.
inline Vector quotient(Vector to, Vector from) {
    const double square = dot(from, from);
    return {dot(from, to) / square, cross(from, to) / square};
}
/// A vector turned and scaled by such a quotient.
inline Vector turned(Vector vector, Vector turn) {
    return {turn.x * vector.x - turn.y * vector.y, turn.y * vector.x + turn.x * vector.y};
}

/// The point moved along a vector, so many times its length.
inline MyPoint moved(MyPoint point, Vector vector, double times = 1) {
    return toPoint(point.x + vector.x * times, point.y + vector.y * times);
}

}  // namespace MyMath
