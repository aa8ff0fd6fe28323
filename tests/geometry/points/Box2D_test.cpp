/*
 * Checks when a box counts as hit, and how a border steps through its keep modes and closes its
 * outline. Both objects keep their state between calls, so the order of the steps matters.
 */
#include "geometry/points/Box2D.h"

#include "geometry/shapes/SingleBorder.h"

#include <gmock/gmock.h>

TEST(Box2D, isHitInsideAndOnAllEdgesButTheTop) {
    Box2D box;
    box.setCoords(10, 20, 30, 60);
    // Width, half width, height and half height.
    EXPECT_THAT(box.getDims(), testing::ElementsAre(20, 10, 40, 20));
    EXPECT_THAT(box.getCoords(), testing::ElementsAre(10, 20, 30, 60));
    const struct {
        double x, y;
        // The edge with the smaller y is left out, so two boxes stacked on a shared edge are not
        // both hit there.
        bool hit;
    } cases[] = {{10, 21, true}, {30, 60, true}, {20, 20, false}, {9.99, 30, false}, {20, 60.01, false}};
    for (const auto& [x, y, hit] : cases)
        EXPECT_EQ(box.ifHit(x, y), hit) << x << ',' << y;
    box.isEmpty = true;
    EXPECT_FALSE(box.ifHit(20, 40));
}

TEST(SingleBorder, stepsItsKeepModeAndCloses) {
    SingleBorder border;
    const auto step = [&] {
        border.incrKeep();
        return border.keepMode();
    };
    EXPECT_EQ(step(), SingleBorder::keepsIn);
    EXPECT_EQ(step(), SingleBorder::keepsOut);
    EXPECT_EQ(step(), SingleBorder::keepsIn);
    // With placementType set, the cycle goes on from keepsOut to keepsAll and keepsNone instead of
    // back to keepsIn.
    border.placementType = true;
    EXPECT_EQ(step(), SingleBorder::keepsOut);
    EXPECT_EQ(step(), SingleBorder::keepsAll);
    EXPECT_EQ(step(), SingleBorder::keepsNone);

    border.remove();
    border.add(1, 2);
    // One point is no loop, so nothing is added. With two, the first is repeated at the end.
    border.closeLoop();
    EXPECT_EQ(border.borderPoints().size(), 1U);
    border.add(3, 4);
    border.closeLoop();
    EXPECT_EQ(border.borderPoints().back(), (MyPoint{1, 2}));
}
