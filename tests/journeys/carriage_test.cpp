#include "journeys/Journey.h"

TEST_F(Journey, testsTheCarriageAndStopsIt) {
    controller.millisecondsPerMove = 200;
    plugInCarriage();
    touch("Help");
    touch("Self Test");
    pushCarriage({3, 2});
    touch("Encoder");
    expectText("X:  3000");
    touch("Perimeter");
    touch("Go");
    when([&] { return controller.moves().size() >= 20; });
    touch("Stop");
    expectNoText("Stop");
    then([&] { EXPECT_LT(controller.count("MA"), 40) << "of 85"; });
    touch("Exit Self Tests");

    then([&] { controller.unplug(); });
    expectText("Check the Cables and Power");
    touch("Ignore");
    expectText("The carriage is not connected");
    touch("Reconnect");
    then([&] {
        controller.plugIn();
        controller.clearLog();
    });
    touch("Retry");
    expectText("move the carriage to the center");
    touch("OK");
    when([&] { return controller.isEngaged(); });
    touch("Stop");
    expectText("The test move was stopped");
    then([&] { EXPECT_TRUE(controller.moves().empty() && !controller.isEngaged()); });
    touch("Simulation");
    expectText("Simulation: no carriage is connected");
    go();
}
