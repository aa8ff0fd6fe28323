// Single curves, and borders that are smoothed through measured points by a chain of them.
#include "geometry/curves/MySmoothing.h"
#include "geometry/curves/MySpline.h"
#include "geometry/points/pointListText.h"
#include "geometry/testShapes.h"
#include "platform/picture.h"

namespace {

using Points = std::vector<MyPoint>;

std::string joined(const Points& points) {
    return PointListUtils::pointArrayToList(points);
}

MySpline read(std::string_view text) {
    MySpline spline;
    // ASSERT_TRUE cannot be used in a function that returns a value, so a failed read is reported
    // here and the test goes on.
    EXPECT_TRUE(spline.toObject(text));
    return spline;
}

// As a border is split: the first point at a corner, `count` others on the way to the next.
Points border(int count) {
    Points points;
    for (int i = 0; i < count; ++i)
        points.push_back({1.0F * i, 0});
    return points;
}

}  // namespace

TEST(MySpline, isWorkedOutInStepsUpToItsVeryEnd) {
    // Control points at equal distances make x exactly three times the parameter, so a step of
    // 0.25 shows as 0.75.
    MySpline spline = read("0,0:1,0:2,0:3,0");
    const struct {
        float step;
        const char* points;
    } cases[] = {{0.25F, "0,0:0.75,0:1.5,0:2.25,0:3,0"},
                 {0.3F, "0,0:0.9,0:1.8,0:2.7,0:3,0"},
                 {0.4F, "0,0:1.2,0:2.4,0:3,0"},
                 {2, "0,0:3,0"},
                 {0, "0,0:3,0"},
                 {-1, "0,0:3,0"}};
    // When the step does not divide 1, the last stretch is shorter: 0.3 goes to 2.7 and then to 3.
    // Steps that are zero, negative or larger than the curve leave just the two ends.
    for (const auto& [step, points] : cases) {
        spline.makeSplineData(step);
        EXPECT_EQ(joined(spline.getSplineData()), points) << step;
    }
    // A tiny step would ask for an endless number of points, so the count is capped at 32768 steps
    // and the end.
    spline.makeSplineData(1e-30F);
    EXPECT_EQ(spline.getSplineData().size(), 32769);

    spline.makeSplineData(0.02F);
    EXPECT_EQ(spline.getSplineData().size(), 51);
    // The sum of fifty float steps of 0.02 need not be exactly 1, so the end has to be P2 itself
    // and not a computed point.
    EXPECT_EQ(spline.getSplineData().back(), spline.P2);
    spline.makeInvalidSpline();
    EXPECT_FALSE(spline.splineValid());
    spline.makeSplineData(0.5F);
    EXPECT_EQ(spline.getSplineData().size(), 51) << "an invalid curve keeps its points";
}

TEST(MySpline, continuesTheLinesBesideIt) {
    MySpline spline;
    // Each handle extends the line that arrives at its end by 0.4 of the distance between the
    // ends, here 4. The line from -1,0 goes on to 4,0, and the one from 10,-3 goes up to 10,4.
    spline.initSpline({-1, 0}, {0, 0}, {10, 0}, {10, -3}, 0.4F);
    EXPECT_EQ(spline.toString(), "0,0:4,0:10,4:10,0");
    // A neighbour equal to the end gives no direction, so both handles fall on the chord, at 4 and
    // at 10 - 4 = 6.
    spline.initSpline({0, 0}, {0, 0}, {10, 0}, {10, 0}, 0.4F);
    EXPECT_EQ(spline.toString(), "0,0:4,0:6,0:10,0");
    EXPECT_EQ(spline.LENGTH(), 10);
}

TEST(MySpline, readsWhatItWritesAndNothingLess) {
    EXPECT_EQ(MySpline().toString(), "0,0:0,0:0,0:0,0");
    MySpline spline = read("1,2:3,4:5,6:7,8");
    EXPECT_EQ(spline.toString(), "1,2:3,4:5,6:7,8");
    // Three points are still too few. The nines would show in the text if a failed read had stored
    // the points it did find.
    for (const char* damaged : {"", "9,9:9,9", "9,9:9,9:9,9:9"}) {
        EXPECT_FALSE(spline.toObject(damaged)) << damaged;
        EXPECT_EQ(spline.toString(), "1,2:3,4:5,6:7,8") << damaged;
    }
    // The extents are taken over ends and handles together: the smallest x comes from H1 and the
    // smallest y from P2.
    const auto [smallest, largest] = read("1,2:-3,9:5,6:7,0").getHandleExtents();
    EXPECT_EQ(smallest, (MyPoint{-3, 0}));
    EXPECT_EQ(largest, (MyPoint{7, 9}));
}

TEST(MySpline, itsPointsCanBeFoundAndMovedByName) {
    MySpline spline = read("0,0:0,2:4,2:4,0");
    EXPECT_EQ(spline.whoIsIt(0, 3, 1), "H1") << "exactly one radius away";
    EXPECT_EQ(spline.whoIsIt(4, 0.5F, 1), "P2");
    EXPECT_EQ(spline.whoIsIt(2, 1, 5), "P1") << "the first of all four";
    EXPECT_EQ(spline.whoIsIt(9, 9, 1), "");
    spline.setPoint("H2", 8, 9);
    // Names are matched with their case, so "h1" changes nothing and H1 stays at 0,2.
    spline.setPoint("h1", 8, 9);
    EXPECT_EQ(spline.toString(), "0,0:0,2:8,9:4,0");
    MyPoint point;
    spline.getPoint("H2", point);
    // An unknown name leaves the caller's point as it was, still holding H2.
    spline.getPoint("H3", point);
    EXPECT_EQ(point, (MyPoint{8, 9}));
}

TEST(MySpline, drawsItselfItsPointsAndAGrid) {
    platform::Picture picture(1500, 1500);
    const int red = 0x0000FF;
    // Places are given in the units of the picture's scale and turned into pixels, so the same
    // probes serve for both directions of the y axis.
    const auto at = [&](double x, double y) {
        const QPoint pixel = picture.toPixel(x, y);
        return picture.pixel(pixel.x(), pixel.y()) == red;
    };
    for (const double height : {100, -100}) {
        SCOPED_TRACE(height);
        // A negative height starts the scale at 100 and counts down, which makes y grow upwards.
        picture.setScale({0, height < 0 ? 100.0 : 0.0, 100, height});
        MySpline spline = read("20,20:20,60:60,60:60,20");
        spline.makeSplineData(0.1F);
        picture.cls();
        spline.plot(picture, red);
        // Halfway the curve has climbed three quarters of the way to its handles: 20 + 0.75 * 40 =
        // 50.
        EXPECT_TRUE(at(40, 50));
        picture.cls();
        spline.plotGrid(picture, red);
        // The grid starts from P1 at 20,20 and runs across the whole picture: the lines probed at
        // 4 and 52 lie 16 below and 32 above it. The point 2,2 falls between lines.
        EXPECT_TRUE(at(0, 20) && at(99, 4) && at(52, 1) && at(4, 99));
        EXPECT_FALSE(at(2, 2));
        picture.cls();
        // With both ends in one place the curve has no extent to space a grid by. The lines
        // through the point itself must still appear, and the drawing must come to an end.
        spline.P2 = spline.P1;
        spline.plotGrid(picture, red);
        EXPECT_TRUE(at(20, 99) && at(99, 20));
        EXPECT_FALSE(at(50, 50));
    }
    const MySpline spline = read("20,20:20,60:60,60:60,20");
    // Each drawing gets a cleared picture, so a probe cannot be met by an earlier one.
    const auto draws = [&](auto draw, double x, double y) {
        picture.cls();
        draw();
        return at(x, y);
    };
    EXPECT_TRUE(draws([&] { spline.plotEndPoint(picture, "P2", red, 5); }, 60, 20));
    // A handle's name is not accepted as an end, so nothing appears at 60,60.
    EXPECT_FALSE(draws([&] { spline.plotEndPoint(picture, "H2", red, 5); }, 60, 60));
    // The probe is 5 to the right of P1, exactly the radius, and so tests the rim of the mark.
    EXPECT_TRUE(draws([&] { spline.plotEndPoints(picture, red, 5); }, 25, 20));
    EXPECT_TRUE(draws([&] { spline.plotHandle(picture, "H1", red, 5); }, 20, 60));
    EXPECT_TRUE(draws([&] { spline.plotHandles(picture, red, 5); }, 65, 60));
    EXPECT_TRUE(draws([&] { spline.plotHandleLine(picture, "H2", red); }, 60, 40));
    EXPECT_TRUE(draws([&] { spline.plotBox(picture, red); }, 40, 20));
    EXPECT_TRUE(draws([&] { spline.PlotLine(picture, red); }, 40, 20));
}

TEST(MySmoothing, bendsTheFreePointsOfASectionThroughTheFixedOnes) {
    const struct {
        const char* anchors;
        std::vector<int> moved;
    } cases[] = {{"5,9,14", {6, 7, 8, 10, 11, 12, 13}},
                 {"15,17,0", {16, 18, 19}},
                 {"5,9", {6, 7, 8}},
                 {"5,9,9,14", {6, 7, 8, 10, 11, 12, 13}},
                 {"5", {}},
                 {"", {}},
                 {"5,9,20", {}},
                 {"-1,5", {}}};
    // The numbers are indices of points that stay fixed, and the free points between them move. In
    // "15,17,0" the closing 0 means the start of the closed border, so 18 and 19 move as well. A
    // repeated index changes nothing. With fewer than two indices, or one outside 0 to 19, the
    // path is left alone.
    for (const auto& [anchors, moved] : cases) {
        SCOPED_TRACE(anchors);
        // The free points start at height 0 and the fixed ones are raised to 3, so a smoothed
        // stretch becomes level at 3.
        Points path = border(20);
        for (const int i : {5, 9, 14, 15, 17, 0})
            path[i].y = 3;
        const Points before = path;
        MySmoothing smoothing;
        smoothing.init(anchors);
        // The handles are worked out from the path before the next call moves its free points in
        // place.
        smoothing.makeSplineHandles(path, 0.15F);
        smoothing.makeSmoothingSpline(path, 1, 1);
        for (int i = 0; i < 20; ++i) {
            const bool isMoved = std::ranges::find(moved, i) != moved.end();
            // Points that should not move are compared exactly, the fixed ones included.
            EXPECT_EQ(path[i] != before[i], isMoved) << i;
            EXPECT_NEAR(path[i].y, isMoved ? 3 : before[i].y, 0.0001) << i;
        }
    }
}

// Corner, three measured points and corner, however little they differ from a straight line.
TEST(MySmoothing, keepsTheSpacingAndRunsSmoothly) {
    for (const float bulge : {0.0F, 0.00001F, 0.01F, 2.0F}) {
        SCOPED_TRACE(bulge);
        Points path = border(41);
        path[10].y = bulge;
        path[20].y = 1.5F * bulge;
        path[30].y = bulge;
        MySmoothing smoothing;
        smoothing.init("0,10,20,30,40");
        smoothing.makeSplineHandles(path, 0.3F);
        smoothing.makeSmoothingSpline(path, 1, 1);
        for (int i = 0; i <= 40; ++i) {
            EXPECT_NEAR(path[i].x, i, 0.0001);
            // The measured points are symmetrical, so the result must be too. The tolerance grows
            // with the bulge, and the small constant covers rounding when the bulge is 0.
            EXPECT_NEAR(path[i].y, path[40 - i].y, bulge * 0.01 + 0.000001) << "the same from both sides";
            if (i > 0 && i < 40) {
                // The second difference is 0 on a straight run. Left unsmoothed, the spike of 2 at
                // point 10 would give -4, against a limit of about 0.1.
                const double bend = path[i - 1].y - 2 * path[i].y + path[i + 1].y;
                EXPECT_LE(std::abs(bend), bulge * 0.05 + 0.000001) << i;
            }
        }
    }
}
