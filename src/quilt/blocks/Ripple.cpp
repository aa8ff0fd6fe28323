/*
 * Bends the top and bottom of a block into waves: each edge gets a height as a share of the block,
 * and points between are spread evenly from one to the other.
 */
#include "quilt/blocks/Ripple.h"

#include "quilt/blocks/Quilt.h"

#include <cmath>

Ripple::Ripple(const Block& block, const Quilt& quilt)
    : top{block.ENVT, block.InvT, double{quilt.BlockWidth} * quilt.Columns / block.RepT, -1},
      bottom{block.ENVB, block.InvB, double{quilt.BlockWidth} * quilt.Columns / block.RepB, 1},
      height(block.height) {}

double Ripple::Envelope::rippleEnvelope(double x) const {
    constexpr double turn = 6.28318;
    const double waves = x / period;
    const double within = waves - std::floor(waves);
    switch (shape) {
        case zigzag:
            return 0.3 * side + 0.8 * inversion * (within < 0.5 ? within - 0.25 : 0.75 - within);
        case hills:
            return 0.3 * side + 0.2 * inversion * std::sin(waves * turn);
        case valleys:
            return 0.3 * side + 0.2 * inversion * std::cos(waves * turn);
        case arches: {
            const double half = period / 2;
            // Radius of an arc that rises 1 over one period: for a half of 10 it is 50.5, and rise
            // goes from 0 at the ends to 1 in the middle.
            const double radius = (half * half + 1) / 2;
            const double aside = half - within * period;
            const double rise = std::sqrt(std::max(radius * radius - aside * aside, 0.0)) - (radius - 1);
            return 0.3 * side - 0.4 * inversion * (rise - 0.5);
        }
        default:
            return 0.5 * side;
    }
}

double Ripple::rippleOffset(double x, double below, double middle) const {
    if (top.shape == normal && bottom.shape == normal) return middle + below;
    const double upper = top.rippleEnvelope(x), lower = bottom.rippleEnvelope(x);
    // A point at below = -height / 2 lands on middle + upper * height, one at height / 2 on middle
    // + lower * height.
    return middle + (lower + upper) * height / 2 + (lower - upper) * below;
}
