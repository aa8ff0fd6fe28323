#include "shell/OnlyCopy.h"

#include "platform/clock.h"
#include "support/installFolder.h"

#include <gtest/gtest.h>

TEST(OnlyCopy, keepsASecondOneOutAndNobodyAfterACrash) {
    const platform::JumpingClock clock;
    const TemporaryInstallFolder folder;
    {
        OnlyCopy first, second;
        EXPECT_TRUE(first.isAlone());
        EXPECT_FALSE(second.isAlone());
    }
    const std::string here = QSysInfo::machineHostName().toStdString();
    for (const std::string& leftBehind : {"999999999\nLunivar\n" + here + "\n", std::string("\n")}) {
        folder.add("running.lock", leftBehind);
        EXPECT_TRUE(OnlyCopy().isAlone()) << leftBehind;
    }
}
