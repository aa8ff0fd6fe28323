/*
 * Checks the step from one stitch to the next along a path, and the circle and angle helpers
 * around it. The next stitch is where a circle around the last one, with the stitch length as
 * radius, meets the current edge. A table covers the special edges, and long random paths then
 * check that the length holds from stitch to stitch. The timing test answers the prompts itself
 * and catches the message.
 */
#include "geometry/lines/stitchSteps.h"

#include "core/asking/messageBox.h"
#include "geometry/testShapes.h"

namespace {

TEST(StitchSteps, nextStitchLandsOnTheNextEdge) {
    const struct {
        const char* what;
        // The last stitch may lie on an earlier edge. Round the right angle it is 1 away from the
        // line x = 10, so a length of 2 reaches y = sqrt(4 - 1) = 1.732.
        MyPoint last, start, end;
        float length;
        MyPoint next;
    } cases[] = {
        {"straight on", {2, 2}, {4, 2}, {6, 2}, 2.3F, {4.3F, 2}},
        {"from the corner", {4, 2}, {4, 2}, {6, 2}, 1.5F, {5.5F, 2}},
        {"round a right angle", {9, 0}, {10, 0}, {10, 10}, 2, {10, 1.7320508F}},
        {"edge without length", {1, 1}, {3, 3}, {3, 3}, 2, {3, 3}},
        {"too far away", {0, 5}, {1, 0}, {9, 0}, 2, {0, 0}},
    };
    for (const auto& c : cases) {
        const MyPoint next = MyMath::getNextStitchPoint(c.last, c.start, c.end, c.length);
        EXPECT_THAT(next, isAt(c.next.x, c.next.y)) << c.what;
    }
}

// Sews random paths, with right angles among their corners, the way the stitch maker does.
TEST(StitchSteps, stitchesKeepTheirLength) {
    RandomShapes shapes;
    int stitches = 0;
    for (int path = 0; path < 300; ++path) {
        const auto length = static_cast<float>(shapes.number(0.05, 0.2));
        MyPoint last = shapes.point();
        MyPoint start = last;
        for (int edge = 0; edge < 30; ++edge) {
            MyPoint end = MyMath::toPoint(start.x + shapes.number(-1, 1), start.y + shapes.number(-1, 1));
            // Upright and level edges follow each other, which gives the right angles and also
            // edges with no run in x or in y.
            if (edge % 3 == 1) end.x = start.x;
            if (edge % 3 == 2) end.y = start.y;
            // The edge is left once its end is within a stitch, so the next edge starts inside the
            // circle. With its end outside, there has to be a crossing.
            while (MyMath::distancePoints(last, end) > length) {
                const MyPoint next = MyMath::getNextStitchPoint(last, start, end, length);
                // Stops the test at once, because a stitch that stayed in place would keep this
                // loop going for ever.
                ASSERT_NEAR(MyMath::distancePoints(last, next), length, 0.00002);
                last = next;
                ++stitches;
            }
            start = end;
        }
    }
    EXPECT_GT(stitches, 10000);
}

TEST(StitchSteps, circleMeetsOnlyWithinTheSegment) {
    using testing::Optional;
    // Both 3,-4 and 3,4 lie on the circle and the segment; the lower one is expected whichever way
    // the segment runs.
    EXPECT_THAT(MyMath::getLineCircleIntersection({0, 0}, {3, -10}, {3, 10}, 5), Optional(isAt(3, -4)));
    EXPECT_THAT(MyMath::getLineCircleIntersection({0, 0}, {3, 10}, {3, -10}, 5), Optional(isAt(3, -4)));
    EXPECT_THAT(MyMath::getLineCircleIntersection({0, 0}, {9, 3}, {-9, 3}, 5), Optional(isAt(-4, 3)));
    EXPECT_THAT(MyMath::getLineCircleIntersection({2, 2}, {4, 2}, {6, 2}, 2.3), Optional(isAt(4.3, 2)));
    EXPECT_FALSE(MyMath::getLineCircleIntersection({0, 0}, {1, 9}, {9, 9}, 5));
}

TEST(StitchSteps, smallHelpers) {
    // The bounds may come in either order and have a small margin, between 0.0005 and 0.002.
    EXPECT_TRUE(MyMath::isInRange(5.0005F, 5, 1));
    EXPECT_FALSE(MyMath::isInRange(5.002F, 1, 5));
    EXPECT_FLOAT_EQ(MyMath::makeAcute(-200), 20);
    EXPECT_FLOAT_EQ(MyMath::makeAcute(-1.5F), 1.5F);
    EXPECT_FLOAT_EQ(MyMath::invSin(0.5F), 0.5235988F);
    // Rounding can push a sine just above 1, where std::asin gives no number; a right angle is
    // expected instead.
    EXPECT_FLOAT_EQ(MyMath::invSin(1.0001F), 1.5707964F);
}

TEST(StitchSteps, timingIsReported) {
    std::string shown;
    const auto before = TsUtilities::setMessageBox([&](const TsUtilities::Question& question) {
        shown = question.message;
        return "OK";
    });
    int count = 7;
    const auto answerWith = [](std::string answer) { return [answer](const auto&...) { return answer; }; };
    const auto report = MyMath::testCircVSin(count, answerWith("-1000"));
    TsUtilities::setMessageBox(before);
    // The answer of -1000 comes back through the reference as 1000.
    EXPECT_EQ(count, 1000);
    EXPECT_EQ(shown, report);
    EXPECT_THAT(report, testing::AllOf(testing::StartsWith("Line Search: "),
                                       testing::Not(testing::HasSubstr("Circle"))));
}

}  // namespace
