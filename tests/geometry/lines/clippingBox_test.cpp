/*
 * Clips segments to the rectangle from 1,1 to 5,5 in two ways and compares the outcomes.
 * clipSegment keeps its result in the box, so it has to run before getClippedSegment and
 * getSegmentStatus are read, while cohenSutherlandClip hands both ends straight back. A table pins
 * the edge cases, random segments then set the two ways against each other, and the self-tests are
 * run with the message box diverted into a list.
 */
#include "geometry/lines/clippingBox.h"

#include "core/asking/messageBox.h"
#include "geometry/testShapes.h"

namespace {

// The borders count as inside and there is no tolerance, so a crossing that rounding puts just
// beyond 1 or 5 fails.
void expectWithin(MyPoint point) {
    EXPECT_TRUE(point.x >= 1 && point.x <= 5 && point.y >= 1 && point.y <= 5) << point.toString();
}

TEST(clippingBox, keepsThePartWithinTheRegion) {
    const struct {
        float x1, y1, x2, y2;
        // What clipSegment returns, which is not whether a part is left: the line from 0,4.5 to
        // 1.5,6 passes and still leaves nothing.
        bool passes;
        const char* rest;  // nothing when none is left
        clippingBox::Status status;
    } cases[] = {
        {0, 3, 6, 3, true, "1,3:5,3", clippingBox::clipped},
        {2, 2, 3, 4, true, "2,2:3,4", clippingBox::inside},
        {1, 1, 5, 1, true, "1,1:5,1", clippingBox::alongEdge},
        {0, 0, 6, 6, true, "1,1:5,5", clippingBox::clipped},
        {6, 3, 3, 3.5F, true, "5,3.166667:3,3.5", clippingBox::clipped},
        {0, 4.5F, 1.5F, 6, true, "", clippingBox::outside},  // passes the corner on the outside
        {0, 0, 0, 6, false, "", clippingBox::outside},
        {0, 2, 2, 0, true, "", clippingBox::clipped},  // touches a corner
    };
    clippingBox box;
    box.setRegion(1, 1, 5, 5);
    for (const auto& c : cases) {
        float x1 = 0, y1 = 0, x2 = 0, y2 = 0;
        const auto what = MyPoint{c.x1, c.y1}.toString() + ':' + MyPoint{c.x2, c.y2}.toString();
        EXPECT_EQ(box.clipSegment(c.x1, c.y1, c.x2, c.y2), c.passes) << what;
        const bool isLeft = box.getClippedSegment(x1, y1, x2, y2);
        const auto rest = MyPoint{x1, y1}.toString() + ':' + MyPoint{x2, y2}.toString();
        EXPECT_EQ(isLeft ? rest : "", c.rest) << what;
        EXPECT_EQ(box.getSegmentStatus(), c.status) << what;
    }
}

TEST(clippingBox, clipsInOneStepWithRoundedCrossings) {
    clippingBox box;
    box.setRegion(1, 1, 5, 5);
    MyPoint q1, q2;
    // Touching the corner 1,1 counts as a hit here, with both ends on that corner, whereas
    // clipSegment leaves nothing of the same segment.
    ASSERT_TRUE(box.cohenSutherlandClip({0, 2}, {2, 0}, q1, q2));
    EXPECT_EQ(q1, (MyPoint{1, 1}));
    EXPECT_EQ(q2, (MyPoint{1, 1}));
    ASSERT_TRUE(box.cohenSutherlandClip({6, 3}, {3, 3.5F}, q1, q2));
    EXPECT_EQ(q1, (MyPoint{5, 3.1667F}));
    EXPECT_FALSE(box.cohenSutherlandClip({0, 4.5F}, {1.5F, 6}, q1, q2));
}

// Many of them run through a corner or along an edge; some reach as far as a number can.
MyPoint randomEnd(RandomShapes& shapes, int round) {
    // Round 0 and each fiftieth after it get ends close to the limit of a float; other multiples
    // of 3 get fractions, and the rest get whole numbers, which often fall on the borders.
    if (round % 50 == 0) return shapes.point(3e38);
    if (round % 3 == 0) return shapes.point(8);
    return {static_cast<float>(int(shapes.number(-2, 9))), static_cast<float>(int(shapes.number(-2, 9)))};
}

TEST(clippingBox, nothingLeavesTheRegion) {
    RandomShapes shapes;
    clippingBox box;
    box.setRegion(1, 1, 5, 5);
    int hits = 0;
    for (int round = 0; round < 5000; ++round) {
        const MyPoint p1 = randomEnd(shapes, round);
        const MyPoint p2 = randomEnd(shapes, round);
        MyPoint q1, q2, r1, r2;
        const bool isInOneStep = box.cohenSutherlandClip(p1, p2, q1, q2);
        if (isInOneStep) {
            expectWithin(q1);
            expectWithin(q2);
        }
        box.clipSegment(p1.x, p1.y, p2.x, p2.y);
        if (!box.getClippedSegment(r1.x, r1.y, r2.x, r2.y)) continue;
        ++hits;
        expectWithin(r1);
        expectWithin(r2);
        // For the huge segments it is enough that the ends stay inside; the two ways are not
        // compared.
        if (round % 50 == 0) continue;
        // This holds in one direction only, because a touched corner passes in one step but leaves
        // no part in the box.
        ASSERT_TRUE(isInOneStep) << p1.toString() << ' ' << p2.toString();
        EXPECT_THAT(r1, isAt(q1.x, q1.y));
        EXPECT_THAT(r2, isAt(q2.x, q2.y));
    }
    // Without a minimum the loop could pass by skipping all its rounds.
    EXPECT_GT(hits, 1000);
}

TEST(clippingBox, selfTestsShowWhatIsLeft) {
    clippingBox box;
    EXPECT_EQ(box.testMe(), 18);

    std::vector<std::string> shown, rejected;
    const auto before = TsUtilities::setMessageBox([&](const TsUtilities::Question& question) {
        rejected.push_back(question.message);
        return "OK";
    });
    box.testSutherland([&](const auto& list, const auto&, const auto&) { shown.push_back(list); });
    // The former handler is put back before the checks, so that later tests don't write into these
    // local lists.
    TsUtilities::setMessageBox(before);
    EXPECT_EQ(shown.back(), "1,1:5,1:5,5:1,5:1,1#2,2:3,4");
    EXPECT_EQ(rejected.front(), "0,0 : 0,6 rejected");
    EXPECT_EQ(shown.size() + rejected.size(), 53U);
}

}  // namespace
