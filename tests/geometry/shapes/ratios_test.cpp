#include "geometry/shapes/ratios.h"

#include "geometry/testShapes.h"

namespace {

TEST(Ratios, pointsGoIntoABoxAndOutAgain) {
    constexpr auto box = "0,0:10,0:10,5:0,5";
    EXPECT_EQ(MyMath::ratioizePoint(box, {5, 5}), "0.5,1");
    EXPECT_EQ(MyMath::deRatioizePoint(box, {0.5F, 1}), "5,5");
    constexpr auto flat = "2,0:2,0:2,5:2,5";
    EXPECT_EQ(MyMath::ratioizePoint(flat, {7, 5}), "7,1");
    EXPECT_EQ(MyMath::deRatioizePoint(flat, {7, 1}), "2,5");
    EXPECT_EQ(MyMath::ratioizePoint("0,0:1,1", {7, 5}), "7,5");
}

TEST(Ratios, tiltedBoxesCanBeFlipped) {
    constexpr auto box = "1,0:4,1:3,5:0,3";
    const struct {
        MyPoint ratio;
        const char* flips;
        const char* place;
    } cases[] = {
        {{0, 0}, "1,1", "1,0"},        {{1, 0}, "1,1", "4,1"},  {{1, 1}, "1,1", "3,5"},
        {{0, 1}, "1,1", "0,3"},        {{0, 0}, "-1,1", "4,1"}, {{0, 0}, "1,-1", "0,3"},
        {{0.5F, 0}, "1,1", "2.5,0.5"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(MyMath::deRatioizePointTiltedBox(box, c.ratio, c.flips), c.place) << c.flips;
    EXPECT_EQ(MyMath::deRatioizePointTiltedBox("0,0:1,0:1,1", {0.5F, 2}, "1,1"), "0.5,2");
}

TEST(Ratios, raysMeetWhatLiesBeforeThem) {
    EXPECT_THAT(MyMath::angularIntersect({0, 0}, {1, 0.5F}, {4, 0}, {4, 4}), isAt(4, 2));
    EXPECT_THAT(MyMath::angularIntersect({0, 0}, {1, 0}, {4, -4}, {4, 4}), isAt(4, 0)) << "through angle 0";
    EXPECT_THAT(MyMath::angularIntersect({0, 0}, {1, 0}, {4, 0}, {4, 4}), isAt(4, 0));
    EXPECT_TRUE(isPenUp(MyMath::angularIntersect({0, 0}, {1, 1}, {4, 0}, {4, 4})));
    EXPECT_TRUE(isPenUp(MyMath::angularIntersect({0, 0}, {-1, 0}, {4, -4}, {4, 4})));
}

}  // namespace
