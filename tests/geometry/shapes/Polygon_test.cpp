/*
 * Checks the area, centre and corner types of polygons, and what a pathPerc holds after init. The
 * area is positive for counter-clockwise corners and negative for clockwise ones; the centre and
 * the corner types do not depend on that.
 */
#include "geometry/shapes/Polygon.h"

#include "geometry/paths/pathPerc.h"

#include <gtest/gtest.h>

TEST(Polygon, measuresAreaAndCentre) {
    // The shape with area 7 is a bar of 4 by 1 and one of 1 by 3, so its centre lies (4 * 2 + 3 *
    // 0.5) / 7 = 1.357143 from 30.
    const struct {
        std::vector<MyPoint> polygon;
        float area;
        MyPoint centre;
    } cases[] = {
        {{{0, 0}, {2, 0}, {2, 2}, {0, 2}}, 4, {1, 1}},
        {{{0, 2}, {2, 2}, {2, 0}, {0, 0}}, -4, {1, 1}},
        {{{0, 0}, {3, 0}, {penUp, penUp}, {0, 3}}, 4.5F, {1, 1}},
        {{{30, 30}, {34, 30}, {34, 31}, {31, 31}, {31, 34}, {30, 34}}, 7, {31.357143F, 31.357143F}},
        // Without an area, the middle of the corners.
        {{{0, 0}, {2, 2}, {4, 4}}, 0, {2, 2}},
        {{{0, 0}, {2, 2}, {2, 0}, {0, 2}}, 0, {1, 1}},
        {{{5, 6}}, 0, {5, 6}},
        {{}, 0, {0, 0}},
    };
    for (const auto& [polygon, area, centre] : cases) {
        EXPECT_FLOAT_EQ(Polygon::polyAreaArray(polygon), area);
        EXPECT_EQ(Polygon::polygonCentroid(polygon), centre);
    }
    // With true only the first and last corners count: (0 + 4) / 2 and (0 + 2) / 2.
    EXPECT_EQ(Polygon::polygonCentroid(std::vector<MyPoint>{{0, 0}, {9, 9}, {9, 0}, {4, 2}}, true),
              (MyPoint{2, 1}));
}

TEST(Polygon, tellsCornersThatPointInwards) {
    Polygon polygon;
    polygon.initArray(std::vector<MyPoint>{{0, 0}, {2, 0}, {4, 0}, {4, 4}, {0, 4}});
    // The corner 2,0 on a straight side leaves the polygon convex.
    EXPECT_EQ(polygon.polygonType(), Polygon::polyTypeCONVEX);
    polygon.initArray(std::vector<MyPoint>{{0, 4}, {4, 4}, {4, 0}, {2, 1}, {0, 0}});
    // These corners run clockwise, and 2,1 dents the lower side. One such corner makes the whole
    // polygon concave.
    EXPECT_EQ(polygon.vertexType(3), Polygon::polyTypeCONCAVE);
    EXPECT_EQ(polygon.vertexType(4), Polygon::polyTypeCONVEX);
    EXPECT_EQ(polygon.polygonType(), Polygon::polyTypeCONCAVE);
}

TEST(pathPerc, startsWithoutPointsAfterInit) {
    pathPerc cut;
    cut.init();
    EXPECT_EQ(cut.toString(), "-999999,-999999  -1  -999999,-999999  -1");
}
