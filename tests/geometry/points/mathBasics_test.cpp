/*
 * Checks the small helpers for angles, ranges, comparing and text. Their edge cases matter most:
 * no direction, limits in reverse order, and results too large for a float.
 */
#include "geometry/points/mathBasics.h"

#include "geometry/testShapes.h"

#include <limits>

namespace {

TEST(MathBasics, anglesCoverTheWholeTurn) {
    const float pi = MyMath::toSingle(MyMath::pi);
    // Angles run from -pi to pi. With both sides zero the result is pi / 2, unlike std::atan2,
    // which gives 0.
    struct {
        float opp, adj, angle;
    } const cases[] = {{0, 1, 0},      {1, 1, pi / 4},        {1, -1, 3 * pi / 4},
                       {0, -1, pi},    {-1, -1, -3 * pi / 4}, {-1, 0, -pi / 2},
                       {0, 0, pi / 2}, {1, 5e-13F, pi / 2}};
    for (const auto& c : cases)
        EXPECT_FLOAT_EQ(MyMath::ATan2(c.opp, c.adj), c.angle) << c.opp << ' ' << c.adj;
}

TEST(MathBasics, boundsHoldInEitherOrder) {
    EXPECT_TRUE(MyMath::inBounds(2, 5, 1));
    EXPECT_FALSE(MyMath::inBounds(6, 5, 1));
    // One past the top limit wraps to the bottom one, and one below the bottom wraps to the top.
    EXPECT_EQ(MyMath::circularIndex(4, 3, 0), 0);
    EXPECT_EQ(MyMath::circularIndex(-1, 3, 0), 3);
    EXPECT_EQ(MyMath::circularIndex(2, 3, 0), 2);
}

TEST(MathBasics, pointsAreEqualWithinDecimals) {
    // A difference of 0.00004 vanishes at four decimals but not at five.
    EXPECT_TRUE(MyMath::pointsEqualPoints({1, 1}, {1.00004F, 1}, 4));
    EXPECT_FALSE(MyMath::pointsEqualPoints({1, 1}, {1.00004F, 1}, 5));
    EXPECT_FALSE(MyMath::pointsEqualPoints({1, 1}, {1, 2}, 0));
}

TEST(MathBasics, coordinatesBecomeText) {
    EXPECT_EQ(MyMath::coordsToString(1.23456F, 2, ",", 2), "1.23,2");
    EXPECT_EQ(MyMath::coordsToString(penUp, penUp, " ", 7), "-9999999 -9999999");
}

TEST(MathBasics, noCoordinateIsEverInfiniteOrNaN) {
    constexpr float largest = std::numeric_limits<float>::max();
    constexpr double endless = std::numeric_limits<double>::infinity();
    // Values beyond the range of a float stop at its largest value, with their sign.
    EXPECT_EQ(MyMath::toSingle(endless), largest);
    EXPECT_EQ(MyMath::toSingle(-1e300), -largest);
    // Infinity minus infinity is NaN, which would fail every later comparison, so it becomes 0.
    EXPECT_EQ(MyMath::toSingle(endless - endless), 0);
}

}  // namespace
