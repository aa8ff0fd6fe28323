/*
 * Checks the shifting and centring of point lists and the mean of their points. Marks such as
 * breaks and INVALID must come through a move without being shifted, and must not count in a mean.
 */
#include "geometry/paths/pointListMoves.h"

#include <gtest/gtest.h>

using namespace PointListUtils;

TEST(pointListMoves, movesPointsAndNothingElse) {
    // A break written ":#:" comes back as "#", while marks at the start or end of a list keep
    // their colon.
    const struct {
        const char* list;
        const char* moved;
    } cases[] = {
        {"1,1:#:2,2", "2,0#3,1"},
        {"#:1,1:INVALID:2,2:-999999,-999999:#", "#:2,0:INVALID:3,1:-999999,-999999:#"},
        {"1,1%2,2##3,3", "2,0%3,1##4,2"},
        {"", ""},
    };
    for (const auto& [list, moved] : cases)
        EXPECT_EQ(offsetValidPoints(list, 1, -1), moved) << list;
}

TEST(pointListMoves, centresARowOfBoxes) {
    // The row moves as one, so gaps between boxes stay: 0 to 6 leaves 4 of the 10 free, and half
    // of that is the shift of 2.
    const struct {
        const char* list;
        const char* centred;
    } cases[] = {
        {"0,0:2,0#4,0:6,0", "2,0:4,0#6,0:8,0"},
        {"0,0:2,0:#:4,0:6,0", "2,0:4,0#6,0:8,0"},
        {"#:0,0:2,0:2,1:0,1#4,0:6,0:6,1:4,1:#", "#:2,0:4,0:4,1:2,1#6,0:8,0:8,1:6,1:#"},
        {"0,0:2,0#6,0", "2,0:4,0#8,0"},
        {"3,1", "5,1"},
        {"EMPTY", "EMPTY"},
        {"", ""},
    };
    for (const auto& [list, centred] : cases)
        EXPECT_EQ(centerSectionsHorizontally(list, 0, 10), centred) << list;
    EXPECT_EQ(centerSectionsHorizontally("0,0:2,0", 3, 13), "4,0:6,0");
}

TEST(pointListMoves, theMeanIsThatOfThePoints) {
    EXPECT_EQ(getPointListCentroid("0,0:2,0:2,2:0,2"), "1,1");
    // Marks and blank entries add nothing to the divisor: the x values 0, 2, 2 and 0 are still
    // divided by 4.
    EXPECT_EQ(getPointListCentroid("#:0,0:2,0#2,2:::0,2:"), "1,1");
    EXPECT_EQ(getPointListCentroid("#"), "");
}
