// The one source of chance for the effects and edits of a fill.
#pragma once

#include <random>

namespace fillRandom {

struct State {
    std::minstd_rand generator{std::random_device()()};
};
inline State state;

/// From 0 up to, but without, 1.
inline float nextRandom() {
    constexpr unsigned steps = 1U << 20;
    return static_cast<float>(state.generator() % steps) / steps;
}

}  // namespace fillRandom
