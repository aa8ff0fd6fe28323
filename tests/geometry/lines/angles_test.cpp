/*
 * Pins the conventions of the free geometry functions: directions, signed angles, winding numbers,
 * sides of a line, boxes, intervals and rotation. Most cases are small shapes with answers that
 * can be checked by hand. The winding number is also compared with an independent count on random
 * polygons.
 */
#include "geometry/lines/angles.h"

#include "geometry/testShapes.h"

namespace {

TEST(Angles, directionsRunOnceRound) {
    const struct {
        MyPoint to;
        double degrees;
    } cases[] = {{{1, 0}, 0},     {{1, 1}, 45},   {{0, 1}, 90},   {{-1, 1}, 135}, {{-1, 0}, 180},
                 {{-1, -1}, 225}, {{0, -1}, 270}, {{1, -1}, 315}, {{0, 0}, 0}};
    for (const auto& [to, degrees] : cases) {
        // Multiples of 90 degrees must come out exact; the others may carry rounding from the
        // conversion.
        EXPECT_NEAR(MyMath::getAnglePoints({0, 0}, to, true), degrees,
                    std::fmod(degrees, 90) == 0 ? 0 : 1e-9);
        EXPECT_NEAR(MyMath::getAnglePoints({0, 0}, to), degrees * MyMath::pi / 180, 1e-12);
    }
    // The difference is taken the short way round: 2 * pi - 6.1 = 0.18318531.
    EXPECT_NEAR(MyMath::angleDiff(0.1, 6.2), 0.18318531, 1e-8);
    EXPECT_DOUBLE_EQ(MyMath::angleDiff(350, 10, true), 20);
    EXPECT_FLOAT_EQ(MyMath::GetAngleABC({1, 0}, {0, 0}, {0, 1}), 1.5707964F);
    EXPECT_FLOAT_EQ(MyMath::GetAngleABC({0, 1}, {0, 0}, {1, 0}), -1.5707964F);
}

TEST(Angles, polygonsRunRoundWhatIsInside) {
    std::vector<MyPoint> square{{1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
    // Corners that run from the x axis towards the y axis count as -1, and the reversed order as
    // 1.
    EXPECT_EQ(MyMath::windingNumber(square, {0, 0}), -1);
    EXPECT_EQ(MyMath::windingNumber(square, {5, 5}), 0);
    std::reverse(square.begin(), square.end());
    EXPECT_EQ(MyMath::windingNumber(square, {0, 0}), 1);
    EXPECT_EQ(MyMath::windingNumber(square, {0, 1}), 1) << "on an edge";
    EXPECT_TRUE(MyMath::pointInPolygon(square, {0.5F, 0}));
    EXPECT_FALSE(MyMath::pointInPolygon(square, {1.5F, 0}));
    EXPECT_FALSE(MyMath::pointInPolygon({}, {0, 0}));
}

// Counted by the whole turns of the direction in which the corners are seen.
TEST(Angles, windingNumberHoldsForAnyPolygon) {
    RandomShapes shapes;
    for (int i = 0; i < 3000; ++i) {
        std::vector<MyPoint> polygon(3 + i % 9);
        for (MyPoint& corner : polygon)
            corner = shapes.point(10);
        const MyPoint p = shapes.point(10);
        double turned = 0;
        for (std::size_t k = 0; k < polygon.size(); ++k) {
            const MyPoint next = polygon[(k + 1) % polygon.size()];
            const double from = std::atan2(polygon[k].y - p.y, polygon[k].x - p.x);
            // The remainder brings each turn between two corners into -pi to pi, so the sum comes
            // to whole turns even where atan2 jumps.
            turned += std::remainder(std::atan2(next.y - p.y, next.x - p.x) - from, 2 * M_PI);
        }
        const int winding = static_cast<int>(std::lround(turned / 2 / M_PI));
        EXPECT_EQ(MyMath::windingNumber(polygon, p), -winding);
        // Inside means an odd number of turns, so a place circled twice counts as outside.
        EXPECT_EQ(MyMath::pointInPolygon(polygon, p), winding % 2 != 0);
    }
}

TEST(Angles, placeInsideAPolygonIsFoundBesideItsFirstEdge) {
    // The place lies 1 inwards from the middle of the first edge, 5,0, whichever way the corners
    // run.
    EXPECT_THAT(MyMath::findPointInPolygon("0,0:10,0:10,10:0,10", 1), isAt(5, 1));
    EXPECT_THAT(MyMath::findPointInPolygon("0,0:0,10:10,10:10,0", 1), isAt(1, 5));
    // In the last square, of side 0.5, a step of 1 from the edge leaves it on either side; 0,0
    // then means that nothing was found.
    for (const char* without : {"", "3,3:3,3", "1,1:1.5,1:1.5,1.5:1,1.5"})
        EXPECT_THAT(MyMath::findPointInPolygon(without, 1), isAt(0, 0)) << without;
}

TEST(Angles, sidesOfALine) {
    // At x = 0 this line is at height 5, so 0,8 has the greater y, which counts as right for a
    // line running towards greater x.
    EXPECT_TRUE(MyMath::pointToRight({-10, 0}, {10, 10}, {0, 8}));
    EXPECT_FALSE(MyMath::pointToRight({-10, 0}, {10, 10}, {7, 8}));
    EXPECT_TRUE(MyMath::pointToRight({5, 0}, {9, 0}, {4, 3}));
    EXPECT_TRUE(MyMath::PointsOnSameSide({1, 1}, {5, 3}, {0, 0}, {9, 0}));
    EXPECT_FALSE(MyMath::PointsOnSameSide({1, 1}, {5, -3}, {0, 0}, {9, 0}));
    // A point on the line itself agrees with either side.
    EXPECT_TRUE(MyMath::PointsOnSameSide({1, 0}, {5, -3}, {0, 0}, {9, 0}));
}

TEST(Angles, boxesAndIntervalsIncludeTheirEdges) {
    EXPECT_TRUE(MyMath::inBoxPoints({10, 10}, {0, 0}, {10, 5}));
    EXPECT_FALSE(MyMath::inBoxPoints({10, 10}, {0, 0}, {5, 11}));
    EXPECT_TRUE(MyMath::isContained(0, 10, 0, 10, 0));
    // The margin is a share of the length: 0.1 * 10 = 1 lets -1 in and keeps -1.5 out.
    EXPECT_TRUE(MyMath::isContained(-1, 9, 0, 10, 0.1F));
    EXPECT_FALSE(MyMath::isContained(-1.5F, 9, 0, 10, 0.1F));
}

TEST(Angles, pointsTurnAboutACentre) {
    std::vector<MyPoint> points{{2, 1}, {penUp, penUp}, {1, 1}};
    // The pen-up mark is no place and must come through unturned, or the break in the path would
    // be lost.
    MyMath::rotateArray(points, {1, 1}, MyMath::toSingle(MyMath::pi / 2));
    EXPECT_THAT(points, testing::ElementsAre(isAt(1, 2), isAt(penUp, penUp), isAt(1, 1)));
}

}  // namespace
