/*
 * Checks directions, the differences between them and the side of a line, then whether segments
 * cross. Angles run counter-clockwise from the x axis, and true as the last argument of the angle
 * functions asks for degrees.
 */
#include "geometry/points/slopes.h"

#include "geometry/lines/crossings.h"

#include <gtest/gtest.h>

TEST(slopes, directionsAndTheirDifferences) {
    using namespace MyMath;
    EXPECT_EQ(getAngleFromCoords(0, 0, -1, 0, true), 180);
    EXPECT_EQ(getAngleFromCoords(0, 0, 0, -1, true), 270);
    EXPECT_EQ(getAngleFromCoords(0, 0, 1, -1, true), 315);
    EXPECT_EQ(getAngleFromCoords(2, 2, 2, 2, true), 0);
    EXPECT_FLOAT_EQ(getAngleFromCoords(0, 0, 1, 1, false), 0.7853982F);
    // The difference goes the short way past 360, so it is 20 and not 340.
    EXPECT_EQ(angleDiffAsSingle(350, 10, true), 20);
    EXPECT_EQ(angleDiffAsSingle(0, 180, true), 180);
    EXPECT_NEAR(getAngleABCbySlopes({0, 0}, {1, 0}, {1, 1}, true), 90, 1e-9);
    EXPECT_TRUE(isParallel({0, 0}, {1, 0}, {5, 5}, {9, 5}, 0));
    // Direction counts: the second line runs the opposite way, 180 degrees apart, and a tolerance
    // of 179 does not cover that.
    EXPECT_FALSE(isParallel({0, 0}, {1, 0}, {9, 5}, {5, 5}, 179));
    EXPECT_EQ(whichSideOfLine(0, 1, 0, 0, 1, 0), -1);
    EXPECT_EQ(whichSideOfLine(0, -1, 0, 0, 1, 0), 1);
}

TEST(crossings, tellCrossingFromTouchingAndOverlap) {
    const struct {
        MyPoint p1, q1, p2, q2;
        bool cross, overlap;
    } cases[] = {
        {{0, 0}, {2, 2}, {0, 2}, {2, 0}, true, true},   {{0, 0}, {1, 1}, {2, 2}, {3, 3}, false, false},
        {{0, 0}, {2, 0}, {1, 0}, {3, 0}, false, true},  {{0, 0}, {2, 0}, {1, 0}, {1, 5}, true, true},
        {{0, 0}, {2, 0}, {3, 0}, {3, 5}, false, false},
    };
    for (const auto& [p1, q1, p2, q2, cross, overlap] : cases) {
        // The end q2 differs in every row, so it names the row that failed.
        SCOPED_TRACE(q2.toString());
        EXPECT_EQ(MyMath::doIntersect(p1, q1, p2, q2, false), cross);
        // True also counts segments that overlap on one line; an end touching the other segment
        // counts either way.
        EXPECT_EQ(MyMath::doIntersect(p1, q1, p2, q2, true), overlap);
    }
    // A segment wholly inside meets no side and does not count.
    EXPECT_FALSE(MyMath::lineRectangleIntersect({1, 1}, {2, 2}, {0, 0}, {4, 4}));
    EXPECT_TRUE(MyMath::lineRectangleIntersect({1, 1}, {2, 9}, {0, 0}, {4, 4}));
}
