/*
 * Checks the small choices the program keeps: on/off words, the action that follows a change of
 * settings, remembered answers, the run mode and the folders. Those kept on disk are tested in a
 * temporary install folder, with questions to the user answered by a script. Some of the state is
 * global, so tests reset it, partly to imitate a new start.
 */
#include "core/files/fileManager.h"
#include "core/files/programFolders.h"
#include "core/program/runMode.h"
#include "core/program/settingsAction.h"
#include "core/program/smallSettings.h"
#include "core/text/flagWords.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <QFile>

#include <gmock/gmock.h>

TEST(FlagWords, areReadInAnyCaseAndWrittenInTheirStyle) {
    for (const char* on : {"on", "Yes", "true", "TRUE", "1"})
        EXPECT_TRUE(Utils::isOn(on)) << on;
    // Blanks are not trimmed, and "1" is the only number here that means on.
    for (const char* off : {"", "OFF", " ON", "ON ", "2", "-1"})
        EXPECT_FALSE(Utils::isOn(off)) << off;

    const auto both = [](const char* style) {
        return Utils::formatOnOff(true, style) + "/" + Utils::formatOnOff(false, style);
    };
    EXPECT_EQ(both("o"), "ON/OFF");
    EXPECT_EQ(both("n"), "YES/NO");
    EXPECT_EQ(both("0"), "1/0");
    // The style is a single letter or digit; "ON" is none of them and falls back to TRUE/FALSE.
    EXPECT_EQ(both("ON"), "TRUE/FALSE");
}

TEST(SettingsAction, followsFromTheScreenAndTheFirstChangeThatMatters) {
    struct Case {
        const char *screen, *changed, *action;
    };
    // The answer depends on the screen as well as on the change: ZONEBUFFER means EXITQI on QI but
    // nothing on PANTO.
    for (const Case& test : {Case{"QI", "SAFEAREA,FRAME", "RESTART"}, Case{"QI", "ZONEBUFFER", "EXITQI"},
                             Case{"E2E", "SAFEAREA,SEWINGMACHINE", "GOHOME"}, Case{"PANTO", "ZONEBUFFER", ""},
                             Case{"HOME", "SEWINGMACHINE", "RESTART"}, Case{"HOME", "SAFEAREA", ""},
                             Case{"CORVANEL", "SAFEAREA", ""}, Case{"", "FRAME", ""}}) {
        // The old action is filled in so that an empty result proves it was cleared, not merely
        // never set.
        settingsAction::state = {test.screen, test.changed, "of the time before"};
        Utils::decideSettingsAction();
        EXPECT_EQ(settingsAction::state.settingsAction, test.action) << test.screen << ": " << test.changed;
    }
    settingsAction::state = {};
}

TEST(SmallSettings, areRememberedAcrossStarts) {
    const TemporaryInstallFolder folder;
    // The folders come first because the answers are saved in files below them.
    QuiltFiler::createFolderStructure();
    EXPECT_EQ(Utils::getAgreementResponse(), "FALSE");
    Utils::setAgreementResponse("TRUE");
    EXPECT_EQ(Utils::getAgreementResponse(), "TRUE");
    // The value is stored with a blank on either side, yet it is read back without them.
    EXPECT_EQ(folder.read(R"(supt\auxfiles\LicenseAgreementResponse.txt)"), "<0> TRUE </0>\r\n");

    Utils::lastPantoMode("SET", "ADVANCED");
    EXPECT_EQ(Utils::lastPantoMode("GET"), "ADVANCED");

    Utils::setDialogResponse("OK,3");
    EXPECT_EQ(Utils::getDialogResponse(), "OK,3");
    // Reading the response also uses it up, so a second read finds nothing.
    EXPECT_EQ(Utils::getDialogResponse(), "");

    ScriptedAnswers answers({"Yes", "Cancel"});
    EXPECT_TRUE(Utils::doubleClickPopup("SET"));
    EXPECT_TRUE(Utils::doubleClickPopup("SET")) << "closing the question changes nothing";
    // With the memory emptied, INIT can know the "Yes" only from what was saved.
    smallSettings::state = {};
    EXPECT_TRUE(Utils::doubleClickPopup("INIT"));
    smallSettings::state = {};
}

TEST(RunMode, isChangedOrSaysWhyNot) {
    const TemporaryInstallFolder folder({{R"(supt\auxfiles\enable.txt)", "<0>0</0>"}});
    const ScriptedAnswers answers;
    EXPECT_TRUE(runMode::choose(runMode::simulation));
    EXPECT_EQ(runMode::chosen(), runMode::simulation);
    // A read-only file makes the next change fail: the mode must stay at simulation, and the user
    // is told once. The check for no questions belongs before that attempt.
    QFile::setPermissions(platform::realPath(R"(supt\auxfiles\enable.txt)"), QFile::ReadOwner);
    EXPECT_TRUE(answers.questions.empty());
    EXPECT_FALSE(runMode::choose(runMode::normal));
    EXPECT_EQ(runMode::chosen(), runMode::simulation);
    EXPECT_EQ(answers.questions.size(), 1);
}

TEST(ProgramFolders, areMadeWhereTheyAreMissing) {
    const TemporaryInstallFolder folder({{R"(Patterns\Custom\Rose.kpf)", "rose"}});
    // The second step runs only if the first succeeds. Existing files, like the rose, must survive
    // both.
    EXPECT_TRUE(QuiltFiler::createFolderStructure() && QuiltFiler::createZoneProjectFolders());
    for (const char* name : {"tmp", "Undo", R"(supt\auxfiles\messages)", R"(plugins\tellux\local)",
                             R"(Patterns\Zone Projects\Auto-saved Zone Projects)"})
        EXPECT_TRUE(fileManager::folderExists(QuiltFiler::programSubfolder(name))) << name;
    EXPECT_EQ(folder.read(R"(Patterns\Custom\Rose.kpf)"), "rose");
}
