/*
 * Bridges breaks in a list by walking along the outline of a guide, here a square of 10 by 10, and
 * adding the corners passed on the way. A section may be turned round to be reached by its other
 * end, and a break stays where no permitted way exists.
 */
#include "geometry/paths/pointListBridging.h"

#include <gtest/gtest.h>

TEST(pointListBridging, joinsSectionsAlongTheGuide) {
    const struct {
        const char* what;
        const char* list;
        const char* mode;
        const char* bridged;
    } cases[] = {
        {"one side", "2,5:8,0#3,0:2,5", "", "2,5:8,0:3,0:2,5"},
        {"round a corner", "2,5:8,0:#:10,3:2,5", "", "2,5:8,0:10,0:10,3:2,5"},
        {"the other way round", "2,5:10,3#8,0:2,5", "", "2,5:10,3:10,0:8,0:2,5"},
        {"inside", "2,5:3,5#7,5:8,5", "", "2,5:3,5#7,5:8,5"},
        {"a side not named", "2,5:0,4#3,0:2,6", "tr", "2,5:0,4#3,0:2,6"},
        {"two corners", "2,5:8,0#3,10:2,5", "trb", "2,5:8,0:10,0:10,10:3,10:2,5"},
        {"the shorter way", "2,5:8,0#3,10:2,5", "trbl", "2,5:8,0:10,0:10,10:3,10:2,5"},
        {"as long either way", "2,5:5,0#5,10:2,5", "trbl", "2,5:5,0:0,0:0,10:5,10:2,5"},
        {"not without leave", "2,5:8,0#3,10:4,10", "", "2,5:8,0#3,10:4,10"},
        {"by the other end", "2,5:8,0#3,10:3,0", "", "2,5:8,0:3,0:3,10"},
        {"a whole figure", "8,0:2,5:8,0#3,0:2,5#2,0:1,5:2,0", "", "8,0:2,5:8,0#3,0:2,5#2,0:1,5:2,0"},
        {"a thin leaf", "8,0:2,5:8.004,0#3,0:2,5", "", "8,0:2,5:8.004,0:3,0:2,5"},
        {"no break", "2.0,5:8,0", "", "2.0,5:8,0"},
    };
    // The mode names the sides that may be used; an empty one still allows a single corner but not
    // two. From 8,0 to 3,10 the right side takes 2 + 10 + 7 = 19 against 21 on the left, so it
    // wins. From 5,0 to 5,10 both ways take 20, and the left is taken.
    for (const auto& c : cases)
        EXPECT_EQ(PointListUtils::bridgeSections(c.list, "0,0:10,0:10,10:0,10", c.mode), c.bridged) << c.what;
    EXPECT_EQ(PointListUtils::bridgeSections("0,0:1,1#2,2:3,3", "", ""), "0,0:1,1#2,2:3,3") << "no guide";
}
