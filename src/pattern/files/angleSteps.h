// Cuts the sweep of an arc into steps, for the readers of formats that hold circles and ellipses.
#pragma once

#include "geometry/points/mathBasics.h"

#include <cmath>

inline constexpr double fullTurn = 2 * MyMath::pi;

/// Calls `take` with the angle at the end of each step, from `start` on: steps of a hundredth of a turn and a
/// shorter one for what is left, or three for a sweep below one such step. A negative sweep runs backwards.
template <typename Take>
void forEachAngle(double start, double sweep, Take&& take) {
    constexpr double standardStep = fullTurn / 100;
    constexpr double negligible = 1e-9;  // of a step: what rounding leaves over
    const double steps = std::fabs(sweep) / standardStep;
    const int count = steps < 1 ? 3 : static_cast<int>(std::ceil(steps - negligible));
    const double step = steps < 1 ? sweep / 3 : std::copysign(standardStep, sweep);
    for (int i = 1; i < count; ++i)
        take(start + i * step);
    take(start + sweep);
}
