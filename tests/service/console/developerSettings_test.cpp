/*
 * Checks the settings that developers keep in small files below supt\auxfiles, and the form that
 * chooses the operating mode. The tests save through the settings' functions or press a button,
 * then compare the values read back and the exact file contents. Some of the state is global to
 * the program, so the tests that change it reset it at their end.
 */
#include "core/program/developerSettings.h"

#include "core/program/Debug.h"
#include "core/program/developerSwitches.h"
#include "core/program/programEnd.h"
#include "pattern/files/Encryption.h"
#include "service/console/frmOperationMode.h"
#include "support/installFolder.h"
#include "support/ModalWindow.h"

#include <gtest/gtest.h>

namespace {

class DeveloperSettings : public testing::Test {
  protected:
    std::string read(const std::string& file) const { return install.read(R"(supt\auxfiles\)" + file); }

    const TemporaryInstallFolder install{{R"(supt\auxfiles\backdoors\x)", ""}};
};

}  // namespace

TEST_F(DeveloperSettings, turnOnlySwitchesThatTheFileHas) {
    // There is no switch file yet, so nothing can be turned.
    EXPECT_FALSE(developerSettings::turnSwitch("EDITFORMS", true));
    install.add(R"(supt\auxfiles\backdoors\traps.txt)", "<EDITFORMS>OFF</EDITFORMS>\r\n<OTHER>x</OTHER>\r\n");
    EXPECT_TRUE(developerSettings::turnSwitch("EDITFORMS", true));
    EXPECT_FALSE(developerSettings::turnSwitch("RVDEBUG", true));
    EXPECT_TRUE(EnableHandler::getTrap("EDITFORMS"));
    EXPECT_TRUE(developerSettings::turnSwitch("EDITFORMS", false));
    // Turning the switch on and off again gives back the same bytes, with the other entry
    // untouched.
    EXPECT_EQ(read(R"(backdoors\traps.txt)"), "<EDITFORMS>OFF</EDITFORMS>\r\n<OTHER>x</OTHER>\r\n");
}

TEST_F(DeveloperSettings, haveTheirUsualValuesUntilTheyAreSet) {
    using namespace developerSettings;
    EXPECT_EQ(lockTime(), 0);
    EXPECT_EQ(testCycles().least, 1);
    EXPECT_EQ(testCycles().most, 10);
    EXPECT_TRUE(saveLockMinutes(5) && saveTestCycles({0, 50}) && saveHandleBarFolder(R"(C:\bars)") &&
                saveCollapseMode(true));
    // Saved in minutes but read in milliseconds: 5 * 60,000 = 300,000.
    EXPECT_EQ(lockTime(), 300'000);
    // A saved 0 counts as a value and doesn't fall back to the usual 1.
    EXPECT_EQ(testCycles().least, 0);
    EXPECT_EQ(testCycles().most, 50);
    EXPECT_EQ(handleBarFolder(), R"(C:\bars)");
    EXPECT_EQ(read("debugCycles.txt"), "<MIN>0</MIN>\r\n<MAX>50</MAX>\r\n");
    // Cleared first, so that a true afterwards can only come from the file.
    Debug::state.collapseDebug = false;
    Debug::readCollapseMode();
    EXPECT_TRUE(Debug::state.collapseDebug);
    Debug::state = {};
}

TEST_F(DeveloperSettings, chooseTheModeOfTheNextStart) {
    Encryption::setOperatingMode(1);
    // Cancel has to come first: it expects no file and no restart request, and the second round
    // leaves both behind.
    for (const auto& [button, file, request] :
         {std::array{"Cancel", "", ""}, std::array{"2", "<0>2</0>\r\n", "RESTART"}}) {
        std::string caption;
        ModalWindow window("frmOperationMode", [&, name = button](QWidget& form) {
            caption = form.windowTitle().toStdString();
            press(form, name);
        });
        frmOperationMode().showModal();
        EXPECT_EQ(caption, "Operation Mode: DEBUG");
        EXPECT_EQ(read("enable.txt"), file);
        EXPECT_EQ(programEnd::state.restartRequest, request);
    }
    programEnd::state = {};
    Encryption::setOperatingMode(0);
}
