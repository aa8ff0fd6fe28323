/*
 * Checks feet, distances and points at right angles to a segment, and places along a line. Results
 * often come back through reference arguments, some of which are also read as input. Sides follow
 * the direction from the first point to the second, with y pointing up, and differ from method to
 * method. Segments without length are tried too, as they have no direction.
 */
#include "geometry/perpendiculars.h"

#include "shapes.h"

namespace {

TEST(Perpendiculars, distanceToASegmentNeedsAFootOnIt) {
    EXPECT_DOUBLE_EQ(MyMath::distancePointToLineSegment(0, 0, 10, 0, 5, 3), 3);
    // The foot would be at x 12, beyond the end, so the result is -1. A segment without length
    // gives the distance to its point: 3 and 4 make 5.
    EXPECT_DOUBLE_EQ(MyMath::distancePointToLineSegment(0, 0, 10, 0, 12, 3), -1);
    EXPECT_DOUBLE_EQ(MyMath::distancePointToLineSegment(1, 1, 1, 1, 4, 5), 5);

    // An odd start value shows that the foot is left alone when the result is -1.
    MyPoint foot{9, 9};
    EXPECT_EQ(MyMath::distancePointToSegReturnPoint({0, 0}, {10, 0}, {12, 3}, foot), -1);
    EXPECT_THAT(foot, isAt(9, 9));
    EXPECT_FLOAT_EQ(MyMath::distancePointToSegReturnPoint({0, 0}, {10, 0}, {5, 3}, foot), 3);
    EXPECT_THAT(foot, isAt(5, 0));
}

TEST(Perpendiculars, distanceToAnEndlessLine) {
    EXPECT_FLOAT_EQ(MyMath::distancePointToLineNotBracketed({0, 0}, {10, 10}, {10, 0}), 7.0710678F);
    MyPoint foot;
    // An upright line has no slope, yet must give its foot and distance like others.
    EXPECT_FLOAT_EQ(MyMath::getPerpPointLineIntersection({2, 0}, {2, 5}, {6, 9}, foot), 4);
    EXPECT_THAT(foot, isAt(2, 9));
    EXPECT_FLOAT_EQ(MyMath::getPerpPointLineIntersection({0, 0}, {1, 1}, {4, 0}, foot), 2.8284271F);
    EXPECT_THAT(foot, isAt(2, 2));
}

TEST(Perpendiculars, bisectorRunsThroughTheMiddle) {
    // The second point is not at a fixed distance. It is 3 up from the centre of a level segment,
    // otherwise 3 along x: for 0,0 to 2,2 that is 4,-2, which is 4.24 away.
    const struct {
        MyPoint p1, p2, centre, second, mirrored;
    } cases[] = {
        {{0, 0}, {2, 0}, {1, 0}, {1, 3}, {1, -3}},
        {{0, 0}, {0, 2}, {0, 1}, {3, 1}, {-3, 1}},
        {{0, 0}, {2, 2}, {1, 1}, {4, -2}, {-2, 4}},
    };
    for (const auto& c : cases) {
        MyPoint centre;
        MyPoint second;
        MyMath::getPerpBisectorPoints(c.p1, c.p2, centre, second, false);
        EXPECT_EQ(centre, c.centre);
        EXPECT_EQ(second, c.second);
        MyMath::getPerpBisectorPoints(c.p1, c.p2, centre, second, true);
        EXPECT_EQ(second, c.mirrored);
    }
}

// All from the segment (0,0)-(10,0): to its right is downwards.
TEST(Perpendiculars, eachStandsOnItsSide) {
    constexpr MyPoint p1{0, 0};
    constexpr MyPoint p2{10, 0};
    MyPoint p;
    MyPoint other;
    // The point stands at the end of the segment, as far to its right as the segment is long.
    MyMath::getPerpPointFromLine(p1, p2, p);
    EXPECT_THAT(p, isAt(10, -10));
    // Measured from the middle, a positive distance goes right and a negative one left. The
    // bisector below gives its left point first.
    MyMath::getPerpPoint(p1, p2, 2, p);
    EXPECT_THAT(p, isAt(5, -2));
    MyMath::getPerpPoint(p1, p2, -2, p);
    EXPECT_THAT(p, isAt(5, 2));
    EXPECT_TRUE(MyMath::getPerpPointBisector(p1, p2, 3, p, other));
    EXPECT_THAT(p, isAt(5, 3));
    EXPECT_THAT(other, isAt(5, -3));
    // Without a direction the call returns false but still sets the first point to the segment's
    // own.
    EXPECT_FALSE(MyMath::getPerpPointBisector(p2, p2, 3, p, other));
    EXPECT_THAT(p, isAt(10, 0));

    // The end is overwritten, hence the copy. Half the length of 10 puts the two points 5 to
    // either side.
    MyPoint end = p2;
    MyMath::getPerpLine(p1, end, p, 0.5F);
    EXPECT_THAT(p, isAt(10, -5));
    EXPECT_THAT(end, isAt(10, 5));

    std::array<MyPoint, 4> band;
    MyMath::getPerpsFromSegment(1, p1, p2, band);
    // The order is right and left of the start, then right and left of the end.
    EXPECT_THAT(band, testing::ElementsAre(isAt(0, -1), isAt(0, 1), isAt(10, -1), isAt(10, 1)));
}

TEST(Perpendiculars, endSegmentTurnsToItsTarget) {
    MyPoint end;
    float length = 2;
    MyMath::getPerpEndSeg({0, 0}, {10, 0}, {0, 0}, end, length, {10, 5});
    EXPECT_THAT(end, isAt(10, 2));
    MyMath::getPerpEndSeg({0, 0}, {10, 0}, {0, 0}, end, length, {10, -5});
    EXPECT_THAT(end, isAt(10, -2));
    // A negative length asks for one to be worked out: 3,4 stands 4 above the line, so the end
    // goes up by 4 although the target is below. The length is written back.
    length = -1;
    MyMath::getPerpEndSeg({0, 0}, {10, 0}, {3, 4}, end, length, {10, -5});
    EXPECT_THAT(end, isAt(10, 4));
    EXPECT_FLOAT_EQ(length, 4);
}

TEST(Perpendiculars, placesAlongALine) {
    MyPoint p;
    MyMath::getNewSegmentByLength({0, 0}, {3, 4}, 10, p);
    EXPECT_THAT(p, isAt(6, 8));
    MyMath::getNewSegmentByLength({3, 4}, {3, 4}, 10, p);
    EXPECT_THAT(p, isAt(3, 4));
    MyMath::getNewSegmentByPercent({1, 1}, {3, 5}, 0.25F, p);
    EXPECT_THAT(p, isAt(1.5, 2));
    MyMath::addDistanceToLine({0, 0}, {10, 0}, 5, p);
    EXPECT_THAT(p, isAt(15, 0));
    // Without a direction the distance is added along x, whereas getNewSegmentByLength stays at
    // the start.
    MyMath::addDistanceToLine({3, 3}, {3, 3}, 2, p);
    EXPECT_THAT(p, isAt(5, 3));
    MyMath::getInlineSegment({0, 0}, {0, 2}, {7, 7}, 3, p);
    EXPECT_THAT(p, isAt(7, 10));
    MyMath::makeParallelLine({1, 1}, {2, 3}, {5, 5}, p);
    EXPECT_THAT(p, isAt(6, 7));
    // The distance from the start is carried over, not the foot: 5,5 is 7.07 away, or 0.707 of 10,
    // and 0.707 of 20 is 14.14.
    MyMath::getCorrespondingPoint({0, 0}, {10, 0}, {5, 5}, {0, 0}, {0, 20}, p);
    EXPECT_THAT(p, isAt(0, 14.142136));
    MyPoint end;
    // The second and third points are 2 apart in the first figure and 1 in the other, so the 4
    // long segment becomes 2.
    MyMath::scaleSegByPoints({0, 0}, {4, 0}, {4, 2}, {0, 0}, {1, 0}, {1, 1}, p, end);
    EXPECT_THAT(end, isAt(2, 0));
    EXPECT_DOUBLE_EQ(MyMath::solveForY(5, {0, 100}, {10, 200}), 150);
}

}  // namespace
