/*
 * Takes the carriage through its self test, lost cables, power cuts and stops, and checks that
 * nothing moves or is sewn from corners the controller no longer knows. Tests change the simulated
 * controller inside then() and wait with when() until it has reached a state, such as enough
 * stitches, before they interfere. Unplugging alone leaves the corners valid, whereas a restart
 * loses them, and most of the expected messages depend on that difference.
 */
#include "journeys/Journey.h"

TEST_F(Journey, testsTheCarriageAndStopsIt) {
    // Slows each move so that Stop arrives during the perimeter run. Twenty moves take about 4
    // seconds, and fewer than 40 of the 85 may have been sent by the end, which leaves Stop about
    // as long again to take effect.
    controller.millisecondsPerMove = 200;
    plugInCarriage();
    touch("Help");
    touch("Self Test");
    pushCarriage({3, 2});
    touch("Encoder");
    // The encoder counts 1000 to the unit, so x 3 reads 3000.
    expectText("X:  3000");
    touch("Perimeter");
    touch("Go");
    when([&] { return controller.moves().size() >= 20; });
    touch("Stop");
    expectNoText("Stop");
    then([&] { EXPECT_LT(controller.count("MA"), 40) << "of 85"; });
    touch("Motor");
    expectText("Engaged");
    touch("Exit Self Tests");
    pushCarriage({5, 4});

    then([&] { controller.unplug(); });
    expectText("Check the Cables and Power");
    touch("Ignore");
    expectText("The carriage is not connected");
    touch("Reconnect");
    // The log is emptied here so that the moves of the perimeter run don't count in the check
    // after the stopped test move.
    then([&] {
        controller.plugIn();
        controller.clearLog();
    });
    touch("Retry");
    expectText("move the carriage to the center");
    touch("OK");
    // Stop has to fall between the engaging of the motors and the first move, so that no move is
    // logged and the motors are released again.
    when([&] { return controller.isEngaged(); });
    touch("Stop");
    expectText("The test move was stopped");
    then([&] { EXPECT_TRUE(controller.moves().empty() && !controller.isEngaged()); });
    touch("Simulation");
    expectText("Simulation: no carriage is connected");
    go();
}

TEST_F(Journey, asksForTheCornersAfterEveryStartAndAfterAPowerCut) {
    const auto openPattern = [this] {
        touch("Open a Pattern");
        chooseFile(R"(Block\Garden Snail)");
    };
    const auto showCorners = [this] {
        expectText("Safe Area: First Corner");
        pressAt({-9, -4}, "Top Left");
        pressAt({20, 9}, "Bottom Right");
        expectWindow("frmPlacement");
        touch("Sew");
        touch("Yes");
    };
    // The size of the last run is in its file, whether that run has left both corners or one.
    plugInNewCarriage();
    openPattern();
    // Leaves after only one corner, which must not count as a Safe Area: the next opening asks for
    // the first corner again.
    pressAt({-9, -4}, "Top Left");
    touch("Back");
    takePicture("notSet");
    touch("OK");
    expectWindow("frmMaster");
    openPattern();
    showCorners();
    press("Sew");
    when([&] { return controller.sewnPath().size() > 30; });
    unplugInAMove();
    expectText("Check the Cables and Power");
    // The restart while unplugged stands for the power cut. Clearing the log lets the later check
    // prove that Resume itself sent no move.
    then([&] {
        controller.restart();
        controller.clearLog();
        controller.plugIn();
    });
    touch("Retry");
    touch("OK");
    press("Resume");
    expectText("does not know where the Safe Area is");
    takePicture("originLost");
    then([&] { EXPECT_TRUE(controller.moves().empty() && !controller.isEngaged()); });
    touch("OK");
    expectText("Touch Back");
    press("Back");
    expectWindow("frmPlacement");
    touch("Back");
    touch("No");
    openPattern();
    showCorners();
    press("Sew");
    when([&] { return controller.sewnPath().size() > 30; });
    touch("Stop");
    expectText("Sewing Paused");

    // What was placed from the old corner is not sewn from the new one.
    then([&] { controller.restart(); });
    press("Resume");
    expectText("does not know where the Safe Area is");
    touch("OK");
    press("Back");
    touch("Sew");
    touch("Yes");
    expectText("Safe Area: First Corner");
    // The first corner is 2 further right and 1 further down in the numbers than before, while the
    // second stays, so the old placement would land elsewhere.
    pressAt({-7, -3}, "Top Left");
    pressAt({20, 9}, "Bottom Right");
    expectText("has to be placed anew");
    touch("OK");
    expectWindow("frmPlacement");
    go();
}

TEST_F(Journey, placesAndSewsOnWhenTheCableIsBack) {
    plugInNewCarriage();
    touch("Open a Pattern");
    chooseFile(R"(Block\Garden Snail)");
    pressAt({0, 0}, "Top Left");
    pressAt({42, 12}, "Bottom Right");
    touch("Block");
    // Only the cable is pulled, with no restart, so after plugging in again placing goes on
    // without asking for the corners.
    then([this] { controller.unplug(); });
    touch("Ignore");
    touch("Sew");
    touch("Yes");
    expectText("then try again");
    then([this] { controller.plugIn(); });
    touch("OK");
    pushCarriage({5, 2});
    touchAt({18, 3});
    expectText("Place more points");
    touch("Sew");
    press("Sew");
    when([this] { return controller.sewnPath().size() > 30; });
    touch("Stop");
    press("Back");
    expectText("has to be sewn from its first stitch again");
    touch("Yes");
    touch("Back");
    touch("No");

    // At home, too: nothing is placed on a carriage that has lost its corners, and nothing sewn by pushing
    // it.
    touch("Record");
    touch("Regulator: Off");
    // Here the controller restarts as well. The log is cleared after the regulator was touched, so
    // the one SS0 counted below was sent after this point.
    then([this] {
        controller.unplug();
        controller.restart();
        controller.clearLog();
    });
    touch("Ignore");
    touch("Back");
    then([this] { controller.plugIn(); });
    touch("Open a Pattern");
    chooseFile(R"(Block\Garden Snail)");
    expectText("Safe Area: First Corner");
    then([this] { EXPECT_EQ(controller.count("SS0"), 1) << "the regulator"; });
    pressAt({0, 0}, "Top Left");
    pressAt({42, 12}, "Bottom Right");
    touch("Block");
    // Restarts between the choice of placement and its first point, so the refusal has to come
    // while placing and not only at sewing.
    then([this] { controller.restart(); });
    pushCarriage({5, 2});
    touchAt({18, 3});
    expectText("does not know where the Safe Area is");
    go();
}
