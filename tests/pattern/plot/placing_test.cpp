/*
 * Checks how a plotObject places a pattern and how it judges the four corners of the placement.
 * The placing tests fill one of the named line arrays, set the matrix or the area, run one
 * operation and compare the lines in the target array. The corner tests write placementPoints
 * directly and read back either the moved point or the bits for the sides left. Each test builds
 * its own plotObject, but activeJob::state is shared by the whole program, so a test that changes
 * it must put it back.
 */
#include "pattern/activeJob.h"
#include "pattern/plot/boxSides.h"
#include "pattern/plot/plotObject.h"
#include "plotLines.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// The coordinates have passed through float matrices and may differ by rounding, whereas the
// colour must come through exactly.
void expectNear(const PlotLine& line, const PlotLine& expected) {
    for (const auto coordinate : {&PlotLine::x1, &PlotLine::y1, &PlotLine::x2, &PlotLine::y2})
        EXPECT_NEAR(line.*coordinate, expected.*coordinate, 0.00001);
    EXPECT_EQ(line.colour, expected.colour);
}

// Translating comes before rotating: 1,0 moves to 2,2 and then turns by 90 degrees to -2,2. The
// other order would give -1,3. The penUp start of the second line is a marker, so it stays as it
// is and doesn't count for the height: the real points lie between y 2 and y 4.
TEST(Placing, appliesTheStepsInTheirOrder) {
    plotObject plot;
    plot.aryA.lines = {{1, 0, 2, 0, 5}, {penUp, penUp, 3, 3}};
    plot.SetTranslateMatrix(1, 2);
    plot.SetRotateMatrixDeg(90);
    plot.doTransform("A", "B");
    expectNear(plot.aryB.lines[0], {-2, 2, -2, 3, 5});
    EXPECT_EQ(plot.aryB.lines[1].start(), (MyPoint{penUp, penUp}));
    EXPECT_NEAR(plot.aryB.info.height, 2, 0.00001);

    // The matrix steps add up until they are reset. Without this the scaling would come on top of
    // the shift and the turn.
    plot.resetTransform();
    plot.SetScaleMatrix(2, 1);
    plot.doTransform("b", "b");
    // An array can be its own target, so each call scales its last result again: -2 becomes -4 and
    // then -8.
    plot.doTransform("b", "b");
    expectNear(plot.aryB.lines[0], {-8, 2, -8, 3, 5});
    // B can't be transformed into A, so the original pattern keeps its values.
    plot.doTransform("b", "a");
    EXPECT_EQ(plot.aryA.lines[0], (PlotLine{1, 0, 2, 0, 5}));
}

TEST(Placing, makesTheSecondBorderOfTheFirstOrOfTheStitches) {
    plotObject plot;
    plot.border1Ary.lines = {{1, 1, 2, 1}};
    plot.SetScaleMatrix(2, 2);
    plot.doTransform("Border1", "Border2");
    EXPECT_THAT(plot.border2Ary.lines, ElementsAre(PlotLine{2, 2, 4, 2}));
    plot.stitchAry.lines = {{5, 5, 6, 6, 9}};
    // The names are matched with their capitals here: the small spelling moves nothing, and xFirst
    // is still the 2 of the scaled border.
    plot.move("stitches", "border2");
    EXPECT_EQ(plot.border2Ary.info.xFirst, 2);
    plot.move("Stitches", "Border2");
    EXPECT_EQ(plot.border2Ary.lines, plot.stitchAry.lines);
    EXPECT_EQ(plot.border2Ary.info.xFirst, 5);
    EXPECT_EQ(plot.getStitchStartPoint(0.5, 0.7), std::pair(2, 4));
}

// Fitting uses the smaller of the two factors that fill nine tenths of the area. In the first case
// the width would allow 36 / 10 = 3.6, but the height only 9 / 5 = 1.8, so the pattern becomes 18
// by 9. A pattern without height is fitted by its width alone, and a single point is only centred.
TEST(Placing, fitsThePatternIntoTheMiddleOfTheSafeArea) {
    struct Case {
        PlotLine pattern;
        MyPoint area;
        PlotLine centred, fitted;
    };
    const Case cases[] = {
        {{100, 50, 110, 55}, {40, 10}, {15, 2.5F, 25, 7.5F}, {11, 0.5F, 29, 9.5F}},
        {{0, 0, 10, 5}, {20, 40}, {5, 17.5F, 15, 22.5F}, {1, 15.5F, 19, 24.5F}},
        {{3, 1, 13, 1}, {40, 10}, {15, 5, 25, 5}, {2, 5, 38, 5}},
        {{1, 1, 1, 1}, {40, 10}, {20, 5, 20, 5}, {20, 5, 20, 5}},
    };
    for (const auto& [pattern, area, centred, fitted] : cases) {
        plotObject plot;
        plot.loadArea(0, 0, area.x, area.y);
        plot.aryA.lines = {pattern};
        plot.evaluateAry("a");
        plot.centerAry();
        expectNear(plot.aryA.lines[0], centred);
        plot.centerScaleAry();
        expectNear(plot.aryA.lines[0], fitted);
    }
}

// Corner numbers count from 1, the array from 0. When corner j lies on corner i, j is moved by
// 0.05 in both directions, each corner its own way, and i stays put.
TEST(Corners, keepApartFromTheOneBefore) {
    struct Case {
        int i, j;
        MyPoint moved;
    };
    for (const auto& [i, j, moved] : {Case{1, 2, {5.05F, 4.95F}}, Case{2, 3, {5.05F, 5.05F}},
                                      Case{3, 4, {4.95F, 5.05F}}, Case{4, 1, {4.95F, 4.95F}}}) {
        plotObject plot;
        plot.placementPoints.fill({5, 5});
        plot.checkPoints(i, j);
        EXPECT_EQ(plot.placementPoints[j - 1], moved) << i;
        EXPECT_EQ(plot.placementPoints[i - 1], (MyPoint{5, 5})) << i;
        // Now the corners are apart, so a second check must not push the point further.
        plot.checkPoints(i, j);
        EXPECT_EQ(plot.placementPoints[j - 1], moved) << "only once, from " << i;
        plot.checkPoints(5, 6);
        EXPECT_EQ(plot.placementPoints[5], (MyPoint{5, 5}));
    }
}

TEST(Corners, tellWhereTheyLeaveABox) {
    plotObject plot;
    // A corner may lie slightly outside before it counts: 0.007 is let through, 0.02 is not.
    const std::pair<MyPoint, int> cases[] = {{{-0.007F, 1}, 0},
                                             {{-0.02F, 1}, beyondLeft},
                                             {{43, 13}, beyondRight | beyondBottom},
                                             {{1, -1}, beyondTop}};
    for (const auto& [corner, sides] : cases) {
        plot.placementPoints[3] = corner;
        EXPECT_EQ(plot.blockSafeAreaCheck(0, 0, 42, 12), sides) << corner.toString();
        // The box may be given with negative sizes or with its corners exchanged, and the same
        // sides must come out.
        EXPECT_EQ(plot.blockSafeAreaCheck(0, 0, -42, -12), sides) << corner.toString();
        EXPECT_EQ(plot.blockSafeAreaCheck(42, 12, 0, 0), sides) << corner.toString();
    }
}

TEST(Corners, ofAZonedBorderAreThoseOfItsPlace) {
    struct Place : ZonedBorderPlace {
        void setMpoints(std::span<MyPoint> points) const override { points[1] = {50, 0}; }
        void ratioizePattern(std::span<const PlotLine>) override {}
    } place;
    plotObject plot;
    plot.zonedBorderPlace = &place;
    // The place is ignored until the active job is a zoned border. Only then is its point at x =
    // 50 tested against the right side at 42.
    EXPECT_EQ(plot.blockSafeAreaCheck(0, 0, 42, 12), 0);
    activeJob::state.activeJobType = activeJob::zonedTopBorder;
    EXPECT_EQ(plot.blockSafeAreaCheck(0, 0, 42, 12), beyondRight);
    activeJob::state = {};
}

}  // namespace
