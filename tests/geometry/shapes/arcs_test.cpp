/*
 * Checks the arithmetic of arcs and circles: points on an arc over a chord, arcs in a unit square,
 * circles through three points, measures of point lists, and the largest circle or polygon that
 * fits a boundary. Many of these functions answer with text, which is compared whole or parsed
 * back into points. Fitted shapes are held to limits instead of exact numbers.
 */
#include "geometry/shapes/arcs.h"

#include "geometry/PointListUtils.h"
#include "geometry/shapes/MyArc.h"
#include "geometry/testShapes.h"

namespace {

TEST(Arcs, pointsLieOnTheCircleAboveTheChord) {
    // Only the height of the bulge over the chord counts, at most half the chord: 5,1 acts like
    // 1,1, and so does 1,9. The distance d runs along the chord and stops at its end. In the flat
    // case the radius is (5 * 5 + 2 * 2) / (2 * 2) = 7.25, so at 0.5 the arc is sqrt(7.25 * 7.25 -
    // 4.5 * 4.5) - 5.25 = 0.4344 high.
    const struct {
        const char* what;
        MyPoint p1, p2, bulge;
        float d;
        MyPoint p;
    } cases[] = {
        {"half circle", {0, 0}, {2, 0}, {1, 1}, 0.5F, {0.5F, 0.8660254F}},
        {"bulge beside the chord", {0, 0}, {2, 0}, {5, 1}, 1, {1, 1}},
        {"below", {0, 0}, {2, 0}, {1, -1}, 1, {1, -1}},
        {"straight", {0, 0}, {2, 0}, {1, 0}, 0.5F, {0.5F, 0}},
        {"at the end", {0, 0}, {2, 0}, {1, 1}, 2, {2, 0}},
        {"beyond it", {0, 0}, {2, 0}, {1, 1}, 2.1F, {2, 0}},
        {"flat", {0, 0}, {10, 0}, {5, 2}, 0.5F, {0.5F, 0.4344099F}},
        {"higher than a half circle", {0, 0}, {2, 0}, {1, 9}, 1, {1, 1}},
        {"no chord", {3, 3}, {3, 3}, {5, 5}, 1, {3, 3}},
    };
    for (const auto& c : cases) {
        MyArc arc;
        arc.init(c.p1, c.p2, c.bulge);
        EXPECT_THAT(arc.getArcPoint(c.d), isAt(c.p.x, c.p.y)) << c.what;
    }
    MyArc arc;
    // The last argument limits the height to that share of the chord, 0.25 * 2 = 0.5, where the
    // half circle would rise to 1.
    arc.init({0, 0}, {2, 0}, {1, 1}, 0.25);
    EXPECT_THAT(arc.getArcPointPerc(0.5F), isAt(1, 0.5));
}

// A border that was measured almost on its chord must stay there.
TEST(Arcs, allButStraightArcsStayAtTheirChord) {
    RandomShapes shapes;
    for (int i = 0; i < 3000; ++i) {
        const MyPoint p1 = shapes.point();
        const MyPoint p2 = shapes.point();
        const double part = shapes.number(0, 1);
        // A random power of ten spreads the offsets evenly over all sizes from 1e-12 to 0.01. The
        // flatter the arc, the larger its radius: 0.0001 over a chord of 10 needs 125000, where
        // rounding could throw a point far off the chord.
        const double off = i % 2 ? 0 : std::pow(10, shapes.number(-12, -2));
        MyArc arc;
        arc.init(p1, p2, MyMath::toPoint(p1.x + part * (p2.x - p1.x) + off, p1.y + part * (p2.y - p1.y)));
        const MyPoint p = arc.getArcPointPerc(static_cast<float>(shapes.number(0, 1)));
        // The bulge itself is rounded to floats, hence the small allowance even when off is 0.
        EXPECT_LE(distanceToLine(p1, p2, p), off + 0.00002);
    }
}

TEST(Arcs, unitArcsHangOrRise) {
    // Two steps give three points. 0.1464466 is 0.5 - 0.5 * sqrt(0.5), the rise of a quarter
    // circle of radius 0.5. The sign of percY for X, or of percX for Y, decides whether the middle
    // or the ends stand off the axis.
    const struct {
        float percX;
        double percY;
        const char* axis;
        MyPoint start, middle, end;
    } cases[] = {
        {0, -1, "X", {0, 0}, {0.5F, 0.1464466F}, {1, 0}},
        {0, 1, "x", {0, 0.1464466F}, {0.5F, 0}, {1, 0.1464466F}},
        {-1, 0, "Y", {0, 0}, {0.1464466F, 0.5F}, {0, 1}},
        {1, 1, "y", {0.1464466F, 0.1464466F}, {0, 0.5F}, {0.1464466F, 0.8535534F}},
    };
    for (const auto& c : cases) {
        const auto points =
            PointListUtils::pointListToArray(MyMath::getArcPoints(c.percX, c.percY, 2, c.axis));
        EXPECT_THAT(points, testing::ElementsAre(isAt(c.start.x, c.start.y), isAt(c.middle.x, c.middle.y),
                                                 isAt(c.end.x, c.end.y)));
    }
    EXPECT_EQ(MyMath::getArcPoints(1, 1, 2, "Z"), "");
}

TEST(Arcs, circleThroughThreePoints) {
    EXPECT_EQ(MyMath::circleFrom3Pts({0, 0}, {1, 1}, {2, 0}), "1,0 1");
    // No circle passes through three points on a line, so the outermost two become its diameter.
    EXPECT_EQ(MyMath::circleFrom3Pts({0, 0}, {1, 0}, {4, 0}), "2,0 2");
    EXPECT_TRUE(MyMath::isPointCollinear({0, 0}, {1, 0}, {4, 0.01F}, 0.02));
    EXPECT_FALSE(MyMath::isPointCollinear({0, 0}, {1, 0}, {4, 0.01F}, 0.005));
}

TEST(Arcs, listsAreMeasuredWithoutTheirBreaks) {
    constexpr auto square = "0,0:0,2:#:2,2:2,0";
    EXPECT_EQ(MyMath::getCentroidPointList(square), "1,1");
    EXPECT_EQ(MyMath::getCentroidPointAry({}), "-9999999,-9999999");
    // These corners run clockwise, yet the area is positive, unlike that of
    // Polygon::polyAreaArray.
    EXPECT_FLOAT_EQ(MyMath::areaPolygon(square), 4);
    // The sum over the four corners, 4 * 1.414214.
    EXPECT_FLOAT_EQ(MyMath::distanceToCentroid(square), 5.656854F);
    // The break is not measured but keeps its index, so the corner 2,2 is number 3. The other
    // diagonal is equally long; the first one found stays.
    EXPECT_EQ(MyMath::polygonDiameter(square), "2.8284,0,3");
    EXPECT_EQ(MyMath::polygonDiameter("1,1"), "-9999999,");
    EXPECT_FLOAT_EQ(MyMath::areaTrianglePlist("0,0:4,0:1,3"), 6);
    EXPECT_FLOAT_EQ(MyMath::areaOfQuadrilateral({{{0, 0}, {0, 2}, {2, 2}, {2, 0}}}), 4);
}

// The sign of a star: nearest to its centre are its inner corners, not its edges.
TEST(Arcs, inscribedShapesFillTheirBoundary) {
    std::vector<MyPoint> star;
    for (int i = 0; i < 10; ++i) {
        const double radius = i % 2 ? 3.82 : 10;
        star.push_back(MyMath::toPoint(20 + radius * std::cos(i * MyMath::pi / 5),
                                       6 + radius * std::sin(i * MyMath::pi / 5)));
    }
    const auto boundary = PointListUtils::pointArrayToList(star);
    const auto circle = MyMath::inscribedCircleInPolygon(boundary, 20000);
    MyPoint centre;
    centre.toObject(circle.substr(0, circle.find(':')));
    // The ideal circle sits at 20,6 with radius 3.82, and the limits leave room for a result
    // somewhat beside it.
    EXPECT_LT(MyMath::distancePoints(centre, {20, 6}), 0.8) << circle;
    EXPECT_GT(std::stod(circle.substr(circle.find(':') + 1)), 3.2) << circle;

    const auto fit = MyMath::inscribedPolyInPoly("0,0:2,0:2,1:0,1", "0,0:10,0:10,10:0,10:0,0");
    const auto placed = PointListUtils::pointListToArray(fit.substr(0, fit.find('$')));
    ASSERT_EQ(placed.size(), 4U);
    // A shape of 2 by 1 can grow five times before its width fills the square of 10.
    EXPECT_NEAR(placed[1].x - placed[0].x, 10, 0.3) << fit;
    for (const MyPoint corner : placed) {
        EXPECT_GT(corner.x, -0.002);
        EXPECT_LT(corner.x, 10.002);
    }
    EXPECT_EQ(std::count(fit.begin(), fit.end(), '$'), 4);

    // Two points enclose nothing, so the circle has no centre and radius 0, and no polygon is
    // placed.
    EXPECT_EQ(MyMath::inscribedCircleInPolygon("0,0:5,5", 100), ",:0");
    EXPECT_EQ(MyMath::inscribedPolyInPoly("0,0:2,0:2,1:0,1", "0,0:5,5"), "");
}

}  // namespace
