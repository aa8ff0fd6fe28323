/*
 * Plays two sewing sessions on quilts that are sewn in several zones: one on rails with re-zoning
 * and a saved project, one about the questions at a zone's end points. Small designs with simple
 * coordinates are handed to the running program, and the path that the controller records is
 * compared with the place where each row must lie. The test bodies mostly queue steps, which go
 * then plays in order. Whatever depends on the state of the run is therefore read inside then or
 * when.
 */
#include "carriage/control/runState.h"
#include "geometry/points/ExtentsTracker.h"
#include "journeys/handOver.h"
#include "journeys/Journey.h"
#include "machines/SewParameters.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/plotObject.h"
#include "pattern/plot/preferences.h"
#include "platform/picture.h"
#include "sewing/placing/PlacedStitches.h"
#include "zones/model/ZoneSettings.h"

#include <QTimer>

using testing::FloatNear;
using testing::Pointwise;

namespace {

/// Five rows of 5 inches on a quilt that is 20 wide. Each is a stroke, 2 inches right of the one above.
void handOverStrokes() {
    ZoneSettings::setFrameDefaults();
    // Row 0 goes from (2, 0) to (3, 5) and row 4 from (10, 20) to (11, 25). As no two rows share
    // an x range, the extents of a sewn path tell which rows were sewn.
    const auto stroke = [](float row) {
        return std::vector<MyPoint>{{2 + 2 * row, 5 * row}, {3 + 2 * row, 5 * row + 5}};
    };
    handOver({{stroke(0)}, {stroke(1)}, {stroke(2)}, {stroke(3)}, {stroke(4)}}, {20, 25});
}

/// Two tall arrows, each with its point at the foot of the quilt. What a hoop leaves of them for the second
/// row of zones begins and ends on its upper edge.
void handOverArrows() {
    preferences::state.markNextZoneToolOn = false;
    // If a hoop ended at y = 10, the second arrow would be cut at x = 11 and x = 13, leaving a V
    // that is two inches wide at the top.
    handOver({{{{2, 0}, {4, 20}, {6, 0}, {10, 0}, {12, 20}, {14, 0}}}}, {20, 20});
}

}  // namespace

TEST_F(Journey, sewsOnRailsByTheCentreAndResumesWhatWasRezoned) {
    // The middle of the quilt lies at x = 20 on the machine.
    const auto sewRows = [this](float first, float last) {
        // The quilt's middle, x = 10, lies at 20, so 10 is added to each x, and a zone's top lies
        // at y = 1. Rows 0 to 1 must fill x 12 to 15 and y 1 to 11; row 2 alone must fill x 16 to
        // 17 and y 1 to 6.
        sewAsShown();
        then([=, this] {
            EXPECT_THAT(
                ExtentsTracker::of(controller.sewnPath()).GetExtents(),
                Pointwise(FloatNear(0.12F), {12 + 2 * first, 1.0F, 13 + 2 * last, 6 + 5 * (last - first)}));
        });
    };
    const auto expectCarriageAt = [this](float x, float y) {
        then([=, this] {
            const MyPoint place = controller.position();
            EXPECT_THAT((std::array{place.x, place.y}), Pointwise(FloatNear(0.02F), {x, y}));
        });
    };
    // This file is written at once, while the steps wait for go, so the frame type is on disk
    // before handOverStrokes sets the frame's defaults.
    folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>SCROLL</FRAMETYPE>");
    plugInCarriage();
    // The timer lets this step end before the hand-over begins, so a dialog opened by it cannot
    // hold up the steps that answer it.
    then([] { QTimer::singleShot(0, handOverStrokes); });
    expectText("Save it now?");
    touch("No");
    pressAt({20, 1}, "Point A");
    touch("OK");
    sewRows(0, 1);

    // It is sewn to its end, in however many stitches.
    touch("Settings");
    setNumber("Stitches per Inch", "12");
    touch("OK");
    // This is the start of the first stroke, (2, 0) on the quilt.
    pushCarriage({12, 1});
    press("Repair");
    press("Last Stitch");
    press("Done");
    // The last stitch is that of the first stroke, whose foot is at 5 + 1 = 6, and not that of the
    // zone, which ends at 11.
    then([this] { EXPECT_NEAR(controller.position().y, 6, 0.2); });
    press("Resume");
    expectText("Zone Finished");
    press("Next Zone");
    expectText("Mark 1 of 1");
    touch("Right and Back");
    // The mark belongs on the quilt's centre line at the foot of the zone, 1 + 10 = 11. The first
    // button stops an inch to the right of it, the second on it.
    expectCarriageAt(21, 11);
    touch("Single Stitch");
    expectCarriageAt(20, 11);
    takePicture("frmMarkZoneOptions-centre");
    touch("OK");
    touch("Yes");
    for (int advice = 0; advice < 3; ++advice)
        touch("OK");
    expectText("Zone 2");
    // The mark that was at the foot of zone 1 is now at the top of zone 2, still on the centre
    // line.
    expectCarriageAt(20, 1);

    touch("Zone Manager");
    touch("Yes");
    touch("Show Zones");
    takePicture("frmZoneManager-rails");
    touch("Rezone");
    // Rows 2, 3 and 4 are still to be sewn. They become three zones of one row each, numbered from
    // 1 again, which is why the next sewing covers row 2 alone.
    setNumber("Zone Number", "2");
    pushCarriage({20, 3});
    touch("Measure Remaining Space");
    takePicture("frmZoneManager-rest");
    touch("OK");
    expectText("Zone 1 of 3");
    touch("OK");
    expectText("Save it now?");
    touch("Yes");
    saveAs("Strokes");
    pressAt({20, 1}, "Point A");
    sewRows(2, 2);
    touch("Back");

    touch("Open a Pattern");
    // Another pattern is opened in between, so the zones must come back from the saved project and
    // not from what was still in memory.
    chooseFile(R"(Patterns\Block\Garden Snail)");
    touch("No");
    touch("Open");
    chooseFile(R"(Patterns\Zone Projects\Strokes)");
    touch("Yes");
    expectText("Zone 1 of 3");
    // Zone 2 of the new division is row 3, so the project has kept the rezoned rows and not the
    // first division.
    setNumber("Zone", "2");
    touch("OK");
    touch("No");
    pressAt({20, 1}, "Point A");
    sewRows(3, 3);
    touch("Back");
    expectWindow("frmPlacement");
    touch("Back");
    go();
}

TEST_F(Journey, followsTheAnswersAtTheEndPointsOfAZone) {
    // The end points are stored in pairs, start before end, so piece 1 starts at index 2. Counted
    // from one, that is the point 3 chosen further down.
    const auto startOf = [](int piece) {
        return PlacedStitches::ends().endPoints().at(2 * static_cast<std::size_t>(piece)).found;
    };
    // OK accepts the points as they are, and only then comes the question of where to start.
    // "Cancel" as the answer keeps the usual start, unlike Cancel in the picker itself, which
    // gives up the sewing.
    const auto answer = [this](std::string_view start) {
        expectWindow("frmPointPicker");
        touch("OK");
        expectText("Select the Sewing Start Point");
        touch(start);
    };
    MyPoint stitchedAt;
    plugInCarriage();
    then([&] {
        // Keeps the carriage's place at the latest such command, to be compared with where the
        // bobbin thread ought to come up. The local variables may be captured by reference because
        // go runs the steps before the test body ends.
        controller.onCommand = [&](const std::string& command) {
            if (command.starts_with("PM")) stitchedAt = controller.position();
        };
        QTimer::singleShot(0, handOverArrows);
    });
    expectText("Save it now?");
    touch("No");
    touch("Zone Utils");
    touch("Next Zone");
    pressAt({22, 1}, "Corner A");  // this row is sewn from the right
    // Emptying the log makes sewnPath tell only of what follows. The later checks rely on the same
    // step before each new run.
    then([&] {
        SewParameters::shared().TrimPause = 0;
        controller.clearLog();
    });

    press("Sew");
    expectWindow("frmPointPicker");
    touch("Cancel");
    expectText("Place the Zone");
    then([&] { EXPECT_THAT(controller.sewnPath(), testing::IsEmpty()); });

    press("Sew");
    // Each of the two pieces brings the picker up once when the zone is sewn from its beginning.
    for (int piece = 0; piece < 2; ++piece)
        answer("Cancel");
    // Waits for the tie-offs at the end of the second piece. Its end lies right of its start, and
    // the upper edge of the zone is at y = 1, so the conditions on x and y rule out the tie-offs
    // at its start.
    when([&] {
        return sewingRun::state.tieOffsRunning && controller.position().x > startOf(1).x + 0.5F &&
               controller.position().y < 1.1F;
    });
    touch("Stop");
    expectText("Sewing Paused");
    press("Pull Bobbin");
    answer("Cancel");
    expectText("Push the machine aside");
    then([&] {
        const plotObject& plot = plotObject::shared();
        // A line sewn before the pause must still be drawn as sewn after the bobbin thread was
        // pulled. Its middle is probed, away from the ends that it shares with its neighbours.
        const PlotLine& sewn = plot.stitchAry.lines.at(40);
        const QPoint pixel = plot.destObj->toPixel((sewn.x1 + sewn.x2) / 2, (sewn.y1 + sewn.y2) / 2);
        EXPECT_EQ(plot.destObj->pixel(pixel.x(), pixel.y()), plotColours::sewn);
        EXPECT_LT(MyMath::distancePoints(stitchedAt, plotObject::shared().stitchAry.lines.back().start()),
                  0.06);
        controller.clearLog();
    });
    press("Resume");
    expectText("Zone Finished");
    // Resuming sews only the rest near the end. Had the piece been started afresh, the path would
    // reach back to its start.
    then([&] { EXPECT_GT(ExtentsTracker::of(controller.sewnPath()).minX(), startOf(1).x + 0.5F); });

    // The path may begin at the start of the second piece but not left of it, where the first
    // piece lies.
    const auto expectSecondPieceSewn = [&] {
        expectText("Zone Finished");
        then([&] {
            EXPECT_GT(ExtentsTracker::of(controller.sewnPath()).minX(), startOf(1).x - 0.1F);
            controller.clearLog();
        });
    };
    then([&] { controller.clearLog(); });
    press("Sew Again");
    press("Sew");
    // Starting at point 3 leaves out the first piece, so the picker comes only once.
    answer("3");
    expectSecondPieceSewn();

    press("Sew Again");
    press("Pull Bobbin");
    expectWindow("frmPointPicker");
    for (const char* button : {"Next", "Down"})
        touch(button);
    answer("3");
    expectText("Push the machine aside");
    then([&] {
        // The start is looked up when this step runs, after the picker has closed, so the
        // comparison uses the end points as they then stand.
        EXPECT_LT(MyMath::distancePoints(stitchedAt, startOf(1)), 0.06);
        controller.clearLog();
    });
    press("Resume");
    expectSecondPieceSewn();
    go();
}
