// What the quilter has put in force for a placed pattern: it stays, whatever else is looked into, until it is
// given up or the quilter hears that it ends.
#include "carriage/control/runState.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/mathBasics.h"
#include "journeys/handOver.h"
#include "journeys/Journey.h"
#include "machines/SewParameters.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/plotObject.h"
#include "sewing/clipping/NoctenManager.h"
#include "sewing/frontPanel/buttonPress.h"
#include "sewing/placing/PlacedStitches.h"
#include "sewing/placing/PlacementManager.h"

#include <QTimer>

#include <algorithm>

namespace {

using Stitches = std::vector<PlotLine>;
using Touches = std::vector<std::string_view>;

// Hands out the live array of the shared plot, not a copy: a later call sees what the last tool
// left there. Whoever wants to compare has to copy it first, as noteStitches does.
const Stitches& stitches() {
    return plotObject::shared().stitchAry.lines;
}

// Judges a stitch by its end alone, so one that crosses the box between two points outside is not
// counted.
int stitchesWithin(MyPoint low, MyPoint high) {
    const auto isIn = [&](MyPoint place) {
        // The box is drawn in by this much on each side, so stitches cut off right at its edge do
        // not count. For the box from {8, 1} to {9, 8}, an end counts with x between 8.06 and 8.94
        // and y between 1.06 and 7.94.
        constexpr float edge = 0.06F;
        return place.x > low.x + edge && place.x < high.x - edge && place.y > low.y + edge &&
               place.y < high.y - edge;
    };
    return static_cast<int>(
        std::ranges::count_if(stitches(), [&](const PlotLine& stitch) { return isIn(stitch.end()); }));
}

class InForce : public Journey {
  protected:
    // The default of where is evaluated at the call, so it names the line of the caller and not
    // the one in this loop. The captions are views: pass literals, which outlive the list they
    // stand in.
    void choose(const Touches& way, Where where = Where::current()) {
        for (const std::string_view item : way)
            touch(item, where);
    }
    // The option has to be set before the pattern is opened, for it decides where the choice of
    // the file leads.
    void openOnTheSewingScreen(std::string_view pattern) {
        plugInCarriage();
        choose({"Options", "Open straight on the sewing screen", "OK", "Open a Pattern"});
        chooseFile(pattern);
        touch("No");
    }
    void traceBox(MyPoint low, MyPoint high) {
        choose({"Plug-ins", "Pattern Nocten"});
        // Goes round the box: low {8, 1} and high {9, 8} give {8, 1}, {9, 1}, {9, 8}, {8, 8}.
        for (const MyPoint corner : {low, {high.x, low.y}, high, {low.x, high.y}}) {
            pushCarriage(corner);
            touch("Add Point");
            // Add Point must have taken effect before the carriage is pushed on, or the region
            // could get the next corner in place of this one. The check reads region 0, so no
            // other region may be left from before. The test for empty comes first because back()
            // needs a point.
            when([corner] {
                const auto points = NoctenManager::shared().getNoctenRegion(0);
                return !points.empty() && points.back().isEqualTo(corner, 2);
            });
        }
        touch("OK");
        expectWindow("frmRovanta");
    }
    /// No region lies on the way there.
    void standAtFirstStitch() {
        // The condition does the work itself: && holds push back while a button action still runs,
        // and the step is over once push returns true.
        when([this] {
            return !TsUtilities::isButtonActionRunning() && controller.push(stitches().front().start());
        });
    }
    void noteStitches() {
        then([this] { noted = stitches(); });
    }
    // Compares the whole lists, number and order of the stitches included. The check runs in a
    // lambda, whose own line says nothing about the caller, so the text and the place are copied
    // into it and printed.
    void expectNotedStitches(const std::string& after, Where where = Where::current()) {
        expectWindow("frmRovanta", where);
        then([=, this] { EXPECT_EQ(stitches(), noted) << after << ", line " << where.line(); });
    }

    Stitches noted;
};

}  // namespace

// Each case goes the same round: put something in force, see that it changed the stitches, look
// into a tool and expect no further change. At the end the clipped pattern is sewn, and accepting
// a tool must not move the place where sewing goes on.
TEST_F(InForce, staysThroughALookIntoEveryTool) {
    // A strip one wide through the pattern, which is placed from 7 to 11 across and from 2 to 6
    // down, so the strip reaches past it above and below. Being static, both corners can be used
    // in lambdas that capture nothing.
    static constexpr MyPoint low{8, 1}, high{9, 8};
    const auto flip = [this] {
        press("Tool Box");
        touch("Flip Top to Bottom");
    };
    const auto turnRound = [this] { choose({"Optimize", "Reverse All", "Done"}); };
    const auto clip = [this] {
        traceBox(low, high);
        then([] { EXPECT_EQ(stitchesWithin(low, high), 0); });
    };
    const auto compensate = [this] {
        choose({"Plug-ins", "Fabric Compensation"});
        // This is 0.7 above the top edge of the placed pattern, which lies at y 2.
        pushCarriage({9, 1.3F});
        choose({"Add Adjustment", "OK"});
    };
    const auto nudge = [this] {
        choose({"Plug-ins", "Adjust End Points", "Auto Move", "Last", "Large Steps", "Right", "OK"});
    };
    // A look that ends in No changes something that is asked about and then given up. The others
    // must lead back without a question, since expectNotedStitches expects frmRovanta next.
    const struct {
        const char* name;
        std::function<void()> putInForce;
        Touches look;
    } cases[] = {
        {"flipped", flip, {"More", "Options", "OK"}},
        {"turned round", turnRound, {"More", "Options", "OK"}},
        {"clipped, its order looked at", clip, {"Optimize", "Done"}},
        {"clipped, its new order given up", clip, {"Optimize", "Reverse All", "Done", "No"}},
        {"clipped, the regions looked at", clip, {"Plug-ins", "Pattern Nocten", "Remove All", "Cancel"}},
        {"clipped, then sewn faster", clip, {"Settings", "Fast", "OK"}},
        {"clipped, other stitches given up", clip, {"Settings", "Stitches per Inch +", "OK", "No"}},
        {"compensated", compensate, {"Plug-ins", "Fabric Compensation", "Reset All", "Cancel"}},
        {"compensated, accepted again", compensate, {"Plug-ins", "Fabric Compensation", "OK"}},
        {"nudged", nudge, {"Plug-ins", "Adjust End Points", "Reset All", "Cancel"}},
        {"nudged, its size looked at", nudge, {"Size and Flip", "Cancel"}},
        {"nudged, another size given up", nudge, {"Size and Flip", "Flip V", "OK", "No"}},
        {"nudged, then clipped twice", nudge, {"Plug-ins", "Pattern Nocten", "Cancel"}},
    };
    openOnTheSewingScreen(R"(Block\Garden Snail)");
    choose({"Method", "Four Points", "Stretch", "OK"});
    pressAt({7, 2}, "Upper Left");
    pressAt({11, 2}, "Upper Right");
    pressAt({11, 6}, "Lower Right");
    pressAt({7, 6}, "Lower Left");
    expectText("then touch Sew");
    // Lives outside the loop, as cases does, because steps capture it by reference and may run as
    // late as in go().
    Stitches plain;
    for (const auto& each : cases) {
        then([&] { plain = stitches(); });
        each.putInForce();
        expectWindow("frmRovanta");
        // Without this a tool that did nothing would pass, for the later comparison would find the
        // plain stitches unchanged.
        then([&] { EXPECT_NE(stitches(), plain) << each.name; });
        noteStitches();
        choose(each.look);
        expectNotedStitches(each.name);
        // The next case starts from the plain pattern again. The regions are removed directly as
        // well, for traceBox reads region 0 and must not find the one from this round.
        choose({"Plug-ins", "Reset"});
        then([] { NoctenManager::shared().removeAllNocten(); });
    }
    clip();
    standAtFirstStitch();
    sewAsShown();
    for (const Touches& way : {Touches{"Settings", "OK"}, Touches{"Plug-ins", "Pattern Nocten", "OK"}}) {
        choose(way);
        expectWindow("frmRovanta");
        then([] {
            // Equal to the count means that sewing would go on behind the last stitch; a smaller
            // index would sew the rest again.
            EXPECT_EQ(sewingRun::state.resumeIndex, sewingRun::stitchCount()) << "nothing is sewn twice";
        });
    }
    go();
}

TEST_F(InForce, aPatternThatLiesByItsEndsStaysThereWhenItIsTurnedRound) {
    // Takes the ends alone, so the very first start is left out. Once the order is reversed it is
    // the other end of the path that is missing, and the two boxes may differ a little.
    const auto box = [](const Stitches& lines) {
        std::vector<MyPoint> points;
        for (const PlotLine& line : lines)
            points.push_back(line.end());
        return ExtentsTracker::of(points).GetExtents();
    };
    // Notes the stitches anew at each call, so the second placement is measured against itself.
    // The edges of the box may shift by 0.12 at most, and the reversed path has to start less than
    // 0.02 from where the noted one ended.
    const auto turnRound = [this, box] {
        expectText("then touch Sew");
        noteStitches();
        choose({"Optimize", "Reverse All", "Done"});
        expectWindow("frmRovanta");
        then([this, box] {
            EXPECT_THAT(box(stitches()), testing::Pointwise(testing::FloatNear(0.12F), box(noted)));
            EXPECT_LT(MyMath::distancePoints(stitches().front().start(), noted.back().end()), 0.02);
        });
    };
    openOnTheSewingScreen(R"(Continous Line\Curling Tendrils)");
    choose({"Method", "Two Points", "Stretch", "OK"});
    pressAt({4, 5}, "Start Point");
    pressAt({22, 5}, "End Point");
    turnRound();
    choose({"Method", "One Point", "Start Point", "OK"});
    pressAt({22, 6}, "Set Point");
    turnRound();
    go();
}

TEST_F(InForce, anOrderThatWouldMoveThePatternIsAskedAbout) {
    // Written before the steps so that the file is there to be chosen. The second stroke runs from
    // 10,4 to 6,1. The first ends at 5,1, which is 1 away from 6,1 but about 5.8 from 10,4, so
    // Auto Reverse turns the second round. The pattern then ends at 10,4 instead of 6,1, and a
    // placement by its start and end no longer fits.
    OlvendPattern::savePointListAsKPF(folder.path(R"(Patterns\Block\Two Strokes.kpf)"), "0,0:5,1:#:10,4:6,1");
    openOnTheSewingScreen(R"(Block\Two Strokes)");
    choose({"Method", "Two Points", "Stretch", "OK"});
    pressAt({4, 5}, "Start Point");
    pressAt({22, 5}, "End Point");
    expectText("then touch Sew");
    noteStitches();
    choose({"Optimize", "Auto Reverse", "Done"});
    expectText("Placement");
    touch("No");
    expectNotedStitches("the order given up");
    // The same order again, this time accepted: the placement is lost, but the pattern must still
    // be shown somewhere in the 42 by 12 area.
    choose({"Optimize", "Auto Reverse", "Done", "Yes"});
    expectWindow("frmRovanta");
    then([] {
        EXPECT_FALSE(TsUtilities::isPlacementPerformed());
        EXPECT_GT(stitchesWithin({0, 0}, {42, 12}), 0);
    });
    press("Sew");
    expectText("The Pattern Is Not Placed");
    touch("No");
    go();
}

TEST_F(InForce, aBorderKeepsItsPlaceAndIsPlacedAnewInAnotherOrder) {
    plugInCarriage();
    choose({"Borders", "No", "Miter", "Length and Width"});
    setNumber("Border Width:", "4");
    setNumber("Outer Edge Length:", "100");
    choose({"OK", "Pattern", "Choose Fill"});
    chooseFile(R"(Border Sets\Leaf Border)");
    touch("Sew All");
    // Used twice with the same two points, so a difference after the second time comes from the
    // order and not from the place.
    const auto place = [this] {
        expectText("Point A");
        pressAt({6, 5}, "Point A");
        pressAt({30, 5.5F}, "Point B");
        expectWindow("frmRovanta");
    };
    place();
    noteStitches();
    choose({"Zone Utils", "Refresh Zone", "Next Row", "OK", "Exit"});
    expectNotedStitches("reloaded");
    choose({"Optimize", "Done"});
    expectNotedStitches("its order looked at");
    choose({"Optimize", "Reverse All", "Done", "Yes"});
    expectWindow("frmRovanta");
    then([] { EXPECT_FALSE(TsUtilities::isPlacementPerformed()); });
    place();
    then([this] {
        // ASSERT_EQ leaves the step when the sizes differ, before the ends of lists that do not
        // match are compared.
        ASSERT_EQ(stitches().size(), noted.size());
        EXPECT_TRUE(stitches().front().start().isEqualTo(noted.back().end(), 2));
    });
    go();
}

TEST_F(InForce, aTriangleStaysWhereItWasMarkedAndItsDitchFollowsTheFabric) {
    openOnTheSewingScreen(R"(Block\Garden Snail)");
    choose({"Method", "Triangle", "Fit", "OK"});
    // The base lies at y 9, ten wide, and the tip eight above it: y grows downwards.
    pressAt({3, 9}, "Base Left");
    pressAt({13, 9}, "Base Right");
    pressAt({8, 1}, "Tip");
    press("Ditch: Off");
    noteStitches();
    choose({"Size and Flip", "Cancel"});
    expectNotedStitches("the ditch");
    choose({"Plug-ins", "Fabric Compensation"});
    // 0.6 below the middle of the base, so the ditch has to bend from y 9 to 9.6 there. The lowest
    // stitch is the one with the greatest y2.
    pushCarriage({8, 9.6F});
    choose({"Add Adjustment", "OK"});
    expectWindow("frmRovanta");
    takePicture("frmRovanta-bentDitch");
    then([] {
        const auto lowest = std::ranges::max(stitches(), {}, &PlotLine::y2).y2;
        EXPECT_NEAR(lowest, 9.6F, 0.1F) << "the ditch follows the fabric";
    });
    // The caption tells the present state, so this press switches the ditch off again.
    press("Ditch: On");
    touch("Yes");
    noteStitches();
    touch("Size and Flip");
    setNumber("Width", "3");
    choose({"OK", "Yes"});
    expectWindow("frmRovanta");
    then([this] {
        // Another width may change the stitches themselves, so just the start of the path is
        // compared.
        const MyPoint start = stitches().front().start(), before = noted.front().start();
        EXPECT_LT(MyMath::distancePoints(start, before), 0.05) << "it fills the same triangle";
    });
    go();
}

TEST_F(InForce, aZoneKeepsItsOrderItsRegionsAndItsCompensation) {
    folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>SCROLL</FRAMETYPE>");
    plugInCarriage();
    // Left to the event loop, so this step returns before the hand-over begins; the question that
    // it brings up is answered by the steps that follow.
    then([] { QTimer::singleShot(0, handOverZigzags); });
    expectText("Save it now?");
    touch("No");
    choose({"Optimize", "Reverse All", "Done"});
    expectWindow("frmRovanta");
    then([] { EXPECT_FALSE(TsUtilities::isPlacementPerformed()); });
    pressAt({20, 1}, "Point A");
    touch("OK");
    choose({"Plug-ins", "Fabric Compensation"});
    pushCarriage({20, 0.5F});
    choose({"Add Adjustment", "OK"});
    traceBox({19, 4}, {21, 6});
    noteStitches();
    choose({"Zone Utils", "Refresh Zone", "No", "Exit"});
    expectNotedStitches("refreshed");
    standAtFirstStitch();
    sewAsShown();
    press("Next Zone");
    expectWindow("frmMarkZoneOptions");
    wait(500);
    // The next zone is given up while its marks are being made, which has to bring back the zone
    // just sewn with all that was in force in it.
    choose({"Cancel", "Yes"});
    expectNotedStitches("the marks given up");
    go();
}

TEST_F(InForce, aSliceKeepsItsHeldEndsAndTellsThatTheRegionsEnd) {
    plugInCarriage();
    choose({"Quilt Layout", "No", "Setup"});
    setNumber("Across", "1");
    setNumber("Down", "3");
    setNumber("Block Width", "2");
    setNumber("Block Height", "5");
    choose({"OK", "Read Pattern"});
    chooseFile(R"(Block\Garden Snail)");
    choose({"Select", "Select All", "Place", "Tools", "Virtual Longarm", "No", "Max"});
    drag({{3, 11.4}, {3, 9}, {3, 7.5}});
    touch("Sew");
    pressAt({2, 1}, "Top Left");
    press("Align Ends");
    // Each pair holds the caption that opens a tool and the one that closes it. End Point is
    // selected beforehand, and a look into the tool ends that selection: Nudge Down has to ask for
    // a point instead of moving one.
    for (const Touches& tool : {Touches{"Pattern Nocten", "Cancel"}, Touches{"Fabric Compensation", "Cancel"},
                                Touches{"Marking Tool", "Done"}}) {
        press("End Point");
        choose({"Plug-ins", tool.front()});
        pushCarriage({3, 3});
        touch(tool.back());
        press("Nudge Down");
        expectText("select which point");
        touch("OK");
    }
    press("End Point");
    press("Nudge Down");
    press("By Corner");
    // Noted too early, the stitches could be those from before the nudge or the corner took
    // effect.
    when([] { return !TsUtilities::isButtonActionRunning(); });
    noteStitches();
    choose({"Optimize", "Done"});
    expectNotedStitches("its order looked at");
    choose({"Optimize", "Reverse All", "Done", "No"});
    expectNotedStitches("its new order given up");
    traceBox({2.8F, 7.2F}, {3.1F, 8.7F});
    then([this] {
        const auto bottom = [](const Stitches& lines) {
            return std::ranges::max(lines, {}, &PlotLine::y2).y2;
        };
        // The way round the region must not leave the slice: the lowest stitch may lie at most
        // 0.01 below the lowest one noted before.
        EXPECT_LE(bottom(stitches()), bottom(noted) + 0.01) << "the outline is followed beyond the slice";
    });
    standAtFirstStitch();
    sewAsShown();
    press("Next Slice");
    expectText("do not hold for this one");
    touch("OK");
    expectText("Slice 2 of 2");
    go();
}

TEST_F(InForce, theNeedleStaysAlignedInTheNextRowOfAZone) {
    const auto handOverRows = [] {
        handOver({{{{0, 1}, {30, 2}, {60, 1}}}, {{{0, 4}, {30, 5}, {60, 4}}}}, {60, 6});
    };
    plugInCarriage();
    then([&] { QTimer::singleShot(0, handOverRows); });
    expectText("Save it now?");
    touch("No");
    pressAt({2, 1}, "Corner A");
    touch("OK");
    then([] { SewParameters::shared().TrimPause = 0; });
    press("Sew");
    expectWindow("frmEndPointAdjust");
    touch("Continue");
    // Enough of the row is sewn by then for Stop to pause it in the middle.
    when([this] { return controller.sewnPath().size() > 50; });
    touch("Stop");
    expectText("Sewing Paused");
    press("Repair");
    press("Last Stitch");
    press("Nudge Down");
    press("Nudge Down");
    press("Done");
    press("Resume");
    expectWindow("frmEndPointAdjust");
    // About 0.0437 for the two presses of Nudge Down, so one is about 0.0219. The tolerance of
    // 0.01 used below is less than one step, so a nudge that is lost or counted twice is noticed.
    constexpr float twoSteps = 100 / 2286.0F;
    then([=, this] {
        const MyPoint rowStart = PlacedStitches::ends().selected().found;
        EXPECT_NEAR(controller.position().y - rowStart.y, twoSteps, 0.01F) << "the needle shows it";
    });
    touch("Continue");
    when([] { return sewingRun::state.runState == sewingRun::RunState::finished; });
    // The drawn stitches stay where they are while the needle runs beside them, so the shift shows
    // as the difference between the two.
    then([=, this] { EXPECT_NEAR(controller.sewnPath().back().y - stitches().back().y2, twoSteps, 0.01F); });
    touch("Settings");
    setNumber("Stitches per Inch", "14");
    choose({"OK", "Yes"});
    press("Repair");
    press("Last Stitch");
    press("Done");
    then([=, this] { EXPECT_NEAR(controller.position().y - stitches().back().y2, twoSteps, 0.1F); });
    press("Resume");
    press("Next Zone");
    expectWindow("frmMarkZoneOptions");
    wait(500);
    then([=, this] {
        // Corner A was set at y 1 and the zone is 6 high, which puts its lower edge at 7; the
        // nudge comes on top, about 7.0437.
        EXPECT_NEAR(controller.position().y, 7 + twoSteps, 0.01F) << "its marks go with the stitches";
    });
    choose({"Cancel", "Yes"});
    go();
}
