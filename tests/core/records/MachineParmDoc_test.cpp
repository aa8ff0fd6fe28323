/*
 * Checks that a document of named elements can be loaded, asked for its child names, extended and
 * written out in a fixed layout.
 */
#include "core/records/MachineParmDoc.h"

#include <gtest/gtest.h>

namespace {

TEST(MachineParmDoc, keepsItsElementsInOrder) {
    MachineParmDoc document;
    document.reFormatDoc();
    EXPECT_EQ(document.getXdoc(), "");

    document.loadXdoc("<b><0>x</0><1>y</1><3>z</3></b><A><0>z</0></A>");
    EXPECT_EQ(document.getChildren(), "b,A");
    EXPECT_EQ(document.getChildren("b"), "0,1,3");
    // The new 0 replaces the one already in A. In the written text A comes before b, and the 3 is
    // left out because it stands behind a gap at 2.
    document.appendScript("<0>9</0>", "A");
    EXPECT_EQ(document.getXdoc(),
              "<A>\r\n  <0>9</0>\r\n</A>\r\n\r\n<b>\r\n  <0>x</0>\r\n  <1>y</1>\r\n</b>\r\n");
}

TEST(MachineParmDoc, endsItsScanOnAnyText) {
    const std::pair<const char*, const char*> cases[] = {
        {"<A><B></B>", "A,B"},
        {"<A></A><A></A>", "A,A"},
        {"</A><A>", "/A,A"},
        {"<!-- x --><B></B>", "!-- x --,B"},
        {"<", ""},
    };
    for (const auto& [text, names] : cases) {
        MachineParmDoc document;
        document.loadXdoc(text);
        EXPECT_EQ(document.getChildren(), names);
        // Nothing is compared here: the call only has to return for texts whose elements are
        // unclosed or closed too early.
        document.reFormatDoc();
    }
}

}  // namespace
