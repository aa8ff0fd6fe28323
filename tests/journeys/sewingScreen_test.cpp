/*
 * Places patterns on the sewing screen, sews them on a simulated controller and compares the path
 * it logged with the box, the stitches or the run state that is wanted. The fixture opens a
 * pattern and places it by four corners, and the tests then pause, nudge, unplug, trace, resume or
 * change zones. The controller's log, the shared plot and sewingRun::state carry results from step
 * to step, so a test that counts moves clears the log first. Values read in one callback are kept
 * in locals of the test, which last until go() returns.
 */
#include "carriage/control/carriagePlace.h"
#include "carriage/control/runState.h"
#include "core/asking/fileDialog.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"
#include "journeys/handOver.h"
#include "journeys/Journey.h"
#include "machines/machineAlarms.h"
#include "machines/machineScripts.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewParameters.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/plotObject.h"
#include "sewing/frontPanel/buttonPress.h"
#include "zones/holder/QuiltInterfaceHolder.h"

#include <QApplication>
#include <QTimer>
#include <QWidget>

namespace {

class SewingScreenJourney : public Journey {
  protected:
    // Sets the option first, so that the pattern skips the placement screen, which
    // showsTheNeedleTravellingInSimulation goes through instead.
    void open(std::string_view pattern) {
        touch("Options");
        touch("Open straight on the sewing screen");
        touch("OK");
        touch("Open a Pattern");
        chooseFile(pattern);
    }
    /// In a block of 4 by 4 inches.
    void placeByFourCorners(std::string_view pattern) {
        // The carriage is plugged in before the pattern is opened, and this brings the question
        // answered with No below. Tests that call open() without a carriage have no such question.
        plugInCarriage();
        open(pattern);
        touch("No");
        expectWindow("frmRovanta");
        touch("Method");
        touch("Four Points");
        touch("Stretch");
        touch("OK");
        touchCorners({3, 2});
    }
    // Goes round the block clockwise, with y growing downwards: from {3, 2} the corners are 3,2
    // then 7,2 then 7,6 and 3,6. The method has to be Four Points already.
    void touchCorners(MyPoint first) {
        expectText("to the upper left corner");
        pressAt(first, "Upper Left");
        pressAt({first.x + 4, first.y}, "Upper Right");
        expectText("to the lower right corner");
        takePicture("frmRovanta-placing");
        pressAt({first.x + 4, first.y + 4}, "Lower Right");
        pressAt({first.x, first.y + 4}, "Lower Left");
        expectText("then touch Sew");
    }
    // The box is left, top, right and bottom. The block at {3, 2} gives {3, 2, 7, 6}, and each
    // side may be off by 0.12.
    void expectSewnWithin(std::array<float, 4> box) {
        then([this, box] {
            EXPECT_THAT(ExtentsTracker::of(controller.sewnPath()).GetExtents(),
                        testing::Pointwise(testing::FloatNear(0.12F), box));
        });
    }
};

}  // namespace

TEST_F(SewingScreenJourney, sewsABlockAndThenAnotherPattern) {
    placeByFourCorners(R"(Block\Garden Snail)");
    sewAsShown();
    expectSewnWithin({3, 2, 7, 6});
    takePicture("frmRovanta-finished");
    press("Continue");

    // Both blocks are 4 by 4, so their boxes cannot tell the patterns apart. The number of lines
    // in aryA shows that the second file was really loaded.
    std::size_t firstCount = 0;
    then([&] { firstCount = plotObject::shared().aryA.lines.size(); });
    touch("Open");
    chooseFile("Feather Wreath");
    // The method and its stretching are kept from the first pattern, so the corners can be touched
    // straight away.
    touchCorners({20, 5});
    then([&] { EXPECT_NE(plotObject::shared().aryA.lines.size(), firstCount); });
    sewAsShown();
    expectSewnWithin({20, 5, 24, 9});
    touch("Back");
    // Leaving the screen has to let go of the carriage, which may take a moment after Back.
    when([this] { return !controller.isEngaged(); });
    go();
}

// No carriage is plugged in here, so the needle position comes from the simulated run alone.
TEST_F(SewingScreenJourney, showsTheNeedleTravellingInSimulation) {
    touch("Open a Pattern");
    chooseFile(R"(Block\Garden Snail)");
    touch("Block");
    touchAt({5, 2});
    touchAt({18, 3});
    takePicture("frmPlacement-block");
    touch("Sew");
    expectText("a tap on the drawing moves the carriage");
    takePicture("frmRovanta-ready");
    touch("Sew");
    MyPoint passed;
    expectText("Keep your hands away");
    wait(4000);
    // Read in the middle of the run and checked at the end: an x beyond 4 shows that the drawn
    // needle has travelled to the block, which starts at 5.
    then([&] { passed = carriagePlace::state.position; });
    takePicture("frmRovanta-sewing");
    touch("Stop");
    expectText("Sewing Paused");
    takePicture("frmRovanta-paused");
    touch("Repair");
    takePicture("frmRovanta-repair");
    touch("Marking Tool");
    touch("How To");
    expectWindow("frmShowText");
    then([] { EXPECT_EQ(QApplication::activeModalWidget()->windowTitle(), QStringLiteral("Marking Tool")); });
    touch("OK");
    touchAt({20, 5});
    touch("Place Line");
    takePicture("frmRovanta-marking");
    touch("Done");
    then([&] {
        EXPECT_GT(sewingRun::state.resumeIndex, 20);
        EXPECT_GT(passed.x, 4);
    });
    touch("Back");
    expectWindow("frmPlacement");
    then([] { EXPECT_NE(SewParameters::shared().placementMethod, "Brevant"); });
    go();
}

TEST_F(SewingScreenJourney, sewsCompensatedFabricAndANudgedEndAsShown) {
    placeByFourCorners(R"(Block\Garden Snail)");
    touch("Plug-ins");
    touch("Fabric Compensation");
    // One inch above the top edge at y 2, so the adjustment pulls that edge up towards 1.
    pushCarriage({5, 1});
    touch("Add Adjustment");
    takePicture("frmRovanta-compensation");
    touch("OK");

    MyPoint end;
    // Looks the stitch up at each call, because the settings in between replace the stitches and a
    // kept reference could dangle.
    const auto lastStitch = [] { return plotObject::shared().stitchAry.lines.back().end(); };
    then([&] { end = lastStitch(); });
    touch("Plug-ins");
    touch("Adjust End Points");
    touch("Auto Move");
    touch("Last");
    touch("Large Steps");
    touch("Right");
    touch("OK");
    expectWindow("frmRovanta");
    touch("Show Trims");
    then([&] { EXPECT_GT(lastStitch().x, end.x + 0.02); });
    sewAsShown();
    // Index 1 is the top of the box. It would be about 2 without the compensation, so less than
    // 1.3 shows that the bent edge was sewn and not merely drawn.
    then([this] { EXPECT_LT(ExtentsTracker::of(controller.sewnPath()).GetExtents()[1], 1.3); });

    press("Continue");
    // Reset has to take back both the compensation and the nudge, so the plain block is expected
    // again.
    touch("Plug-ins");
    touch("Reset");
    sewAsShown();
    expectSewnWithin({3, 2, 7, 6});
    go();
}

TEST_F(SewingScreenJourney, staysOpenAndStopsWhenItIsClosedDuringARun) {
    // The pace matters for the check further down, which wants the run to have stopped within the
    // first half of its stitches.
    controller.millisecondsPerMove = 20;
    placeByFourCorners(R"(Block\Garden Snail)");
    press("Sew");
    when([this] { return controller.sewnPath().size() > 50; });
    // The timer closes the window from the event loop after this step has returned. A message that
    // waits for an answer inside close() would otherwise hold up the step that has to answer it.
    then([] { QTimer::singleShot(0, [] { QApplication::activeModalWidget()->close(); }); });
    expectText("'Exit' is disabled");
    // The machine must have stopped while the message is still open, not only after OK.
    then([this] { EXPECT_FALSE(controller.isSewing); });
    touch("OK");
    expectText("Sewing Paused");
    then([this] {
        EXPECT_FALSE(controller.isSewing);
        EXPECT_LT(sewingRun::state.resumeIndex, sewingRun::stitchCount() / 2);
    });
    touch("Back");
    expectText("sewn only in part");
    // No keeps the screen and the paused run, so Resume can sew the rest and the whole box is
    // reached.
    touch("No");
    press("Resume");
    expectText("Sewing Finished");
    expectSewnWithin({3, 2, 7, 6});
    touch("Back");
    expectWindow("frmMaster");
    go();
}

// After a restart the controller no longer knows its safe area, so the run cannot be resumed. Back
// then leads straight to the main window, without the question about a block sewn only in part.
TEST_F(SewingScreenJourney, leavesAPausedRunUnaskedOnceThePowerWasCut) {
    placeByFourCorners(R"(Block\Garden Snail)");
    press("Sew");
    when([this] { return controller.sewnPath().size() > 50; });
    touch("Stop");
    expectText("Sewing Paused");
    then([this] { controller.restart(); });
    press("Resume");
    expectText("does not know where the Safe Area is");
    touch("OK");
    expectText("Touch Back");
    press("Back");
    expectWindow("frmMaster");
    go();
}

TEST_F(SewingScreenJourney, takesNoCornerFromASilentCarriageAndResumesWhenTheCableIsBack) {
    placeByFourCorners(R"(Block\Garden Snail)");
    then([this] { controller.faults.isSilent = true; });
    // This corner has to be refused. Had 1,1 been taken, the box at the end could not be {3, 2, 7,
    // 6}.
    pressAt({1, 1}, "Upper Left");
    expectText("does not tell where it is");
    then([this] { controller.faults = {}; });
    touch("OK");
    press("Sew");
    when([this] { return controller.sewnPath().size() > 50; });
    unplugInAMove();
    touch("Ignore");
    touch("OK");
    expectText("Sewing Paused");
    then([this] { controller.plugIn(); });
    press("Resume");
    expectText("Sewing Finished");
    expectSewnWithin({3, 2, 7, 6});
    go();
}

TEST_F(SewingScreenJourney, loadsFirmwareByHandForDevelopersButNotDuringARun) {
    // The tag in this file brings up the Debug entry, so the file has to be there before the
    // screen is opened.
    folder.add(R"(supt\auxfiles\backdoors\traps.txt)", "<RVDEBUG>ON</RVDEBUG>");
    placeByFourCorners(R"(Block\Garden Snail)");
    const auto openMenu = [this] {
        touch("More");
        touch("Debug");
    };
    openMenu();
    touch("Firmware Loader");
    expectText("Sewing Machine must be off");
    touch("Exit");
    press("Sew");
    when([this] { return controller.sewnPath().size() > 20; });
    touch("Stop");
    openMenu();
    // Waiting for another entry first makes sure that the menu is open. Otherwise the missing
    // loader could just mean that nothing is shown yet. A paused run still counts as a run here.
    expectText("Script Runner");
    expectNoText("Firmware Loader");
    touch("Cancel");
    go();
}

TEST_F(SewingScreenJourney, pullsTheBobbinAtEveryStageAndUsesTheToolBox) {
    // Clears the log first, so that exactly one PM command must come from this press. The push to
    // 9,8 leaves the block, whose corner is at 7,6.
    const auto pullBobbin = [this] {
        then([this] { controller.clearLog(); });
        press("Pull Bobbin");
        expectText("Push the machine aside");
        then([this] { EXPECT_EQ(controller.count("PM"), 1); });
        pushCarriage({9, 8});
    };
    placeByFourCorners(R"(Block\Garden Snail)");
    press("Tool Box");
    touch("Flip Left to Right");
    press("Tool Box");
    touch("Baste");
    touch("Exit");
    press("Tool Box");
    touch("Trace from the End");
    when([this] { return controller.moves().size() > 120; });
    touch("Stop");
    press("Done");
    pullBobbin();
    press("Sew");
    when([this] { return controller.sewnPath().size() > 50; });
    touch("Stop");
    expectText("Sewing Paused");
    pullBobbin();
    press("Resume");
    expectText("Sewing Finished");
    // Index 2 is the right side. The bobbin was pulled at x 9 during the pause, so a limit of 7.1
    // shows that the way there and back was not sewn.
    then([this] { EXPECT_LT(ExtentsTracker::of(controller.sewnPath()).GetExtents()[2], 7.1); });
    pullBobbin();
    // The first Continue only ends the pulling and returns to the finished run. The second one
    // leaves that run.
    press("Continue");
    expectText("Sewing Finished");
    press("Continue");
    press("Tool Box");
    touch("Start in the Middle");
    pressAt({5, 4}, "Closest Stitch");
    press("Done");
    then([this] { controller.clearLog(); });
    press("Resume");
    expectText("Sewing Finished");
    // Started from the stitch closest to 5,4, the run must log fewer points than the pattern has
    // stitches. The log was cleared before, so the full run does not count.
    then([this] { EXPECT_LT(std::ssize(controller.sewnPath()), sewingRun::stitchCount()); });
    press("Continue");
    // Fills the list up to its limit, so that the next press of Sew has to ask before it sews.
    then([] { plotObject::shared().stitchAry.lines.resize(SegmentArray::mostLines); });
    press("Sew");
    expectText("limit of 500,000 stitches");
    touch("No");
    expectText("Four Points");
    go();
}

TEST_F(SewingScreenJourney, keepsANudgeThroughOtherSettingsBetweenSections) {
    int count = 0, nudged = 0;
    placeByFourCorners(R"(Block\Garden Snail)");
    then([] {
        SewParameters::shared().TrimPause = 1;
        SewParameters::shared().stitchesPerInch(7);
        auto& lines = plotObject::shared().aryA.lines;
        // Cuts a gap that parts the pattern into two sections. Of 300 lines, those from 100 up to
        // 149 would go. With TrimPause at 1 the run then halts at the gap.
        lines.erase(lines.begin() + std::ssize(lines) / 3, lines.begin() + std::ssize(lines) / 2);
    });
    // Setting the corner again makes new stitches from the changed lines.
    pressAt({3, 2}, "Upper Left");
    press("Sew");
    expectText("End of a Section");
    press("Repair");
    press("Last Stitch");
    press("Nudge Right");
    press("Release Carriage");
    press("Done");
    press("Resume");
    expectText("End of a Section");
    // Remembers the nudged run. Going back to the default settings must change neither the number
    // of its stitches nor its table of moves while a section is still to be sewn.
    then([&] {
        EXPECT_EQ(sewingRun::state.nudgedX, 50);
        count = sewingRun::stitchCount();
        nudged = sewingRun::state.moveTable[1].x1;
    });
    touch("Settings");
    touch("Defaults");
    touch("Yes");
    touch("OK");
    press("Next Section");
    expectText("Sewing Finished");
    then([&] {
        // Fatal, because a place in the table can only be compared while the run still has the
        // same stitches.
        ASSERT_EQ(sewingRun::stitchCount(), count);
        EXPECT_EQ(sewingRun::state.moveTable[1].x1, nudged);
    });
    go();
}

TEST_F(SewingScreenJourney, goesOnBehindATraceAtItsNewSpeedAndShowsWhatIsSewn) {
    // Tells whether a stitch is drawn as sewn, by the pixel at its middle. Its ends are shared
    // with the neighbours and could have their colour.
    const auto isDark = [](int stitch) {
        const plotObject& plot = plotObject::shared();
        const MyPoint middle =
            MyMath::averagePoints(plot.stitchAry.lines[stitch].start(), plot.stitchAry.lines[stitch].end());
        const QPoint pixel = plot.destObj->toPixel(middle.x, middle.y);
        return plot.destObj->pixel(pixel.x(), pixel.y()) == plotColours::sewn;
    };
    // Set before the screen opens, to show that opening it clears an alarm ignored earlier.
    then([] { MachineUniqueHandler::alarms.threadAlarmIgnored = true; });
    placeByFourCorners(R"(Block\Garden Snail)");
    then([] { EXPECT_FALSE(MachineUniqueHandler::alarms.threadAlarmIgnored); });
    press("Trace");
    when([this] { return controller.moves().size() > 40; });
    touch("Stop");
    expectText("Tracing Paused");
    // A trace moves without sewing, so even stitches well behind the needle must keep their
    // colour.
    then([&] { EXPECT_FALSE(isDark(sewingRun::state.resumeIndex - 10)) << "though nothing is sewn"; });
    press("Done");
    touch("Settings");
    touch("Slow");
    touch("OK");
    press("Tool Box");
    touch("Start in the Middle");
    pressAt({5, 2}, "Closest Stitch");
    press("Done");
    // Drops the moves of the trace and the way to the new start, so the speed check below sees
    // only moves made after Slow was chosen.
    then([this] { controller.clearLog(); });
    press("Resume");
    when([this] { return controller.sewnPath().size() > 80; });
    touch("Stop");
    expectText("Sewing Paused");
    then([this] {
        for (const auto& move : controller.moves())
            EXPECT_LE(move.speeds[0], 'J');
        // Empties the log, so that the 40 moves awaited next all belong to the trace back.
        controller.clearLog();
    });
    press("Repair");
    press("Trace Back");
    when([this] { return controller.moves().size() > 40; });
    touch("Stop");
    expectText("over the last good stitch");
    then([&] {
        // Tracing back has to take the sewn colour off the stitches it passes. Those still before
        // the needle stay dark, and ten stitches of distance keep the check clear of the needle
        // itself.
        const int here = sewingRun::state.resumeIndex;
        EXPECT_TRUE(isDark(here - 10));
        EXPECT_FALSE(isDark(here + 10));
    });
    go();
}

TEST_F(SewingScreenJourney, isWorkedFromTheHandleBars) {
    folder.add(R"(supt\SewModels\Capabilities.txt)", "<HANDLEBARS>sim00,sim01,sim02</HANDLEBARS>");
    controller.model = "RV2MAIN";
    // Takes the button by value, as the callback may run after this call has returned. The wait
    // keeps two squeezes a second apart.
    const auto squeeze = [this](int button) {
        wait(1000);
        then([this, button] { controller.report(button); });
    };
    plugInCarriage();
    touch("Settings");
    touch("Change#3");
    pushCarriage({-3, -2});
    squeeze(64);
    expectText("Safe Area: Second Corner");
    pushCarriage({30, 14.5});
    squeeze(66);
    takePicture("frmRovanta-handleBars");
    squeeze(64);
    expectWindow("frmSettings");
    // The second corner was pushed to y 14.5 and the height is 14.5, not 16.5. The first corner at
    // -2 has therefore become the zero point.
    then([] { EXPECT_EQ(sewingValues::state.safeAreaHeight, 14.5); });
    go();
}

TEST_F(SewingScreenJourney, keepsThePatternThroughBadFilesAndOtherSettings) {
    // The name fits a pattern but the content does not, so reading has to fail and leave the open
    // pattern alone.
    folder.add(R"(Patterns\Block\Garbled.kpf)", "no pattern");
    open(R"(Block\Garden Snail)");
    std::size_t lines = 0;
    then([&] { lines = plotObject::shared().aryA.lines.size(); });
    touch("Open");
    chooseFile("Garbled");
    expectText("was not read-in successfully");
    touch("OK");

    touch("Method");
    touch("One Point");
    touch("OK");
    touch("Size and Flip");
    setNumber("Width", "3");
    touch("OK");
    touch("Stitching");
    touch("OK");
    expectText("One Point");
    touch("Save");
    saveAs("Small Snail");
    then([&] {
        // Sizing works on the stitches only: the lines of aryA keep their number while the
        // stitched width becomes 3.
        EXPECT_EQ(plotObject::shared().aryA.lines.size(), lines);
        EXPECT_NEAR(plotObject::shared().stitchAry.info.width, 3, 0.05);
        EXPECT_FALSE(folder.read(R"(Patterns\Block\Small Snail.kpf)").empty());
    });
    go();
}

TEST_F(SewingScreenJourney, keepsItsPatternAndTheOtherFileWhenNothingIsSaved) {
    folder.add(R"(Patterns\Block\Other.kpf)", "another");
    // Makes Blocked.kpf a folder, so that no file can be written under that name.
    folder.add(R"(Patterns\Block\Blocked.kpf\a folder has this name)");
    // Expects the screen back with Garden Snail still the chosen file, although another name was
    // picked, and the other file untouched.
    const auto expectNothingChanged = [this] {
        expectWindow("frmRovanta");
        then([this] {
            EXPECT_THAT(fileDialog::state.fileDialogResult, testing::EndsWith("Garden Snail.kpf"));
            EXPECT_EQ(folder.read(R"(Patterns\Block\Other.kpf)"), "another");
        });
    };
    open(R"(Block\Garden Snail)");
    touch("Save");
    saveAs("Other");
    expectText("overwrite it?");
    pressKey(Qt::Key_Escape);
    expectNothingChanged();
    touch("Save");
    saveAs("Blocked");
    expectText("could not be saved");
    touch("OK");
    expectNothingChanged();
    touch("Open");
    chooseFile("Other");
    expectText("was not read-in successfully");
    touch("OK");
    expectNothingChanged();
    go();
}

TEST_F(SewingScreenJourney, stepsThroughAScriptForDevelopers) {
    folder.add(R"(supt\auxfiles\backdoors\traps.txt)",
               "<RVSCRIPTTOOL>ON</RVSCRIPTTOOL><RVDEBUG>ON</RVDEBUG>");
    open(R"(Block\Garden Snail)");
    touch("More");
    touch("Debug");
    touch("'Move To' Parameters");
    touch("Cancel");
    std::string result;
    then([&] {
        machineScripts::setText("<TRY><0>FIRST</0><1>LAST</1></TRY>");
        // runScript() gives its result only when the script has ended, and the touches below have
        // to step through it. Starting it from the timer lets this step return first.
        QTimer::singleShot(0, [&] { result = MachineUniqueHandler::runScript("TRY"); });
    });
    expectText("TRY");
    touch("Auto Send");
    touch("Down");
    takePicture("frmRovanta-script");
    touch("Down");
    // The result is that of the last step, so LAST shows that both were gone through.
    when([&] { return result == "LAST"; });
    touch("X");
    go();
}

TEST_F(SewingScreenJourney, sewsFourZonesOnAHoopWithABreakAfterTheSecond) {
    // Each kite is 2 by 2. With the last at 47,12 the quilt reaches 47 + 2 = 49 across and 12 + 2
    // = 14 down, which are the measures handed over.
    const auto handOverQuilt = [] {
        const auto kite = [](float x, float y) {
            return std::vector<MyPoint>{{x, y + 1}, {x + 1, y}, {x + 2, y + 1}, {x + 1, y + 2}};
        };
        handOver({{kite(0, 0), kite(47, 0)}, {kite(0, 12), kite(47, 12)}}, {49, 14});
    };
    const auto placeZone = [this](const std::string& number, float x) {
        expectText("Zone " + number);
        pressAt({x, 1}, "Corner A");
        takePicture("frmRovanta-zone" + number);
    };
    // Makes the given number of marks before the fabric is moved on. Next comes only between
    // marks, so 3 marks need two touches of Next.
    const auto goOnToNextZone = [this](int marks) {
        press("Next Zone");
        expectWindow("frmMarkZoneOptions");
        wait(500);
        touch("One Stitch");
        for (int mark = 1; mark <= marks; ++mark) {
            if (mark > 1) touch("Next");
            touch("Single Stitch");
        }
        takePicture("frmRovanta-marks");
        touch("OK");
        touch("Yes");
        for (int advice = 0; advice < 3; ++advice)
            touch("OK");
    };
    plugInCarriage();
    then([&] { QTimer::singleShot(0, handOverQuilt); });
    expectText("Save it now?");
    touch("Yes");
    saveAs("Four Kites");
    placeZone("1", 2);
    touch("OK");
    // Pressed directly, because sewAsShown() switches the end point prompt off, and this prompt is
    // wanted here.
    press("Sew");
    expectWindow("frmEndPointAdjust");
    touch("Nudge Right");
    touch("Continue");
    when([] { return sewingRun::state.runState == sewingRun::RunState::finished; });
    press("Next Zone");
    // Turning back from the next zone has to leave zone 1 in place, ready for another try.
    touch("Cancel");
    touch("Yes");
    expectText("touch Next Zone");
    expectText("Zone 1");
    goOnToNextZone(3);
    placeZone("2", 2);
    sewAsShown();
    touch("Back");

    // Another pattern is opened in between, so the project has to come from its file and not from
    // what the plot still holds.
    open(R"(Block\Garden Snail)");
    touch("No");
    expectWindow("frmRovanta");
    touch("Open");
    chooseFile(R"(Patterns\Zone Projects\Four Kites)");
    touch("Yes");
    expectWindow("frmZoneManager");
    setNumber("Zone", "4");  // the second row is sewn from the right
    touch("OK");
    touch("No");
    placeZone("4", 20);
    sewAsShown();
    goOnToNextZone(1);
    // Zone 3 follows zone 4, as this row runs from right to left, and it is the last one.
    placeZone("3", 38);
    sewAsShown();
    press("Next Zone");
    expectText("Your quilt is finished");
    touch("Yes");
    expectWindow("frmMaster");
    go();
}

TEST_F(SewingScreenJourney, neitherOpensNorAutoSavesAProjectThatCannotBeZoned) {
    QuiltInterfaceHolder design;
    // Two rows of 11.9 make the height of 23.8 set below. One row is lower than the safe area
    // height of 12 but higher than 0.9 of it, which is 10.8.
    for (const float top : {0.0F, 11.9F}) {
        design.addRow();
        design.addPattern(std::vector<MyPoint>{{0, top}, {5, top + 11.9F}, {10, top}});
    }
    design.setPatternExtents();
    design.forceOverAllDims({0, 0, 10, 23.8F});
    design.finishQuilt();
    folder.add(R"(Patterns\Zone Projects\tall.zpf)",
               "<ZONEWIDTH>0.9</ZONEWIDTH><ZONEHEIGHT>0.9</ZONEHEIGHT><SAFEAREAWIDTH>42</SAFEAREAWIDTH>"
               "<SAFEAREAHEIGHT>12</SAFEAREAHEIGHT>" +
                   design.toStringAll(true));
    touch("Open a Pattern");
    chooseFile(R"(Patterns\Zone Projects\tall)");
    touch("Yes");
    expectText("larger than a zone");
    touch("OK");
    expectWindow("frmMaster");
    then([] {
        // The refused project must leave neither an auto-saved copy nor stitches behind.
        EXPECT_FALSE(fileManager::fileExists(Defines::getAutoSavedZoneProject()));
        EXPECT_TRUE(plotObject::shared().stitchAry.lines.empty());
    });
    go();
}
