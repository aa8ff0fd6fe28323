/*
 * Checks that border sizes are asked for within limits and that unsuitable ones raise an
 * objection.
 */
#include "designers/borders/BorderDimensions.h"

#include "borders/borderSamples.h"
#include "support/TestFinger.h"

using enum BorderDimensions::Value;

TEST_F(BorderTest, keepsItsDimensionsWithinARailFrame) {
    folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>SCROLL</FRAMETYPE>");
    BorderDimensions size(42, 4);
    TestFinger finger;
    finger.expectText("12 to 34");
    finger.enterNumber("30");
    finger.expectText("0.25 to 6");
    finger.enterNumber("2");
    // The prompts and numbers prepared above are matched against the questions asked here, so both
    // must keep the same order.
    finger.walk([&] {
        size.ask(innerEdge);
        size.ask(borderWidth);
    });
    // The width counts on both sides: 30 + 2 * 2 = 34.
    EXPECT_EQ(size.get(outerEdge), 34);
    EXPECT_EQ(size.objection(), "");

    for (const auto& [outer, width] : {std::pair(6.0, 4.0), std::pair(20.0, 0.0), std::pair(43.0, 4.0)})
        EXPECT_NE(BorderDimensions(outer, width).objection(), "") << outer;
}
