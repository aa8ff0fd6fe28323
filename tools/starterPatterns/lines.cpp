/*
 * Builds the narrow lines, two from formulas and two from a short unit handed to alternated. The
 * formulas take a sine from a steady advance in x; where the sine is the faster, the line runs
 * backwards for a while, and that makes the loops.
 */
#include "designs.h"
#include "shapes.h"

#include <cmath>
#include <numbers>

// Narrow lines for sashings and small borders.

namespace {

constexpr double pi = std::numbers::pi;

Design ribbon() {
    const auto at = [](double t) { return Point{1.2 * t / pi - 0.52 * std::sin(2 * t), std::sin(t)}; };
    // At 1.2 inches for each pi, this comes to 12 inches and five whole waves.
    return {"Candy Ribbon", Path().formula(at, 0, 10 * pi, 80)};
}

Design coil() {
    const auto at = [](double t) { return Point{0.6 * t / pi - 0.95 * std::sin(t), 1 - std::cos(t)}; };
    return {"Bedspring", Path().formula(at, 0, 20 * pi, 160)};
}

Design stars() {
    Path unit({0, 0}, -20);
    unit.curve({{1, -0.2, 0}}).add(star(0.85)).turn(0).curve({{2, 0, 20}});
    return {"Star Garland", alternated(unit, 6)};
}

Design tendrils() {
    Path unit = swirl(0.43, 1.1, 1.05);
    unit.curve({{2, unit.start().y - 1.9, 0}});
    return {"Curling Tendrils", alternated(unit, 6)};
}

}  // namespace

std::vector<Design> lines() {
    return {ribbon(), coil(), stars(), tendrils()};
}
