// Small sums on plain numbers: the steps of plus and minus buttons, the smaller and larger of two, angles.
#pragma once

#include "core/text/numbers.h"

#include <cmath>

namespace QuiltCtl {

/// The value one step on, kept within its bounds; the upper one holds where they contradict each other.
template <typename Number>
Number clampIncrementVar(Number value, Number lower, Number upper, Number step) {
    Number next = value + step;
    if (next < lower) next = lower;
    if (next > upper) next = upper;
    return next;
}
inline float clampIncrement(float value, float lower, float upper, float step) {
    return clampIncrementVar(value, lower, upper, step);
}

}  // namespace QuiltCtl

namespace Utils {

/// Of numbers that may differ in type.
template <typename A, typename B>
auto minValue(A a, B b) {
    return a < b ? a : b;
}
template <typename A, typename B>
auto maxValue(A a, B b) {
    return a > b ? a : b;
}

/// Between two directions in degrees, the short way round.
inline double angleDifference(double a, double b) {
    const double difference = std::fabs(a - b);
    return difference > 180 ? std::fabs(difference - 360) : difference;
}

/// Of the nearest whole number.
inline bool isOdd(double value) {
    return numbers::toInt32(value) % 2 != 0;
}

}  // namespace Utils
