/*
 * Plays journeys over the sewing screen: recording a line, sewing and tracing back, setting the
 * safe area, measuring, and showing the front panels. Each test lines up touches, carriage moves
 * and expected texts, and go() at its end plays them. What depends on the state at a certain
 * moment is therefore read or checked inside then(), and when() holds the journey until its
 * condition is true. Locals captured by reference carry a value from one step to a later one,
 * which works because go() returns before they go out of scope.
 */
#include "carriage/control/SewingView.h"
#include "core/asking/fileDialog.h"
#include "geometry/points/sewingValues.h"
#include "io/imports/moduleinterfaces.h"
#include "journeys/Journey.h"
#include "pattern/activeJob.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/plotObject.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/frontPanel/Ruler.h"
#include "ui/Form.h"
#include "ui/launchers.h"

#include <QCoreApplication>

#include <algorithm>
#include <cmath>
#include <set>

using testing::FloatNear;
using testing::Pointwise;

namespace {

// Compares the straight-line distance, so with the default reach {1, 1} and {1, 1.002} are near,
// while {1, 1} and {1, 1.004} are not.
bool isNear(MyPoint one, MyPoint other, double reach = 0.003) {
    return std::hypot(one.x - other.x, one.y - other.y) < reach;
}

class FrontPanelJourney : public Journey {
  protected:
    // The stroke needs at least one point, because Record is pressed at its first. The loop then
    // pushes to that same point once more before it goes on, and Stop ends the stroke so that
    // another can follow.
    void record(const std::vector<MyPoint>& stroke) {
        pressAt(stroke[0], "Record");
        expectText("Lead the machine along your line");
        wait(1500);
        for (const MyPoint place : stroke) {
            pushCarriage(place);
            wait(300);
        }
        takePicture("frmRovanta-recording");
        touch("Stop");
    }
};

}  // namespace

TEST_F(FrontPanelJourney, stopsTracesBackAndSewsOnFromThere) {
    std::vector<PlotLine> shown;
    std::size_t stoppedAt = 0, tracedTo = 0;
    // Gives the index of the first plot line that starts at the needle, or shown.size() if there
    // is none. It may be called only after shown has been filled, and where lines share a starting
    // point the lowest index wins.
    const auto stitchAtNeedle = [&] {
        const auto isHere = [this](const PlotLine& line) {
            return isNear(line.start(), controller.position());
        };
        return static_cast<std::size_t>(std::ranges::find_if(shown, isHere) - shown.begin());
    };
    plugInCarriage();
    touch("Open a Pattern");
    chooseFile(R"(Block\Garden Snail)");
    touch("No");
    touch("Sew");
    touch("Yes");
    expectWindow("frmRovanta");
    pushCarriage({18, 6});
    // The plot is kept as it stands before sewing, so that the indexes taken at the stop and after
    // tracing back refer to the same lines.
    then([&] { shown = plotObject::shared().stitchAry.lines; });
    press("Sew");
    when([this] { return controller.sewnPath().size() >= 150; });
    touch("Stop");
    expectText("Sewing Paused");
    wait(3000);
    then([&] {
        EXPECT_FALSE(controller.isSewing);
        stoppedAt = stitchAtNeedle();
        // Emptied here so that the moves counted below belong to tracing back alone, and so that
        // an empty sewn path proves that tracing back made no stitch.
        controller.clearLog();
    });
    takePicture("frmRovanta-paused");

    press("Repair");
    press("Last Stitch");
    press("Trace Back");
    when([this] { return controller.moves().size() >= 40; });
    touch("Stop");
    press("1 Stitch Back");
    takePicture("frmRovanta-repair");
    press("Done");
    expectText("Sewing Paused");
    then([&] {
        EXPECT_THAT(controller.sewnPath(), testing::IsEmpty());
        tracedTo = stitchAtNeedle();
        // A needle that is on no stitch would give shown.size(), so this rules out a failed
        // search. With the next check it also keeps tracedTo within shown, which is indexed by it
        // after resuming. The last check makes sure that tracing ended well short of the pattern's
        // beginning.
        EXPECT_LT(stoppedAt, shown.size());
        EXPECT_LT(tracedTo + 30, stoppedAt);
        EXPECT_GT(tracedTo, 20U);
    });

    press("Resume");
    expectText("Sewing Finished");
    then([&] {
        const std::vector<MyPoint> sewn = controller.sewnPath();
        // A failed ASSERT leaves the lambda at once, so sewn[0] is not read from an empty path.
        ASSERT_FALSE(sewn.empty());
        EXPECT_TRUE(isNear(sewn[0], shown[tracedTo].start(), 0.25));
        auto next = sewn.begin();
        for (std::size_t i = tracedTo + 1; i < shown.size() - 1; ++i) {
            next = std::find_if(next, sewn.end(), [&](MyPoint at) { return isNear(at, shown[i].start()); });
            ASSERT_NE(next, sewn.end()) << "Stitch " << i + 1 << " was left out.";
        }
        // The search above would tolerate stitches sewn twice, so the total is limited too: with
        // 200 lines and tracedTo at 50, fewer than 170 points may be sewn.
        EXPECT_LT(sewn.size(), shown.size() - tracedTo + 20) << "no more than tie-offs";
    });
    go();
}

TEST_F(FrontPanelJourney, recordsALineAndSewsItElsewhere) {
    plugInCarriage();
    touch("Record");
    takePicture("frmRovanta-record");
    record({{2, 2}, {4, 2}, {4, 4}});
    record({{5, 4}, {6, 3}});
    pressAt({7, 3}, "Record");
    expectText("Lead the machine along your line");
    wait(1500);
    // The controller falls silent while the third stroke is being recorded. The fault is lifted
    // once the warning is up, because the carriage is needed again for placing and sewing.
    then([this] { controller.faults.isSilent = true; });
    expectText("does not tell where it is");
    then([this] { controller.faults = {}; });
    touch("OK");
    press("Place");
    expectText("prompted to save");
    touch("OK");
    saveAs("My Line");
    touch("No");
    expectWindow("frmPlacement");
    then([] {
        const auto saved = OlvendPattern::readKPFtoPoints(fileDialog::state.fileDialogResult);
        // The finished strokes have three and two points, and one pen-up entry makes six. The
        // stroke that was broken off adds nothing.
        EXPECT_EQ(saved.size(), 6U);
        EXPECT_EQ(std::ranges::count_if(saved, isPenUp), 1);
    });
    touch("One Point");
    touch("Start Point");
    touch("Quick placement");
    pushCarriage({10, 5});
    touchAt({30, 6});
    touch("Sew");
    sewAsShown();
    // The line was recorded from {2, 2} but has to begin where the carriage stood when it was
    // placed.
    then([this] { EXPECT_TRUE(isNear(controller.sewnPath().at(0), {10, 5}, 0.25)); });
    go();
}

TEST_F(FrontPanelJourney, addsNothingToARecordingFromAnotherOrigin) {
    plugInCarriage();
    touch("Record");
    record({{2, 2}, {4, 2}});
    for (const char* button : {"Help", "Self Test", "Run Test"})
        touch(button);
    expectText("has to be placed anew");
    touch("Yes");
    touch("OK");
    expectText("Encoders");
    touch("Exit Self Tests");
    press("Record");
    expectText("does not know where the Safe Area is");
    touch("OK");
    expectText("Place");
    go();
}

TEST_F(FrontPanelJourney, handsARecordingToTheDesignerOnceTheScreenHasClosed) {
    bool wasHanded = false;
    // The flag becomes true only if the designer is called when frmRovanta is no longer loaded, so
    // a call made too early fails the test as surely as none.
    then(
        [&] { moduleinterfaces::state.showDesigner = [&] { wasHanded = !Form::findLoaded("frmRovanta"); }; });
    touch("Record");
    expectWindow("frmRovanta");
    touch("Record");
    drag({{2, 2}, {6, 5}, {10, 2}});
    touch("Stop");
    touch("Back");
    expectText("Do you wish to save your pattern?");
    touch("Cancel");
    touch("Edit");
    touch("Yes");
    expectWindow("frmMaster");
    then([&] { EXPECT_TRUE(wasHanded); });
    go();
}

TEST_F(FrontPanelJourney, setsTheSafeAreaByTwoCorners) {
    plugInCarriage();
    touch("Settings");
    touch("Change#3");
    expectText("Safe Area: First Corner");
    takePicture("frmRovanta-safeArea");
    pressAt({-5, -1}, "Top Left");
    press("Start Over");
    pressAt({-3, -2}, "Top Left");
    expectText("Safe Area: Second Corner");
    takePicture("frmRovanta-safeArea2");
    pressAt({30, 14.5}, "Bottom Right");
    expectWindow("frmSettings");
    then([this] {
        // The expected size is 30 by 14.5, the second corner's own coordinates, and not its
        // distance of 33 by 16.5 from {-3, -2}.
        EXPECT_EQ(sewingValues::state.safeAreaHeight, 14.5);
        EXPECT_THAT(folder.read(R"(supt\auxfiles\debugSafeArea.txt)"),
                    testing::HasSubstr("<WIDTH>30</WIDTH>"));
    });
    go();
}

TEST_F(FrontPanelJourney, measuresABlockWithTheNeedle) {
    plugInCarriage();
    // As a designer does.
    then([] {
        activeJob::state.activeJobType = activeJob::ruler;
        // The timer lets this step return before the screen opens, so that the journey can go on
        // to work the screen.
        QTimer::singleShot(0, [] { Utils::openSewingScreen(false); });
    });
    expectWindow("frmRovanta");
    pressAt({2, 1}, "Start Point");
    pressAt({10, 7}, "End Point");
    // From {2, 1} to {10, 7} is 8 across and 6 down, and the length is the diagonal, the root of
    // 64 + 36.
    expectText("Block: 8 x 6 in");
    takePicture("frmRovanta-ruler");
    press("Length");
    expectText("Length: 10 in");
    press("Accept");
    expectWindow("frmMaster");
    then([] {
        const Ruler& ruler = Ruler::shared();
        EXPECT_TRUE(ruler.validMeasurement);
        EXPECT_THAT((std::array{ruler.getWidth(), ruler.getHeight()}), Pointwise(FloatNear(0.002F), {8, 6}));
    });
    go();
}

TEST_F(FrontPanelJourney, everyPanelFitsTheSewingScreen) {
    touch("Record");
    expectWindow("frmRovanta");
    then([] {
        activeJob::state.activeJobType = activeJob::singlePattern;
        std::set<std::string> seen;  // most fills of a method have the same buttons
        for (const TsFrontPanel& panel : fpManager::state.fpScreens) {
            // The instructions and captions together serve as the key, so the first panel with a
            // given look stands for the others that share it.
            std::string looks = panel.instructions;
            for (int i = 0; i < TsFrontPanel::buttonCount; ++i)
                looks += panel.getCaption(i);
            if (!seen.insert(looks).second) continue;
            TsUtilities::showFrontPanel(panel.fileName);
            // Delivers the pending layout requests now, so that the window is judged with this
            // panel's final layout; the loop does not return to the event loop between panels.
            QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
            expectGoodWindow(*Form::findLoaded("frmRovanta"), "panel " + panel.fileName);
        }
    });
    go();
}
