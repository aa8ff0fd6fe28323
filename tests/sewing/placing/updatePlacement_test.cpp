/*
 * Places a small pattern by touches, settings and edits, and checks where its stitches end up on
 * the plot. The fixture loads a frame, chooses a method and captures a block; a test then changes
 * something, calls updatePlacement, and reads the box, the end points or the colours of the
 * picture. Clipping, nudges and fabric compensation are laid over the placed stitches, and many
 * tests ask which steps keep them and which drop them. The settings, plot and placing objects are
 * shared, so an early change still holds in the later steps of a test.
 */
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/plotDisplay.h"
#include "sewing/placing/placementPicture.h"
#include "sewing/placing/PlacingTest.h"
#include "sewing/placing/screen/frmQIplugins.h"
#include "support/installFolder.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"

using rvQuiltTransformations::updatePlacement;
using stitchSupport::plotPlacedPattern;

namespace {

/// An open frame, stretched into a block of 10 by 6 inches.
class PlacedBlock : public PlacingTest {
  protected:
    // The drawn frame runs down the left, along the bottom and up the right, with no top.
    // Stretched, 1,1 goes to 2,2 and 5,1 to 12,2, so the path begins top left and ends top right.
    PlacedBlock() {
        load("1,1:1,5:5,5:5,1");
        choose("Four Points", "Stretch");
        capture({{2, 2}, {12, 2}, {12, 8}, {2, 8}});
    }

    static void nudgeStartBy(float dx) {
        PlacedStitches::shared().initEndPoints(true);
        PlacedStitches::ends().nudgePoint(dx, 0);
        PlacedStitches::ends().setNudgeStatus();
        PlacedStitches::shared().applyEndPointNudges();
        plotPlacedPattern(true);
    }

    /// Pulls the middle of a side to a place.
    void compensate(int section, MyPoint place) {
        // With edits that compensation would reset, a question comes first, so a test that has
        // nudged must script a Yes. A failed ASSERT leaves just this helper, and the test itself
        // goes on.
        ASSERT_EQ(PlacementManager::fabCompCheck(), "USESTITCHES");
        fabric.fabCompStart();
        fabric.fabCompLoadPattern();
        // Selection begins at the top side: no step leaves it there, as the border test needs, and
        // two steps reach the bottom.
        for (int i = 0; i < section; ++i)
            fabric.fabCompSelectBorder(1);
        fabric.fabCompSetAnchor(place.x, place.y);
        fabric.fabCompTransform();
        fabric.fabCompAccept();
        plotPlacedPattern(true);
    }

    // The path in rest is given in plot inches, not in the pattern's own units: 2,2:2,4 is the
    // upper third of the block's left side.
    void clipTo(const std::string& rest) {
        plot.noctenStitches = rest;
        plot.loadPointsList("c", rest);
        plot.stitcheTate("c", true, true);
        plotPlacedPattern(true);
    }

    // y grows downwards, so the lowest stitch has the greatest y.
    float lowest() const { return plot.stitchAry.info.yMax; }

    FabricPlacing& fabric = FabricPlacing::shared();
};

TEST_F(PlacedBlock, showsEveryChangeAndCutsOnceForIt) {
    EXPECT_EQ(box(), "2,2:12,8");
    // The changes add up and their order matters, because each must alter the stitches that the
    // one before it left. The ditch margin, for example, is changed while ditch mode is on, as it
    // has no effect otherwise.
    const std::function<void()> changes[] = {
        [] {
            press(3, {13, 9});
        },
        [&] { load("1,1:5,1:5,5"); },
        [&] { settings.patternMarginWidth = 0.5; },
        [&] { settings.patternMarginHeight = 0.5; },
        [&] { settings.fillMethod = "Fit"; },
        [&] { settings.placementMethod = "Triangle"; },
        [&] { load("1,1:3,3:5,1"); },
        [&] { service.setMethods("On Point", "Stretch"); },
        [&] { load("1,1:5,1:5,5"); },
        [] { sewingValues::state.setStitchesPerInch(14); },
        [] { sewingValues::state.safeAreaWidth = 9; },
        [] { PlacedStitches::shared().ditchMode = true; },
        [&] { settings.ditchMarginHeight = 0.25; },
        [] { PlacedStitches::shared().ditchMode = false; },
    };
    for (const auto& change : changes) {
        SCOPED_TRACE(&change - changes);
        const auto before = stitches;
        // One entry in the move table stands for a run prepared with the old placement. Were it
        // still there after the update, the machine would sew where the pattern no longer is.
        sewingRun::state.moveTable.moves.resize(1);
        cuts = 0;
        change();
        EXPECT_TRUE(updatePlacement());
        EXPECT_NE(stitches, before);
        EXPECT_EQ(sewingRun::stitchCount(), 0) << "the old moves must not be sewn";
        plotPlacedPattern(false);
        EXPECT_EQ(cuts, 1);
    }
}

TEST_F(PlacedBlock, isSewnInOnePieceWhenItsTrimsAreTinyAtThisSize) {
    const auto sections = [this](int job, float closed) {
        activeJob::state.activeJobType = job;
        sewingValues::state.GAPTOL = closed;
        updatePlacement();
        return plot.stitchAry.info.totalSections();
    };
    // Twenty wide and twelve high, the pattern is halved to fill the block, and its gap of 0.3
    // becomes 0.15. That is below a GAPTOL of 0.2, which joins the pieces, and above 0.1, which
    // leaves two.
    load("0,0:10,12#10.3,12:20,0");
    EXPECT_EQ(sections(activeJob::singlePattern, 0.2F), 1);
    EXPECT_EQ(sections(activeJob::singlePattern, 0.1F), 2);
    EXPECT_EQ(sections(activeJob::pantographPattern, 0.2F), 2) << "that had its size when it was loaded";
}

TEST_F(PlacedBlock, keepsThePlaceOfARunOnlyWhenAskedTo) {
    sewingRun::state.resumeIndex = 40;
    updatePlacement(true);
    EXPECT_EQ(sewingRun::state.resumeIndex, 40);
    updatePlacement();
    EXPECT_EQ(sewingRun::state.resumeIndex, 1);
}

TEST_F(PlacedBlock, warnsForAsLongAsItLeavesTheSafeArea) {
    press(1, {-0.8F, 2});
    // Nothing changes between the two rounds, so the second shows that the warning does not depend
    // on a fresh change.
    for (int redraw = 0; redraw < 2; ++redraw) {
        updatePlacement();
        picture.cls();
        EXPECT_EQ(warning, "Out of Safe Area!");
        EXPECT_EQ(colourAt(30, 6), plotColours::alarmGround);
        EXPECT_EQ(colourAt(0, 10), plotColours::red);
        EXPECT_NE(colourAt(42, 10), plotColours::red);
    }
    press(1, {2, 2});
    EXPECT_EQ(warning, "");
    EXPECT_EQ(colourAt(30, 6), plotColours::ground);
    EXPECT_NE(colourAt(0, 10), plotColours::red);
}

TEST_F(PlacedBlock, refusesAPointBelowTheSafeArea) {
    ScriptedAnswers asked;
    // With false as its last argument, press returns the answer to the touch without moving the
    // corner: empty for a refused point, otherwise rounded to three decimals. The box is therefore
    // unchanged at the end.
    EXPECT_EQ(press(3, {12, 12.5}, false), "");
    EXPECT_EQ(asked.questions.at(0).message, "The placement cannot be below the Safe Area.");
    EXPECT_EQ(press(3, {12.12345F, 11}, false), "12.123,11");
    updatePlacement();
    EXPECT_EQ(box(), "2,2:12,8");
}

TEST_F(PlacedBlock, sewsTheDitchOnlyInDitchMode) {
    settings.ditchMarginWidth = settings.ditchMarginHeight = 0.25;
    for (const char* method : {"Block", "Four Points"}) {
        settings.placementMethod = method;
        PlacedStitches::shared().ditchMode = false;
        updatePlacement();
        EXPECT_EQ(box(), "2,2:12,8");
        PlacedStitches::shared().ditchMode = true;
        updatePlacement();
        EXPECT_EQ(box(), "2.25,2.25:11.75,7.75");
    }
    choose("Four Points", "Stretch");
    // The bottom slants from 10.5 to 10.75. At x 6.25 it lies at about 10.71, and a quarter inch
    // inside, measured square to the slant, gives about 10.45.
    capture({{5, 0.5}, {6.5, 0.5}, {6.5, 10.75}, {5, 10.5}});
    EXPECT_EQ(box(), "5.25,0.75:6.25,10.45");
    choose("Triangle", "Fit");
    // The long side is the line y = x. A quarter inch inside it is 0.25 * 1.414 = 0.354 further
    // down, so at x 2.25 the ditch starts at 2.6, and at y 9.75 it ends at 9.4.
    capture({{2, 10}, {10, 10}, {2, 2}});
    EXPECT_EQ(box(), "2.25,2.6:9.4,9.75");
    EXPECT_EQ(first(), last());
    choose("On Point", "Center");
    updatePlacement();
    EXPECT_EQ(box(), "18.35,3.35:23.65,8.65");
}

TEST_F(PlacedBlock, sewsWhatTheRegionsLeftOfTheDitch) {
    settings.ditchMarginWidth = settings.ditchMarginHeight = 0.25;
    PlacedStitches::shared().ditchMode = true;
    updatePlacement();
    clipTo("2.25,7.75:2.25,2.25:6,2.25");
    updatePlacement();
    EXPECT_EQ(box(), "2.25,2.25:6,7.75");
    // Opened again, the clipping screen is handed the whole ditch, not the pattern.
    PlacementManager::NoctenCheck();
    EXPECT_EQ(box(), "2.25,2.25:11.75,7.75");
}

TEST_F(PlacedBlock, isNudgedOnceHoweverOftenItIsDrawn) {
    settings.ditchMarginWidth = 0.25;
    // The same nudge is then offered again by another apply, a plot and an update; if it added up,
    // the start would be at 2.6 or beyond.
    nudgeStartBy(0.3F);
    PlacedStitches::shared().applyEndPointNudges();
    plotPlacedPattern(false);
    updatePlacement();
    EXPECT_THAT(first(), IsAt(2.3, 2));
    // The second argument leaves the nudge out of this one update. It is not forgotten: the loop
    // below finds 2.3 again as soon as ditch mode is off, while the ditch itself starts at its own
    // 2.25.
    updatePlacement(false, true);
    EXPECT_THAT(first(), IsAt(2, 2));
    for (const bool ditch : {true, false}) {
        PlacedStitches::shared().ditchMode = ditch;
        updatePlacement();
        EXPECT_THAT(first(), IsAt(ditch ? 2.25 : 2.3, 2));
    }

    ScriptedAnswers asked({"Cancel", "Yes"});
    press(1, {3, 2});
    EXPECT_THAT(first(), IsAt(2.3, 2));
    press(1, {3, 2});
    EXPECT_THAT(first(), IsAt(3, 2));
}

TEST_F(PlacedBlock, staysCompensatedUntilItIsPlacedElsewhere) {
    compensate(2, {7, 9});
    const float bent = lowest();
    EXPECT_NEAR(bent, 9, 0.1);
    updatePlacement();
    EXPECT_EQ(lowest(), bent);
    // The new pattern has its lowest point in the middle of the bottom, just where the fabric was
    // pulled from 8 to 9, so it must land well below 8.
    load("1,1:3,5:5,1");
    updatePlacement();
    EXPECT_GT(lowest(), 8.5) << "another pattern follows the same fabric";
    EXPECT_LT(plot.stitchAry.count(), 200);

    ScriptedAnswers asked({"No", "Yes"});
    press(1, {3, 2});
    EXPECT_TRUE(PlacementManager::fabCompOn());
    press(1, {3, 2});
    EXPECT_EQ(box(), "3,2:12,8");
}

TEST_F(PlacedBlock, aPantographAtOnePointIsCompensatedInItsOwnBox) {
    activeJob::state.activeJobType = activeJob::pantographPattern;
    load("1,1:3,5:5,1");
    choose("One Point", "Start Point");
    updatePlacement();
    compensate(2, {3, 6});
    EXPECT_NEAR(lowest(), 5.9, 0.2);
}

TEST_F(PlacedBlock, staysClippedUntilThereIsAnotherPattern) {
    clipTo("2,2:2,4");
    updatePlacement();
    EXPECT_EQ(box(), "2,2:2,4");
    // The check puts the whole pattern back on the plot for the clipping screen, but the clip
    // itself is kept, and the next plot applies it again. Loading another pattern ends it.
    EXPECT_EQ(PlacementManager::NoctenCheck(), "USESTITCHES");
    EXPECT_EQ(box(), "2,2:12,8") << "the regions are applied to the whole pattern";
    plotPlacedPattern(false);
    EXPECT_EQ(box(), "2,2:2,4");
    load("1,1:3,5:5,1");
    updatePlacement();
    EXPECT_EQ(box(), "2,2:12,8");
}

TEST_F(PlacedBlock, losesItsEditsOnlyOnYes) {
    clipTo("2,2:2,4");
    nudgeStartBy(0.3F);
    ScriptedAnswers asked({"Cancel", "Cancel", "Yes"});
    EXPECT_FALSE(PlacementManager::mayCompensate());
    EXPECT_EQ(
        asked.questions.at(0).message,
        "Fabric Compensation resets Pattern Nocten and End Point Adjustments. Do you wish to continue?");
    press(1, {3, 3});
    // Both edits have survived two Cancels: the clipped path 2,2 to 2,4 has its start nudged to
    // 2.3.
    EXPECT_EQ(box(), "2,2:2.3,4");
    // The third answer is Yes, so the edits are gone although the call returns false.
    EXPECT_FALSE(Utils::confirmPlacementReset());
    EXPECT_EQ(box(), "2,2:12,8");
    EXPECT_EQ(PlacementManager::placementCheck(), "");

    TsUtilities::setPlacementPerformed(false);
    updatePlacement();
    EXPECT_EQ(PlacementManager::endPointCheck(), "CANCEL");
}

TEST_F(PlacedBlock, showsWhatIsSewnFromEitherEnd) {
    // The path is 6 inches down, 10 across and 6 up, so its middle lies on the bottom. Counted
    // from the start, the half covers the left side; with -1 it covers the right one.
    const int half = plot.stitchAry.count() / 2;
    stitchSupport::plotSewnPath(half, 1);
    EXPECT_EQ(colourAt(2, 5), plotColours::sewn);
    EXPECT_NE(colourAt(12, 5), plotColours::sewn);
    stitchSupport::plotSewnPath(half, -1);
    EXPECT_NE(colourAt(2, 5), plotColours::sewn);
    EXPECT_EQ(colourAt(12, 5), plotColours::sewn);
}

TEST_F(PlacedBlock, anEmptyZoneLeavesNothingOfTheOneBefore) {
    service.setMethods("Zone", "Top Left");
    ZonePlacing& zone = ZonePlacing::shared();
    zone.placementZone.init(0, 0, 20, 8);
    EXPECT_EQ(zone.setZoneLocks("SET BOTH", "TRUE"), "TRUETRUE");
    updatePlacement();
    zone.doPlaceZone("zone toplft anchor", press(1, {3, 2}, false));
    updatePlacement();
    // Both locks keep the pattern at its drawn size, and the anchor at 3,2 just shifts it: 1,1
    // becomes 4,3 and 5,5 becomes 8,7.
    EXPECT_EQ(box(), "4,3:8,7");
    EXPECT_THAT(PlacedStitches::ends().selected().found, IsAt(4, 3));
    compensate(2, {6, 11});
    EXPECT_GT(lowest(), 7.1);

    load("");
    EXPECT_FALSE(updatePlacement());
    EXPECT_TRUE(isEmptyZoneShown);
    // Shifted by 2, this flat line would lie at exactly 8, so anything beyond that comes from the
    // compensation made before the zone was empty.
    load("1,6:5,6");
    updatePlacement();
    EXPECT_FALSE(isEmptyZoneShown);
    EXPECT_GT(plot.stitchAry.info.yMin, 8) << "the next row is compensated too";
    EXPECT_EQ(zone.setZoneLocks("SET HEIGHT LOCK", "TOGGLE"), "TRUEFALSE");
}

TEST_F(PlacedBlock, bordersFollowTheirTouchesAndTheFabric) {
    TemporaryInstallFolder folder({{R"(plugins\borders\borderLines.txt)", ""}});
    const MyPoint strip[] = {{0, 0}, {30, 0}, {26, 4}, {4, 4}, {0, 8}, {4, 8}, {26, 8}, {30, 8}};
    OlvendPattern::writePointsFile(folder.path(R"(plugins\borders\borderLines.txt)"), strip, 0, 0);
    activeJob::state.activeJobType = activeJob::zonedTopBorder;
    service.setMethods("Zone Border", "Top");
    load("1,1:29,1:29,3");
    BorderPlacing& border = BorderPlacing::shared();
    ASSERT_TRUE(border.zoneBorderInit());
    border.zoneBorderMakeEnv(0, 0, 30, 8);
    border.reRatioizeZbPattern();
    EXPECT_EQ(frontPanelFile, "Zone Border - Top.txt");
    updatePlacement();
    EXPECT_EQ(box(), "1,1:29,3");
    // The touch moves the pattern by 2 and 2, which is the way from the strip's point 4,4 to 6,6.
    border.zoneBorderPlace("6,6", "zb set 5");
    updatePlacement();
    EXPECT_EQ(box(), "3,3:31,5");
    nudgeStartBy(0.3F);
    updatePlacement();
    EXPECT_THAT(first(), IsAt(3.3, 3));

    // The nudge above makes compensation ask before it resets the end points. The anchor's 17 is
    // the middle of the shifted pattern, which spans 3 to 31.
    ScriptedAnswers asked({"Yes"});
    compensate(0, {17, 1});
    EXPECT_LT(plot.stitchAry.info.yMin, 2.6);
}

TEST(CompensationResolution, isMendedInItsFile) {
    const char* file = R"(supt\auxfiles\fapCompResolution.txt)";
    TemporaryInstallFolder folder({{file, "<POINTSPERINCH>4</POINTSPERINCH>"}});
    FabricPlacing fabric;
    fabric.readFabCompResolution();
    EXPECT_EQ(fabric.fabCompPointsPerInch, 4);
    // A value of 5 is not accepted: the reader falls back to 1 and also writes that into the file,
    // so the next start reads a valid number.
    folder.add(file, "<POINTSPERINCH>5</POINTSPERINCH>");
    fabric.readFabCompResolution();
    EXPECT_EQ(fabric.fabCompPointsPerInch, 1);
    EXPECT_EQ(folder.read(file), "<POINTSPERINCH>1</POINTSPERINCH>\r\n");
}

TEST(AfterPlacementUtilities, answerWithTheToolsWord) {
    for (const auto& [button, word] : {std::pair{"Adjust End Points", "endpointadjust"}, {"Close", "exit"}}) {
        // The window's helper must exist before showModal, which returns once the helper has
        // pressed the button.
        ModalWindow menu("frmQIplugins", [&](QWidget& window) { press(window, button); });
        frmQIplugins form;
        form.showModal();
        EXPECT_EQ(form.pluginChoice, word);
    }
}

}  // namespace
