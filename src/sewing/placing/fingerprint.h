// Tells whether lines are still the ones that they were. The plot object's arrays are open to every screen,
// so the placement looks at them instead of relying on being told.
#pragma once

#include "pattern/PlotLine.h"

#include <bit>
#include <cstdint>
#include <span>

using Fingerprint = std::uint64_t;

/// Takes a millisecond or two for the largest pattern.
inline Fingerprint fingerprintOf(std::span<const PlotLine> lines) {
    const auto mixed = [](Fingerprint print, MyPoint point) {
        constexpr Fingerprint odd = 0x9E3779B97F4A7C15;
        return std::rotl((print ^ std::bit_cast<Fingerprint>(point)) * odd, 29);
    };
    Fingerprint starts = lines.size(), ends = 1;
    for (const PlotLine& line : lines) {
        starts = mixed(starts, line.start());
        ends = mixed(ends, line.end());
    }
    return starts ^ std::rotl(ends, 32);
}
