/*
 * Checks the size and the starting point of a pattern that is sized before it is turned or, when
 * the size is enforced, after it.
 */
#include "sewing/sizer/PatternSizer.h"

#include "pattern/plot/plotObject.h"

#include <gtest/gtest.h>

TEST(PatternSizer, sizesBeforeOrAfterTurning) {
    const struct {
        const char* pattern;
        bool enforce;
        PatternSizer::Sizing sizing;
        MyPoint size, start;
    } cases[] = {
        {"1,1:11,1:11,5", false, {5, 2}, {5, 2}, {-2.5F, -1}},
        {"1,1:11,1:11,5", false, {5, 2, true}, {5, 2}, {2.5F, -1}},
        {"1,1:11,1:11,5", false, {5, 2, false, false, 90}, {2, 5}, {1, -2.5F}},
        {"1,1:11,1:11,5", true, {5, 2, false, false, 90}, {5, 2}, {2.5F, -1}},
        {"1,1:11,1", false, {5, 2}, {5, 0}, {-2.5F, 0}},
        {"1,1:11,1", true, {5, 2, false, false, 90}, {0, 2}, {-2.5F, -1}},
    };
    // The first pattern is 10 by 4. Sized first, it is 5 by 2 and a turn of 90 makes it 2 by 5;
    // turned first, it is sized from 4 by 10 and stays 5 by 2.
    for (const auto& each : cases) {
        plotObject::shared().loadPointsList("a", each.pattern);
        PatternSizer sizer;
        ASSERT_TRUE(sizer.init());
        // An unrelated sizing goes first, to show that each one starts from the loaded pattern.
        sizer.transformAry({1, 7, true, true, 33});
        (sizer.*(each.enforce ? &PatternSizer::rotateResize : &PatternSizer::transformAry))(each.sizing);
        EXPECT_TRUE(sizer.getTransformedExtents().isEqualTo(each.size, 3)) << &each - cases;
        EXPECT_TRUE(sizer.lines().front().start().isEqualTo(each.start, 3)) << &each - cases;
    }
    plotObject::shared().init();
    EXPECT_FALSE(PatternSizer().init());
}
