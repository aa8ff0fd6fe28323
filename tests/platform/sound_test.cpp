/*
 * Playing a broken or a missing sound must print nothing, not even shortly afterwards, hence the
 * sleep before the captured output is read.
 */
#include "platform/sound.h"

#include "platform/clock.h"
#include "support/installFolder.h"

#include <gtest/gtest.h>

TEST(sound, IsMissedInSilence) {
    const TemporaryInstallFolder install{{"click.wav", "no sound"}};
    testing::internal::CaptureStderr();
    platform::playSound("click.wav");
    platform::playSound("missing.wav");
    platform::sleep(20);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
}
