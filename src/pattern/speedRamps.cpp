#include "pattern/speedRamps.h"

#include "core/text/numbers.h"

#include <algorithm>

namespace {

// The most by which the speed may change from one stitch to the next, in thousandths of a level.
double largestStep(const SpeedProfile& profile, double stitches) {
    constexpr double tenLevels = 10'000;
    const double change = 1000 * (profile.maxSpeed - profile.minSpeed);
    return std::min(stitches == 0 ? change : change / stitches, tenLevels);
}

void limitTo(double highest, int& speed) {
    if (speed > highest) speed = numbers::toInt32(highest);
}

}  // namespace

void applySpeedRamps(std::span<int> speeds, const SpeedProfile& profile, double stitchesPerInch) {
    const double fall = largestStep(profile, stitchesPerInch * profile.rampLengthIn);
    const double rise = largestStep(profile, stitchesPerInch * profile.rampLengthOut);
    for (std::size_t i = speeds.size(); i-- > 1;)
        limitTo(speeds[i] + fall, speeds[i - 1]);
    for (std::size_t i = 1; i < speeds.size(); ++i)
        limitTo(speeds[i - 1] + rise, speeds[i]);
}
