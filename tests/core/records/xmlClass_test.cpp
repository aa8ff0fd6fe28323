/*
 * Checks reading, replacing and removing elements along a path of names separated by blanks, as
 * well as renumbering and laying out a text. Results come back as new strings, except that
 * reIncrTags changes the text it is given.
 */
#include "core/records/xmlClass.h"

#include <gtest/gtest.h>

namespace {

TEST(xmlClass, readsAlongAPath) {
    const std::string text = "<B>0</B><A><B> 1 </B></A>";
    EXPECT_EQ(xmlClass::extract(text, "B"), "0");
    // Extra blanks in the path do not matter, but those in the value are kept. The path leads to
    // the B inside A, not to the first B in the text.
    EXPECT_EQ(xmlClass::extract(text, " A  B"), " 1 ");
    EXPECT_EQ(xmlClass::extract(text, "A C"), "");
    EXPECT_EQ(xmlClass::extract(text, ""), "");
}

TEST(xmlClass, changesTheAddressedElementOnly) {
    EXPECT_EQ(xmlClass::replace("<B>0</B><A><B>1</B></A>", "2", "A B"), "<B>0</B><A><B>2</B></A>");
    // A missing element is appended at the end.
    EXPECT_EQ(xmlClass::replace("x", "2", "C"), "x<C>2</C>");
    EXPECT_EQ(xmlClass::remove("x<A>1</A>y", "A"), "xy");
    EXPECT_EQ(xmlClass::remove("<A>1</A>", "A"), "");
    EXPECT_EQ(xmlClass::remove("<A>1", "A"), "<A>1");
}

TEST(xmlClass, closesTheGapsInNumberedNames) {
    std::string rows = "<ROW1>a</ROW1><ROW3>b</ROW3><ROW4>c</ROW4>";
    // The 4 is the highest number in use, not the number of rows, which is three. ROW3 moves to 2
    // and ROW4 to 3.
    xmlClass::reIncrTags(rows, "ROW", 4);
    EXPECT_EQ(rows, "<ROW1>a</ROW1><ROW2>b</ROW2><ROW3>c</ROW3>");
}

TEST(xmlClass, laysATextOutAndJoinsItAgain) {
    const std::pair<const char*, const char*> cases[] = {
        {"<A><B>1</B><C>2</C></A>", "<A>\r\n    <B>1</B>\r\n    <C>2</C>\r\n</A>\r\n"},
        {"<A><B><C>1</C></B></A>", "<A>\r\n    <B>\r\n        <C>1</C>\r\n    </B>\r\n</A>\r\n"},
        {"<A><", "<A>\r\n    <\r\n"},
    };
    // Each pair is checked in both directions, so the layout may not lose anything, not even the
    // unfinished tag at the end of "<A><".
    for (const auto& [text, lines] : cases) {
        EXPECT_EQ(xmlClass::formatXML(text), lines);
        EXPECT_EQ(xmlClass::deFormatXML(lines), text);
    }
}

}  // namespace
