/*
 * Checks the line that runs beside an outline at a given distance, and the box whose grips scale,
 * move and turn a shape. The echo tests compare point counts and single corners, while the box
 * test drags grips one after another and reads the total change against the starting corners.
 */
#include "geometry/lines/intersections.h"
#include "regions/marking/Echo.h"
#include "regions/marking/EditBox.h"

#include <gtest/gtest.h>

namespace {

// The sides must be moved out or in before the corners between them can be made, so the order of
// these calls matters.
std::vector<MyPoint> echoOf(std::string_view outline, const char* side, const char* corners, float width) {
    Echo echo;
    echo.whichEcho = side;
    echo.cornerStyle = corners;
    echo.width = width;
    echo.loadPointList(outline);
    echo.makeInnerOuter();
    echo.makeCorners();
    return echo.echoLine();
}

}  // namespace

TEST(Echo, turnsCornersInEachStyle) {
    constexpr auto square = "0,0:4,0:4,4:0,4:0,0";
    // 33 fits four corners of 8 points and a closing one; the narrower echo below needs just 4*2+1
    // = 9.
    EXPECT_EQ(echoOf(square, "OUTER", "ARC", 1).size(), 33U);
    EXPECT_EQ(echoOf(square, "OUTER", "ARC", 0.125F).size(), 9U);
    EXPECT_EQ(echoOf(square, "OUTER", "INTERSECT", 1).at(1).toString(3), "5,-1");
    // The corner 4,0 is cut off at 4 + tan(22.5°) = 4.414.
    EXPECT_EQ(echoOf(square, "OUTER", "MITER", 1).at(2).toString(3), "4.414,-1");
    EXPECT_EQ(echoOf(square, "INNER", "ARC", 1).at(1).toString(3), "3,1");
}

TEST(Echo, cutsTheLoopInANarrowNotchAway) {
    const auto line = echoOf("0,0:10,0:10,10:5.5,10:5.5,4:4.5,4:4.5,10:0,10:0,0", "OUTER", "ARC", 1);
    ASSERT_GT(line.size(), 20U);
    for (const MyPoint point : line)
        EXPECT_FALSE(point.x > 0 && point.x < 10 && point.y > 0 && point.y < 10.5F) << point.toString();
}

TEST(EditBox, namesItsGripsAndTellsTheChange) {
    EditBox box;
    box.setPosition({0, 0}, {20, 10});
    EXPECT_EQ(box.getSection(1, 2), "TOPLEFT");
    EXPECT_EQ(box.getSectionNew(1, 2), "LEFT");
    EXPECT_EQ(box.getSection(21, 5), "--");
    box.transformBox("BOTTOMRIGHT", 40, 10);
    box.transformBox("MOVE", 122, 5);
    auto change = box.getTransformParms({0, 0}, {20, 10});
    EXPECT_EQ(change.scaleX, 2);
    EXPECT_EQ(change.angle, 0);

    box.mode = "ROTATE";
    EXPECT_EQ(box.getSection(122, -2), "HANDLE");
    // The box's middle is at 122,5, so the handle goes from above it to its right: a quarter turn,
    // 1.5708.
    box.transformBox("HANDLE", 130, 5);
    box.moveTo(10, 5);
    change = box.getTransformParms({0, 0}, {20, 10});
    EXPECT_NEAR(change.angle, 1.5708, 0.001);
    EXPECT_EQ(change.centre, (MyPoint{10, 5}));
    EXPECT_EQ(box.getSectionNew(10, 24), "FLIPHORZ");
}
