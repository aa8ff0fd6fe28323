/*
 * Checks the smallest circle round a set of points, first by known answers, then by random sets
 * where the circle must hold every point and rest on points that keep it from shrinking. The last
 * test covers the triangle drawn inside such a circle and the numbers that place a point relative
 * to it.
 */
#include "geometry/shapes/BoundaryCircle.h"

#include "geometry/testShapes.h"

using Points = std::vector<MyPoint>;

// Breaks and repeated points change nothing. Of 0,0 and 10,0 and 4,1 the first two span the
// circle, as the third lies within it.
TEST(BoundaryCircle, IsTheSmallestAroundFewPoints) {
    const struct {
        Points points;
        MyPoint centre;
        float radius;
    } cases[] = {{{}, {0, 0}, 0},
                 {{{3, 4}, breakPoint, {3, 4}}, {3, 4}, 0},
                 {{{1, 0}, {0, 0}, {4, 0}, {2, 0}}, {2, 0}, 2},
                 {{{0, 0}, {10, 0}, {4, 1}}, {5, 0}, 5},
                 {{{-3, -4}, breakPoint, {3, -4}, {0, 5}}, {0, 0}, 5}};
    for (const auto& [points, centre, radius] : cases) {
        const BoundaryCircle circle(points);
        EXPECT_THAT(circle.circleCenter(), isAt(centre.x, centre.y));
        EXPECT_FLOAT_EQ(circle.circleRadius(), radius);
    }
}

TEST(BoundaryCircle, HoldsEveryPointAndCannotShrink) {
    RandomShapes random;
    for (int trial = 0; trial < 200; ++trial) {
        Points points = random.convexPolygon(random.point(), 10, 3 + trial % 20);
        for (int i = 0; i < trial % 7; ++i)
            points.push_back(random.point());
        const BoundaryCircle circle(points);
        for (const MyPoint point : points)
            ASSERT_LT(MyMath::distancePoints(point, circle.circleCenter()), circle.circleRadius() + 0.001);
        const auto [first, second, third] = circle.getPerimiterPoints();
        // Three points hold a circle fast when its centre lies inside their triangle, reported as
        // -1. The third is absent when two points are enough.
        if (third) {
            EXPECT_EQ(BoundaryCircle::pointInTriangle({first, second, *third}, circle.circleCenter()), -1);
        }
    }
}

TEST(BoundaryCircle, InnerTriangleTellsBeyondWhichSideAPointLies) {
    const Points roof{{0, 0}, {3, -2}, {5, -2}, {10, 0}};
    const auto triangle = BoundaryCircle(roof).getInnerTriangle(roof);
    // The third corner is halfway between 3,-2 and 5,-2, which lie equally far from the side 0,0
    // to 10,0.
    EXPECT_THAT(triangle, testing::ElementsAre(isAt(0, 0), isAt(10, 0), isAt(4, -2)));
    // Side 1 runs from the first corner to the second, and so on round; 0 stands for the corner
    // 10,0 itself.
    for (const auto& [point, side] :
         {std::pair<MyPoint, int>{{4, -1}, -1}, {{10, 0}, 0}, {{5, 1}, 1}, {{5, -2}, 2}, {{3, -2}, 3}})
        EXPECT_EQ(BoundaryCircle::pointInTriangle(triangle, point), side);
}
