// The weights of the control points at every hundredth of a curve. The flatteners take their points from
// them, the designer the edges of its transform envelope.
#pragma once

#include <array>

struct CurveWeights {
    std::array<double, 4> cubic;      // of vertex 1, both handles and vertex 2
    std::array<double, 3> quadratic;  // of vertex 1, the control point and vertex 2

    /// From 0 at vertex 1 to 1 at vertex 2.
    static constexpr CurveWeights at(double t) {
        const double r = 1 - t;
        return {{r * r * r, 3 * t * r * r, 3 * t * t * r, t * t * t}, {r * r, 2 * t * r, t * t}};
    }
};

inline constexpr auto curveWeights = [] {
    std::array<CurveWeights, 101> weights{};
    for (int i = 0; i <= 100; ++i)
        weights[i] = CurveWeights::at(i / 100.0);
    return weights;
}();
