/*
 * Plays whole sessions at the screen in which boxes are cut out of a placed pattern, or kept while
 * the rest is dropped, and compares the stitches with those boxes. The tests queue touches,
 * carriage pushes and checks, and go() carries them out in order at the end, so a value that
 * arises on the way is read inside a lambda and handed on through a local variable. The helpers of
 * ClippingJourney enter boxes by touch or by carriage, and depthIn() turns a stitch and a box into
 * one signed distance that the checks compare with a small tolerance.
 */
#include "carriage/control/carriageMove.h"
#include "journeys/handOver.h"
#include "journeys/Journey.h"
#include "pattern/plot/plotObject.h"
#include "pattern/plot/preferences.h"
#include "sewing/clipping/NoctenManager.h"
#include "sewing/frontPanel/buttonPress.h"
#include "ui/messages/messageBox.h"

#include <QApplication>
#include <QTimer>

namespace {

/// How far a point lies inside a box; negative outside.
float depthIn(MyPoint low, MyPoint high, MyPoint point) {
    // The nearest side decides. In the box from {9, 1} to {11, 9} the point {10, 2} gives min(1,
    // 1, 1, 7) = 1, {9, 5} gives 0 and {8, 5} gives -1. Beyond a corner the result is the larger
    // of the two overshoots, not the straight distance.
    return std::min({point.x - low.x, high.x - point.x, point.y - low.y, high.y - point.y});
}

// A reference to the shared plot, which changes as the program works. Copy it to compare a later
// state with an earlier one.
const std::vector<PlotLine>& stitches() {
    return plotObject::shared().stitchAry.lines;
}

class ClippingJourney : public Journey {
  protected:
    // Leave `oldRegions` empty where no question about earlier regions is due; otherwise it names
    // the button that answers the question.
    void openClipping(std::string_view oldRegions = {}) {
        touch("Plug-ins");
        touch("Pattern Nocten");
        if (!oldRegions.empty()) {
            expectText("from an earlier job or zone");
            takePicture("frmPatternNocten-oldRegions");
            touch(oldRegions);
        }
        expectWindow("frmPatternNocten");
    }
    /// `whole` is read when the step is taken.
    void expectUnclipped(const std::size_t& whole) {
        // The variable behind `whole` must live until go() has returned. A literal would compile,
        // but its temporary would be gone when the step runs.
        expectWindow("frmRovanta");
        then([&whole] {
            EXPECT_EQ(stitches().size(), whole);
            EXPECT_EQ(carriageMove::state.clipRegionBoxes, "");
        });
    }
    void tapBox(QPointF low, QPointF high) {
        for (const QPointF corner : {low, {high.x(), low.y()}, high, {low.x(), high.y()}}) {
            touchAt(corner);
            touch("Add Point");
        }
    }
    /// With the carriage.
    void traceBox(MyPoint low, MyPoint high) {
        // Waiting for the recorded point keeps the next push from moving the carriage before this
        // corner is taken. It looks at region 0, so the helper suits a job's first region.
        for (const MyPoint corner : {low, {high.x, low.y}, high, {low.x, high.y}}) {
            pushCarriage(corner);
            touch("Add Point");
            when([corner] {
                const auto points = NoctenManager::shared().getNoctenRegion(0);
                return !points.empty() && points.back().isEqualTo(corner, 2);
            });
        }
    }
    void sewAround(MyPoint low, MyPoint high) {
        expectWindow("frmRovanta");
        // Tried again until it succeeds: while a button's action is running no push is made, and a
        // push can be turned down. The plot must hold at least one stitch.
        when([this] {
            return !TsUtilities::isButtonActionRunning() && controller.push(stitches().front().start());
        });
        sewAsShown();
        // Both directions are tested at once: a stitch inside the box makes `deepest` positive,
        // and a path that stays clear of the edge leaves it below zero. For {19, 4} to {21, 6}, a
        // stitch at {19, 5} gives 0, while one at {20, 5} gives 1 and fails. Starting at -1 makes
        // an empty path fail too.
        then([=, this] {
            float deepest = -1;
            for (const MyPoint stitch : controller.sewnPath())
                deepest = std::max(deepest, depthIn(low, high, stitch));
            EXPECT_NEAR(deepest, 0, 0.01);
        });
    }
    std::string options() { return folder.read(R"(supt\auxfiles\patternNoctenOptions.txt)"); }
};

}  // namespace

// The pattern fills the square from {7, 2} to {13, 8}, and the box from {9, 1} to {11, 9} takes an
// upright band out of its middle, so stitches must remain on both sides.
TEST_F(ClippingJourney, sewsAWreathAroundAnApplique) {
    plugInCarriage();
    touch("Options");
    touch("Open straight on the sewing screen");
    touch("OK");
    touch("Open a Pattern");
    chooseFile(R"(Block\Feather Wreath)");
    touch("No");
    for (const char* button : {"Plug-ins", "Pattern Nocten"})
        touch(button);
    expectText("has not yet been placed");
    touch("No");
    touch("Method");
    touch("Four Points");
    touch("Stretch");
    touch("OK");
    pressAt({7, 2}, "Upper Left");
    pressAt({13, 2}, "Upper Right");
    pressAt({13, 8}, "Lower Right");
    pressAt({7, 8}, "Lower Left");
    expectText("then touch Sew");
    // Counted before any clipping, to show at the end that Reset brings the pattern back.
    std::size_t whole = 0;
    then([&] { whole = stitches().size(); });

    openClipping();
    // The silence covers a single touch of Add Point. It is lifted in the next check, before the
    // corners are pushed, and the failed touch must have left no point behind.
    then([&] { controller.faults.isSilent = true; });
    touch("Add Point");
    expectText("does not tell where it is");
    then([&] {
        controller.faults = {};
        EXPECT_EQ(NoctenManager::shared().getNoctenStatusAll().points, 0);
    });
    touch("OK");
    // {3, 3} is one corner too many, so that Remove Last has something to take away and the box of
    // four remains.
    for (const MyPoint corner : {MyPoint{9, 1}, {11, 1}, {11, 9}, {9, 9}, {3, 3}}) {
        pushCarriage(corner);
        touch("Add Point");
        when([corner] {
            const auto points = NoctenManager::shared().getNoctenRegion(0);
            return !points.empty() && points.back().isEqualTo(corner, 2);
        });
    }
    touch("Remove Last");

    // Put straight into the manager, as no carriage could be pushed that far. OK must refuse it
    // and leave the window open, where Remove Last drops the point again.
    then([] { NoctenManager::shared().addNoctenPoint(1e9F, 0); });
    touch("OK");
    expectText("A point lies nowhere");
    touch("OK");
    expectWindow("frmPatternNocten");
    touch("Remove Last");

    touch("Preview");
    expectWindow("frmPlotTester");
    takePicture("frmPatternNocten-preview");
    touch("Close");
    touch("OK");
    expectWindow("frmRovanta");
    takePicture("frmRovanta-clipped");

    for (const char* button : {"Plug-ins", "Adjust End Points", "Up", "Manual"})
        touch(button);
    expectText("flagged on");
    // The message must leave the place it speaks of visible, with 20 pixels to spare on each side.
    // ASSERT stops the check before an unset place is read.
    then([] {
        ASSERT_TRUE(TsUtilities::placeInSight);
        const QRect message = QApplication::activeModalWidget()->geometry();
        EXPECT_FALSE(message.adjusted(-20, -20, 20, 20).contains(*TsUtilities::placeInSight));
    });
    touch("OK");
    touch("Cancel");
    pushCarriage({3, 3});
    press("Sew");
    expectText("Something Is in the Way");
    pressKey(Qt::Key_Escape);
    // Escape has given up the sewing, so the carriage is pushed by hand to the first stitch.
    when(
        [&] { return !TsUtilities::isButtonActionRunning() && controller.push(stitches().front().start()); });
    sewAsShown();
    then([&] {
        // Sorts the stitches with the box's middle, x = 10, as the divide: {9, 5} has depth 0 and
        // counts as edge, {8, 5} has -1 and counts as left, {12, 5} has -1 and counts as right.
        // More than ten of each show that both halves are sewn and that the path follows the cut.
        int alongEdge = 0, left = 0, right = 0;
        for (const MyPoint stitch : controller.sewnPath()) {
            const float depth = depthIn({9, 1}, {11, 9}, stitch);
            EXPECT_LE(depth, 0.01) << stitch.toString();
            ++(depth > -0.01 ? alongEdge : stitch.x < 10 ? left : right);
        }
        EXPECT_GT(std::min({alongEdge, left, right}), 10);
        EXPECT_FALSE(carriageMove::state.clipRegionBoxes.empty());
        EXPECT_THAT(options(), testing::StartsWith("<OPTIONS>01<"));
    });

    press("Continue");
    touch("Plug-ins");
    touch("Reset");
    expectUnclipped(whole);
    go();
}

TEST_F(ClippingJourney, sewsWithinTwoWindowsAndGivesThemUp) {
    touch("Open a Pattern");
    chooseFile(R"(Block\Feather Wreath)");
    touch("Block");
    touchAt({5, 2});
    touchAt({18, 3});
    touchAt({15, 10});
    touchAt({11, 8});
    touch("Sew");
    expectWindow("frmRovanta");
    std::size_t whole = 0;
    then([&] { whole = stitches().size(); });
    press("Tool Box");
    touch("Pattern Nocten");
    expectText("to each corner");
    takePicture("frmPatternNocten-empty");
    // This box begins at x = 22, while the block ends at 18, so keeping what lies inside would
    // leave nothing.
    tapBox({22, 3}, {26, 9});
    touch("Keep IN");
    touch("OK");
    expectText("leave nothing to sew");
    touch("OK");
    touch("Remove All");
    tapBox({5, 3}, {9, 9});
    touch("Add New Nocten");
    tapBox({11, 3}, {15, 9});
    // Regions are added and deleted while paging back and forth; the two windows must come out of
    // it intact.
    touch("Prev");
    touch("Add New Nocten");
    touch("Add Point");
    touch("Next");
    touch("Delete");
    expectText("2 regions, 4 points");
    takePicture("frmPatternNocten-regions");
    touch("Sew Nocten Border");
    touch("OK");
    expectWindow("frmRovanta");
    then([&] {
        int alongEdge = 0;
        // One window is enough, hence the larger depth: {7, 5} gives max(2, -4) = 2 and passes,
        // {10, 5} between the windows gives -1 and fails. Stitches within 0.06 of an edge belong
        // to the sewn border, and there must be over 300 of them.
        for (const PlotLine& stitch : stitches()) {
            const float depth =
                std::max(depthIn({5, 3}, {9, 9}, stitch.end()), depthIn({11, 3}, {15, 9}, stitch.end()));
            EXPECT_GE(depth, -0.06);
            alongEdge += depth < 0.06 ? 1 : 0;
        }
        EXPECT_GT(alongEdge, 300);
        EXPECT_THAT(options(), testing::StartsWith("<OPTIONS>10<"));
    });

    // Declared outside the helper because the queued checks use it after the helper has returned.
    // It holds a copy, as stitches() would otherwise be compared with itself.
    std::vector<PlotLine> clipped;
    const auto expectALookToChangeNothing = [&](bool applies = false) {
        then([&] { clipped = stitches(); });
        openClipping();
        if (applies) touch("Apply");
        touch("OK");
        expectWindow("frmRovanta");
        then([&] { EXPECT_EQ(stitches(), clipped); });
    };
    expectALookToChangeNothing();

    openClipping();
    expectText("2 regions");
    // Apply makes the cut lasting: the regions are then removed and another box is entered, yet
    // the first window must stay empty.
    touch("Keep OUT");
    touch("Apply");
    takePicture("frmPatternNocten-applied");
    touch("Remove All");
    tapBox({5, 9.5}, {15, 11});
    touch("OK");
    expectWindow("frmRovanta");
    takePicture("frmRovanta-applied");
    then([] {
        ASSERT_FALSE(stitches().empty());
        for (const PlotLine& stitch : stitches())
            EXPECT_LE(depthIn({5, 3}, {9, 9}, stitch.end()), 0.06) << "what was applied is sewn";
    });
    expectALookToChangeNothing();
    expectALookToChangeNothing(true);
    touch("Plug-ins");
    touch("Reset");
    expectUnclipped(whole);
    go();
}

TEST_F(ClippingJourney, holdsForOneZoneAndSaysSoInTheNext) {
    folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>SCROLL</FRAMETYPE>");
    plugInCarriage();
    // The hand-over is started from the event loop, after this step has returned, so that the
    // following steps can answer the questions it brings up.
    then([] {
        preferences::state.markNextZoneToolOn = false;
        QTimer::singleShot(0, handOverZigzags);
    });
    expectText("Save it now?");
    touch("No");
    pressAt({20, 1}, "Point A");
    touch("OK");
    openClipping();
    traceBox({19, 4}, {21, 6});
    touch("OK");
    sewAround({19, 4}, {21, 6});

    press("Next Zone");
    expectText("do not hold for this one");
    takePicture("frmRovanta-clippingEnds");
    touch("OK");
    pressAt({22, 2}, "Point A");
    // The regions of the zone before are still there, so the window asks about them first; the new
    // box is then traced from nothing.
    openClipping("Remove");
    traceBox({23, 1}, {25, 4});
    touch("OK");
    sewAround({23, 1}, {25, 4});
    go();
}

// The adjustment at {9, 1} lies above the middle of the top edge, which was placed at y = 2.
// Sewing above 1.6 shows that the fabric compensation survives the clipping.
TEST_F(ClippingJourney, trimsCompensatedFabricAndAsksBeforeTheNextJobTakesTheRegions) {
    const auto placeSnail = [this](std::string_view told = {}) {
        touch("Open a Pattern");
        chooseFile(R"(Block\Garden Snail)");
        touch("No");
        if (!told.empty()) {
            expectText(told);
            touch("OK");
        }
        touch("Method");
        touch("Four Points");
        touch("Stretch");
        touch("OK");
        pressAt({7, 2}, "Upper Left");
        pressAt({11, 2}, "Upper Right");
        pressAt({11, 6}, "Lower Right");
        pressAt({7, 6}, "Lower Left");
        expectText("then touch Sew");
    };
    plugInCarriage();
    touch("Options");
    touch("Open straight on the sewing screen");
    touch("OK");
    placeSnail();
    touch("Plug-ins");
    touch("Fabric Compensation");
    pushCarriage({9, 1});
    touch("Add Adjustment");
    touch("OK");
    openClipping();
    traceBox({8.5F, 3}, {9.5F, 7});
    touch("OK");
    sewAround({8.5F, 3}, {9.5F, 7});
    then([this] { EXPECT_LT(std::ranges::min(controller.sewnPath(), {}, &MyPoint::y).y, 1.6); });
    touch("Back");

    placeSnail("do not hold for this one");
    then([] { EXPECT_EQ(plotObject::shared().noctenStitches, ""); });
    // Keep takes over the box of the first snail, with its four corners.
    openClipping("Keep");
    expectText("1 region, 4 points");
    touch("Cancel");
    go();
}
