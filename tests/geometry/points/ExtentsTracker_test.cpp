/*
 * Checks the box around a path, together with the first and last points that tell how the path
 * runs. The tracker is filled from points, from a list or from its own text, and can be extended
 * afterwards. Breaks and missing points must leave the box alone. The list functions are checked
 * for the same measures, and random points compare the tracker with a separate running minimum and
 * maximum.
 */
#include "geometry/points/ExtentsTracker.h"

#include "geometry/PointListUtils.h"

#include <gmock/gmock.h>
#include <random>

TEST(ExtentsTracker, tellsHowAPathRuns) {
    // Ends close together in x decide the type first, even for a single point or an upright line.
    // The loop type looks at y as well: 1,0 and 1.05,0 are SEMICLOSED, but 1,0 and 1.05,5 are
    // OPEN.
    const struct {
        std::vector<MyPoint> points;
        int type;
        const char* loop;
        const char* footPrint;
    } cases[] = {
        {{{0, 0}, {2, 1}, {4, 0}}, ExtentsTracker::acrossTheBox, "OPEN", "BLOCK"},
        {{{1, 0}, {3, 2}, {1.05F, 0}}, ExtentsTracker::closedInX, "SEMICLOSED", "BLOCK"},
        {{{1, 0}, {3, 2}, {1.05F, 5}}, ExtentsTracker::closedInX, "OPEN", "BLOCK"},
        {{{0, 0}, {3, 2}, {2, 0}}, ExtentsTracker::otherPath, "OPEN", "BLOCK"},
        {{{1, 0}, {3, 2}, {1, 0}}, ExtentsTracker::closedInX, "CLOSED", "BLOCK"},
        {{{1, 0}, {1.00004F, 2}}, ExtentsTracker::closedInX, "OPEN", "VLINE"},
        {{{1, 0}, {3, 0}}, ExtentsTracker::acrossTheBox, "OPEN", "HLINE"},
        {{{1, 1}}, ExtentsTracker::closedInX, "CLOSED", "NULL"},
    };
    for (const auto& [points, type, loop, footPrint] : cases) {
        const auto extents = ExtentsTracker::of(points);
        SCOPED_TRACE(extents.toString());
        EXPECT_EQ(extents.getType(), type);
        EXPECT_EQ(extents.getLoopType(), loop);
        EXPECT_EQ(extents.getFootPrint(), footPrint);
    }
}

TEST(ExtentsTracker, measuresBoxAndEnds) {
    const auto extents = ExtentsTracker::of({{1, 2}, {0, 4}, {5, 0}, {4, 3}});
    // The box comes first, then the start and the end.
    EXPECT_EQ(extents.toString(), "0,0,5,4,1,2,4,3");
    EXPECT_EQ(extents.getCenterPointString(), "2.5,2");
    EXPECT_EQ(extents.getFourCorners(), "0,0:5,0:5,4:0,4");
    EXPECT_EQ(extents.toPointList(), "0,0:5,4:");
    EXPECT_EQ(extents.minDim(), 4);
    EXPECT_EQ(extents.maxDim(), 5);
    // The start is measured from the left side, 1 - 0, and the end from the right side, 5 - 4.
    EXPECT_EQ(extents.getStartDeltaX(), 1);
    EXPECT_EQ(extents.getEndDeltaX(), 1);
    // The start is at y 2 in a box from 0 to 4.
    EXPECT_EQ(extents.getStartYperc(), 0.5F);
    // From 1,2 to 4,3 the path rises 1 over 3.
    EXPECT_FLOAT_EQ(extents.getEndPointsAngle(true), 18.434949F);

    ExtentsTracker copy;
    EXPECT_TRUE(copy.toObject(extents.toString()));
    EXPECT_EQ(copy.toString(), extents.toString());
    EXPECT_FALSE(copy.toObject("NULL"));
}

TEST(ExtentsTracker, countsPlacesOnly) {
    ExtentsTracker extents;
    // Reading stops at the first break, so 9,9 is not counted. The update below reads on past
    // breaks and takes in 12,12.
    extents.getFromPointList("0,0:2,2:#:9,9");
    EXPECT_EQ(extents.toString(), "0,0,2,2,0,0,2,2");
    extents.updateFromPointList("0,0:#:12,12:#");
    EXPECT_EQ(extents.toString(), "0,0,12,12,0,0,12,12");
    // Pen up in y alone is enough for the point to be passed over; otherwise the minimum would
    // drop to -9999999.
    extents.updatePointExtents({5, penUp});
    EXPECT_EQ(extents.minY(), 0);

    ExtentsTracker nothing;
    nothing.getFromPointList("#:1,1");
    // An empty box is inside out, with minimum above maximum, so that the first point replaces
    // both. The ends are blank.
    EXPECT_EQ(nothing.toString(), "9999999,9999999,-9999999,-9999999,,,,");
}

TEST(ExtentsTracker, findsTheOutermostPointOfEachQuadrant) {
    ExtentsTracker extents;
    extents.init();
    // 0,50 lies on an axis and belongs to no quadrant. 3,-1 and 1,-3 are equally far out, and the
    // later one stands.
    for (const MyPoint& point :
         {MyPoint{-1, -2}, {-2, -2}, {3, -1}, {2, 2}, {-1, 3}, {0, 50}, {1, -3}, {-1, -1}})
        extents.updateExtents(point.x, point.y, true);
    EXPECT_THAT(extents.get45s(),
                testing::ElementsAre(MyPoint{-2, -2}, MyPoint{1, -3}, MyPoint{2, 2}, MyPoint{-1, 3}));
}

TEST(pointListExtents, measuresTextsInEveryForm) {
    using PointListUtils::getPointListExtents;
    EXPECT_EQ(getPointListExtents("0,0:4,2:%:#", "POINTS"), "0,0:4,2");
    // Width, height and centre.
    EXPECT_EQ(getPointListExtents("0,0#4,2:", "DIMS"), "4:2:2,1");
    EXPECT_EQ(getPointListExtents("0,0:4,2", "BOXCLOSED"), "0,0:4,0:4,2:0,2:0,0");
    // No points leave the box inside out, while getListExtentsText gives zeros for an empty list.
    // Modes must be in capitals, or the result is empty.
    EXPECT_EQ(getPointListExtents("#", "POINTS"), "9999999,9999999:-9999999,-9999999");
    EXPECT_EQ(getPointListExtents("0,0:4,2", "points"), "");
    EXPECT_EQ(PointListUtils::getListExtentsText("1,1##2,2%3,0"), "1,0:3,2");
    EXPECT_EQ(PointListUtils::getListExtentsText(""), "0,0:0,0");

    std::vector<MyPoint> points{{7, 7}};
    // The result NULL leaves the caller's points alone. The next call replaces 7,7 with the three
    // points found and drops the breaks.
    EXPECT_EQ(PointListUtils::pointListToArrayExtents("1,2", points, false), "NULL");
    EXPECT_EQ(points.size(), 1U);
    EXPECT_EQ(PointListUtils::pointListToArrayExtents("#:1,2#3,4:#:0,5", points, true), "0,2,3,5,1,2,0,5");
    EXPECT_EQ(PointListUtils::pointArrayToList(points), "1,2:3,4:0,5");
}

TEST(pointListExtents, noPlaceLiesOutside) {
    // The fixed seed repeats the same points in each run with a given library.
    std::mt19937 random(2);
    std::uniform_real_distribution<float> coordinate(-500, 500);
    for (int round = 0; round < 1000; ++round) {
        std::vector<MyPoint> points;
        for (int i = 0; i <= round % 17; ++i) {
            points.push_back({coordinate(random), coordinate(random)});
            // A pen up follows each fifth point, so that both ways of measuring have to skip it.
            if (i % 5 == 4) points.push_back({penUp, penUp});
        }
        // The limits start the wrong way round, so the first place sets both.
        MyPoint smallest{noMinimum, noMinimum};
        MyPoint largest{penUp, penUp};
        for (const MyPoint& point : points)
            PointListUtils::updateMinMaxPoints(smallest, largest, point);
        const auto extents = ExtentsTracker::of(points);
        ASSERT_EQ(extents.minPoint(), smallest.toString());
        ASSERT_EQ(extents.maxPoint(), largest.toString());
        for (const MyPoint& point : points) {
            ASSERT_TRUE(!isPlace(point) || (point.x >= smallest.x && point.x <= largest.x &&
                                            point.y >= smallest.y && point.y <= largest.y));
        }
    }
}
