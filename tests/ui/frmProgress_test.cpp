/*
 * Moves the clock by hand to check when the progress window appears and when goOn() closes it.
 */
#include "ui/messages/frmProgress.h"

#include "platform/clock.h"
#include "support/ModalWindow.h"

#include <gtest/gtest.h>

namespace {

TEST(frmProgress, appearsForLongWorkOnlyAndStopsIt) {
    platform::JumpingClock clock;
    frmProgress progress("Copying");
    EXPECT_TRUE(progress.goOn(0, 3));
    EXPECT_FALSE(progress.isLoaded());
    clock.advance(1000);
    EXPECT_TRUE(progress.goOn(1, 3));
    EXPECT_TRUE(progress.isVisible());
    press(progress, "Stop");
    // Stop takes effect at the next goOn(), whose false tells the caller to end the work.
    EXPECT_FALSE(progress.goOn(2, 3));
    EXPECT_FALSE(progress.isLoaded());
}

TEST(frmProgress, closesWhenAllIsDone) {
    platform::JumpingClock clock;
    frmProgress progress("Copying");
    clock.advance(1000);
    EXPECT_TRUE(progress.goOn(1, 2));
    // Reaching the total closes the window but still returns true, unlike Stop.
    EXPECT_TRUE(progress.goOn(2, 2));
    EXPECT_FALSE(progress.isLoaded());
}

}  // namespace
