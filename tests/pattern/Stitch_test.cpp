/*
 * Checks where the straight line of a stitch meets a circle, and its length and angle.
 */
#include "pattern/Stitch.h"

#include <gtest/gtest.h>

TEST(Stitch, meetsACircle) {
    const struct {
        MyPoint start, end;
        float centreX, radius;
        // Empty when the line misses the circle. With two crossings, as from 3,-9 to 3,9, the one
        // nearer the end is expected.
        std::optional<MyPoint> crossing;
    } cases[] = {
        {{0, 0}, {10, 0}, 0, 5, MyPoint{5, 0}},  {{0, 0}, {10, 0}, 12, 5, MyPoint{7, 0}},
        {{10, 0}, {0, 0}, 12, 5, MyPoint{7, 0}}, {{3, -9}, {3, 9}, 0, 5, MyPoint{3, 4}},
        {{3, -9}, {3, 0}, 0, 5, MyPoint{3, -4}}, {{0, 6}, {10, 6}, 0, 5, {}},
        {{3, 0}, {3, 0}, 0, 5, MyPoint{3, -4}},
    };
    for (const auto& [start, end, centreX, radius, crossing] : cases) {
        Stitch stitch;
        stitch.SetV(start.x, start.y, end.x, end.y);
        EXPECT_EQ(stitch.FindCircleIntersection(centreX, 0, radius), crossing)
            << start.toString() << ' ' << end.toString();
    }

    Stitch stitch;
    stitch.SetV(0, 0, -3, 4);
    EXPECT_EQ(stitch.LENGTH(), 5);
    EXPECT_EQ(stitch.DistToEnd(0, 0), 5);
    // The angle is in radians and keeps the quadrant: atan2(4, -3).
    EXPECT_FLOAT_EQ(stitch.angle(), 2.2142974F);
}
