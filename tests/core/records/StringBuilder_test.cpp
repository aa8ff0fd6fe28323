/*
 * Checks a list of lines that is loaded from a delimited text, changed and joined again. listOf
 * splits a text at its commas, each row of changes runs one operation on such a list, and
 * getString(",") makes the outcome comparable. The remaining tests cover reading, long lists,
 * numbering, element output and sorting. In remove, insert and overWrite the position -1 means the
 * end of the list, whereas getLine gives an empty text for it.
 */
#include "core/records/StringBuilder.h"

#include <gtest/gtest.h>

namespace {

StringBuilder listOf(std::string_view text) {
    StringBuilder list;
    list.loadString(text, ",");
    return list;
}

// One case: the list before and after the change, both joined with commas. The name serves only to
// identify the row when it fails.
struct Change {
    const char* name;
    const char* before;
    // A plain function pointer, so the lambdas in the table cannot capture anything.
    void (*change)(StringBuilder&);
    const char* after;
};

using List = StringBuilder&;
const Change changes[] = {{"removeFirst", "a,b,c", [](List l) { l.remove(0); }, "b,c"},
                          {"removeLast", "a,b,c", [](List l) { l.remove(-1); }, "a,b"},
                          {"removePastEnd", "a,b,c", [](List l) { l.remove(5); }, "a,b,c"},
                          {"removeFromNothing", "", [](List l) { l.remove(-1); }, ""},
                          {"insertBetween", "a,b,c", [](List l) { l.insert("x", 1); }, "a,x,b,c"},
                          {"insertAtEnd", "a,b,c", [](List l) { l.insert("x", -1); }, "a,b,c,x"},
                          {"insertIntoNothing", "", [](List l) { l.insert("x", 0); }, "x"},
                          {"insertAfterRemove", "a,b,c",
                           [](List l) {
                               // Shortens the list first, so that the insertion has to work with
                               // the two lines that remain.
                               l.remove(-1);
                               l.insert("x", 0);
                           },
                           "x,a,b"},
                          {"setLineInside", "a,b,c", [](List l) { l.setLine("z", 1); }, "a,z,c"},
                          {"setLineAtEnd", "a,b,c", [](List l) { l.setLine("z", 3); }, "a,b,c,z"},
                          {"setLineFarOut", "a,b,c", [](List l) { l.setLine("z", 7); }, "a,b,c"},
                          {"overWriteLast", "a,b,c", [](List l) { l.overWrite("z", -1); }, "a,b,z"},
                          {"overWriteFirst", "a,b,c", [](List l) { l.overWrite("z", 0); }, "z,b,c"},
                          {"overWritePastEnd", "a", [](List l) { l.overWrite("z", 3); }, "a,,,z"},
                          {"overWriteNothing", "", [](List l) { l.overWrite("z", -1); }, "z"},
                          {"swapLines", "a,b,c", [](List l) { l.swapLines(0, 2); }, "c,b,a"},
                          {"reverseList", "a,b,c,d", [](List l) { l.reverseList(); }, "d,c,b,a"},
                          {"eraseAll", "a,b", [](List l) { l.eraseAll(); }, ","},
                          {"repeatOneCharacter", "a", [](List l) { l.add("-", 3); }, "a,---"},
                          {"clearFirst", "a,b", [](List l) { l.add("c", 1, true); }, "c"},
                          {"addNumber", "a", [](List l) { l.addNum(0.1F); }, "a,0.1"},
                          {"addOwnLine", "a long line of its own", [](List l) { l.add(l.getLine(0)); },
                           "a long line of its own,a long line of its own"},
                          {"loadOwnLine", "this long line;falls apart",
                           [](List l) { l.loadString(l.getLine(0), ";"); }, "this long line,falls apart"}};

TEST(StringBuilder, changesTheLinesItShould) {
    for (const auto& change : changes) {
        SCOPED_TRACE(change.name);
        auto list = listOf(change.before);
        change.change(list);
        EXPECT_EQ(list.getString(","), change.after);
    }
}

TEST(StringBuilder, isEmptyWhenNew) {
    StringBuilder list;
    EXPECT_EQ(list.isInitialized(), "");
    EXPECT_EQ(list.getCount(), 0);
    // The three reads are joined because the sum is empty only if each of them is.
    EXPECT_EQ(list.getLine(0, true) + list.getLastLine() + list.getString(","), "");
    list.add("a");
    EXPECT_EQ(list.isInitialized(), "TRUE");
}

TEST(StringBuilder, keepsEmptyPiecesOfAText) {
    const auto list = listOf("a,,b,");
    // A delimiter at the end of the text opens one more line, which is empty. An empty text,
    // however, gives no line at all.
    EXPECT_EQ(list.getCount(), 4);
    EXPECT_EQ(list.getLine(2), "b");
    EXPECT_EQ(list.getLastLine(), "");
    EXPECT_EQ(listOf("").getCount(), 0);
}

TEST(StringBuilder, showsWhatLiesBehindTheEndOnlyWhenForced) {
    auto list = listOf("a,b,c");
    // Position 7 lies well behind the three lines, so the text is stored without becoming part of
    // the list. A plain getLine hides it and the forced one shows it, but a negative position
    // stays empty even when forced.
    list.setLine("z", 7);
    EXPECT_EQ(list.getLine(7), "");
    EXPECT_EQ(list.getLine(7, true), "z");
    EXPECT_EQ(list.getLine(-1, true), "");
}

TEST(StringBuilder, reachesEveryLineOfALongList) {
    StringBuilder list;
    for (int i = 0; i < 40'000; ++i)
        list.add(std::to_string(i));
    // 40,000 lines exceed what a signed 16-bit index can reach. The removal then checks that lines
    // beyond that range move up too.
    EXPECT_EQ(list.getCount(), 40'000);
    EXPECT_EQ(list.getLine(39'999), "39999");
    list.remove(35'000);
    EXPECT_EQ(list.getLine(35'000), "35001");
}

TEST(StringBuilder, numbersItsLinesAndStripsTheNumbers) {
    auto list = listOf("a,b c");
    // The marker goes in front of the line whose position is given, and the other lines are
    // indented by the marker's width to keep the numbers aligned.
    EXPECT_EQ(list.getNumericList("->", 1), "  0 a\r\n->1 b c");
    const auto listing = list.getNumericList();
    EXPECT_EQ(listing, "0 a\r\n1 b c");
    list.loadString("1,2,3", ",");
    // The listing replaces the lines loaded just before. Only the number and the blank after it
    // are cut off, so "1 b c" keeps its inner blank, and the last line, a number without text,
    // leaves nothing behind.
    list.stripNumbering(listing + "\r\n2 ");
    EXPECT_EQ(list.getString(","), "a,b c");
}

TEST(StringBuilder, writesItsLinesAsNumberedElements) {
    const auto list = listOf("a,b");
    // The position of a line becomes its element name. Giving a name adds an outer element and
    // indents the lines by two blanks.
    EXPECT_EQ(list.getXML(), "<0>a</0>\r\n<1>b</1>");
    EXPECT_EQ(list.getXML("L"), "<L>\r\n  <0>a</0>\r\n  <1>b</1>\r\n</L>");
}

TEST(StringBuilder, sortsWhateverTheCase) {
    const auto list = listOf("b,A,a,C");
    EXPECT_EQ(list.getSortedList(","), "A,a,b,C");
    // The descending list is the exact mirror of the ascending one, even for "A" and "a", which
    // differ only in case. Sorting returns a new text and leaves the list as it was.
    EXPECT_EQ(list.getSortedList(",", true), "C,b,a,A");
    EXPECT_EQ(list.getString(","), "b,A,a,C");
}

}  // namespace
