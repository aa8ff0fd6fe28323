/*
 * Checks distances from a point to a line, the points that stand square to a segment, and the
 * points placed along one. Most cases use the level segment from 0,0 to 10,0, so that the expected
 * side and length can be read off directly. Segments without length are tried throughout, because
 * they have no direction and the functions answer them differently.
 */
#include "geometry/lines/perpendiculars.h"

#include "geometry/testShapes.h"

namespace {

TEST(Perpendiculars, distanceToASegmentNeedsAFootOnIt) {
    EXPECT_DOUBLE_EQ(MyMath::distancePointToLineSegment(0, 0, 10, 0, 5, 3), 3);
    // The foot would be at 12,0, past the end, and -1 says so.
    EXPECT_DOUBLE_EQ(MyMath::distancePointToLineSegment(0, 0, 10, 0, 12, 3), -1);
    EXPECT_DOUBLE_EQ(MyMath::distancePointToLineSegment(1, 1, 1, 1, 4, 5), 5);

    EXPECT_EQ(MyMath::distancePointToSegReturnPoint({0, 0}, {10, 0}, {12, 3}).distance, -1);
    // A segment without length gives -1 here, whereas distancePointToLineSegment measures to its
    // single point and gives 5.
    EXPECT_EQ(MyMath::distancePointToSegReturnPoint({1, 1}, {1, 1}, {4, 5}).distance, -1);
    const auto [foot, distance] = MyMath::distancePointToSegReturnPoint({0, 0}, {10, 0}, {5, 3});
    EXPECT_THAT(foot, isAt(5, 0));
    EXPECT_FLOAT_EQ(distance, 3);
}

TEST(Perpendiculars, distanceToAnEndlessLine) {
    EXPECT_FLOAT_EQ(MyMath::distancePointToLineNotBracketed({0, 0}, {10, 10}, {10, 0}), 7.0710678F);
    // An upright line has no slope to calculate with; the foot takes its x from the line and its y
    // from the point.
    const auto upright = MyMath::getPerpPointLineIntersection({2, 0}, {2, 5}, {6, 9});
    EXPECT_FLOAT_EQ(upright.distance, 4);
    EXPECT_THAT(upright.point, isAt(2, 9));
    const auto rising = MyMath::getPerpPointLineIntersection({0, 0}, {1, 1}, {4, 0});
    EXPECT_FLOAT_EQ(rising.distance, 2.8284271F);
    EXPECT_THAT(rising.point, isAt(2, 2));
}

TEST(Perpendiculars, bisectorRunsThroughTheMiddle) {
    const struct {
        // The second point is a step of 3 in x along the bisector, from 1,1 to 4,-2, or a step of
        // 3 in y if the bisector is upright. The mirrored one takes the same step the other way.
        MyPoint p1, p2, centre, second, mirrored;
    } cases[] = {
        {{0, 0}, {2, 0}, {1, 0}, {1, 3}, {1, -3}},
        {{0, 0}, {0, 2}, {0, 1}, {3, 1}, {-3, 1}},
        {{0, 0}, {2, 2}, {1, 1}, {4, -2}, {-2, 4}},
    };
    for (const auto& c : cases) {
        const auto [centre, second] = MyMath::getPerpBisectorPoints(c.p1, c.p2);
        EXPECT_EQ(centre, c.centre);
        EXPECT_EQ(second, c.second);
        EXPECT_EQ(MyMath::getPerpBisectorPoints(c.p1, c.p2, true).second, c.mirrored);
    }
}

// All from the segment (0,0)-(10,0): to its right is downwards.
TEST(Perpendiculars, eachStandsOnItsSide) {
    constexpr MyPoint p1{0, 0};
    constexpr MyPoint p2{10, 0};
    // This one stands at the end of the segment and is as long as the segment itself, while
    // getPerpPoint starts from the middle and changes sides with the sign of its distance.
    EXPECT_THAT(MyMath::getPerpPointFromLine(p1, p2), isAt(10, -10));
    EXPECT_THAT(MyMath::getPerpPoint(p1, p2, 2), isAt(5, -2));
    EXPECT_THAT(MyMath::getPerpPoint(p1, p2, -2), isAt(5, 2));
    const auto beside = MyMath::getPerpPointBisector(p1, p2, 3);
    EXPECT_THAT(beside.left, isAt(5, 3));
    EXPECT_THAT(beside.right, isAt(5, -3));
    EXPECT_THAT(MyMath::getPerpPointBisector(p2, p2, 3).left, isAt(10, 0));
    // The last argument is a share of the length: half of 10 puts the points 5 to either side of
    // the end.
    const auto across = MyMath::getPerpLine(p1, p2, 0.5F);
    EXPECT_THAT(across.left, isAt(10, 5));
    EXPECT_THAT(across.right, isAt(10, -5));
    EXPECT_THAT(MyMath::getPerpsFromSegment(1, p1, p2),
                testing::ElementsAre(isAt(0, -1), isAt(0, 1), isAt(10, -1), isAt(10, 1)));
}

TEST(Perpendiculars, endSegmentTurnsToItsTarget) {
    EXPECT_THAT(MyMath::getPerpEndSeg({0, 0}, {10, 0}, 2, {10, 5}), isAt(10, 2));
    EXPECT_THAT(MyMath::getPerpEndSeg({0, 0}, {10, 0}, 2, {10, -5}), isAt(10, -2));
    // Without a given length the end goes as far from the line as the target does, here 4.
    const auto [end, length] = MyMath::getPerpEndSeg({0, 0}, {10, 0}, {3, 4});
    EXPECT_THAT(end, isAt(10, 4));
    EXPECT_FLOAT_EQ(length, 4);
}

TEST(Perpendiculars, placesAlongALine) {
    EXPECT_THAT(MyMath::getNewSegmentByLength({0, 0}, {3, 4}, 10), isAt(6, 8));
    // With no direction to follow, the start is returned, but addDistanceToLine below moves along
    // x instead and gives 5,3.
    EXPECT_THAT(MyMath::getNewSegmentByLength({3, 4}, {3, 4}, 10), isAt(3, 4));
    EXPECT_THAT(MyMath::getNewSegmentByPercent({1, 1}, {3, 5}, 0.25F), isAt(1.5, 2));
    EXPECT_THAT(MyMath::addDistanceToLine({0, 0}, {10, 0}, 5), isAt(15, 0));
    EXPECT_THAT(MyMath::addDistanceToLine({3, 3}, {3, 3}, 2), isAt(5, 3));
    EXPECT_THAT(MyMath::getInlineSegment({0, 0}, {0, 2}, {7, 7}, 3), isAt(7, 10));
    EXPECT_THAT(MyMath::makeParallelLine({1, 1}, {2, 3}, {5, 5}), isAt(6, 7));
    // The distance from 0,0 to 5,5 is 7.071; the second segment is twice as long as the first, so
    // it is doubled to 14.142 and laid along it.
    EXPECT_THAT(MyMath::getCorrespondingPoint({0, 0}, {10, 0}, {5, 5}, {0, 0}, {0, 20}), isAt(0, 14.142136));
    EXPECT_THAT(MyMath::scaleSegByPoints({0, 0}, {4, 0}, {4, 2}, {0, 0}, {1, 0}, {1, 1}).second, isAt(2, 0));
    EXPECT_DOUBLE_EQ(MyMath::solveForY(5, {0, 100}, {10, 200}), 150);
}

}  // namespace
