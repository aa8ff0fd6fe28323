/*
 * Works the zone windows by queued touches and checks what they leave behind in the shared zones
 * and settings. A test fills the finger's queue first and opens the window afterwards, because the
 * modal call returns only when the window has closed; checks that need the window open are queued
 * with then(). The manager is opened through the same hook that the plot uses, which the fixture
 * sets.
 */
#include "sewing/zones/screen/frmDesignTransfer.h"
#include "sewing/zones/screen/frmMarkZoneOptions.h"
#include "sewing/zones/screen/frmZoneFileManager.h"
#include "sewing/zones/screen/frmZoneManager.h"
#include "sewing/zones/screen/frmZonePercentage.h"
#include "sewing/zones/screen/frmZoneUtilities.h"
#include "sewing/zones/zoneSewingRig.h"
#include "support/house.h"
#include "support/TestFinger.h"
#include "ui/Form.h"

#include <QScreen>

namespace {

class ZoneScreens : public ZoneSewing {
  protected:
    // EXPECT is used because ASSERT returns from its function with a value, which a constructor
    // cannot do. The base class clears the hook again.
    ZoneScreens() {
        EXPECT_EQ(house::layOut(platform::realPath(rig.folder.path())), QString());
        zoneDialogs::screens.zoneManager = frmZoneManager::manage;
    }

    // The touches must be queued before this call, since walk plays them while the manager is
    // open. The answer is the one that the manager closes with.
    std::string manage() {
        std::string answer;
        finger.walk([&] { answer = plot.openZoneManager(); });
        return answer;
    }
    // Rounds to whole numbers, so that the tests can compare the tops exactly.
    std::vector<float> rowTops() const {
        std::vector<float> tops;
        for (const zoneRow& row : zones.rows())
            tops.push_back(std::round(row.box.top));
        return tops;
    }

    TestFinger finger;
};

}  // namespace

TEST_F(ZoneScreens, theManagerChoosesAZoneAndHowItIsSewn) {
    // Eight rows of 5 are 40 high. A zone takes 0.95 of 12, or 11.4, and so holds two rows: there
    // are four zones, and y 25 lies in the third, from 20 to 30.
    handOver(8, 8, 5);
    finger.touch("Show Zones");
    finger.touchAt({20, 25});
    finger.expectText("Zone 3 of 4");
    finger.takePicture("frmZoneManager-zones");
    finger.touch("Preferences");
    finger.touch("Sewing Flow");
    finger.takePicture("frmZoneManager-preferences");
    finger.touch("OK");
    EXPECT_EQ(manage(), "OK*");
    EXPECT_EQ(current, (ZoneAddress{2, 0}));
    EXPECT_EQ(ZoneSettings::state.sewMode, "BACKANDFORTH");
}

TEST_F(ZoneScreens, leavingTheManagerAfterARezoningGoesOnWithItsFirstZone) {
    handOver(8, 8, 5);
    current = {3, 0};
    controller.push({0, 3});
    finger.touch("Rezone");
    finger.setNumber("Zone Number", "3");
    finger.touch("Measure Remaining Space");
    finger.takePicture("frmZoneManager-rezone");
    finger.touch("OK");
    finger.touch("Back");
    EXPECT_EQ(manage(), "OK*");
    EXPECT_EQ(current, ZoneAddress{});
    // Zone 3 began at 20. The measured space has room for one row of 5 where there were two
    // before, so the rest is cut into four zones, and counting starts again at the first.
    EXPECT_THAT(rowTops(), testing::ElementsAre(20, 25, 30, 35));
}

TEST_F(ZoneScreens, theManagerKeepsTheZonesWhenTheNewOnesDoNotFit) {
    handOver(4, 4, 9);
    current = {2, 0};
    // The carriage stands at half of the height 12. The 6 that remain cannot take a block of 9, so
    // the old zones, the current one and the flag have to stay as they were.
    controller.push({0, 6});
    finger.setNumber("Zone Height", "50");
    finger.touch("Rezone");
    finger.touch("Measure Remaining Space");
    finger.touch("OK");
    finger.touch("Back");
    EXPECT_EQ(manage(), "CANCEL");
    EXPECT_EQ(rig.answers.questions.size(), 2U);
    EXPECT_EQ(current, (ZoneAddress{2, 0}));
    EXPECT_THAT(rowTops(), testing::ElementsAre(0, 9, 18, 27));
    EXPECT_FALSE(ZoningParms::state.rezoneFlag);
}

TEST_F(ZoneScreens, resetBringsTheFirstZonesBack) {
    handOver(8, 8, 5);
    const std::string first = zones.toString();
    finger.touch("Rezone");
    finger.touch("By Row");
    finger.setNumber("Row Number", "4");
    finger.touch("OK");
    // Runs between the touches, while the manager is still open. Row 4 starts at 3 * 5 = 15, and
    // from there two rows again go into each zone until one is left at 35.
    finger.then([this] { EXPECT_THAT(rowTops(), testing::ElementsAre(15, 25, 35)); });
    finger.touch("Reset");
    finger.touch("OK");
    EXPECT_EQ(manage(), "OK*");
    EXPECT_EQ(zones.toString(), first);
}

TEST_F(ZoneScreens, aRezoningByRowsTakesWhatTheNextZonesHoldOfTheRow) {
    // Blocks that are about as high as a zone: the short ones beside them come a zone earlier.
    sewingValues::state.safeAreaHeight = 12.66F;
    holder.init();
    for (const float top : {0.0F, 12.25F, 24.5F}) {
        // A block becomes two rows of one line: the high one at x 5 and the short one at x 15.
        // Counted from 0, the high ones are 0, 2 and 4 and the short ones 1, 3 and 5.
        for (const auto& [x, from, to] : {std::array{5.0F, 0.0F, 12.25F}, std::array{15.0F, 5.0F, 7.0F}}) {
            holder.addRow();
            holder.addPattern(std::vector<MyPoint>{{x, top + from}, {x, top + to}});
        }
    }
    holder.forceOverAllDims({0, 0, 20, 36.75F});
    holder.finishQuilt(-1, false);
    using enum sewingRun::RunState;
    const struct {
        int zone;
        sewingRun::RunState run;
        std::vector<int> unsewn;
    } cases[] = {{1, ready, {2, 3, 4, 5}}, {1, finished, {2, 4, 5}}, {2, stopped, {2, 4, 5}}};
    for (const auto& [zone, run, unsewn] : cases) {
        // Makes the zones anew, because the case before has left its rezoned ones.
        ASSERT_EQ(ZoneManagement::pantoToRovanta(), "");
        current = {zone, 0};
        sewingRun::state.runState = run;
        finger.touch("Rezone");
        finger.touch("By Row");
        finger.setNumber("Row Number", "2");
        finger.touch("OK");
        finger.touch("Back");
        EXPECT_EQ(manage(), "OK*");
        EXPECT_EQ(zones.getPatternsFromRow(0), unsewn) << zone;
    }
}

TEST_F(ZoneScreens, theMarksAreStitchedOneAfterAnotherWithABobbinPull) {
    useFrame("HOOP");
    handOver(4, 2, 9);
    place("toplft anchor", {4, 1});
    ScriptedAnswers answers({"Cancel", "Yes"});
    Form sewing("frmRovanta");
    sewing.setGeometry(sewing.screen()->geometry());
    sewing.show();
    // The inner check copies the name, since it runs long after this function has returned. The
    // window's frame counts too, so a title bar beyond the screen fails.
    const auto expectWholeDialog = [&finger = finger](const char* name) {
        finger.expectWindow(name);
        finger.then([name] {
            const QWidget& dialog = *QApplication::activeModalWidget();
            EXPECT_TRUE(dialog.screen()->geometry().contains(dialog.frameGeometry())) << name;
        });
    };
    // The first mark lies one block of 9 below the corner placed at (4, 1); the touches wait until
    // the carriage is there.
    finger.when([this] { return static_cast<bool>(isAt(controller.position(), {4, 10})); });
    finger.touch("Single Stitch");
    finger.touch("OK");  // too early, and the question is closed
    finger.touch("Next");
    finger.touch("Shape");
    finger.touch("Sew Marker");
    finger.touch("With Bobbin Pull");
    expectWholeDialog("frmMarkZoneOptions");
    finger.takePicture("frmMarkZoneOptions");
    finger.touch("Next");
    finger.touch("Sew Pull Bobbin");
    expectWholeDialog("frmPullBobbin");
    finger.touch("Sew");
    finger.touch("Back");
    finger.expectText("Done");
    finger.touch("OK");
    std::string result;
    finger.walk([&] { result = frmMarkZoneOptions::markNextZone({}, "Zone - Next Right Top.txt"); });
    EXPECT_EQ(result, "DONE");
    EXPECT_EQ(controller.count("SEW1"), 1 + 11 + 7);
    EXPECT_EQ(answers.questions.back().title, "FILE:All Marked Final Check");
}

TEST_F(ZoneScreens, theUtilitiesGoOnToTheNextZoneOnceTheyHaveClosed) {
    preferences::state.markNextZoneToolOn = false;
    // Four rows of 5 make two zones, so the first Next Zone reaches the last one and the second
    // meets the question about it.
    handOver(8, 4, 5);
    finger.touch("Next Row");
    finger.then([this] { EXPECT_EQ(rig.view.screen, "Zone Sew Row.txt"); });
    finger.touch("Next Zone");
    finger.then([this] { EXPECT_EQ(current.row, 1); });
    finger.touch("Next Zone");
    finger.touch("End Point Adjust");
    finger.walk([] {
        EXPECT_EQ(frmZoneUtilities::offer(), "");
        EXPECT_EQ(frmZoneUtilities::offer(), "End Point Adjust");
    });
    EXPECT_EQ(rig.answers.questions.back().title, "FILE:At last zone");
}

TEST_F(ZoneScreens, aLargeZoneSizeIsTakenOnlyAfterAYes) {
    useFrame("HOOP");
    finger.setNumber("Zone Width", "96");
    finger.setNumber("Zone Height", "95");
    // This is 42 * 0.8 by 12 * 0.95: the 95 for the height counts at once, while the 96 for the
    // width is not taken without a yes.
    finger.expectText("33.6 x 11.4");
    finger.takePicture("frmZonePercentage");
    finger.touch("OK");
    finger.walk([] { frmZonePercentage().showModal(); });
    EXPECT_EQ(ZoneMargins::getMyDefaultZoneMargins(), "0.8,0.95");
}

TEST_F(ZoneScreens, theSafeAreaIsMeasuredBetweenTwoCorners) {
    finger.touch("Next");
    finger.touch("top left");
    // Queued between the two touches; pushed earlier, the carriage would stand at the same point
    // for both corners.
    finger.then([this] { controller.push({30, 1}); });
    finger.touch("bottom right");
    finger.walk([] { frmZoneFileManager({0.8F, 0.8F}, {42, 12}).showModal(); });
    EXPECT_EQ(sewingValues::state.safeAreaWidth, 30);
    EXPECT_EQ(sewingValues::state.safeAreaHeight, 2);
}

TEST_F(ZoneScreens, theTransferWindowShowsWhatItsLoaderReports) {
    int runs = 0;
    frmDesignTransfer([&runs] {
        ++runs;
        designTransfer::updateRowStatus(0.4);
        designTransfer::updatePatternStatus(0.125);
        expectGoodWindow(*Form::findLoaded("frmDesignTransfer"));
    }).showModal();
    EXPECT_EQ(runs, 1);
    // The window was a temporary and is gone by now, so a view left here would point to nothing.
    EXPECT_EQ(designTransfer::state.view, nullptr);
}
