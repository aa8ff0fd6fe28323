/*
 * Reads the ends of a list and turns lists round, working on the text so that the breaks keep
 * their form. One function reduces lists to first and last point, and others reverse a list either
 * in every case or only when it runs the wrong way.
 */
#include "geometry/paths/pointListEnds.h"

#include <gtest/gtest.h>

using namespace PointListUtils;

// A break between two points only separates them, but one set off by colons is an entry of its own
// and can be returned as an end. A trailing colon is ignored, while a leading one makes the first
// entry empty.
TEST(pointListEnds, takesTheFirstAndTheLastEntry) {
    const struct {
        const char* text;
        const char* first;
        const char* last;
    } cases[] = {
        {"1,2:3,4", "1,2", "3,4"},
        {"1,2", "1,2", "1,2"},
        {"1,2:3,4:", "1,2", "3,4"},
        {"1,2:", "1,2", "1,2"},
        {"1,2:3,4:#", "1,2", "#"},
        {"#:1,2", "#", "1,2"},
        {"1,2#3,4", "1,2", "3,4"},
        {"1,2%3,4:5,6", "1,2", "5,6"},
        {":1,2", "", "1,2"},
        {"#", "#", ""},
        {"", "", ""},
    };
    for (const auto& [text, first, last] : cases) {
        EXPECT_EQ(getFirstPoint(text), first) << text;
        EXPECT_EQ(getLastPoint(text), last) << text;
    }
    std::vector<std::string> lists{"1,2:3,4:5,6", ""};
    reduceListsToEnds(lists);
    EXPECT_EQ(lists, (std::vector<std::string>{"1,2:5,6", ":"}));
    EXPECT_EQ(splitEndPoints("1,2:3,4:5,6").last, (MyPoint{5, 6}));
}

// With equal x the left-to-right form leaves a list alone, but the right-to-left form turns it. A
// list that is already left to right gets its "#" set off by colons, while "%" stays as written.
TEST(pointListEnds, turnsListsRoundWithTheirBreaks) {
    const struct {
        const char* text;
        const char* reversed;
        const char* leftToRight;
        const char* rightToLeft;
    } cases[] = {
        {"1,2:5,6", "5,6:1,2", "1,2:5,6", "5,6:1,2"},
        {"5,6:1,2", "1,2:5,6", "1,2:5,6", "5,6:1,2"},
        {"1,2:1,6", "1,6:1,2", "1,2:1,6", "1,6:1,2"},
        {"1,2#3,4", "3,4#1,2", "1,2:#:3,4", "3,4#1,2"},
        {"1,2:#:3,4", "3,4:#:1,2", "1,2:#:3,4", "3,4:#:1,2"},
        {"0,0:1,0%2,0:3,0", "3,0:2,0%1,0:0,0", "0,0:1,0%2,0:3,0", "3,0:2,0%1,0:0,0"},
        {"", "", "", ""},
    };
    for (const auto& [text, reversed, leftToRight, rightToLeft] : cases) {
        EXPECT_EQ(reversePointList(text), reversed) << text;
        EXPECT_EQ(reversePointList(text, true), leftToRight) << text;
        EXPECT_EQ(makeRightToLeft(text), rightToLeft) << text;
    }
}
