/*
 * Places patterns by the shapes of the sewing screen, such as triangle, diamond, outline, ribbon
 * and border, and checks where the stitches come to lie. The fixture opens a pattern, chooses a
 * method and compares the shared stitches with a shape, their two ends or a box. The wanted
 * numbers follow from the points pressed and the margins entered. The checks run as later steps,
 * so they read the stitches as they are at that moment.
 */
#include "carriage/control/runState.h"
#include "geometry/lines/angles.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/mathBasics.h"
#include "journeys/Journey.h"
#include "pattern/plot/plotObject.h"

#include <algorithm>

using testing::FloatNear;
using testing::Pointwise;

namespace {

const std::vector<PlotLine>& stitches() {
    return plotObject::shared().stitchAry.lines;
}

// Joined stitches give their common point twice, which changes neither a box nor a test for lying
// inside.
std::vector<MyPoint> stitchPoints() {
    std::vector<MyPoint> points;
    for (const PlotLine& stitch : stitches())
        points.insert(points.end(), {stitch.start(), stitch.end()});
    return points;
}

void expectAt(MyPoint place, MyPoint wanted) {
    EXPECT_LE(MyMath::distancePoints(place, wanted), 0.01)
        << place.toString() << " in place of " << wanted.toString();
}

/// The methods of the sewing screen, by their front panels.
class ShapedJourney : public Journey {
  protected:
    void open(std::string_view pattern) {
        plugInCarriage();
        touch("Options");
        touch("Open straight on the sewing screen");
        touch("OK");
        touch("Open a Pattern");
        chooseFile(pattern);
        touch("No");
        expectWindow("frmRovanta");
    }
    void chooseMethod(std::string_view method, std::string_view fill) {
        touch("Method");
        touch(method);
        touch(fill);
        touch("OK");
    }
    // A winding number of 0 means that a point lies outside. Without the check for an empty list,
    // the loop would pass with no stitches at all. The trace names the line of the test that
    // asked.
    void expectWithin(std::vector<MyPoint> shape, Where where = Where::current()) {
        then([shape, where] {
            const testing::ScopedTrace trace(where.file_name(), static_cast<int>(where.line()), "within");
            ASSERT_FALSE(stitches().empty());
            for (const MyPoint point : stitchPoints())
                ASSERT_NE(MyMath::windingNumber(shape, point), 0) << point.toString();
        });
    }
    void expectEnds(MyPoint first, MyPoint last, Where where = Where::current()) {
        then([=] {
            const testing::ScopedTrace trace(where.file_name(), static_cast<int>(where.line()), "ends");
            ASSERT_FALSE(stitches().empty());
            expectAt(stitches().front().start(), first);
            expectAt(stitches().back().end(), last);
        });
    }
    /// Stitches cut a sharp corner by less than their length.
    void expectBox(std::array<float, 4> box, Where where = Where::current()) {
        then([box, where] {
            const testing::ScopedTrace trace(where.file_name(), static_cast<int>(where.line()), "box");
            EXPECT_THAT(ExtentsTracker::of(stitchPoints()).GetExtents(), Pointwise(FloatNear(0.08F), box));
        });
    }
};

}  // namespace

TEST_F(ShapedJourney, fillsASettingTriangleAndSewsItsDitch) {
    open(R"(Triangle\Water Lily)");
    touch("Method");
    touch("Triangle");
    touch("Stretch");
    setNumber("Height#1", "0.25");
    touch("OK");
    pressAt({4, 10}, "Base Left");
    pressAt({16, 10}, "Base Right");
    pressAt({10, 4}, "Tip");
    // The triangle drawn in by 0.24, which leaves 0.01 of play to the margin of 0.25. The base
    // goes to 10 - 0.24 = 9.76, the tip to 4 + 0.24 × 1.414 = 4.34 and the left corner to 4 + 0.24
    // × 2.414 = 4.58.
    const std::vector<MyPoint> lessMargin{{4.58F, 9.76F}, {15.42F, 9.76F}, {10, 4.34F}};
    expectWithin(lessMargin);
    takePicture("frmRovanta-triangle");
    chooseMethod("Triangle", "Fit");
    expectWithin(lessMargin);
    press("Ditch: Off");
    // The ditch runs along the pressed points themselves, without the margin.
    expectBox({4, 4, 16, 10});
    sewAsShown();
    press("Continue");

    chooseMethod("Triangle", "Center");
    then([] {
        // Center keeps the pattern at its own size, whatever the triangle measures.
        EXPECT_NEAR(plotObject::shared().aryB.info.width, plotObject::shared().aryA.info.width, 0.01);
    });
    go();
}

TEST_F(ShapedJourney, placesOnPointAndWithinAnOutline) {
    open(R"(Block\Feather Wreath)");
    touch("Method");
    touch("On Point");
    touch("Stretch");
    setNumber("Height#1", "0.5");
    setNumber("Height#2", "0.25");
    touch("OK");
    pressAt({21, 1}, "Top");
    pressAt({16, 6}, "Left");
    pressAt({26, 6}, "Right");
    pressAt({21, 11}, "Bottom");
    // A margin of 0.5 moves the tips of a diamond by 0.5 × 1.414 = 0.707, so the top comes to
    // 1.707. The shape begins at 1.69 to leave a little play.
    expectWithin({{21, 1.69F}, {25.31F, 6}, {21, 10.31F}, {16.69F, 6}});
    takePicture("frmRovanta-onPoint");
    press("Ditch: Off");
    // The second margin belongs to the ditch: 0.25 × 1.414 = 0.354, so the left tip goes from 16
    // to 16.354.
    expectBox({16.354F, 1.354F, 25.646F, 10.646F});

    chooseMethod("Multi-Point", "Border Only");
    expectText("The pattern will not be placed or sewn.");
    touch("OK");
    // The fourth point lies far off, so the box shows at once whether Remove Last has taken it
    // away.
    for (const MyPoint corner : {MyPoint{3, 2}, {7, 3}, {6, 7}, {30, 9}})
        pressAt(corner, "Add Point");
    press("Remove Last");
    press("Close Shape");
    expectBox({3, 2, 7, 7});
    takePicture("frmRovanta-multi");
    sewAsShown();
    press("Continue");
    chooseMethod("Multi-Point", "Center");
    then([] {
        const sectionInfo& placed = plotObject::shared().aryB.info;
        // The centre is the mean of the corners: (3 + 7 + 6) / 3 = 16/3 and (2 + 3 + 7) / 3 = 4.
        // The middle of the box would be 5, 4.5 instead.
        expectAt({placed.XCenter, placed.YCenter}, {16.0F / 3, 4});
    });
    takePicture("frmRovanta-multiCenter");
    go();
}

TEST_F(ShapedJourney, laysARibbonBetweenTwoPointsAndTurnsItAboutItsEnd) {
    open(R"(Continous Line\Candy Ribbon)");
    chooseMethod("Two Points", "Fit");
    pressAt({5, 5}, "Start Point");
    pressAt({12, 7}, "End Point");
    expectEnds({5, 5}, {12, 7});

    chooseMethod("Rotate", "Stretch");
    pressAt({10, 3}, "Move Here");
    press("Set Angle");
    enterNumber("10");
    then([] { expectAt(stitches().front().start(), {10, 3}); });
    press("Choose Pivot");
    // From here on the last point is held in place instead of the first, so 30,8 has to become the
    // end of the ribbon.
    touch("Last");
    touch("OK");
    expectWindow("frmRovanta");
    pressAt({30, 8}, "Move Here");
    MyPoint start;
    std::size_t count = 0;
    then([&] {
        start = stitches().front().start();
        count = stitches().size();
        expectAt(stitches().back().end(), {30, 8});
        // The tangent of ten degrees is 0.1763. Choosing another pivot must not lose the angle.
        EXPECT_NEAR((8 - start.y) / (30 - start.x), 0.1763, 0.002);  // still ten degrees
    });
    takePicture("frmRovanta-rotate");

    touch("Plug-ins");
    touch("Adjust End Points");
    touch("Down");
    touch("Down");
    takePicture("frmPointPicker-nudged");
    touch("OK");
    expectWindow("frmRovanta");
    // Two steps down have to move the start on the plot and the carriage alike, without adding a
    // stitch.
    then([&] {
        expectAt(stitches().front().start(), controller.position());
        EXPECT_GT(stitches().front().y1, start.y + 0.05);
        EXPECT_EQ(stitches().size(), count);
    });
    touch("Plug-ins");
    touch("Adjust End Points");
    touch("Reset All");
    touch("OK");
    expectWindow("frmRovanta");
    then([&] { expectAt(stitches().front().start(), start); });
    go();
}

TEST_F(ShapedJourney, bendsABlockToCurvedSeams) {
    open(R"(Block\Feather Wreath)");
    chooseMethod("Block", "Stretch");
    pressAt({5, 2}, "Upper Left");
    pressAt({15, 10}, "Lower Right");
    touch("Plug-ins");
    touch("Fabric Compensation");
    // Half an inch above the top edge at y 2. The later push to 16,6 is one inch to the right of
    // the edge at x 15.
    pushCarriage({9.5, 1.5});
    touch("Add Adjustment");
    setNumber("Smoothing Level", "6");
    touch("Next");
    touch("Arcs");
    pushCarriage({16, 6});
    touch("Add Adjustment");
    takePicture("frmRovanta-arcs");
    touch("OK");
    // The curves come close to the pushed points without quite reaching them: 1.57 for 1.5 at the
    // top and 15.93 for 16 at the right.
    expectBox({5, 1.57F, 15.93F, 10});
    // A new corner drops the bends once Yes is answered, so the box is straight again and runs to
    // the old lower right corner.
    pressAt({4, 1}, "Upper Left");
    touch("Yes");
    expectBox({4, 1, 15, 10});
    go();
}

TEST_F(ShapedJourney, joinsTheZonesOfABorderAtTheirMarks) {
    plugInCarriage();
    for (const char* button : {"Borders", "No", "None", "Length and Width"})
        touch(button);
    setNumber("Border Width:", "4");
    setNumber("Outer Edge Length:", "70");
    for (const char* button : {"OK", "Pattern", "Choose Fill"})
        touch(button);
    chooseFile(R"(Border Sets\Leaf Border)");
    touch("Sew All");
    expectText("Point A");
    takePicture("frmRovanta-unplaced");
    pressAt({6, 5}, "Point A");
    pressAt({30, 5.5}, "Point B");
    sewAsShown();
    // The line from A to B rises by 0.5 on 24. The piece begins 4 before A, at 6 - 3.999 = 2.001
    // and 5 - 0.083 = 4.917, and ends 24 behind it, which makes 28 in all.
    expectEnds({2.001F, 4.917F}, {29.995F, 5.5});

    press("Next Zone");
    expectWindow("frmMarkZoneOptions");
    touch("One Stitch");
    // The first mark is the end of the piece, the second lies 4 across the border from it: 29.995
    // + 0.083 and 5.5 - 3.999.
    for (const MyPoint mark : {MyPoint{29.995F, 5.5}, {30.078F, 1.501F}}) {
        touch("Next");
        touch("Single Stitch");
        // The mark is captured by value, as the loop variable is gone when the condition is tried.
        when([this, mark] { return MyMath::distancePoints(controller.position(), mark) < 0.002; });
    }
    for (const char* button : {"OK", "Yes", "OK", "OK", "OK"})
        touch(button);

    // The fabric has been pulled on by 25 inches.
    expectText("Point A");
    // The marks less 25 in x: 29.995 becomes 4.995 and 30.078 becomes 5.078. B is 24 further on at
    // the same slope, and the next piece again ends 28 from its start.
    pressAt({4.995F, 5.5}, "Point A");
    pressAt({5.078F, 1.501F}, "Point C");
    pressAt({28.995F, 6}, "Point B");
    expectEnds({4.995F, 5.5}, {32.989F, 6.083F});
    takePicture("frmRovanta-middlePiece");
    go();
}

TEST_F(ShapedJourney, capturesAFullBorderInTwoPlaces) {
    touch("Advanced");
    touch("Multi-Pattern Placement");
    chooseFile(R"(Patterns\Full Borders\Leaf Frame)");
    for (const char* button : {"OK", "Place", "Full Border", "Multi"})
        touch(button);
    for (const double left : {1, 23}) {
        touchAt({left, 0.25});
        touchAt({12.25, 0.25});
        touch("Copy");
    }
    touch("Sew");
    expectWindow("frmRovanta");
    // The box starts at 1 and goes well beyond 23, the left sides touched for the two copies, so
    // it has to hold both.
    expectBox({1, 0.25, 40.5, 11.75});
    go();
}

TEST_F(ShapedJourney, leavesNoPieceOutAfterItsEndWasNudged) {
    open(R"(Block\Garden Snail)");
    chooseMethod("One Point", "Start Point");
    // Two separate pieces, from 0,0 to 2,1 and from 4,0 to 6,1. Set at 3,3 they start at x 3 and x
    // 7.
    then([] { plotObject::shared().loadPointsList("a", "0,0:2,1#4,0:6,1"); });
    pressAt({3, 3}, "Set Point");
    press("Tool Box");
    for (const char* button : {"Adjust End Points", "Next", "Down", "OK"})
        touch(button);
    expectText("Select the Sewing Start Point");
    // Cancel leaves the start where it was, so sewAsShown() has to find both pieces in the path.
    touch("Cancel");
    sewAsShown();
    press("Continue");

    for (const char* button : {"Plug-ins", "Adjust End Points", "OK", "3"})
        touch(button);
    then([this] { controller.clearLog(); });
    press("Resume");
    expectText("Sewing Finished");
    // The third point is the start of the second piece, at 3 + 4 = 7. Nothing left of 6.9 may be
    // sewn, so the first piece has to be passed over this time.
    then([this] { EXPECT_GT(ExtentsTracker::of(controller.sewnPath()).minX(), 6.9); });
    go();
}
