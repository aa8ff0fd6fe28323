/*
 * Bends a border by anchors, arcs and smooth curves and checks that the pattern inside follows it.
 * Loading a border cuts its sides into points. Additions then move the points of the selected
 * section, and transformPattern carries the loaded stitches along into the compensation list. The
 * last test compares the quick search for sides with a plain search through all of them.
 */
#include "placement/shaped/fabric/FabricCompensation.h"

#include "geometry/points/sewingValues.h"
#include "placement/shaped/fabric/SideIndex.h"
#include "places.h"
#include "support/scriptedAnswers.h"

#include <random>

namespace {

// With a spacing of 1 each side gets its corner and ten points at 0.5, 1.5 up to 9.5. That makes
// 11 points a side, so the corners have the indexes 0, 11, 22 and 33, and point 4 lies at x = 3.5.
const std::vector<MyPoint> square{{0, 0}, {10, 0}, {10, 10}, {0, 10}};

class Fabric : public testing::Test {
  protected:
    Fabric() {
        sewingValues::state = {};
        fabric.loadBorder(square, {}, 1, "pattern");
    }
    // Transforms anew on each call, so the line shows the anchors as they are now.
    PlotLine firstLine() {
        fabric.transformPattern();
        return fabric.getCompensation().at(0);
    }
    FabricCompensation fabric;
};

TEST_F(Fabric, AnAnchorPullsItsSectionIntoStraightSpans) {
    EXPECT_EQ(fabric.getAnchors(), "0,11,22,33");
    const auto plain = fabric.points();
    // These lie on the end corners of the top section or beyond them, where no anchor may go.
    for (const MyPoint refused : {MyPoint{10.5F, 0.2F}, {0, 0.4F}, {10, 0.4F}, {-1, 0}})
        fabric.setAnchorPoint(refused.x, refused.y);
    EXPECT_EQ(fabric.points(), plain);

    // The touch at 3.2 takes the nearest point, 3.5, and only its y changes. The points between
    // run straight to the corners: 0.4*0.5/3.5 = 0.0571 at x = 0.5, and 0.4*3.5/6.5 = 0.2154 at x
    // = 6.5.
    fabric.setAnchorPoint(3.2F, 0.4F);
    EXPECT_TRUE(liesAt(fabric.points()[1], {0.5F, 0.0571F}));
    EXPECT_TRUE(liesAt(fabric.points()[4], {3.5F, 0.4F}));
    EXPECT_TRUE(liesAt(fabric.points()[7], {6.5F, 0.2154F}));
    fabric.clearAllAnchors();
    EXPECT_TRUE(lieAt(fabric.points(), plain));
}

TEST_F(Fabric, WhatWasAddedLastToASectionIsTakenBackFirst) {
    const std::vector<std::function<void()>> additions{
        [this] { fabric.makeArc(5, 2); }, [this] { fabric.setAnchorPoint(2.5F, 1); },
        [this] { fabric.setSmooth(6.5F, 1, 0.3F); }, [this] { fabric.makeArc(5, 1); },
        [this] { fabric.setAnchorPoint(2.5F, 2); }};
    std::vector<std::vector<MyPoint>> shapes;
    for (const auto& add : additions) {
        // Keeps the shape from before each addition, so the last entry is what the first removal
        // must bring back.
        shapes.push_back(fabric.points());
        add();
    }
    // Nothing was added to the next section, so a removal there must not touch the additions of
    // this one.
    fabric.selectMajorBorder(1);
    fabric.removeLastAnchor();
    fabric.selectMajorBorder(-1);
    for (; !shapes.empty(); shapes.pop_back()) {
        fabric.removeLastAnchor();
        EXPECT_EQ(fabric.points(), shapes.back()) << shapes.size();
    }
}

TEST_F(Fabric, ArcsAndCurvesAlsoShapeTheClosingSection) {
    // With sections 1 and 2 hidden, one step on from section 0 lands on 3, the side from (0,10)
    // back to (0,0), whose end is the border's first point.
    fabric.setHideSegs("1,2");
    fabric.selectMajorBorder(1);
    ASSERT_EQ(fabric.selectedSection(), 3);
    fabric.makeArc(2, 5);
    // The arc through (0,10), (2,5) and (0,0) has the radius (25+4)/4 = 7.25 and its centre at
    // (-5.25, 5). At y = 0.5 that gives x = -5.25 + sqrt(7.25² - 4.5²) = 0.4344.
    EXPECT_TRUE(liesAt(fabric.points()[43], {0.4344F, 0.5F}));
    EXPECT_TRUE(liesAt(fabric.points()[39], {1.9827F, 4.5F}));

    EXPECT_FALSE(fabric.applySmoothing(0.3F));
    EXPECT_TRUE(fabric.setSmooth(-1, 4.5F, 0.3F));
    EXPECT_EQ(fabric.getSortedAnchors(), "33,39,0");
    const MyPoint onCurve = fabric.points()[40];
    // Without smoothing the span from (-1,4.5) to (0,0) is straight, and at y = 3.5 x is -3.5/4.5.
    // The curve before it bulged further out.
    fabric.refreshSmooth(0);
    EXPECT_TRUE(liesAt(fabric.points()[40], {-3.5F / 4.5F, 3.5F}));
    EXPECT_LT(onCurve.x, fabric.points()[40].x - 0.05);
    EXPECT_EQ(fabric.loadBorder2().back().end(), square[0]);
}

TEST_F(Fabric, ThePatternFollowsTheBorderAndComesBackWithIt) {
    const std::vector<MyPoint> block{{5, 2}, {15, 2}, {15, 10}, {5, 10}};
    const std::vector<PlotLine> stitches{{10, 2, 10, 6}, {6, 3, 7, 4}};
    fabric.loadBorderArray(block, 1);
    fabric.loadPatternSegments(stitches);
    fabric.setAnchorPoint(9.5F, 1.5F);
    EXPECT_TRUE(liesAt(firstLine().start(), {10, 1.61F}));
    EXPECT_TRUE(liesAt(firstLine().end(), {10, 5.803F}));

    fabric.fabCompPreserve();
    // Loading the same border again drops the anchor, so the stitches come out as they went in
    // until the restore.
    fabric.loadBorderArray(block, 1);
    fabric.transformPattern();
    EXPECT_EQ(fabric.getCompensation(), stitches);
    EXPECT_TRUE(fabric.fabCompRestore());
    EXPECT_TRUE(liesAt(firstLine().start(), {10, 1.61F}));

    ScriptedAnswers answers;
    // The preserved shape belongs to another border, so it is refused with one message.
    fabric.loadBorderArray(square, 1);
    EXPECT_FALSE(fabric.fabCompRestore());
    EXPECT_EQ(answers.questions.size(), 1U);
}

TEST_F(Fabric, WhatLiesOutsideTheBorderIsNotSquashedOntoIt) {
    const std::vector<PlotLine> marking{{3.5F, -2, 14, 12}};
    fabric.loadPatternSegments(marking);
    fabric.setAnchorPoint(3.5F, 0.5F);
    // The border point at (3.5,0) moves down by 0.5, and the start 2 inches above it moves by the
    // same amount, keeping its distance. The far end lies beyond a corner that did not move, so it
    // stays.
    EXPECT_TRUE(liesAt(firstLine().start(), {3.5F, -1.5F}));
    EXPECT_TRUE(liesAt(firstLine().end(), {14, 12}));
}

TEST_F(Fabric, ATieKeepsItsPointWhenTheBorderMoves) {
    const std::vector<MyPoint> corners{{1, 1}, {31, 1}, {31, 5}, {5, 5}, {5, 9}, {1, 9}};
    // The last two points are the ties. They lie on the border itself, at (1,5) and (5,1),
    // opposite the inner corner (5,5).
    const std::vector<MyPoint> ghost{{-1, -1}, {43, -1}, {43, 13}, {-1, 13}, {1, 5}, {5, 1}};
    fabric.loadBorder(corners, ghost, 1, "borders left");
    fabric.loadPatternSegments(std::vector<PlotLine>{{4.6F, 1.4F, 20, 3}});
    fabric.setAnchorPoint(2.5F, 0.9F);
    EXPECT_TRUE(liesAt(firstLine().start(), {4.6F, 1.316F}));
}

TEST_F(Fabric, WithoutABorderNothingIsLeftOfThePattern) {
    const std::vector<PlotLine> stitches{{1, 1, 2, 2}};
    fabric.loadPatternSegments(stitches);
    // An empty border is allowed: the calls after it find no section to work on and must return
    // quietly, and the loaded stitch is dropped.
    fabric.loadBorderArray({}, 1);
    fabric.selectMajorBorder(1);
    fabric.setSmooth(1, 1, 0.2F);
    fabric.makeArc(1, 1);
    fabric.clearAllAnchors();
    fabric.transformPattern();
    EXPECT_TRUE(fabric.getCompensation().empty());
}

TEST_F(Fabric, TheIndexOfSidesFindsWhatALookAtAllOfThemFinds) {
    fabric.makeArc(5, 2);
    std::vector<pointSegment> sides;
    for (const PlotLine& line : fabric.loadBorder2())
        sides.push_back({line.start(), line.end()});
    SideIndex index(sides);
    std::mt19937 random(1);
    // Gives quarter inches from -2 to 12, so the points fall inside, outside and exactly on the
    // sides, where several sides can be equally near. The fixed seed repeats the same points in
    // each run.
    const auto coordinate = [&] { return static_cast<float>(random() % 57) / 4 - 2; };
    for (int i = 0; i < 2000; ++i) {
        const MyPoint point{coordinate(), coordinate()};
        pointByRatio expected;
        expected.findSeg(point, sides);
        ASSERT_EQ(index.ratiosOf(point).toString(), expected.toString()) << point.toString();
    }
}

}  // namespace
