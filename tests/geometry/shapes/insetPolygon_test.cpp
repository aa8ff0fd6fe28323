/*
 * Checks that every side of a polygon moves inwards by a margin, whichever way its corners run,
 * and outwards when the margin is negative. Corners keep their number and order, even those on a
 * straight side or given twice. If the margin uses up the room, the polygon comes back as it was.
 */
#include "geometry/shapes/insetPolygon.h"

#include "geometry/points/pointListText.h"

#include <gtest/gtest.h>

TEST(InsetPolygon, MovesSidesInwardsAsLongAsThereIsRoom) {
    // The triangle 0,0 4,0 0,3 has an inner circle of radius 1: a margin of 0.5 halves it, a
    // margin of 1 leaves nothing. A margin of 1.5 would turn the height of 2 into -1.
    const struct {
        const char *what, *polygon;
        double margin;
        const char* inset;
    } cases[] = {
        {"counter-clockwise", "0,0:4,0:0,3", 0.5, "0.5,0.5:2.5,0.5:0.5,2"},
        {"clockwise", "0,3:4,0:0,0", 0.5, "0.5,2:2.5,0.5:0.5,0.5"},
        {"outwards", "0,3:4,0:0,0", -0.5, "-0.5,4:5.5,-0.5:-0.5,-0.5"},
        {"a corner on a side", "0,0:1,0:2,0:2,2:0,2", 0.25, "0.25,0.25:1,0.25:1.75,0.25:1.75,1.75:0.25,1.75"},
        {"a corner twice", "0,0:4,0:4,0:0,3", 0.5, "0.5,0.5:2.5,0.5:2.5,0.5:0.5,2"},
        {"upright but for the last bit", "15,7:20,2:15.000001,2", 0.25,
         "15.25,6.3964:19.3964,2.25:15.25,2.25"},
        {"nothing left", "0,0:4,0:0,3", 1, "0,0:4,0:0,3"},
        {"turned round", "21,5:22,6:21,7:20,6", 1, "21,5:22,6:21,7:20,6"},
        {"mirrored", "0,0:4,0:4,2:0,2", 1.5, "0,0:4,0:4,2:0,2"},
        {"one line", "0,0:1,1:3,3", 0.5, "0,0:1,1:3,3"},
        {"one point", "1,1:1,1:1,1", 0.5, "1,1:1,1:1,1"},
    };
    for (const auto& [what, polygon, margin, inset] : cases) {
        const auto corners = MyMath::insetPolygon(PointListUtils::pointListToArray(polygon), margin);
        const auto expected = PointListUtils::pointListToArray(inset);
        ASSERT_EQ(corners.size(), expected.size()) << what;
        for (std::size_t i = 0; i < corners.size(); ++i)
            EXPECT_LT(MyMath::distancePoints(corners[i], expected[i]), 0.0001) << what << ", corner " << i;
    }
}
