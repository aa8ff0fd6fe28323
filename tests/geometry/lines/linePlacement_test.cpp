/*
 * Checks how a list of points is stretched onto a line and how a box of a given height is laid
 * against two points. The code word says which level of the box passes through each point, and the
 * start level comes from an ExtentsTracker made by startingAt. Boxes are compared as text where
 * the numbers are exact and by nearness where the box has to be tilted to fit.
 */
#include "geometry/lines/linePlacement.h"

#include "geometry/points/pointListText.h"
#include "geometry/testShapes.h"

#include <gtest/gtest.h>

using namespace PointListUtils;

namespace {

// A pattern that starts at a fraction of its height.
ExtentsTracker startingAt(float fraction) {
    // The pattern is 8 wide and 4 high, so a fraction of 0.25 starts it at y = 1.
    ExtentsTracker extents;
    extents.setExtents(0, 0, 8, 4);
    extents.setEndPoints(0, 4 * fraction, 8, 4);
    return extents;
}

}  // namespace

TEST(linePlacement, stretchesPointsOntoALine) {
    // Points keep their share of the distance: 1,0 is halfway from 0,0 to 2,0 and lands on 10,12.
    // Of the line only the first and last readable points count. If the list ends where it began
    // there is no distance to share out, and all points fall on the start of the line.
    const struct {
        const char* points;
        const char* line;
        const char* stretched;
    } cases[] = {
        {"0,0:1,0:#:2,0", "10,10:10,14", "10,10:10,12:#:10,14"},
        {"0,0:1,0:2,0", "#:10,10:3,3:10,14:#", "10,10:10,12:10,14"},
        {"1,1:2,2:1,1", "10,10:10,14", "10,10:10,10:10,10"},
        {"0,0:1,0", "", "0,0:1,0"},
        {"", "10,10:10,14", ""},
    };
    for (const auto& [points, line, stretched] : cases)
        EXPECT_EQ(stretchPointsToLine(pointListToArray(points), line), stretched) << points;
}

TEST(linePlacement, marksLieWhereTheCodeSays) {
    const struct {
        const char* code;
        MyPoint p1, p2;
        float start;
        const char* box;
    } cases[] = {
        {"TOPTOP", {10, 5}, {20, 5}, 0, "10,5:20,5:20,9:10,9"},
        {"BTMBTM", {10, 5}, {20, 5}, 0, "10,1:20,1:20,5:10,5"},
        {"STARTEND", {10, 5}, {20, 5}, 0.25F, "10,4:20,4:20,8:10,8"},
        {"TOPTOP", {10, 5}, {10, 15}, 0, "10,5:10,15:6,15:6,5"},
        {"toptop", {10, 5}, {20, 5}, 0, "10,5:10,5:10,5:10,5"},
    };
    for (const auto& [code, p1, p2, start, box] : cases)
        EXPECT_EQ(makeTiltedBox(code, p1, p2, 4, startingAt(start)), box) << code;

    // The start level is 0.75 of 4, so 0,0 lies 3 below the top edge, and 4,-3 lies on it: the box
    // comes out level.
    const auto top = getTiltedBox("STARTTOP", {0, 0}, {4, -3}, 4, startingAt(0.75F));
    EXPECT_THAT(top, testing::ElementsAre(isAt(0, -3), isAt(4, -3), isAt(4, 1), isAt(0, 1)));
    const auto bottom = getTiltedBox("STARTBTM", {0, 0}, {4, 3}, 4, startingAt(0.25F));
    EXPECT_THAT(bottom, testing::ElementsAre(isAt(0, -1), isAt(4, -1), isAt(4, 3), isAt(0, 3)));
}

TEST(linePlacement, marksTooCloseTogetherGiveNoWidth) {
    for (const char* const code : {"STARTTOP", "STARTBTM"}) {
        // The two levels are 2 apart, but the points are 1 or 0 apart, so no tilt can fit both.
        // The box keeps its height of 4 and loses its width.
        for (const MyPoint second : {MyPoint{11, 5}, MyPoint{10, 5}}) {
            const auto box = getTiltedBox(code, {10, 5}, second, 4, startingAt(0.5F));
            EXPECT_THAT(box[1], isAt(box[0].x, box[0].y));
            EXPECT_THAT(box[2], isAt(box[3].x, box[3].y));
            EXPECT_NEAR(MyMath::distancePoints(box[0], box[3]), 4, 0.0001);
        }
    }
}
