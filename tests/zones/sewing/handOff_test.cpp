/*
 * Follows a design from its hand-off to the sewing screen and on through its zones. The hand-off
 * functions zone what the holder has, prepare the shared sewing state and open the screen, which
 * the rig counts in openings. Where zoning fails they return a word for the caller, or an empty
 * text, and open nothing. After that zoneFinished leads from zone to zone, and ZoneStatusManager
 * tells how far the rows of the current one are sewn.
 */
#include "core/files/Defines.h"
#include "placement/box/patternToPlace.h"
#include "zones/sewing/zoneSewingRig.h"

using namespace ZoneManagement;

TEST_F(ZoneSewing, zonesANewQuiltFromItsBeginningWhateverTheLastOneLeft) {
    // Leftovers of a re-zoning that would start at pattern 9, zone 3 and a top edge of 20. The new
    // quilt must ignore them, as must the current zone, set to a row it does not have.
    ZoningParms::state = {.rezoneFlag = true, .startPat = 9, .safeAreaY = 6, .topEdge = 20, .startZone = 3};
    current = {7, 0};
    EXPECT_EQ(MorvanetoRovanta(true, [this] { fill(8, 8, 5); }), "");
    EXPECT_EQ(openings, 1);
    EXPECT_EQ(zones.getZoneRowCount(), 4);
    EXPECT_EQ(current, ZoneAddress{});
    EXPECT_EQ(SewParameters::shared().placementMethod, "Zone");
    EXPECT_TRUE(ZonePlacing::shared().placementZone.lockWidth);

    pantoToRovanta();
    EXPECT_FALSE(ZonePlacing::shared().placementZone.lockWidth);
    // With no connection the third hand-off opens nothing, so the count stays at 2.
    Utils::screens.connecting = [](bool) { return false; };
    pantoToRovanta();
    EXPECT_EQ(openings, 2);
}

TEST_F(ZoneSewing, refusesADesignThatCannotBeZonedButNotTheSinglePatternAfterIt) {
    fill(1, 2, 11.9F);
    EXPECT_EQ(pantoToRovanta(), "REDO");
    EXPECT_EQ(rig.answers.questions.at(0).title, "FILE:Zone Re-sized Retry");
    EXPECT_EQ(bordersToZoneRovanta(""), "RETRY");
    EXPECT_EQ(MorvanetoRovanta(false, {}), "");
    EXPECT_EQ(openings, 0);

    // Comes last on purpose: a single pattern must still open the screen after the three refusals
    // before it.
    EXPECT_TRUE(CorvaneltoRovanta());
    EXPECT_EQ(openings, 1);
}

TEST_F(ZoneSewing, sendsAPantographAsOnePatternToEitherScreen) {
    fill(8, 8, 5);
    bool isPlaced = false;
    zoneDialogs::screens.placeDesignedPattern = [&] { isPlaced = true; };
    pantoPatternToRovanta(true);
    EXPECT_TRUE(isPlaced);
    // Takes the file name and clears the state in one step, so the second call below starts
    // without a selected file.
    EXPECT_EQ(std::exchange(patternToPlace::state, {}).selectedPatternFile, Defines::getTmpPlacementFile());
    EXPECT_EQ(openings, 0);

    // The presence of this file sends the same call to the sewing screen instead of the placing
    // dialog.
    rig.folder.add(R"(Plugins\Brevant\selectandsew.txt)", "<TAG>SELECTANDSEW</TAG>");
    pantoPatternToRovanta(true);
    EXPECT_EQ(openings, 1);
    ASSERT_EQ(zones.getZoneRowCount(), 1);
    EXPECT_GT(holder.getZoneData({}).size(), 64U * 64);
}

TEST_F(ZoneSewing, opensAZoneProjectOnlyAfterAYes) {
    const std::string path = rig.folder.add("Mine.ZPF", "<ROW0>");
    ScriptedAnswers answers({"Cancel", "Yes"});
    // Must not ask anything. If it did, it would use up the Cancel, and the next call would get
    // the Yes and open the screen too early.
    openZoneProject(rig.folder.add("Mine.kpf", "x"));
    openZoneProject(path);
    EXPECT_EQ(openings, 0);
    openZoneProject(path);
    EXPECT_EQ(openings, 1);
    EXPECT_THAT(currentZone::state.projectText, testing::StartsWith("<ROW0>"));
}

TEST_F(ZoneSewing, walksTheZonesInASerpentineEachWithItsScreen) {
    // HOOP divides the width as well, which gives the three columns this walk needs.
    useFrame("HOOP");
    preferences::state.markNextZoneToolOn = false;
    handOver(9, 3, 9);
    std::vector<std::string> fills;
    for (int zone = 0; zone < 8; ++zone) {
        // Read before the zone is finished, so entry n tells how zone n was entered. The Down
        // entries fall on the fourth and seventh zones, where a new row begins.
        fills.push_back(SewParameters::shared().fillMethod);
        EXPECT_FALSE(plot.stitchAry.lines.empty());
        rvControlPanelProcs::zoneFinished();
    }
    EXPECT_THAT(fills, testing::ElementsAre("Top Left", "Next Right Top", "Next Right Top", "Down Right Side",
                                            "Next Left", "Next Left", "Down Left Side", "Next Right"));
    // With the tool for marking the next zone switched off, the walk sends the machine nowhere.
    EXPECT_TRUE(controller.moves().empty());
    ScriptedAnswers answers({"Yes"});
    rvControlPanelProcs::zoneFinished();
    EXPECT_TRUE(zoneFlow::state.goHomeRequested);
    // The third row runs from the left again, so the ninth zone is at its right end, and finishing
    // it does not move the address on.
    EXPECT_EQ(current, (ZoneAddress{2, 2}));
}

TEST_F(ZoneSewing, aFinishedRunEndsItsZoneHoweverManyRowsThatHas) {
    handOver(8, 8, 5);
    plot.exportForSew(sewingRun::state.moveTable, 1000, 1000);
    EXPECT_FALSE(ZoneStatusManager::isLastRow());
    // A resume index equal to the stitch count means that nothing is left to sew, and this counts
    // as the last row although the row counter has not moved.
    sewingRun::state.resumeIndex = sewingRun::stitchCount();
    EXPECT_TRUE(ZoneStatusManager::isLastRow());

    EXPECT_EQ(ZoneStatusManager::patternRow("INCR"), 1);
    // The counter stops at 1, the last of two rows, and a further step brings the message instead
    // of a higher number.
    EXPECT_EQ(ZoneStatusManager::patternRow("INCR"), 1);
    EXPECT_EQ(rig.answers.questions.back().message, "You have reached the last pattern row.");
    ZoneStatusManager::init(false);
    EXPECT_EQ(ZoneStatusManager::state.statusList.getStatusAll(0), "UNSEWN");
    EXPECT_EQ(ZoneStatusManager::state.statusList.getType(), "MULTI");
}
