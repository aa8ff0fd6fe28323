/*
 * Checks how shapes and sizes are made to fit: a polygon scaled about an anchor until it just
 * fills a boundary, a size changed by a command, and whole numbers split into parts. The polygon
 * is tested by known answers, then by random convex boundaries in which every corner must lie
 * inside and at least one must come close to a side. Where no size fits, the input comes back
 * unchanged.
 */
#include "geometry/shapes/fitting.h"

#include "geometry/lines/angles.h"
#include "geometry/PointListUtils.h"
#include "geometry/testShapes.h"

namespace {

constexpr auto safeArea = "0,0:42,0:42,12:0,12";

TEST(Fitting, polygonsAreScaledAboutTheAnchor) {
    // Shrinking from 10,6 leaves 12 - 6 = 6 of the 12 in height, so the width is halved too, from
    // 10 to 5. From 5,-0.01 the width decides: (42 - 5) / (45 - 5) = 0.925, and the top lands at
    // 6.01 * 0.925 - 0.01 = 5.54925. That anchor lies slightly outside and is still accepted.
    const struct {
        const char* what;
        const char* polygon;
        const char* boundary;
        const char* anchor;
        const char* fitted;
    } cases[] = {
        {"grows", "-1,-1:1,-1:#:1,1:-1,1", "-2,-2:2,-2:2,2:-2,2", "0,0",
         "-2,-2:2,-2:-9999999,-9999999:2,2:-2,2"},
        {"shrinks from its corner", "10,6:20,6:20,18:10,18", safeArea, "10,6", "10,6:15,6:15,12:10,12"},
        {"along the edge it stands on", "0,6:8,6:8,18:0,18", safeArea, "0,6", "0,6:4,6:4,12:0,12"},
        {"carriage just outside", "5,-0.01:45,-0.01:45,6:5,6", safeArea, "5,-0.01",
         "5,-0.01:42,-0.01:42,5.549250:5,5.549250"},
        {"fits at no size", "0,6:-3,6:-3,9:0,9", safeArea, "0,6", "0,6:-3,6:-3,9:0,9"},
        {"no boundary", "1,1:2,2", "5,5", "0,0", "1,1:2,2"},
    };
    for (const auto& c : cases) {
        const auto fitted =
            PointListUtils::pointListToArray(MyMath::keepPolyInPoly(c.polygon, c.boundary, c.anchor));
        const auto expected = PointListUtils::pointListToArray(c.fitted);
        ASSERT_EQ(fitted.size(), expected.size()) << c.what;
        for (std::size_t i = 0; i < fitted.size(); ++i)
            EXPECT_THAT(fitted[i], isAt(expected[i].x, expected[i].y)) << c.what;
    }
}

// From an anchor within, on an edge or in a corner, a polygon that spreads towards the inside always fits.
TEST(Fitting, polygonKeptInAPolygonLiesInsideIt) {
    RandomShapes shapes;
    for (int i = 0; i < 3000; ++i) {
        const auto boundary = shapes.convexPolygon(shapes.point(), shapes.number(3, 20), 3 + i % 6);
        const MyPoint middle = boundary[0];
        // Every third round leaves the anchor on the first corner, the others slide it along the
        // first side.
        const double part = i % 3 == 0 ? 0 : shapes.number(0, 1);
        MyPoint anchor = MyMath::toPoint(middle.x + part * (boundary[1].x - middle.x),
                                         middle.y + part * (boundary[1].y - middle.y));
        // In a convex polygon the middle between two of its points never lies outside.
        if (i % 2) anchor = MyMath::averagePoints(anchor, boundary[2]);
        std::vector<MyPoint> polygon{anchor};
        // Each corner is drawn along the ray from the anchor to a boundary corner, so some small
        // enough size fits.
        for (const MyPoint corner : boundary) {
            const double reach = shapes.number(0.2, 5);
            polygon.push_back(MyMath::toPoint(anchor.x + reach * (corner.x - anchor.x),
                                              anchor.y + reach * (corner.y - anchor.y)));
        }
        const auto fitted = PointListUtils::pointListToArray(
            MyMath::keepPolyInPoly(PointListUtils::pointArrayToList(polygon),
                                   PointListUtils::pointArrayToList(boundary), anchor.toString()));
        ASSERT_EQ(fitted.size(), polygon.size());
        double closest = 100;
        for (const MyPoint corner : fitted) {
            for (std::size_t k = 0; k < boundary.size(); ++k) {
                const MyPoint a = boundary[k];
                const MyPoint b = boundary[(k + 1) % boundary.size()];
                // The cross product divided by the side's length is the distance from that side,
                // positive on its left. Left means inside because the boundary runs
                // counter-clockwise. The arithmetic is in double, as float differences would blur
                // it.
                const double inside = ((double{b.x} - a.x) * (double{corner.y} - a.y) -
                                       (double{b.y} - a.y) * (double{corner.x} - a.x)) /
                                      MyMath::distancePoints(a, b);
                EXPECT_GT(inside, -0.003) << i;
                closest = std::min(closest, inside);
            }
        }
        // If the nearest corner were clearly away from every side, the polygon would have stopped
        // growing too early.
        EXPECT_LT(closest, 0.003) << "it could have been larger";
    }
}

TEST(Fitting, sizesStepAndKeepTheirProportions) {
    // SIZE adds the value and SETSIZE replaces the old one. With the lock the other side follows:
    // 2 + 1 = 3 is 1.5 times as wide, so 4 becomes 6. 3 - 10 stops at 0.25, a side of 0 stays 0,
    // and an unknown command changes nothing.
    const struct {
        const char* command;
        MyPoint size;
        float value;
        bool lock;
        const char* result;
    } cases[] = {
        {"SIZEX", {3, 5}, -10, false, "0.25,5"}, {"SIZEX", {2, 4}, 1, true, "3,6"},
        {"SIZEY", {2, 4}, 2, true, "3,6"},       {"SETSIZEY", {2, 4}, 1, false, "2,1"},
        {"SETSIZEX", {0, 4}, 3, false, "0,4"},   {"SIZEY", {0, 4}, 2, true, "0,6"},
        {"SIZEX", {2, 0}, 2, true, "4,0"},       {"SIZE", {2, 4}, 2, true, "2,4"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(MyMath::setSize(c.command, c.size, c.value, c.lock), c.result) << c.command;
}

TEST(Fitting, wholeParts) {
    // The parts add up to the whole and differ by at most 1, the larger ones first; below zero
    // that puts -3 last.
    EXPECT_EQ(MyMath::intDivide(10, 3), "4,3,3");
    EXPECT_EQ(MyMath::intDivide(-7, 3), "-2,-2,-3");
    EXPECT_EQ(MyMath::intDivide(5, 0), "");
    EXPECT_EQ(MyMath::ceiling(2), 2);
    EXPECT_EQ(MyMath::ceiling(2.1F), 3);
    // Rounds towards larger numbers, so not to -3.
    EXPECT_EQ(MyMath::ceiling(-2.5F), -2);
}

}  // namespace
