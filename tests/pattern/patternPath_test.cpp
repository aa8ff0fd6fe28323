/*
 * Checks that 100,001 joined splines give at most 500,000 points, while the one tall curve in
 * front still gets fifty steps.
 */
#include "pattern/patternPath.h"

#include <gtest/gtest.h>

TEST(patternPath, keepsAGreatManyCurvesWithinWhatCanBeSewnAndTheLongOnesRound) {
    std::vector<Segment> pattern(100'001);
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        // Dividing by 1024 is exact here, so neighbouring curves meet without a gap.
        const float x = static_cast<float>(i) / 1024;
        const float end = static_cast<float>(i + 1) / 1024;
        const float rise = i == 0 ? 10 : 0.001F;
        pattern[i].makeSeg(Segment::spline, x, 0, x, rise, end, rise, end, 0, 0);
    }
    const std::vector<MyPoint> path = patternPath(pattern);
    EXPECT_LE(path.size(), 500'000U);
    EXPECT_EQ(path[50], pattern.front().vertex2());
    EXPECT_EQ(path.back(), pattern.back().vertex2());
}
