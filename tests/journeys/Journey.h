// A quilter's road through the whole program, by touches alone. The steps are those of finger/Finger.h:
//
//     TEST_F(Journey, sewsABlock) {
//         plugInCarriage();                       // without it the program runs in simulation
//         touch("Open a Pattern");
//         chooseFile(R"(Block\Garden Snail)");
//         pushCarriage({3, 2});
//         touch("Sew");
//         when([&] { return controller.moves().size() >= 50; });
//         touch("Stop");
//         then([&] { EXPECT_FALSE(controller.isSewing); });
//         go();                                   // only now the program starts, and the steps are taken
//     }
//
// Each journey has a process and an install folder of its own, a jumping clock, no network and no desktop.
// The questions of the first start have been answered.
#pragma once

#include "platform/clock.h"
#include "simulator/SimulatedController.h"
#include "support/installFolder.h"
#include "support/TestFinger.h"

#include <gmock/gmock.h>

class Journey : public testing::Test, public TestFinger {
  protected:
    Journey();
    ~Journey() override;

    /// The first step: the program finds the simulated controller when it starts, and calibrates. Afterwards
    /// the carriage stands released at its origin, and the log is empty.
    void plugInNewCarriage();
    /// The same, as if the quilter had then shown it the corners of the stored safe area.
    void plugInCarriage();
    /// A step: the quilter leads the carriage there by hand, in inches. It waits for the motors to let go.
    void pushCarriage(MyPoint to, Where where = Where::current());
    /// A step: the cable comes off when the controller has got its next move, and what follows is lost.
    void unplugInAMove();

    // Steps on the sewing screen, with the carriage plugged in (sewingSteps.cpp)

    /// Touches a button of the front panel, which takes none within half a second of the last.
    void press(std::string_view button, Where where = Where::current());
    /// The same with the needle at a place.
    void pressAt(MyPoint needle, std::string_view button, Where where = Where::current());
    /// Has what is shown sewn to its end, without pauses for trimming or for nudging a zone's ends, and
    /// expects the controller's log to hold those stitches and no others.
    void sewAsShown(std::string_view button = "Sew", Where where = Where::current());

    /// Starts the program at its home screen, takes the steps and ends it.
    void go();
    /// After that, takes the same test once more, with the program started anew in this install folder.
    void goOnNextDay();
    /// Whether it is the second time.
    static bool isNextDay();

    platform::JumpingClock clock;
    TemporaryInstallFolder folder;  // as it ships: add what a journey needs, read what it has made
    SimulatedController controller;

  private:
    SimulatedPorts ports;
};
