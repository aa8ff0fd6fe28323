/*
 * Takes designs over into zones and checks what is opened, shown and sewn. A test fills the shared
 * holder with rows of patterns, calls one of the functions that hand a design over, and reads the
 * resulting zones, the current address or the count of openings. Other tests cut the zones anew,
 * or save the project and read it back, and compare the zones or the inches sewn. Much of the
 * state is global: some tests put stale values there on purpose, and successive calls within a
 * test build on each other.
 */
#include "core/files/Defines.h"
#include "core/records/xmiUtils.h"
#include "placement/box/patternToPlace.h"
#include "sewing/job/zoneProjectFile.h"
#include "sewing/zones/rezoning.h"
#include "sewing/zones/zoneSewingRig.h"

#include <map>

using namespace ZoneManagement;

TEST_F(ZoneSewing, zonesANewQuiltFromItsBeginningWhateverTheLastOneLeft) {
    // Leftovers of a rezoned quilt, which must not reach the new one: its 8 rows have to give 4
    // zone rows and the address has to return to the first zone.
    ZoningParms::state = {.rezoneFlag = true, .startPat = 9, .safeAreaY = 6, .topEdge = 20, .startZone = 3};
    current = {7, 0};
    EXPECT_EQ(MorvanetoRovanta(true, [this] { fill(8, 8, 5); }), "");
    EXPECT_EQ(openings, 1);
    EXPECT_EQ(zones.getZoneRowCount(), 4);
    EXPECT_EQ(current, ZoneAddress{});
    EXPECT_TRUE(ZonePlacing::shared().placementZone.lockWidth);

    pantoToRovanta();
    EXPECT_FALSE(ZonePlacing::shared().placementZone.lockWidth);
    // Without a connection the next call must open nothing, so the count stays at 2.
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

    // The design refused above is still in the holder, yet this way opens the screen.
    EXPECT_TRUE(CorvaneltoRovanta());
    EXPECT_EQ(openings, 1);
}

TEST_F(ZoneSewing, sendsAPantographAsOnePatternToEitherScreen) {
    fill(8, 8, 5);
    bool isPlaced = false;
    zoneDialogs::screens.placeDesignedPattern = [&] { isPlaced = true; };
    pantoPatternToRovanta(true);
    EXPECT_TRUE(isPlaced);
    // The exchange empties the state as it is read, so nothing of the first hand-over is left for
    // the second.
    EXPECT_EQ(std::exchange(patternToPlace::state, {}).selectedPatternFile, Defines::getTmpPlacementFile());
    EXPECT_EQ(openings, 0);

    // With this file in place the same call opens the sewing screen instead of the placing one.
    rig.folder.add(R"(Plugins\Brevant\selectandsew.txt)", "<TAG>SELECTANDSEW</TAG>");
    pantoPatternToRovanta(true);
    EXPECT_EQ(openings, 1);
    ASSERT_EQ(zones.getZoneRowCount(), 1);
    // The 8 by 8 patterns are 64, so more than 64 points for each of them on average have to be in
    // the single zone.
    EXPECT_GT(holder.getZoneData({}).size(), 64U * 64);

    holder.init();
    // Three rows across the full width, so that the way from one to the next can run along a side
    // without lifting the pen.
    for (const float y : {3.0F, 6.0F, 9.0F}) {
        holder.addRow();
        holder.addPattern(std::vector<MyPoint>{{0, y}, {42, y}});
    }
    holder.finishQuilt();
    holder.setPatternExtents();
    pantoPatternToRovanta(true);
    EXPECT_EQ(std::ranges::count_if(holder.getZoneData({}), isPenUp), 0) << "from row to row along the sides";
}

TEST_F(ZoneSewing, opensAZoneProjectOnlyAfterAYes) {
    const std::string path = rig.folder.add("Mine.ZPF", "<ROW0>");
    ScriptedAnswers answers({"Cancel", "Yes"});
    // This file must be turned away without a question. If it asked, it would use up the Cancel,
    // the project would get the Yes, and the count below would be 1.
    openZoneProject(rig.folder.add("Mine.kpf", "x"));
    openZoneProject(path);
    EXPECT_EQ(openings, 0);
    openZoneProject(path);
    EXPECT_EQ(openings, 1);
    EXPECT_THAT(currentZone::state.projectText, testing::StartsWith("<ROW0>"));
}

TEST_F(ZoneSewing, walksTheZonesInASerpentineEachWithItsScreen) {
    useFrame("HOOP");
    preferences::state.markNextZoneToolOn = false;
    handOver(9, 3, 9);
    ZonePlacing::shared().placementZone.lockWidth = false;
    std::vector<std::string> fills;
    // Three rows of three zones take eight steps from the first to the last. The fill of each zone
    // is noted before it is finished, so that of the ninth is not in the list.
    for (int zone = 0; zone < 8; ++zone) {
        fills.push_back(SewParameters::shared().fillMethod);
        EXPECT_FALSE(plot.stitchAry.lines.empty());
        EXPECT_FALSE(ZonePlacing::shared().placementZone.lockWidth) << "chosen for the whole quilt";
        rvControlPanelProcs::zoneFinished();
    }
    EXPECT_THAT(fills, testing::ElementsAre("Top Left", "Next Right Top", "Next Right Top", "Down Right Side",
                                            "Next Left", "Next Left", "Down Left Side", "Next Right"));
    EXPECT_TRUE(controller.moves().empty());
    ScriptedAnswers answers({"Yes"});
    // Finishing the ninth zone leads nowhere further: after the Yes the way home is requested and
    // the address stays at the last zone.
    rvControlPanelProcs::zoneFinished();
    EXPECT_TRUE(zoneFlow::state.goHomeRequested);
    EXPECT_EQ(current, (ZoneAddress{2, 2}));
}

TEST_F(ZoneSewing, aFinishedRunEndsItsZoneHoweverManyRowsThatHas) {
    handOver(8, 8, 5);
    plot.exportForSew(sewingRun::state.moveTable, 1000, 1000);
    EXPECT_FALSE(ZoneStatusManager::isLastRow());
    // A resume index equal to the stitch count means that the run is through, and this alone turns
    // isLastRow() to true.
    sewingRun::state.resumeIndex = sewingRun::stitchCount();
    EXPECT_TRUE(ZoneStatusManager::isLastRow());

    EXPECT_EQ(ZoneStatusManager::patternRow("INCR"), 1);
    // The second step cannot go beyond row 1, the last one; it gives the same row again and a
    // message.
    EXPECT_EQ(ZoneStatusManager::patternRow("INCR"), 1);
    EXPECT_EQ(rig.answers.questions.back().message, "You have reached the last pattern row.");
    ZoneStatusManager::init(false);
    EXPECT_EQ(ZoneStatusManager::state.statusList.getStatusAll(0), "UNSEWN");
    EXPECT_EQ(ZoneStatusManager::state.statusList.getType(), "MULTI");
}

TEST_F(ZoneSewing, aRezoningLeavesOutWhatWasSewnBesideATallBlockAlsoWhenResumed) {
    // Each block is an upright stroke with an x of its own. The first zone cannot hold the one at 5, which
    // is sewn before the short ones of its row. The one at 20 is taller than any zone.
    const std::vector<std::vector<MyPoint>> blocks{
        {{5, 4}, {5, 13}},   {{8, 3.5F}, {8, 8}}, {{10, 5}, {10, 8}}, {{15, 14}, {15, 20}},
        {{20, 0}, {20, 20}}, {{25, 5}, {25, 13}}, {{1, 0}, {1, 3}}};
    holder.init();
    for (const auto& block : blocks) {
        holder.addRow();
        holder.addPattern(block);
    }
    holder.setPatternExtents();
    holder.forceOverAllDims({0, 0, 30, 20});
    holder.finishQuilt(-1, false);
    ASSERT_EQ(pantoToRovanta(), "");

    using Lengths = std::map<int, float>;
    // Adds up the upright inches by the x of each block. Ways between blocks change x and are left
    // out, as are the marks that are no places. The lengths come in by value, so firstZone can be
    // the start of several sums.
    const auto sew = [this](int zoneRows, Lengths sewn) {
        for (int row = 0; row < zoneRows; ++row) {
            const auto points = holder.getZoneData({row, 0});
            for (std::size_t i = 1; i < points.size(); ++i)
                if (isPlace(points[i - 1]) && points[i - 1].x == points[i].x)
                    sewn[static_cast<int>(points[i].x)] += std::abs(points[i].y - points[i - 1].y);
        }
        return sewn;
    };
    const Lengths firstZone = sew(1, {});
    // The test rests on this: the first zone must have sewn a later block of the row while leaving
    // out the one at 5.
    ASSERT_TRUE(firstZone.contains(10) && !firstZone.contains(5));
    const auto expectEachOnce = [&] {
        // What the first zone sewed is added to the zones that remain. The block at 10 must come
        // to 3 inches; sewn twice it would give 6, and left out it would give 0.
        Lengths sewn = sew(zones.getZoneRowCount(), firstZone);
        for (const auto& block : blocks)
            EXPECT_NEAR(sewn[static_cast<int>(block[0].x)], block[1].y - block[0].y, 0.02) << block[0].x;
    };
    EXPECT_EQ((rezoning::Start{rezoning::Start::row}.count()), 3) << "rows of blocks";
    for (const rezoning::Start start :
         {rezoning::Start{rezoning::Start::zone, 1}, rezoning::Start{rezoning::Start::row, 1}}) {
        SCOPED_TRACE(start.by);
        // Each way of rezoning begins from the initial zones, not from the result of the one
        // before.
        ASSERT_TRUE(rezoning::restoreInitialZoning({}));
        ASSERT_TRUE(rezoning::applyRezone(start, 11, {}));
        expectEachOnce();
        ASSERT_TRUE(zoneProjectFile::saveZoneProject(rig.folder.path("rest.zpf")));
        // Cleared so that what is checked next has to come from the saved project.
        ZoningParms::state = {};
        ASSERT_TRUE(zoneProjectFile::readZoneProject());
        expectEachOnce();
    }
}

TEST_F(ZoneSewing, aProjectOpensWithItsOwnZonesOrAsks) {
    // Rows of such a height that a hundredth of an inch more in a zone moves some into it, and a pattern that
    // is only just larger than the safe area.
    holder.init();
    for (int row = 0; row < 24; ++row) {
        holder.addRow();
        const auto top = 3.89F * static_cast<float>(row);
        holder.addPattern(std::vector<MyPoint>{{0, top}, {40, top + 3.89F}});
    }
    holder.addRow();
    holder.addPattern(std::vector<MyPoint>{{0, 0}, {40, 12.06F}});
    holder.setPatternExtents();
    holder.forceOverAllDims({0, 0, 40, 24 * 3.89F});
    holder.finishQuilt();
    ASSERT_EQ(pantoToRovanta(), "");
    const std::string itsZones = zones.toString();
    ASSERT_TRUE(zoneProjectFile::saveZoneProject(rig.folder.path("rows.zpf")));
    // The second text is the same project with the value of one tag replaced, and both must behave
    // alike.
    const std::string project = currentZone::state.projectText,
                      older = xmiUtils::replaceTagValue(project, "", "LARGESTWHOLE");
    activeJob::state.activeJobType = activeJob::zoneProject;

    const struct {
        float height;
        const char* answer;  // to the question, if there is to be one
        bool isOpened, hasItsZones;
        float width = 42;
    } cases[] = {{12.06F, "", true, true}, {12.07F, "", true, true},      {11.93F, "", true, true},
                 {24, "", true, true},     {7, "No", false, true},        {7, "Yes", true, false},
                 {12, "", true, true, 40}, {12, "No", false, true, 39.5F}};
    // The order of the cases matters: a No leaves the standing zones alone, so such a case has to
    // follow one that ended with the project's own zones.
    for (const auto& each : cases) {
        SCOPED_TRACE(each.height);
        sewingValues::state.safeAreaHeight = each.height;
        sewingValues::state.safeAreaWidth = each.width;
        for (const std::string& saved : {project, older}) {
            currentZone::state.projectText = saved;
            const ScriptedAnswers answers({each.answer});
            EXPECT_EQ(zoneProjectFile::readZoneProject(), each.isOpened);
            EXPECT_EQ(answers.questions.size(), *each.answer ? 1U : 0U);
            EXPECT_EQ(zones.toString() == itsZones, each.hasItsZones);
        }
    }
}

TEST_F(ZoneSewing, aSplitBlockIsWholeInLargerZonesUnlessPartOfItIsSewn) {
    // Splitting a block adds points but hardly changes its length, so inches show whether
    // something is lost or sewn twice.
    const auto inchesFrom = [this](int firstRow) {
        double inches = 0;
        for (int row = firstRow; row < zones.getZoneRowCount(); ++row)
            for (const PlotLine& line : pathToLines(holder.getZoneData({row, 0})))
                inches += line.length();
        return inches;
    };
    const auto bottoms = [this] {
        std::vector<float> all;
        for (const zoneRow& row : zones.rows())
            all.push_back(row.box.btm);
        return all;
    };
    ASSERT_EQ(MorvanetoRovanta(true, [this] { fill(3, 3, 11.75F); }), "");
    const double whole = inchesFrom(0), unsewn = inchesFrom(1);
    ASSERT_TRUE(rezoning::applyRezone({rezoning::Start::zone, 1}, 12, {}));
    ASSERT_TRUE(rezoning::changeZoneSize({1, 1}, {}));
    // With the first zone sewn, going back to the full size must not bring its part in again; only
    // what lay from zone 1 on may remain.
    EXPECT_NEAR(inchesFrom(0), unsewn, 0.1);

    ASSERT_TRUE(rezoning::restoreInitialZoning({}));
    ASSERT_TRUE(rezoning::changeZoneSize({1, 0.9F}, {}));
    EXPECT_NEAR(inchesFrom(0), whole, 0.1);
    ASSERT_TRUE(rezoning::changeZoneSize({1, 1}, {}));
    // The bottoms are multiples of the block height 11.75, so each zone ends at the edge of a
    // block and splits none.
    EXPECT_THAT(bottoms(), testing::ElementsAre(11.75F, 23.5F, 35.25F));
    EXPECT_NEAR(inchesFrom(0), whole, 0.1);
    ASSERT_TRUE(rezoning::changeZoneSize({1, 0.9F}, {})) << "the way back";
    EXPECT_NEAR(inchesFrom(0), whole, 0.1);
}

TEST_F(ZoneSewing, aProjectIsPlacedAndSewnAsItWasBegun) {
    useFrame("HOOP");
    const auto fillBlocks = [this](int columns) {
        holder.init();
        // Blocks are laid row by row, each in a holder row of its own. With 9 columns, block 10
        // has its left edge at 9 and its top at 9.
        for (int block = 0; block < 3 * columns; ++block) {
            const auto left = 9 * static_cast<float>(block % columns),
                       top = 9 * static_cast<float>(block / columns);
            holder.addRow();
            holder.addPattern(std::vector<MyPoint>{{left, top}, {left + 9, top + 9}});
        }
        holder.forceOverAllDims({0, 0, 9 * static_cast<float>(columns), 27});
        holder.finishQuilt();
    };
    const struct {
        int columns;
        bool isLayout;
        const char *placement, *start;
        bool isWidthLocked;
    } cases[] = {{9, true, "CENTER", "FROMLEFT", true},
                 {9, false, "4POINT", "ALTERNATE", true},
                 {3, false, "4POINT", "FROMLEFT", false},
                 {1, false, "4POINT", "FROMLEFT", false}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.start);
        ZoneSettings::state.sewMode = "BACKANDFORTH";
        ZoneSettings::state.endPointAutoPrompt = "TRUE";
        ZoneSettings::state.placementMode = each.placement;
        // The start asked for is the same in each case, yet the wide pantograph has to change it
        // to ALTERNATE while the narrower ones keep it.
        ZoneSettings::state.startRow = "FROMLEFT";
        each.isLayout ? fillBlocks(each.columns) : fill(each.columns, 3, 9);
        holder.rowDimList = "3,9,27";
        EXPECT_EQ(each.isLayout ? MorvanetoRovanta(true, [] {}) : pantoToRovanta(), "");
        const std::string settings = ZoneSettings::toString();
        EXPECT_EQ(ZoneSettings::startPosition(), each.start);
        EXPECT_EQ(ZonePlacing::shared().placementZone.lockWidth, each.isWidthLocked);

        ASSERT_TRUE(zoneProjectFile::saveZoneProject(rig.folder.path("begun.zpf")));
        // Overwrites the settings, so that finding them equal again shows that they came from the
        // project.
        ZoneSettings::setFrameDefaults();
        activeJob::state.activeJobType = activeJob::zoneProject;
        ASSERT_TRUE(zoneProjectFile::readZoneProject());
        EXPECT_EQ(ZoneSettings::toString(), settings);
        EXPECT_EQ(ZonePlacing::shared().placementZone.lockWidth, each.isWidthLocked);
    }
}

TEST_F(ZoneSewing, aQuiltKeepsItsZonesWhenTheCornersAreShownAnew) {
    // Gives the number of pattern rows in the first zone. Rows are 3.9 high, so two take 7.8 and
    // three take 11.7. Each call follows on the one before, which is what the checks below are
    // about.
    const auto rowsOfFirstZone = [this](int rows, float areaHeight) {
        sewingValues::state.safeAreaHeight = areaHeight;
        fill(4, rows, 3.9F);
        EXPECT_EQ(pantoToRovanta(), "");
        return zones.zone({}).patternRows.size();
    };
    EXPECT_EQ(rowsOfFirstZone(6, 12), 2U);
    // Three rows would fit into 12.7, but the quilt is the same as before and keeps its two.
    EXPECT_EQ(rowsOfFirstZone(6, 12.7F), 2U);
    EXPECT_EQ(rowsOfFirstZone(9, 12.7F), 3U) << "of a new quilt";
    EXPECT_EQ(rowsOfFirstZone(9, 12), 3U) << "which just fit";
    // Three rows need 11.7 and no longer fit into 10.9, so the zones have to be made anew.
    EXPECT_EQ(rowsOfFirstZone(9, 10.9F), 2U) << "where the safe area is another one";

    EXPECT_EQ(rowsOfFirstZone(6, 12), 2U);
    sewingValues::state.safeAreaHeight = 12.7F;
    // Choosing a size takes the present safe area into account: 0.96 of 12.7 is 12.19, enough for
    // three rows.
    ASSERT_TRUE(rezoning::changeZoneSize({1, 0.96F}, {}));
    EXPECT_EQ(zones.zone({}).patternRows.size(), 3U) << "of the safe area in which that was chosen";
    EXPECT_EQ(rowsOfFirstZone(6, 12.6F), 3U);

    // Two rows of 11.95 ask for a REDO at 12 but not at 12.6, so a refusal must not outlast the
    // area it was given for.
    for (const auto& [areaHeight, answer] : {std::pair{12.0F, "REDO"}, std::pair{12.6F, ""}}) {
        sewingValues::state.safeAreaHeight = areaHeight;
        fill(1, 2, 11.95F);
        EXPECT_EQ(pantoToRovanta(), answer) << areaHeight;
    }
}

TEST_F(ZoneSewing, aQuiltWhoseCornersWereShownAnewHasTheSameZonesOnTheNextDay) {
    const struct {
        int rows;
        float size, begunIn, shownAnew, nextDay;
        bool isCutAnew = false;
    } cases[] = {{4, 10, 10.2F, 9.8F, 10.2F}, {10, 3.1F, 12, 12.9F, 12.9F, true}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.size);
        // The same quilt is zoned twice, first in the area it was begun in and then in the one
        // shown anew.
        for (const float height : {each.begunIn, each.shownAnew}) {
            sewingValues::state.safeAreaHeight = height;
            ASSERT_EQ(MorvanetoRovanta(true, [&] { fill(2, each.rows, each.size); }), "");
        }
        if (each.isCutAnew) {
            ASSERT_TRUE(rezoning::applyRezone({rezoning::Start::zone, 1}, each.shownAnew, {}));
        }
        const std::string itsZones = zones.toString();
        ASSERT_TRUE(zoneProjectFile::saveZoneProject(rig.folder.path("begun.zpf")));
        // In the first case this is 10.2 again, although the zones were last taken over at 9.8;
        // reading the project must still give the zones that were saved.
        sewingValues::state.safeAreaHeight = each.nextDay;
        activeJob::state.activeJobType = activeJob::zoneProject;
        ASSERT_TRUE(zoneProjectFile::readZoneProject());
        EXPECT_EQ(zones.toString(), itsZones);
    }
}
