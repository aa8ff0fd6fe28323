#include "pattern/speedRamps.h"

#include <gmock/gmock.h>
#include <vector>

namespace {

TEST(SpeedRamps, slowDownBeforeASlowStitchAndSpeedUpBehindIt) {
    SpeedProfile profile;
    profile.minSpeed = 5;
    profile.maxSpeed = 20;
    std::vector<int> speeds = {5000, 20000, 20000, 20000, 20000, 20000, 20000, 5000, 20000, 5000};
    applySpeedRamps(speeds, profile, 10);
    EXPECT_THAT(speeds, testing::ElementsAre(5000, 8000, 11000, 14000, 14000, 11000, 8000, 5000, 8000, 5000));

    // Without a ramp the change is still spread: no carriage jumps by more than ten levels.
    profile.rampLengthIn = profile.rampLengthOut = 0;
    speeds = {5000, 20000, 20000, 5000};
    applySpeedRamps(speeds, profile, 10);
    EXPECT_THAT(speeds, testing::ElementsAre(5000, 15000, 15000, 5000));
}

}  // namespace
