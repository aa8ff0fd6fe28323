#include "geometry/tiles/tileSplit.h"

#include "geometry/testShapes.h"

#include <gtest/gtest.h>

using namespace PointListUtils;

TEST(tileSplit, prefersElementsThatAreThere) {
    // The sides of a square with a corner in the middle of each.
    const std::vector<MyPoint> loop{{0, 0}, {4, 0}, {4, 2}, {4, 4}, {0, 4}, {0, 2}, {0, 0}};
    const auto split = findBestSplit(loop, {4, 5, 6}, {1, 2, 3}, 2, 0.001F);
    ASSERT_TRUE(split);
    EXPECT_EQ(split->left.index, 5);
    EXPECT_EQ(split->right.index, 2);
    EXPECT_FALSE(split->left.isNew || split->right.isNew);
    EXPECT_FALSE(findBestSplit(loop, {}, {1, 2, 3}, 2, 0.001F));
}

TEST(tileSplit, withoutACommonHeightTakesTheNearestElements) {
    const std::vector<MyPoint> loop{{0, 0}, {0, 1}, {4, 3}, {4, 5}, {4, 2.5F}, {0, 0}};
    const auto split = findBestSplit(loop, {1, 5}, {2, 3, 4}, 2.5F, 0.001F);
    ASSERT_TRUE(split);
    EXPECT_EQ(split->left.index, 1);
    EXPECT_EQ(split->right.index, 4);
    EXPECT_EQ(split->right.point, loop[4]);
}

TEST(tileSplit, findsTheHeightThatAllPairsOfSegmentsFind) {
    RandomShapes random;
    for (int round = 0; round < 5000; ++round) {
        // Up and down along both edges, now and then away from them.
        std::vector<MyPoint> loop;
        std::vector<int> edges[2];
        for (int i = 0; i < 16; ++i) {
            const auto height = static_cast<float>(std::round(random.number(0, 12)));
            const int side = i < 8 ? 0 : 1;
            const bool isOnEdge = random.number(0, 1) < 0.6;
            loop.push_back({side * 10.0F + (isOnEdge ? 0 : 3), height});
            if (isOnEdge) edges[side].push_back(i);
        }
        const float centre = 6.25F;
        // An element covers the heights up to the next one, if that lies on the edge too.
        const auto covered = [&](int i) {
            const bool goesOn = i + 1 < 16 && loop[i + 1].x == loop[i].x;
            return std::minmax({loop[i].y, loop[goesOn ? i + 1 : i].y});
        };
        float nearest = noMinimum;
        for (const int l : edges[0]) {
            for (const int r : edges[1]) {
                const float low = std::max(covered(l).first, covered(r).first);
                const float high = std::min(covered(l).second, covered(r).second);
                if (low <= high)
                    nearest = std::min(nearest, std::abs(std::clamp(centre, low, high) - centre));
            }
        }
        const auto split = findBestSplit(loop, edges[0], edges[1], centre, 0);
        if (nearest == noMinimum) continue;
        ASSERT_TRUE(split);
        ASSERT_EQ(split->score, nearest);
        ASSERT_EQ(split->left.point.y, split->right.point.y);
        for (const auto& cut : {split->left, split->right}) {
            const MyPoint before = loop[cut.index];
            const MyPoint after = cut.isNew ? loop[cut.index + 1] : before;
            ASSERT_EQ(cut.point.x, before.x);
            ASSERT_TRUE(MyMath::inBounds(cut.point.y, before.y, after.y));
        }
    }
}
