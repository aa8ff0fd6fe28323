#include "geometry/tiles/tileSections.h"

#include "geometry/testShapes.h"

#include <gtest/gtest.h>

using namespace PointListUtils;

TEST(tileSections, fitsTilesOfOneTwoOrFourSections) {
    const struct {
        const char* tile;
        const char* fitted;
    } cases[] = {
        {"0,0:2,1", "0,0:1,1"},
        {"0,0:2,0", "0,0:1,0"},
        {"1,1:3,2#2,2:#:3,3", "0,0:1,0.5#0.5,0.5#1,1"},
        {"0,0:2,1%2,2:0,1$0,0:2,2", "0,0:1,0.5%1,1:0,0.5"},
        {"0,0:1,1%1,0:2,1%1,1:2,2%0,1:1,2", "0,0:1,1%0,0:1,1%0,0:1,1%0,0:1,1"},
        {"0,0:1,0%1,0:2,0%1,0:2,0%0,0:1,0", "0,0:1,0%0,0:1,0%0,0:1,0%0,0:1,0"},
        {"0,0:1,1%1,1:2,2%2,2:3,3", ""},
        {"", ""},
    };
    for (const auto& [tile, fitted] : cases)
        EXPECT_EQ(fitTileSections(tile), fitted) << tile;
}

TEST(tileSections, laysTilesIntoCells) {
    const FourPoints square{{{0, 0}, {2, 0}, {2, 2}, {0, 2}}};
    const FourPoints skewed{{{0, 0}, {4, 0}, {4, 2}, {0, 4}}};
    const auto skew = [](const char* tile, const FourPoints& corners) {
        return skewTileSections(tile, corners, getQuadFrame(corners).sides);
    };
    EXPECT_EQ(mapSectionToQuad("0,0:1,1", square), "0,0:2,2$0,0:2,2$0,0:2,2:1:1");
    EXPECT_EQ(skew("0,0:1,1", square), mapSectionToQuad("0,0:1,1", square));
    EXPECT_EQ(mapSectionToQuad("0.5,0.5", skewed), "2,1.5$2,1.5:2,1.5$2,1.5:0,0:0.75:0.75");
    // The box is exact, the points are not; a step straight up or down has the steepest slope.
    EXPECT_EQ(skew("0,0:0,0.12345#0.5,1%1,1:1,0", square),
              "0,0:0,0.247#1,2%2,2:2,0$0,0:2,2$0,0:0,0.247:10000:1.753^2,2:2,0:-10000:-10000");
    EXPECT_EQ(skew("0,0:1,1%0,0:1,1%0,0:1,1%0,0:1,1", square),
              "0,0:1,1%1,0:2,1%1,1:2,2%0,1:1,2$0,0:2,2$0,0:1,1:1:1^1,0:2,1:1:1^1,1:2,2:1:1^0,1:1,2:1:1");
    EXPECT_EQ(skew("0,0:1,1%0,0:1,1%0,0:1,1", square), "");
}

TEST(tileSections, cellsWithSidesOfAnyLengthKeepTheirCorners) {
    RandomShapes random;
    for (int round = 0; round < 3000; ++round) {
        const auto polygon = random.convexPolygon(random.point(), 5, 4);
        FourPoints corners{polygon[0], polygon[1], polygon[2], polygon[3]};
        const double u = random.number(0, 1);
        const double v = random.number(0, 1);
        std::vector<MyPoint> points{{0, 0}, {1, 0}, {1, 1}, {0, 1}, MyMath::toPoint(u, v)};
        if (round % 2 == 0) corners[round / 2 % 4] = corners[(round / 2 + 1) % 4];
        mapSectionToQuad(points, corners);
        for (int i = 0; i < 4; ++i)
            ASSERT_THAT(points[i], isAt(corners[i].x, corners[i].y));
        // Across the cell both ways, lines between the same fractions of opposite sides meet in the point.
        const auto along = [](MyPoint a, MyPoint b, double part) {
            return MyMath::toPoint(a.x + (double{b.x} - a.x) * part, a.y + (double{b.y} - a.y) * part);
        };
        const MyPoint low = along(corners[0], corners[1], u);
        const MyPoint high = along(corners[3], corners[2], u);
        const MyPoint left = along(corners[0], corners[3], v);
        const MyPoint right = along(corners[1], corners[2], v);
        ASSERT_TRUE(low == high || distanceToLine(low, high, points[4]) < 0.0005);
        ASSERT_TRUE(left == right || distanceToLine(left, right, points[4]) < 0.0005);
    }
}
