// Segments as points: one at a time, and joined to a path.
#include "geometry/curves/arcFlattener.h"
#include "geometry/curves/segFlattener.h"
#include "geometry/points/MinMaxClass.h"
#include "geometry/points/pointListText.h"
#include "geometry/testShapes.h"
#include "platform/picture.h"

namespace {

using Points = std::vector<MyPoint>;

Segment curve(int type, MyPoint v1, MyPoint h1, MyPoint h2, MyPoint v2) {
    Segment segment;
    segment.makeSeg(type, v1.x, v1.y, h1.x, h1.y, h2.x, h2.y, v2.x, v2.y, 0);
    return segment;
}

Segment arc(MyPoint v1, MyPoint through, MyPoint v2) {
    // An arc has a single handle, which is stored in both places.
    return curve(Segment::arc, v1, through, through, v2);
}

Points flatten(const Segment& segment, int steps) {
    // The point left in the list shows that getLineTypesPoints replaces what it finds; were it to
    // append, each count below would be one higher.
    Points points{{9, 9}};
    arcFlattener::getLineTypesPoints(points, segment, steps);
    return points;
}

std::string joined(const Points& path) {
    return PointListUtils::pointArrayToList(path);
}

const Segment bow = curve(Segment::spline, {0, 0}, {0, 1}, {1, 1}, {1, 0});
// The bend is 1 on a chord of 8, too flat for getArcCircle to give a circle, so this arc is
// flattened as a parabola.
const Segment flatArc = arc({0, 0}, {4, 1}, {8, 0});
const Segment halfCircle = arc({-1, 0}, {0, 1}, {1, 0});

}  // namespace

TEST(Flattening, everyCurveHasAsManyPointsAsItsStepsAsk) {
    const struct {
        int steps;
        std::size_t byHundredths, byAngle;
    } cases[] = {{25, 26, 26}, {30, 35, 31}, {50, 51, 51},   {100, 101, 101},
                 {1, 2, 2},    {0, 2, 2},    {999, 101, 101}};
    // Curves that run by hundredths use a whole number of them per step. For 30 steps that is 100
    // / 30 cut to 3, which gives 0, 3 and so on to 99, 34 points, and the end as the 35th. Arcs
    // stepped by angle divide evenly and give 31. Both kinds stop at 100 steps and make at least
    // one.
    for (const auto& [steps, byHundredths, byAngle] : cases) {
        SCOPED_TRACE(steps);
        EXPECT_EQ(flatten(bow, steps).size(), byHundredths);
        EXPECT_EQ(flatten(flatArc, steps).size(), byHundredths);
        EXPECT_EQ(flatten(halfCircle, steps).size(), byAngle);
    }
    EXPECT_EQ(joined(flatten(curve(Segment::line, {1, 2}, {}, {}, {3, 4}), 50)), "1,2:3,4");
    // This type has no points of its own, and the list is emptied all the same.
    EXPECT_TRUE(flatten(curve(Segment::doubleMirror, {1, 2}, {}, {}, {3, 4}), 50).empty());
}

TEST(Flattening, curvesRunWhereTheirHandlesSay) {
    EXPECT_EQ(joined(flatten(bow, 4)), "0,0:0.15625,0.5625:0.5,0.75:0.84375,0.5625:1,0");
    // A quarter of the way along, the parabola has three quarters of its height, 0.75; a true
    // circle would pass x = 2 at about 0.761.
    EXPECT_EQ(joined(flatten(flatArc, 4)), "0,0:2,0.75:4,1:6,0.75:8,0");
    EXPECT_THAT(flatten(halfCircle, 4),
                testing::ElementsAre(isAt(-1, 0), isAt(-std::sqrt(0.5), std::sqrt(0.5)), isAt(0, 1),
                                     isAt(std::sqrt(0.5), std::sqrt(0.5)), isAt(1, 0)));
    // A handle below the chord sends the arc round the other side, with the same ends.
    EXPECT_THAT(flatten(arc({-1, 0}, {0, -1}, {1, 0}), 2)[1], isAt(0, -1));
    EXPECT_EQ(joined(flatten(arc({1, 1}, {1, 2}, {1, 1}), 50)), "1,1:1,1") << "no circle";
}

// Arcs of all kinds pass through their handle and keep their distance from one centre, however far away it
// is.
TEST(Flattening, arcsAreRound) {
    RandomShapes random;
    for (int i = 0; i < 5000; ++i) {
        const Segment segment = arc(random.point(), random.point(), random.point());
        const auto circle = arcFlattener::getArcCircle(segment);
        const Points points = flatten(segment, 100);
        // The ends must be the vertices to the last bit, whatever the circle's rounding, or
        // neighbouring segments would no longer meet.
        ASSERT_EQ(points.front(), segment.vertex1());
        ASSERT_EQ(points.back(), segment.vertex2());
        // The checks of roundness need a circle and leave out very large ones; the ends above are
        // checked for each arc.
        if (!circle || circle->radius > 1000) continue;
        double nearest = 1e9;
        for (const MyPoint point : points) {
            ASSERT_NEAR(MyMath::distancePoints(point, circle->centre), circle->radius, 0.0002);
            nearest = std::min(nearest, MyMath::distancePoints(point, segment.handle1()));
        }
        // A hundred steps over at most a full turn lie no more than 2 * pi * radius / 100 apart,
        // so the handle is at most half of that from the nearest point.
        ASSERT_LE(nearest, circle->radius * MyMath::pi / 100 + 0.001) << i;
    }
}

TEST(Flattening, aDrawnArcCoversItsPoints) {
    platform::Picture picture(3000, 3000);
    picture.setScaleToPixels();
    picture.drawWidth = 3;
    // The first two run above and below one chord. The last two are the same long arc round
    // 100,100 in both directions, with its gap between x = 90 and x = 110.
    const Segment arcs[] = {arc({40, 100}, {100, 40}, {160, 100}), arc({40, 100}, {100, 160}, {160, 100}),
                            arc({90, 50}, {50, 110}, {110, 50}), arc({110, 50}, {50, 110}, {90, 50})};
    for (const Segment& segment : arcs) {
        // Without clearing, a pixel left by an earlier arc could pass for one of this arc.
        picture.cls();
        const auto circle = arcFlattener::getArcCircle(segment);
        ASSERT_TRUE(circle);
        picture.drawArc(circle->centre.x, circle->centre.y, circle->radius, circle->startAngle,
                        circle->endAngle, 0);
        for (const MyPoint point : flatten(segment, 50)) {
            const QPoint pixel = picture.toPixel(point.x, point.y);
            EXPECT_EQ(picture.pixel(pixel.x(), pixel.y()), 0) << point.toString();
        }
    }
    EXPECT_FALSE(arcFlattener::getArcCircle(flatArc));
}

TEST(Flattening, closePointsCanBeLeftOut) {
    const Segment level = curve(Segment::spline, {0, 0}, {0, 0}, {10, 0}, {10, 0});
    Points points;
    // The handles lie on the ends, so the steps are uneven: x is 0, 1.5625, 5, 8.4375 and 10. The
    // first and last gaps equal the smallest distance allowed. The last point is kept in both
    // versions because it is the end.
    arcFlattener::getSplinePoints(points, level, 4, 1.5625F);
    EXPECT_EQ(joined(points), "0,0:5,0:8.4375,0:10,0");
    points.clear();
    segFlattener::getSplinePoints(points, level, 4, 1.5625F);
    EXPECT_EQ(joined(points), "0,0:1.5625,0:5,0:8.4375,0:10,0") << "a path keeps points at the very distance";
}

TEST(Flattening, segmentsThatMeetBecomeOneRun) {
    const auto line = [](MyPoint from, MyPoint to) { return curve(Segment::line, from, {}, {}, to); };
    Points path;
    segFlattener::getLinePoints(path, line({0, 0}, {1, 0}));
    segFlattener::getLinePoints(path, line({1, 0}, {1, 1}));
    // This line starts away from the end of the path, so a pen-up mark, written as #, comes before
    // it.
    segFlattener::getLinePoints(path, line({5, 5}, {6, 6}));
    segFlattener::getSplinePoints(path, curve(Segment::spline, {6, 6}, {6, 7}, {7, 7}, {7, 6}), 2);
    // Segments join where the points are equal, not merely close: 6.0001 against 6 already starts
    // a new run.
    segFlattener::getArc(path, arc({7, 6.0001F}, {11, 7.0001F}, {15, 6.0001F}), 2);
    segFlattener::getQuadPoints(path, flatArc, 1);
    EXPECT_EQ(joined(path), "0,0:1,0:1,1:#:5,5:6,6:6.5,6.75:7,6:#:7,6.0001:11,7.0001:15,6.0001:#:0,0:8,0");
}

TEST(Flattening, aCurveCanBeAList) {
    constexpr auto list = "0,0:0,1:1,1:1,0";
    EXPECT_EQ(segFlattener::getSplinePointList(list, 2), "0,0:0.5,0.75:1,0");
    const struct {
        int hundredths;
        const char* point;
    } cases[] = {{0, "0,0"}, {50, "0.5,0.75"}, {100, "1,0"}, {101, "1,0"}};
    // The third argument picks one point by its place on the curve in hundredths, and a place
    // beyond 100 gives the end.
    for (const auto& [hundredths, point] : cases)
        EXPECT_EQ(segFlattener::getSplinePointList(list, 50, hundredths), point);
    // The box is that of the drawn curve, which rises to 0.75, and not that of the handles, which
    // reach 1.
    EXPECT_EQ(segFlattener::getSplineExtents(list, 50), "0,0:1,0.75:");
    // A curve needs four points. The last list has four entries, but the pen-up mark is not one of
    // the points.
    for (const char* tooShort : {"", "0,0:1,1:2,2", "0,0:1,1:#:2,2"}) {
        EXPECT_EQ(segFlattener::getSplinePointList(tooShort, 50), "");
        EXPECT_EQ(segFlattener::getSplinePointList(tooShort, 50, 50), "");
        EXPECT_EQ(segFlattener::getSplineExtents(tooShort, 50), "");
    }
}

// Whatever a damaged file says, the points can be drawn and sewn.
TEST(Flattening, noPointIsEverInfinite) {
    constexpr float huge = std::numeric_limits<float>::max();
    // The difference between the largest value and its negative overflows a float, and products of
    // such values do so sooner still.
    const float values[] = {0, 1, -huge, huge, std::numeric_limits<float>::min()};
    RandomShapes random;
    const auto any = [&] { return values[static_cast<int>(random.number(0, 5))]; };
    for (int i = 0; i < 5000; ++i) {
        Segment segment =
            curve(Segment::spline, {any(), any()}, {any(), any()}, {any(), any()}, {any(), any()});
        Points path;
        segFlattener::getSplinePoints(path, segment, 20);
        // The same points also serve as an arc, although the segment says spline.
        segFlattener::getArc(path, segment, 20);
        for (const MyPoint point : path)
            ASSERT_TRUE(std::isfinite(point.x) && std::isfinite(point.y)) << i;
        // Many of these shapes have no circle, and an empty one then stands in for it.
        const auto circle = arcFlattener::getArcCircle(segment).value_or(arcFlattener::ArcCircle{});
        // One infinite or undefined part makes the whole sum so, which lets a single check cover
        // the three.
        ASSERT_TRUE(std::isfinite(circle.radius + circle.startAngle + circle.endAngle)) << i;
    }
}

TEST(MinMaxClass, aNewBoxHoldsTheOrigin) {
    MinMaxClass box;
    box.setMinMax(3, 4);
    EXPECT_THAT(box.getMinMax(), testing::ElementsAre(0, 0, 3, 4));
    // After this call the next point sets both corners, so the origin drops out and the smallest x
    // becomes 3.
    box.initMinMax();
    box.setMinMax(3, 4);
    box.setMinMax(5, -1);
    EXPECT_THAT(box.getMinMax(), testing::ElementsAre(3, -1, 5, 4));
}
