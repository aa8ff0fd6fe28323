#include "core/StringBuilder.h"

#include <gtest/gtest.h>

namespace {

StringBuilder listOf(std::string_view text) {
    StringBuilder list;
    list.loadString(text, ",");
    return list;
}

struct Change {
    const char* name;
    const char* before;
    void (*change)(StringBuilder&);
    const char* after;
};

class StringBuilderChanges : public testing::TestWithParam<Change> {};

TEST_P(StringBuilderChanges, leaveTheExpectedLines) {
    auto list = listOf(GetParam().before);
    GetParam().change(list);
    EXPECT_EQ(list.getString(","), GetParam().after);
}

using List = StringBuilder&;
INSTANTIATE_TEST_SUITE_P(
    , StringBuilderChanges,
    testing::Values(Change{"removeFirst", "a,b,c", [](List l) { l.remove(0); }, "b,c"},
                    Change{"removeLast", "a,b,c", [](List l) { l.remove(-1); }, "a,b"},
                    Change{"removePastEnd", "a,b,c", [](List l) { l.remove(5); }, "a,b,c"},
                    Change{"removeFromNothing", "", [](List l) { l.remove(-1); }, ""},
                    Change{"insertBetween", "a,b,c", [](List l) { l.insert("x", 1); }, "a,x,b,c"},
                    Change{"insertAtEnd", "a,b,c", [](List l) { l.insert("x", -1); }, "a,b,c,x"},
                    Change{"insertIntoNothing", "", [](List l) { l.insert("x", 0); }, "x"},
                    Change{"insertAfterRemove", "a,b,c",
                           [](List l) {
                               l.remove(-1);
                               l.insert("x", 0);
                           },
                           "x,a,b"},
                    Change{"setLineInside", "a,b,c", [](List l) { l.setLine("z", 1); }, "a,z,c"},
                    Change{"setLineAtEnd", "a,b,c", [](List l) { l.setLine("z", 3); }, "a,b,c,z"},
                    Change{"setLineFarOut", "a,b,c", [](List l) { l.setLine("z", 7); }, "a,b,c"},
                    Change{"overWriteLast", "a,b,c", [](List l) { l.overWrite("z", -1); }, "a,b,z"},
                    Change{"overWriteFirst", "a,b,c", [](List l) { l.overWrite("z", 0); }, "z,b,c"},
                    Change{"overWritePastEnd", "a", [](List l) { l.overWrite("z", 3); }, "a,,,z"},
                    Change{"overWriteNothing", "", [](List l) { l.overWrite("z", -1); }, "z"},
                    Change{"swapLines", "a,b,c", [](List l) { l.swapLines(0, 2); }, "c,b,a"},
                    Change{"reverseList", "a,b,c,d", [](List l) { l.reverseList(); }, "d,c,b,a"},
                    Change{"eraseAll", "a,b", [](List l) { l.eraseAll(); }, ","},
                    Change{"repeatOneCharacter", "a", [](List l) { l.add("-", 3); }, "a,---"},
                    Change{"clearFirst", "a,b", [](List l) { l.add("c", 1, true); }, "c"},
                    Change{"addNumber", "a", [](List l) { l.addNum(0.1F); }, "a,0.1"},
                    Change{"addOwnLine", "a long line of its own", [](List l) { l.add(l.getLine(0)); },
                           "a long line of its own,a long line of its own"},
                    Change{"loadOwnLine", "this long line;falls apart",
                           [](List l) { l.loadString(l.getLine(0), ";"); }, "this long line,falls apart"}),
    [](const auto& info) { return info.param.name; });

TEST(StringBuilder, isEmptyWhenNew) {
    StringBuilder list;
    EXPECT_EQ(list.isInitialized(), "");
    EXPECT_EQ(list.getCount(), 0);
    EXPECT_EQ(list.getLine(0, true) + list.getLastLine() + list.getString(","), "");
    list.add("a");
    EXPECT_EQ(list.isInitialized(), "TRUE");
}

TEST(StringBuilder, keepsEmptyPiecesOfAText) {
    const auto list = listOf("a,,b,");
    EXPECT_EQ(list.getCount(), 4);
    EXPECT_EQ(list.getLine(2), "b");
    EXPECT_EQ(list.getLastLine(), "");
    EXPECT_EQ(listOf("").getCount(), 0);
}

TEST(StringBuilder, showsWhatLiesBehindTheEndOnlyWhenForced) {
    auto list = listOf("a,b,c");
    list.setLine("z", 7);
    EXPECT_EQ(list.getLine(7), "");
    EXPECT_EQ(list.getLine(7, true), "z");
    EXPECT_EQ(list.getLine(-1, true), "");
}

TEST(StringBuilder, reachesEveryLineOfALongList) {
    StringBuilder list;
    for (int i = 0; i < 40'000; ++i)
        list.add(std::to_string(i));
    EXPECT_EQ(list.getCount(), 40'000);
    EXPECT_EQ(list.getLine(39'999), "39999");
    list.remove(35'000);
    EXPECT_EQ(list.getLine(35'000), "35001");
}

TEST(StringBuilder, numbersItsLinesAndStripsTheNumbers) {
    auto list = listOf("a,b c");
    EXPECT_EQ(list.getNumericList("->", 1), "  0 a\r\n->1 b c");
    const auto listing = list.getNumericList();
    EXPECT_EQ(listing, "0 a\r\n1 b c");
    list.loadString("1,2,3", ",");
    list.stripNumbering(listing + "\r\n2 ");
    EXPECT_EQ(list.getString(","), "a,b c");
}

TEST(StringBuilder, writesItsLinesAsNumberedElements) {
    const auto list = listOf("a,b");
    EXPECT_EQ(list.getXML(), "<0>a</0>\r\n<1>b</1>");
    EXPECT_EQ(list.getXML("L"), "<L>\r\n  <0>a</0>\r\n  <1>b</1>\r\n</L>");
}

TEST(StringBuilder, sortsWhateverTheCase) {
    const auto list = listOf("b,A,a,C");
    EXPECT_EQ(list.getSortedList(","), "A,a,b,C");
    EXPECT_EQ(list.getSortedList(",", true), "C,b,a,A");
    EXPECT_EQ(list.getString(","), "b,A,a,C");
}

}  // namespace
