/*
 * Checks a list that keeps its values where they were added and also offers them in sorted order.
 * setItem and RemoveItem go by the place in the list, SortedItem and setSortedItem by the rank,
 * and two index methods translate between them. SearchArray answers a rank, or -1 if nothing
 * matches, so its result is passed on to SortedItem.
 */
#include "core/records/SortArray.h"

#include <gtest/gtest.h>

namespace {

using Value = SortArray::Value;

SortArray listOf(std::initializer_list<Value> values) {
    SortArray list;
    for (const Value& value : values)
        list.AddItem(value);
    return list;
}

std::vector<Value> sorted(SortArray& list) {
    std::vector<Value> values;
    for (int i = 0; i < list.count(); ++i)
        values.push_back(list.SortedItem(i));
    return values;
}

TEST(SortArray, readsItemsByIndexAndInOrder) {
    SortArray list;
    list.init(3);
    for (const double number : {30, 10, 20})
        list.AddItem(number);
    EXPECT_EQ(sorted(list), (std::vector<Value>{10.0, 20.0, 30.0}));
    // The smallest value, 10, was added second and so is item 1, while item 0 holds 30 and has the
    // last rank, 2.
    EXPECT_EQ(list.SortedToItemIndex(0), 1);
    EXPECT_EQ(list.ItemToSortedIndex(0), 2);
    EXPECT_EQ(list.SearchArray(20.0, true, false), 1);
    EXPECT_EQ(list.SearchArray(25.0, true, false), -1);
    for (const int outside : {-1, 3}) {
        EXPECT_EQ(list.Item(outside), Value());
        EXPECT_EQ(list.SortedItem(outside), Value());
        EXPECT_EQ(list.SortedToItemIndex(outside), -1);
        EXPECT_EQ(list.ItemToSortedIndex(outside), -1);
    }
}

TEST(SortArray, keepsItsOrderWhileItemsChange) {
    SortArray list = listOf({30.0, 10.0, 20.0});
    EXPECT_EQ(list.SortedItem(0), Value(10.0));
    list.setItem(0, 5.0);
    // setItem alone leaves the ranks as they were: item 0 is now 5, yet rank 0 still leads to the
    // 10. After setSortedItem has turned that 10 into 40, the order is right again.
    EXPECT_EQ(list.SortedItem(0), Value(10.0));
    list.setSortedItem(0, 40.0);
    EXPECT_EQ(sorted(list), (std::vector<Value>{5.0, 20.0, 40.0}));
    list.RemoveItem(2);
    // Only 5 and 40 are left, so writing item 3 lengthens the list. The skipped item 2 is an empty
    // Value, which sorts before the numbers.
    list.setItem(3, 1.0);
    EXPECT_EQ(sorted(list), (std::vector<Value>{Value(), 1.0, 5.0, 40.0}));
}

TEST(SortArray, findsTextsInAnyCaseAndByWildcards) {
    SortArray list = listOf({"b", "a", "B", "abc", "abbbc", "abd"});
    EXPECT_EQ(list.SortedItem(0), Value("B"));
    list.CaseSensitive = false;
    // Writes a text over itself so that the order is worked out again under the new case rule.
    // Until then "B" stands before "a".
    list.setSortedItem(0, "B");
    EXPECT_EQ(list.SortedItem(0), Value("a"));

    const struct {
        const char* searched;
        bool caseSensitive, useWildcards;
        const char* found;
    } cases[] = {{"ABD", false, false, "abd"},  {"ABD", true, false, nullptr}, {"abd", true, false, "abd"},
                 {"ab?", true, true, "abc"},    {"?bd", true, true, "abd"},    {"a*c", true, true, "abbbc"},
                 {"*B*D", false, true, "abd"},  {"*B*D", true, true, nullptr}, {"ab?", true, false, nullptr},
                 {"a*b?d", true, true, nullptr}};
    for (const auto& [searched, caseSensitive, useWildcards, found] : cases) {
        const int position = list.SearchArray(searched, caseSensitive, useWildcards);
        // A failed search gives -1, and SortedItem(-1) gives an empty Value, so both outcomes fit
        // one comparison. With several matches the lowest rank wins: "a*c" fits "abbbc" and "abc",
        // and "abbbc" sorts first.
        EXPECT_EQ(list.SortedItem(position), found ? Value(found) : Value()) << searched;
    }
}

}  // namespace
