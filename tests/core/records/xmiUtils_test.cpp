/*
 * Checks functions that find, build, replace, remove, count and list elements in a text that need
 * not be well formed. Names must match in case, and a missing element reads as an empty text. The
 * fixed cases settle what damaged input gives, and getItems, which reads a numbered list in one
 * go, is then measured against getTag on random texts.
 */
#include "core/records/xmiUtils.h"

#include <gtest/gtest.h>
#include <random>

namespace {

TEST(xmiUtils, readsTheFirstElementAtAnyDepth) {
    // The value lies between the first opening and the first closing tag of that name in the text.
    // A nested A therefore gives "<A>1", and a closing tag that comes too early gives nothing.
    // Blanks around the value are trimmed, line breaks are kept.
    const struct {
        const char *text, *name, *value;
    } cases[] = {
        {"<A> x </A>", "A", "x"},
        {"<A>\r\nx\r\n</A>", "A", "\r\nx\r\n"},
        {"<a>1</a>", "A", ""},
        {"</A><A>1</A>", "A", ""},
        {"<A>1", "A", ""},
        {"", "A", ""},
        {"<A>1</A>", "", ""},
        {"<B><A>1</A></B><A>2</A>", "A", "1"},
        {"<A><A>1</A></A>", "A", "<A>1"},
        {"<AB>1</AB><A>2</A>", "A", "2"},
    };
    for (const auto& [text, name, value] : cases)
        EXPECT_EQ(xmiUtils::getTag(text, name), value) << text;
}

TEST(xmiUtils, makesElementsThatReadBack) {
    EXPECT_EQ(xmiUtils::makeTag("", "X"), "<X></X>");
    EXPECT_EQ(xmiUtils::getTagElement("<X> 1 </X>", "X"), "<X>1</X>");
    EXPECT_EQ(xmiUtils::getTagElement("none", "X"), "<X></X>");
    // Only the lower-case "inline" selects the form with blanks; "Inline" gets the line breaks.
    EXPECT_EQ(modDraw::wrapTag("v", "T", "inline"), "<T> v </T>");
    EXPECT_EQ(modDraw::wrapTag("v", "T", "Inline"), "<T>\r\nv\r\n</T>");
}

TEST(xmiUtils, replacesAValueOrAnswersNothing) {
    EXPECT_EQ(xmiUtils::replaceTagValue("a<X>1</X>b", "2", "X"), "a<X>2</X>b");
    EXPECT_EQ(xmiUtils::replaceTagValue("a<X> 1</X>b", "2", "X", true), "a<X>\r\n2\r\n</X>b");
    // With nothing to replace, the answer is empty and not the unchanged text, so a caller must
    // check it before storing it.
    EXPECT_EQ(xmiUtils::replaceTagValue("a", "2", "X"), "");
    EXPECT_EQ(xmiUtils::replaceTagValue("</X>a<X>", "2", "X"), "");
}

TEST(xmiUtils, removesAnElementAndTheBlanksBehindIt) {
    EXPECT_EQ(xmiUtils::removeTag("<A>1</A> <B>2</B> ", "A"), "<B>2</B>");
    // Only blanks behind the element go with it. The blank before it and the line break after it
    // stay.
    EXPECT_EQ(xmiUtils::removeTag("x <A>1</A>\r\ny", "A"), "x \r\ny");
    EXPECT_EQ(xmiUtils::removeTag("x", "A"), "x");
}

TEST(xmiUtils, countsWhateverNumberStandsThere) {
    // Halves go to the even neighbour, so 2.5 counts as 2 and 3.5 as 4. Text behind the number is
    // ignored.
    const std::pair<const char*, int> cases[] = {{"3", 3},          {"2.5", 2}, {"3.5", 4}, {"7 items", 7},
                                                 {"40000", 40'000}, {"", 0},    {"many", 0}};
    for (const auto& [value, count] : cases)
        EXPECT_EQ(xmiUtils::getCount(xmiUtils::makeTag(value, "iCOUNT")), count) << value;
    EXPECT_EQ(xmiUtils::getCount("<0>3</0>"), 0);
}

TEST(xmiUtils, listsTheNamesOfTheTopLevel) {
    // Comments are skipped, but a declaration is listed like an element. After an unclosed A the
    // list goes on to B only if the text begins directly with the tag.
    const std::pair<const char*, const char*> cases[] = {
        {"<A><C>1</C></A><!-- note --><B>2</B>", "A,B"},
        {"xy<A>1<B>2</B>", "A"},
        {" <A>1<B>2</B>", "A"},
        {"<A>1<B>2</B>", "A,B"},
        {"<?xml?><A></A>", "?xml?,A"},
        {"<", ""},
    };
    for (const auto& [text, names] : cases)
        EXPECT_EQ(xmiUtils::getTagNames(text), names) << text;
    EXPECT_EQ(xmiUtils::getTagNames("<L><0>a</0><1>b</1></L>", "L"), "0,1");
}

// Reading a list in one pass must give what looking up every item gives, whatever was done to the text.
TEST(xmiUtils, readsAListAsTheSingleLookUpsDo) {
    // Mixes whole tags with broken ones. "01" and "-1" look like numbers but are not names being
    // looked up, and 12 is the first number past the twelve items read.
    const char* const pieces[] = {"<0>",  "</0>",  "<1>",  "</1>", "<2>",   "</2>", "<11>", "</11>",
                                  "<01>", "</01>", "<-1>", "<",    "</",    "/",    ">",    "<A>",
                                  "</A>", "<12>",  " ",    "x",    "</12>", "\r\n"};
    constexpr int count = 12;
    // The fixed seed builds the same texts in each run, so a failure can be repeated.
    std::mt19937 random(3);
    for (int round = 0; round < 20'000; ++round) {
        std::string text;
        for (auto length = random() % 30; length > 0; --length)
            text += pieces[random() % std::size(pieces)];
        const auto items = xmiUtils::getItems(text, count);
        ASSERT_EQ(items.size(), count);
        for (int i = 0; i < count; ++i)
            ASSERT_EQ(items[i], xmiUtils::getTag(text, i)) << text << " at " << i;
    }
}

TEST(xmiUtils, readsLongListsButNoAbsurdOnes) {
    std::string text;
    for (int i = 0; i < 70'000; ++i)
        text += xmiUtils::makeTag("x", i);
    EXPECT_EQ(xmiUtils::getItems(text, 70'000).back(), "x");
    // The size asked for must not simply be allocated: over two billion items are requested of a
    // text that has 70,000.
    EXPECT_LT(xmiUtils::getItems(text, 2'147'483'647).size(), 1'000'000U);
    EXPECT_TRUE(xmiUtils::getItems(text, -1).empty());
}

}  // namespace
