/*
 * Scales and moves lists into a box or a picture, keeping their proportions and their breaks, and
 * unites the extents of several items. Entries that are not real places, such as INVALID, must
 * come through unchanged and must not affect the size.
 */
#include "geometry/paths/pointListFitting.h"

#include <gtest/gtest.h>

using namespace PointListUtils;

// The smaller of the two scales is used and the rest is shared evenly: 2 by 1 in a box of 10 gets
// min(5, 10) = 5, becomes 10 by 5, and starts at y = 2.5. A margin of 0.2 is the total for both
// sides. A list without extent gives FALSE.
TEST(pointListFitting, fitsIntoABoxWithItsBreaks) {
    const struct {
        const char* list;
        float margin;
        const char* fitted;
    } cases[] = {
        {"0,0:2,1", 0, "0,2.5:10,7.5"},
        {"0,0:2,1", 0.2F, "1,3:9,7"},
        {"0,0:0,4", 0.5F, "5,2.5:5,7.5"},
        {"0,0:4,0", 0.5F, "2.5,5:7.5,5"},
        {"0,0:1,4", 0, "3.75,0:6.25,10"},
        {"0,0#2,1%2,2", 0, "0,0#10,5%10,10"},
        {"0,0:#:2,1:%:2,2", 0, "0,0#10,5%10,10"},
        {"0,0:INVALID:2,2", 0, "0,0:INVALID:10,10"},
        {"1,1", 0, "FALSE"},
        {"", 0, "FALSE"},
        {"#", 0, "FALSE"},
    };
    for (const auto& [list, margin, fitted] : cases)
        EXPECT_EQ(fitPointListInBox(list, 0, 0, 10, 10, margin), fitted) << list;
    EXPECT_EQ(fitPointListInBox("0,0:2,1", 100, 10, 4, 4, 0), "100,11:104,13");
}

// Height is tried first: 0.6 * 10 / 2 = 3 makes 2 by 2 into 6 by 6. For 8 by 1 that would be 48
// wide, so the width sets the scale, 0.6 * 20 / 8 = 1.5.
TEST(pointListFitting, fitsIntoThePicture) {
    const struct {
        const char* list;
        const char* fitted;
    } cases[] = {
        {"0,0:2,2", "7,2:13,8"},
        {"0,0:#:8,1", "4,4.25#16,5.75"},  // by its height it would be wider than the picture
        {"0,0:4,0", "4,5:16,5"},
        {"3,3", "10,5"},
        {"", ""},
    };
    for (const auto& [list, fitted] : cases)
        EXPECT_EQ(fitListToPicture(list, 20, 10, 0.6F), fitted) << list;
}

TEST(pointListFitting, scalesPlacesOnly) {
    EXPECT_EQ(shiftAndScaleList("1,1 3,3", 2, 1, 1, 2), "0,0 4,4");
    EXPECT_EQ(shiftAndScaleList("0,0:1.23456,0", 0.5F, 0, 0, 3), "0,0:0.617,0");
    EXPECT_EQ(shiftAndScaleList("0,0:1,0:#:2,0#3,0:%:4,0%5,0", 0.5F, 0, 0, 5),
              "0,0:0.5,0:#:1,0#1.5,0:%:2,0%2.5,0");
    EXPECT_EQ(shiftAndScaleList("1,1:-9999999,-9999999::-999999,-999999:INVALID", 0.5F, 0, 0, 5),
              "0.5,0.5:-9999999,-9999999::-999999,-999999:INVALID");
    EXPECT_EQ(scalePointList("1,2#3,4:#:5,6", 2), "2,4#6,8:#:10,12");
}

// The second argument picks items by index from 0, and indexes out of range, here 7 and -1, are
// skipped. With nothing to unite the result is an inside-out box, its minimum above its maximum.
TEST(pointListFitting, unitesBoxes) {
    const std::vector<std::string> items{"0,0:1,1", "5,5:6,6", "-1,2:0,3"};
    EXPECT_EQ(getItemsExtents(items, "0,2"), "-1,0:1,3");
    EXPECT_EQ(getItemsExtents(items, "1,7,-1"), "5,5:6,6");
    EXPECT_EQ(mergeExtentsTexts("0,0:1,1*5,5:6,6", "*"), "0,0:6,6");
    EXPECT_EQ(mergeExtentsTexts("0,0:1,1*", "*"), "0,0:1,1") << "an item without text is no place";
    EXPECT_EQ(mergeExtentsTexts("", "*"), "9999999,9999999:-9999999,-9999999");
}
