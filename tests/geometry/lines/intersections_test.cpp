/*
 * Checks how segments, endless lines, a polygon and circles meet, mostly through small cases with
 * known answers. Segment results arrive in an intersectParms record that is compared as text,
 * while the line functions return a point together with a flag. Random shapes then test what
 * tables can't: that a crossing lies on both lines, and that the different segment functions agree
 * with one another.
 */
#include "geometry/lines/intersections.h"

#include "geometry/testShapes.h"

namespace {

struct SegmentCase {
    const char* what;
    // Both ends of segment 1 as x and y, then both ends of segment 2.
    std::array<float, 8> segments;
    const char* record;
};

std::string recordOf(const std::array<float, 8>& s) {
    intersectParms record;
    MyMath::segIntersectCoords(s[0], s[1], s[2], s[3], s[4], s[5], s[6], s[7], record);
    return record.toString();
}

TEST(Intersections, segmentsMeetAsTheirRecordSays) {
    // Segment 2 counts with its start but not its end, so a path crossing at a shared corner is
    // hit once. On one line the two fractions tell where the start and end of segment 2 fall on
    // segment 1, held to 0 to 1 if they overlap: from 6 to 2 on a segment from 0 to 4 gives 1.5,
    // held to 1, and 0.5. The points keep the order of segment 1.
    const SegmentCase cases[] = {
        {"crossing", {0, 0, 2, 0, 1, -1, 1, 1}, "1,0,0.5,0,0,0.5,0,0,hit"},
        {"segment 2 ends on 1", {0, 0, 2, 0, 1, -1, 1, 0}, "0,0,0.5,0,0,1,0,0,miss"},
        {"segment 2 starts on 1", {0, 0, 2, 0, 1, 0, 1, 1}, "1,0,0.5,0,0,0,0,0,hit"},
        {"needle up before segment 1", {penUp, penUp, 2, 0, 1, -1, 1, 1}, "0,0,0,0,0,0,0,0,miss"},
        {"overlap", {0, 0, 4, 0, 2, 0, 6, 0}, "2,0,0.5,4,0,1,0,0,colinear"},
        {"overlap, run the other way", {0, 0, 4, 0, 6, 0, 2, 0}, "2,0,1,4,0,0.5,0,0,colinear"},
        {"overlap on a diagonal", {30, 7, 34, 11, 28, 5, 32, 9}, "30,7,0,32,9,0.5,0,0,colinear"},
        {"apart on one line", {0, 0, 4, 0, 6, 0, 8, 0}, "0,0,1.5,0,0,2,0,0,miss"},
        {"parallel", {0, 0, 4, 0, 0, 1, 4, 1}, "0,0,0,0,0,0,0,0,miss"},
        {"no length", {1, 1, 1, 1, 0, 0, 2, 2}, "0,0,-9999999,0,0,-9999999,0,0,miss"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(recordOf(c.segments), c.record) << c.what;
}

TEST(Intersections, recordsAreReadBackWhole) {
    intersectParms record;
    EXPECT_TRUE(record.toObject("1.5,2,0.25,0,0,0.5,3,7,hit"));
    EXPECT_EQ(record.toString(), "1.5,2,0.25,0,0,0.5,3,7,hit");
    // Text with too few fields is refused as a whole, so x1 still has the 1.5 read before.
    EXPECT_FALSE(record.toObject("9,9,9,9"));
    EXPECT_EQ(record.x1, 1.5F);
}

TEST(Intersections, placeAlongASegmentIsFoundInEveryDirection) {
    EXPECT_NEAR(MyMath::getAlpha(30.1F, 7.3F, 32.1F, 9.3F, 31.1F, 8.3F), 0.5, 1e-6);
    // An upright segment has no run in x, so the fraction must come from y: 1 of 4 is 0.25.
    EXPECT_NEAR(MyMath::getAlpha(0, 0, 0, 4, 0, 1), 0.25, 1e-6);
    EXPECT_NEAR(MyMath::getAlpha(3, 3, 1, 5, 2, 4), 0.5, 1e-6);
    // A segment without length has no fractions; this number marks that, and it also shows up in
    // the record of the "no length" case.
    EXPECT_EQ(MyMath::getAlpha(1, 1, 1, 1, 5, 5), -9999999);
}

TEST(Intersections, linesWithoutACrossingGiveTheFirstPoint) {
    const auto crossing = MyMath::getLineIntersectionPoints({0, 0}, {2, 2}, {0, 2}, {2, 0});
    EXPECT_TRUE(crossing.isFound);
    EXPECT_THAT(crossing.point, isAt(1, 1));
    // When nothing is found the point is still filled in, with the first point of the first line.
    const auto parallel = MyMath::getLineIntersectionPoints({3, 4}, {5, 4}, {0, 0}, {9, 0});
    EXPECT_FALSE(parallel.isFound);
    EXPECT_THAT(parallel.point, isAt(3, 4));
    const auto noDirection = MyMath::getLineIntersectionPoints({7, 7}, {7, 7}, {0, 0}, {9, 0});
    EXPECT_FALSE(noDirection.isFound);
    EXPECT_THAT(noDirection.point, isAt(7, 7));
}

// Short lines far from the origin are where a crossing loses its way first.
TEST(Intersections, crossingLiesOnBothLines) {
    RandomShapes shapes;
    for (int i = 0; i < 5000; ++i) {
        const MyPoint a = shapes.point();
        const MyPoint c = shapes.point();
        const double length = i % 2 ? 0.01 : 20;
        const double angle = shapes.number(0, 6);
        // The turn stays well away from 0 and from pi, so the lines are never close to parallel
        // and a crossing has to be found.
        const double turn = shapes.number(0.3, 2.8);
        const auto b = MyMath::toPoint(a.x + length * std::cos(angle), a.y + length * std::sin(angle));
        const auto d =
            MyMath::toPoint(c.x + length * std::cos(angle + turn), c.y + length * std::sin(angle + turn));
        const auto [crossing, isFound] = MyMath::getLineIntersectionPoints(a, b, c, d);
        ASSERT_TRUE(isFound);
        EXPECT_LT(distanceToLine(a, b, crossing), 0.0001);
        EXPECT_LT(distanceToLine(c, d, crossing), 0.0001);
        EXPECT_THAT(MyMath::getLineIntersectionCoords(a.x, a.y, b.x, b.y, c.x, c.y, d.x, d.y),
                    isAt(crossing.x, crossing.y));
    }
}

TEST(Intersections, segmentTestsAgree) {
    EXPECT_TRUE(MyMath::doSegmentsIntersect({0, 0}, {2, 0}, {1, 0}, {1, 1}));
    // Overlapping on one line is not an intersection here, although the record calls it colinear.
    EXPECT_FALSE(MyMath::doSegmentsIntersect({0, 0}, {2, 0}, {1, 0}, {3, 0}));
    RandomShapes shapes;
    for (int i = 0; i < 3000; ++i) {
        const MyPoint a = shapes.point();
        const MyPoint b = shapes.point();
        const MyPoint c = shapes.point();
        const MyPoint d = shapes.point();
        const auto crossing = MyMath::segIntersect(a, b, c, d);
        EXPECT_EQ(crossing.has_value(), MyMath::doSegmentsIntersect(a, b, c, d));
        if (!crossing) continue;
        intersectParms record;
        MyMath::segIntersectCoords(a.x, a.y, b.x, b.y, c.x, c.y, d.x, d.y, record);
        // Other statuses are passed over, since the record calls it a miss when segment 2 merely
        // ends on segment 1.
        if (record.status == "hit") {
            EXPECT_NEAR(record.x1, crossing->point.x, 0.01);
            EXPECT_NEAR(record.y1, crossing->point.y, 0.01);
        }
    }
}

TEST(Intersections, lineCutsAPolygonAtEachOfItsEdges) {
    // The first point is repeated to close the square. The line along y = 0 crosses its sides at x
    // = 1 and x = 3, which are 0.25 and 0.75 of its length of 4.
    const std::vector<MyPoint> square{{1, -1}, {1, 1}, {3, 1}, {3, -1}, {1, -1}};
    EXPECT_EQ(MyMath::getIntersections(square, {0, 0}, {4, 0}), "0.25,0.75");
    EXPECT_EQ(MyMath::getIntersections(square, {0, 5}, {4, 5}), "");
}

TEST(Intersections, circlesMeetInNoneOneOrTwoPoints) {
    const struct {
        // Centre x, centre y and radius of one circle, then of the other. The last row is one
        // circle twice: it shares all its points with itself, and the answer is NONE.
        std::array<float, 6> circles;
        const char* points;
    } cases[] = {
        {{0, 0, 2, 2, 2, 2}, "2POINTS:2,0:0,2"},
        {{0, 0, 1, 2, 0, 1}, "1POINT:1,0"},
        {{0, 0, 1, 5, 0, 1}, "NONE"},
        {{0, 0, 5, 1, 0, 1}, "NONE"},
        {{0, 0, 1, 0, 0, 1}, "NONE"},
    };
    for (const auto& [c, points] : cases)
        EXPECT_EQ(MyMath::intersectionOfTwoCircles(c[0], c[1], c[2], c[3], c[4], c[5]), points);
}

}  // namespace
