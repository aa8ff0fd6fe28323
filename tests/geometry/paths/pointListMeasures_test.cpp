/*
 * Checks how lists of points in text form are counted, measured and scaled. Most expectations are
 * worked out by hand. The thickness, which is the greatest vertical extent of a pattern at one x,
 * is also compared with a slow and simple calculation over random paths.
 */
#include "geometry/paths/pointListMeasures.h"

#include "geometry/points/pointListText.h"
#include "geometry/testShapes.h"
#include "geometry/tiles/tileSections.h"

#include <gtest/gtest.h>

using namespace PointListUtils;

TEST(pointListMeasures, countsEntries) {
    // The count is one more than the number of separators, so the three in ":#:" make 4 out of two
    // points. An empty list counts 0.
    EXPECT_EQ(countPointListItems("0,0:1,1#2,2%3,3"), 4);
    EXPECT_EQ(countPointListItems("0,0:#:1,1"), 4);
    EXPECT_EQ(countPointListItems(""), 0);
    EXPECT_EQ(removeBreaks("0,0:#:1,1#2,2"), "0,0:1,1:2,2");
}

TEST(pointListMeasures, findsTheLongestWayThroughAPattern) {
    const auto axis = [](const char* list) { return getMajorAxis(pointListToArray(list)); };
    // The two points farthest apart come first and third. Second and fourth are the points
    // farthest to the right and to the left of the way between them.
    EXPECT_EQ(axis("0,0:4,0:2,1:2,-1"), "0,0:2,-1:4,0:2,1");
    EXPECT_EQ(axis("2,-1:#:2,1:4,0:0,0"), "4,0:2,1:0,0:2,-1");
    // 1,1 lies on the way itself, so neither side has a point and both read 0,0.
    EXPECT_EQ(axis("0,0:1,1:3,3"), "0,0:0,0:3,3:0,0");
    EXPECT_EQ(axis("1,1"), "");
}

TEST(pointListMeasures, measuresTheThicknessOfPatterns) {
    // For the fourth pattern, the line from 6,2 to 0,3 is at y 2.3333 below the peak 4,6, which
    // leaves 3.6667.
    const struct {
        const char* list;
        float thickness;
    } cases[] = {
        {"0,0:5,0", 0},
        {"1,0:1,4", 4},
        {"0,0:2,0:2,1:0,1:0,0", 1},
        {"2,2:4,6:6,2:0,3", 3.6666667F},
        {"0,0:4,0#4,3:0,3", 3},
        {"1,1", 0},
        {"", penUp},
    };
    for (const auto& [list, thickness] : cases)
        EXPECT_FLOAT_EQ(getPointListThickness(list, 0.1F), thickness) << list;
}

TEST(pointListMeasures, findsTheThicknessThatAllSegmentsGive) {
    RandomShapes random;
    for (int round = 0; round < 3000; ++round) {
        // Some segments stand upright. Points that are thinned out lie on straight runs, or nearly.
        std::vector<MyPoint> path(static_cast<std::size_t>(random.number(2, 30)));
        for (auto& point : path)
            point = {std::round(random.point(9).x), random.point(9).y};
        double thickest = 0;
        // Trying the x of the points is enough: between two neighbouring x the highest line is
        // convex and the lowest concave, so their gap is greatest at one end.
        for (const MyPoint point : path) {
            double low = point.y;
            double high = point.y;
            for (std::size_t i = 1; i < path.size(); ++i) {
                const auto [a, b] = std::pair(path[i - 1], path[i]);
                if (!MyMath::inBounds(point.x, a.x, b.x)) continue;
                const double y = MyMath::interpolateY(point.x, a.x, b.x, a.y, b.y);
                low = std::min(low, y);
                high = std::max(high, y);
            }
            thickest = std::max(thickest, high - low);
        }
        ASSERT_NEAR(getPointListThickness(pointArrayToList(path), 0), thickest, 0.01)
            << pointArrayToList(path);
    }
}

TEST(pointListMeasures, scalesListsToASize) {
    // The longer side of the box gets the size and its centre goes to 0,0: 4 by 2 at size 2 is
    // halved. A box without extent gives no factor, so 3,3:3,3 stays as it is.
    const struct {
        const char* list;
        float size;
        const char* scaled;
    } cases[] = {
        {"0,0:4,2", 2, "-1,-0.5:1,0.5"},
        {"0,0:4,0:-9999999,-9999999:4,2", 4, "-2,-1:2,-1#2,1"},
        {"1,1:1,4", 1, "0,-0.5:0,0.5"},
        {"3,3:3,3", 2, "3,3:3,3"},
        {"", 2, ""},
    };
    for (const auto& [list, size, scaled] : cases)
        EXPECT_EQ(scaleToMaxSize(list, size), scaled);
}
