/*
 * Checks functions that treat a delimited string as a list: counting, reading, finding, appending,
 * removing, reversing and splitting into an array. Positions count from 0, and reading outside the
 * list gives an empty text. appendItem and addUniqueItems change the string handed to them and
 * return the new list as well, so the appending test builds one list up from call to call.
 */
#include "core/records/ListModule.h"

#include <gtest/gtest.h>

using namespace ListModule;

namespace {

TEST(ListModule, countsAndGetsItems) {
    // The count is one more than the number of delimiters, so ",," holds three empty items, but an
    // empty text answers -1 rather than 0.
    const std::pair<const char*, int> counts[] = {{"", -1}, {"a", 1}, {"a,", 2}, {",,", 3}};
    for (const auto& [list, count] : counts)
        EXPECT_EQ(getItemCount(list, ","), count) << list;
    EXPECT_EQ(getItem("a,b", 1, ","), "b");
    EXPECT_EQ(getItem("a,b", 2, ","), "");
    EXPECT_EQ(getItem("", 0, ","), "");
}

TEST(ListModule, findsWholeItemsOnly) {
    EXPECT_EQ(findItem("a,b,B", "B", ","), 2);
    EXPECT_EQ(findItem("a,b,B", "B", ",", true), 1);
    // The last argument is the position where the search starts. From 2 on, the "b" at 1 is passed
    // over, and a negative start finds nothing.
    EXPECT_EQ(findItem("a,b,B", "B", ",", true, 2), 2);
    EXPECT_EQ(findItem("a,b,B", "B", ",", true, -1), -1);
    // The empty piece at position 1 is not reported as a find. isInList accepts an empty item only
    // for the empty list.
    EXPECT_EQ(findItem("a,,b", "", ","), -1);
    EXPECT_TRUE(isInList("a,b", "a", ","));
    EXPECT_FALSE(isInList("ab,c", "a", ","));
    EXPECT_TRUE(isInList("", "", ","));
    EXPECT_FALSE(isInList("a", "", ","));
}

TEST(ListModule, appendsToTheCallersList) {
    std::string list;
    EXPECT_EQ(appendItem(list, "a", ","), "a");
    EXPECT_EQ(appendItem(list, "b", ","), "a,b");
    // New items are compared with the list as it stood before the call: "b" is dropped, but both
    // "c" are kept.
    EXPECT_EQ(addUniqueItems(list, "b,c,c", ","), "a,b,c,c");
    EXPECT_EQ(list, "a,b,c,c");
}

TEST(ListModule, removesEveryOccurrence) {
    EXPECT_EQ(removeItems("a,,b,a", "a", ","), ",b");
    EXPECT_EQ(removeItems("a,b,a", "A", ","), "a,b,a");
    EXPECT_EQ(removeItems("a,b,a", "A", ",", true), "b");
    const struct {
        const char *list, *item, *left;
    } cases[] = {{"a,b,c", "b", "a,c"},     {"a", "a", ""},      {"a,a,a", "a", ""},
                 {"a,a,b,a", "a", "b"},     {"ab,a", "a", "ab"}, {"a,,,b", "", "a,b"},
                 {"x,a,b,y", "a,b", "x,y"}, {"", "a", ""}};
    for (const auto& [list, item, left] : cases)
        EXPECT_EQ(removeItem(list, item, ","), left) << list;
}

TEST(ListModule, reversesAndDropsRepeats) {
    EXPECT_EQ(reverseList("a,b,c", ","), "c,b,a");
    EXPECT_EQ(uniqueItems("b,a,,b,a,c", ","), "b,a,c");
}

TEST(ListModule, splitsSettingLinesIntoTheCallersArray) {
    // Slot 0 receives the count as text and the items start at 1. Slots behind the last item keep
    // their old content, and the array grows when it is too short, here from 5 to 7.
    std::vector<std::string> items(5, "old");
    EXPECT_EQ(splitToArray(" x  y ", items, " "), 2);
    EXPECT_EQ(items, (std::vector<std::string>{"2", "x", "y", "old", "old"}));
    EXPECT_EQ(splitToArray("a, b,,c,d,e,", items, ","), 6);
    EXPECT_EQ(items, (std::vector<std::string>{"6", "a", "b", "", "c", "d", "e"}));
    EXPECT_EQ(splitToArray("", items, ","), 0);
    EXPECT_EQ(items[0], "0");
}

}  // namespace
