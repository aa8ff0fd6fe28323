/*
 * Checks the convex hull and the farthest pair, which both answer with indexes into the given
 * points. The hull is compared with a known answer, the pair with a plain search over all pairs.
 * Breaks are passed over but still counted in the indexes.
 */
#include "geometry/shapes/convexHull.h"

#include "geometry/testShapes.h"

#include <gtest/gtest.h>

TEST(convexHull, runsRoundTheOutermostPoints) {
    const std::vector<MyPoint> points{{1, 1}, {0, 0}, {2, 0}, {4, 0}, {penUp, penUp},
                                      {4, 4}, {4, 4}, {0, 4}, {0, 2}};
    // The hull runs counter-clockwise from 0,0. Points 2 and 8 lie on its sides and are left out,
    // and of the equal points 5 and 6 the first stands.
    EXPECT_EQ(MyMath::convexHull(points), (std::vector<int>{1, 3, 5, 7}));
}

TEST(convexHull, findsThePairThatAllPairsFind) {
    RandomShapes random;
    // One place beside a break makes no pair, so the result is empty.
    EXPECT_FALSE(MyMath::farthestPair(std::vector<MyPoint>{{1, 1}, {penUp, penUp}}));
    EXPECT_EQ(MyMath::farthestPair(std::vector<MyPoint>{{1, 1}, {1, 1}, {1, 1}}), std::pair(0, 1));
    for (int round = 0; round < 5000; ++round) {
        // Many lie on a coarse grid, where distances are equal and points fall together.
        std::vector<MyPoint> points(static_cast<std::size_t>(random.number(2, 20)));
        for (auto& point : points) {
            point = random.point(4);
            if (round % 4 != 0) point = {std::round(point.x), std::round(point.y)};
        }
        std::pair<int, int> farthest;
        // Starts below 0 so that a pair of equal points, at distance 0, is still taken.
        double longest = -1;
        for (int i = 0; i < static_cast<int>(points.size()); ++i) {
            for (int j = i + 1; j < static_cast<int>(points.size()); ++j) {
                const double distance = MyMath::distancePoints(points[i], points[j]);
                // Among equal distances the first pair found stays, so farthestPair must settle
                // ties the same way.
                if (distance <= longest) continue;
                longest = distance;
                farthest = {i, j};
            }
        }
        ASSERT_EQ(MyMath::farthestPair(points), farthest) << round;
    }
}
