#include "shell/frmSettings.h"

#include "carriage/control/safeArea.h"
#include "geometry/points/sewingValues.h"
#include "shell/startFolder.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"
#include "zones/model/frameChange.h"

#include <QAbstractButton>
#include <QFile>
#include <QListWidget>

#include <gmock/gmock.h>

namespace {

class SettingsTest : public testing::Test {
  protected:
    SettingsTest() {
        folder.answerFirstQuestions();
        TsUtilities::readWriteSafeArea("INIT");
        MasterConfig::toObject();
        ZoneMargins::init();
        ZoneSettings::readSettings();
        settingsAction::state.currentScreenName = "HOME";
    }
    /// Changes one of the four settings.
    static void change(frmSettings& form, int setting) {
        const auto buttons = form.findChildren<QAbstractButton*>();
        int index = 0;
        for (QAbstractButton* button : buttons)
            if (button->text() == QStringLiteral("Change") && index++ == setting) button->click();
    }
    static std::string changed() { return settingsAction::state.changedSettings; }

    StartFolder folder;
};

}  // namespace

TEST_F(SettingsTest, changeTheFrameAndKeepTheZoneScaleSetAfterwards) {
    ScriptedAnswers answers({"Cancel", "Yes"});
    frmSettings form;
    change(form, 0);
    EXPECT_EQ(changed(), "") << "closing the question changes nothing";
    {
        ModalWindow frame("frmSelectFrame", [](QWidget& window) { press(window, "Fabric Scrolling Frame"); });
        change(form, 0);
    }
    EXPECT_EQ(changed(), "FRAME,ZONEBUFFER");
    EXPECT_EQ(programEnd::state.restartRequest, "RESTART");
    {
        ModalWindow height("frmKeyPad", [](QWidget& window) {
            press(window, "9");
            press(window, "0");
            press(window, "OK");
        });
        change(form, 3);
    }
    EXPECT_EQ(ZoneMargins::state.current.toString(), "1,0.9");
    EXPECT_EQ(ZoneMargins::getMyDefaultZoneMargins(), "1,0.9");
}

TEST_F(SettingsTest, keepTheNamedFrameWhenAnotherIsNotChosenAfterAll) {
    folder.add(R"(supt\auxfiles\framenames.txt)", "<NAMES>*Ring,Rail</NAMES><SELECTED>Ring</SELECTED>");
    ScriptedAnswers answers({"Yes"});
    const ModalWindow names("frmCombo", [](QWidget& window) { press(window, "Other"); });
    const ModalWindow kinds("frmSelectFrame", [](QWidget& window) { press(window, "Cancel"); });
    frmSettings form;
    change(form, 0);
    EXPECT_EQ(Utils::frameNames("GETNAME"), "Ring");
}

TEST_F(SettingsTest, takeAFrameByItsName) {
    folder.add(R"(supt\auxfiles\framenames.txt)", "<NAMES>*Ring, Rail</NAMES><SELECTED>Ring</SELECTED>");
    const ScriptedAnswers answers({"Yes", "Yes"});
    frmSettings form;
    const ModalWindow names("frmCombo", [](QWidget& window) { press(window, "Rail"); });
    change(form, 0);
    EXPECT_EQ(Utils::frameNames("GETNAME") + " " + Utils::getFrameType(), "Rail SCROLL");
    // Another screen changes its type; closing the list changes nothing.
    Utils::setFrameType("HOOP");
    const ModalWindow closed("frmCombo", [](QWidget& window) { window.close(); });
    change(form, 0);
    EXPECT_EQ(Utils::frameNames("GETNAME") + " " + Utils::getFrameType(), "Rail HOOP");
}

TEST_F(SettingsTest, stayWhenTheFirstKeypadIsClosed) {
    ZoneMargins::setCurrent(0.7F, 0.7F);  // as zones at work may have it
    const std::string zones = ZoneMargins::readZoneMarginFile();
    frmSettings form;
    for (const int setting : {2, 3}) {
        const ModalWindow width("frmKeyPad", [](QWidget& window) { press(window, "Cancel"); });
        change(form, setting);
        EXPECT_EQ(changed(), "");
    }
    EXPECT_EQ(ZoneMargins::readZoneMarginFile(), zones);
}

TEST_F(SettingsTest, sayWhenANewSizeCannotBeStored) {
    const ScriptedAnswers answers;
    frmSettings form;
    for (const auto& [setting, file] : {std::pair{2, R"(supt\auxfiles\debugSafeArea.txt)"},
                                        std::pair{3, R"(supt\auxfiles\zoneMarginFile.txt)"}}) {
        QFile::setPermissions(platform::realPath(folder.path(file)), QFile::ReadOwner);
        const auto enter = [](QWidget& window) {
            press(window, "5");
            press(window, "5");
            press(window, "OK");
        };
        const ModalWindow width("frmKeyPad", enter);
        const ModalWindow height("frmKeyPad", enter);
        change(form, setting);
    }
    ASSERT_EQ(answers.questions.size(), 2U);
    EXPECT_THAT(answers.questions[0].message, testing::StartsWith("The safe area could not be stored:"));
    EXPECT_THAT(answers.questions[1].message, testing::StartsWith("The zone scale could not be stored:"));
}

TEST_F(SettingsTest, forgetWhatWasChangedBack) {
    frmSettings form;
    const auto choose = [&](const char* model) {
        ModalWindow machine("frmSewingMachineInfo", [&](QWidget& window) {
            auto* list = window.findChildren<QListWidget*>().last();
            list->setCurrentItem(list->findItems(QString::fromLatin1(model), Qt::MatchExactly).first());
            press(window, "OK");
        });
        change(form, 1);
    };
    choose("Domestic");
    EXPECT_EQ(changed(), "SEWINGMACHINE");
    choose("Long Arm");
    EXPECT_EQ(changed(), "");
}

TEST_F(SettingsTest, setTheSafeAreaOnTheKeypad) {
    frmSettings form;
    {
        ModalWindow width("frmKeyPad", [](QWidget& window) {
            press(window, "3");
            press(window, "0");
            press(window, "OK");
        });
        ModalWindow height("frmKeyPad", [](QWidget& window) { window.close(); });
        change(form, 2);
    }
    EXPECT_EQ(changed(), "SAFEAREA");
    EXPECT_EQ(folder.read(R"(supt\auxfiles\debugSafeArea.txt)"),
              "<WIDTH>30</WIDTH>\r\n<HEIGHT>12</HEIGHT>\r\n");

    settingsAction::state.currentScreenName = "E2E";
    ScriptedAnswers answers;
    change(form, 2);
    EXPECT_EQ(answers.questions.size(), 1U);
}
