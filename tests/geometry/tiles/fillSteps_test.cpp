#include "geometry/tiles/fillSteps.h"

#include <gtest/gtest.h>

TEST(FillSteps, wavesAreSampledFromEndToEnd) {
    EXPECT_EQ(MyMath::getCosSteps(1, 5), "1,0.7071068,-4.371139E-08,-0.7071068,-1");
    EXPECT_EQ(MyMath::getSineSteps(1, 5), "0,0.7071068,1,0.7071068,-8.742278E-08");
    EXPECT_EQ(MyMath::getCosSteps(2, 1), "1");
}

TEST(FillSteps, stepsChangeByAFactor) {
    EXPECT_EQ(MyMath::getLogScaleSteps(0.5F, 4), "1,0.5,0.25,0.125:1.875");
    EXPECT_EQ(MyMath::getLogScaleSteps(0.9F, 3), "1,0.9,0.8099999:2.71");
    EXPECT_EQ(MyMath::getLogScaleSteps(0.5F, 0), ":0");

    EXPECT_EQ(MyMath::getSymmetricLogScaleSteps(0.5F, 4), "1,0.5,0.5,1:3");
    EXPECT_EQ(MyMath::getSymmetricLogScaleSteps(0.5F, 5), "1,0.5,0.125,0.5,1:3.125");
    EXPECT_EQ(MyMath::getSymmetricLogScaleSteps(0.5F, 1), "0.5:0.5");
    EXPECT_EQ(MyMath::getSymmetricLogScaleSteps(0.9F, 6), "1,0.9,0.81,0.81,0.9,1:5.42");
    EXPECT_EQ(MyMath::getSymmetricLogScaleSteps(0, 4), "1,0,0,1:2");
}

TEST(FillSteps, rampsShareTheSteps) {
    const struct {
        int periods, steps;
        const char* ramps;
    } cases[] = {
        {1, 4, "1,0.3333333,-0.3333334,-1"},
        {2, 6, "1,0,-1,-0.3333333,0.3333334,1"},
        {4, 9, "1,-1,-0.3333333,0.3333334,1,0,-1,0,1"},
        {5, 7, "1,0,1,0,-1,1,-1"},
        {3, 1, "1,1,"},
        {0, 5, ""},
    };
    for (const auto& c : cases)
        EXPECT_EQ(MyMath::getLinearScaleSteps(c.periods, c.steps), c.ramps) << c.periods << ' ' << c.steps;
}
