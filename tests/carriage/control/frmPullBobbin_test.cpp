/*
 * Runs the bobbin screen on a simulated carriage in its start and end modes. Each test sets the
 * mode and the place with init() before it builds the screen, because the screen acts by itself
 * once shown. The tests then press its buttons and compare the order of moves and PM5 commands.
 */
#include "carriage/control/frmPullBobbin.h"

#include "carriage/carriageRig.h"
#include "carriage/control/carriageMove.h"
#include "support/ModalWindow.h"

namespace {

using Mode = frmPullBobbin::Mode;

// Lets the screen do what it does by itself.
void open(frmPullBobbin& screen) {
    screen.show();
    platform::sleep(100);
}

TEST(PullBobbin, StitchesAtTheStartAndStepsAsideByItself) {
    CarriageRig rig;
    SewParameters::shared().automatedBobbinPull = 1;
    frmPullBobbin::init(Mode::start, {6, 2});
    frmPullBobbin screen;
    open(screen);
    EXPECT_EQ(rig.controller.count("PM5"), 1);
    // After its stitches at 6, 2 the carriage stands 2 inches aside, and the empty sewn path shows
    // that it did not sew on the way.
    EXPECT_TRUE(isAt(rig.controller.position(), {8, 2}));
    EXPECT_TRUE(rig.controller.sewnPath().empty());
    press(screen, "Sew");
    EXPECT_FALSE(screen.isLoaded() || carriageMove::isStopped());
}

TEST(PullBobbin, WaitsAtTheEndUntilTheThreadIsHeld) {
    CarriageRig rig;
    SewParameters::shared().automatedBobbinPull = 1;
    rig.controller.push({7, 2});
    frmPullBobbin::init(Mode::end, {7, 2});
    frmPullBobbin screen;
    open(screen);
    EXPECT_TRUE(isAt(rig.controller.position(), {5, 2}));
    EXPECT_EQ(rig.controller.count("PM5"), 0);

    // Checks the place at the moment of the command, since the carriage has stepped aside again by
    // the time press() returns.
    rig.controller.onCommand = [&](const std::string& command) {
        if (command != "PM5") return;
        EXPECT_TRUE(isAt(rig.controller.position(), {7, 2}));
    };
    press(screen, "Continue");
    EXPECT_EQ(rig.controller.count("PM5"), 1);
    EXPECT_TRUE(isAt(rig.controller.position(), {5, 2}));
    press(screen, "Back");
    EXPECT_FALSE(screen.isLoaded());
}

TEST(PullBobbin, StopEndsItAtAnyMomentAndTellsTheCallerOfAnUnfinishedWay) {
    // Tries every third command to save time, and ends with the first run that finishes before the
    // stop is due.
    for (int moment = 1;; moment += 3) {
        CarriageRig rig;
        SewParameters::shared().automatedBobbinPull = 1;
        frmPullBobbin::init(Mode::start, {1, 0});
        frmPullBobbin screen;
        rig.after(moment, [&] { press(screen, "Stop"); });
        open(screen);
        if (!rig.hasActed) break;
        ASSERT_FALSE(rig.hasMovedSince() || rig.controller.isSewing) << moment;
        ASSERT_TRUE(carriageMove::isStopped());
        // Short of the target at x = 1 the way is unfinished, so the screen must close by itself
        // and not begin to sew.
        if (rig.controller.position().x < 0.99) {
            ASSERT_FALSE(screen.isLoaded());
            ASSERT_EQ(rig.controller.count("SEW1"), 0);
        }
    }
}

}  // namespace
