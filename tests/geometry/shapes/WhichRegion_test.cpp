/*
 * Checks the name given to the outline of a point list and whether its path returns to its start.
 * Breaks do not alter the answer, and UP points towards smaller y.
 */
#include "geometry/shapes/WhichRegion.h"

#include <gtest/gtest.h>

TEST(WhichRegion, namesTheRegionsAndTheEnds) {
    const struct {
        const char* list;
        const char* answer;
    } cases[] = {
        {"0,0:2,0:2,2:0,2:0,0", "COMMON:CLOSED"},
        {"1,0:2,1:1,2:0,1:1,0", "ONPOINT:CLOSED"},
        {"#:1,0:2,1#1,2:0,1%1,0:#", "ONPOINT:CLOSED"},
        {"0,0:2,0:2,2", "POSSLOPERIGHT:OPEN-100%"},
        {"2,2:0,2:0,0:2,2", "POSSLOPELEFT:CLOSED"},
        {"0,2:0,0:2,0:0,2", "NEGSLOPELEFT:CLOSED"},
        {"2,0:2,2:0,2:2,0.1", "NEGSLOPERIGHT:OPEN-4%"},
        {"0,2:1,0:2,2:0,2", "UP:CLOSED"},
        {"0,0:2,1:0,2:0,0", "RIGHT:CLOSED"},
        {"0,0:1,2:2,0:0,0", "DOWN:CLOSED"},
        {"2,0:0,1:2,2:2,0", "LEFT:CLOSED"},
        {"3,3", "ONPOINT,POSSLOPERIGHT,POSSLOPELEFT,NEGSLOPELEFT,NEGSLOPERIGHT,UP,RIGHT,DOWN,LEFT:CLOSED"},
    };
    // The percentage is the gap between the ends against the diagonal: 0.1 / 2.83 is 3.5, rounded
    // to 4. A single point fits every name in the table but COMMON.
    for (const auto& [list, answer] : cases)
        EXPECT_EQ(WhichRegion().evaluatePointList(list), answer) << list;
}
