/*
 * Checks a straight segment: its angle, the hit test against a point, the joining of neighbours
 * and the texts it is read from and written to. The helper sets both ends through setSegment, so
 * each test starts from a complete segment.
 */
#include "geometry/points/singleSegment.h"

#include <gtest/gtest.h>

namespace {

singleSegment segment(float x1, float y1, float x2, float y2) {
    singleSegment result;
    result.setSegment(x1, y1, x2, y2);
    return result;
}

}  // namespace

TEST(singleSegment, knowsItsDirection) {
    const struct {
        float x, y;
        double degrees;
    } cases[] = {{1, 0, 0},     {1, 1, 45},   {0, 1, 90},   {-1, 1, 135},      {-1, 0, 180},
                 {-1, -1, 225}, {0, -1, 270}, {1, -1, 315}, {3, -4, 306.8699}, {0, 0, 0}};
    for (const auto& [x, y, degrees] : cases)
        EXPECT_EQ(segment(0, 0, x, y).degAngle, degrees) << x << ',' << y;
    // Half of 3.14159265. EXPECT_DOUBLE_EQ forgives only the last few bits, so a more exact pi
    // would fail.
    EXPECT_DOUBLE_EQ(segment(0, 0, 0, 1).radAngle, 1.570796325);
}

TEST(singleSegment, hitsOnlyNearItself) {
    // A negative result is a miss. Within the reach of 0.5 an end counts before the line: 0.3,0.1
    // lies 0.1 from the line but gives 0.31623, its distance from 0,0.
    const struct {
        double x, y, distance;
    } cases[] = {{0.3, 0.1, 0.31623}, {5, 0.2, 0.2}, {5, 2, -2}, {12, 1, -1}, {12, 0, -2}};
    for (const auto& [x, y, distance] : cases)
        EXPECT_NEAR(segment(0, 0, 10, 0).distanceFromPoint(x, y, 0.5), distance, 1e-5) << x << ',' << y;
    EXPECT_LT(segment(1, 1, 1, 1).distanceFromPoint(3, 1, 0.5), 0);
}

TEST(singleSegment, closesSmallGaps) {
    const auto prior = segment(0, 0, 1, 1);
    EXPECT_TRUE(prior.segConnected(segment(1.0004F, 1, 2, 2)));
    EXPECT_FALSE(prior.segConnected(segment(1.0006F, 1, 2, 2)));

    auto next = segment(1, 1.125F, 2, 2);
    EXPECT_FALSE(next.endsConnected(prior, 0));
    EXPECT_TRUE(next.endsConnected(prior, 0.125F));
    // endsConnected accepts a gap equal to the limit, while closeGap moves the start only if the
    // gap is smaller. Floats hold 0.125 exactly, so the edge itself can be tested.
    next.closeGap(prior, 0.125F);
    EXPECT_EQ(next.y1, 1.125F);
    next.closeGap(prior, 0.2F);
    EXPECT_TRUE(next.endsConnected(prior, 0));
    EXPECT_NE(next.LENGTH, segment(1, 1, 2, 2).LENGTH);
}

TEST(singleSegment, readsAndWritesItsTexts) {
    singleSegment read;
    // With true the ends come back swapped, with false as written.
    EXPECT_TRUE(read.toObject("5,1:2,3", true));
    EXPECT_EQ(read.getPointList(), "2,3:5,1");
    EXPECT_TRUE(read.toObject("5,1:2,3", false));
    EXPECT_EQ(read.toString(false), "5,1,2,3");
    EXPECT_FALSE(read.toObject("5,1", false));

    EXPECT_EQ(segment(0, 0, 0, 5).serialize(), "0,0,0,5,0,5,1.570796325,90");
    EXPECT_TRUE(read.deSerialize("1.23456,2,3,4,0", 2));
    EXPECT_EQ(read.toString(true), "1.23,2,3,4");
    EXPECT_FALSE(read.deSerialize("7,x", 2));
    // Each coordinate is padded to 12 characters, the length to 8.
    EXPECT_EQ(segment(1.5F, 2, 10, -3.25F).formatCoords(),
              "1.5         2           10          -3.25       9.9906  ");
}
