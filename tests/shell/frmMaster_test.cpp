#include "shell/frmMaster.h"

#include "core/fileDialog.h"
#include "files/dialog/FileGrid.h"
#include "files/dialog/frmFileAccess.h"
#include "machine/FakeLink.h"
#include "pattern/files/Encryption.h"
#include "platform/clock.h"
#include "shell/startFolder.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"

#include <QAbstractButton>
#include <QApplication>
#include <QTest>
#include <QTimer>

#include <gmock/gmock.h>

namespace {

bool offers(const frmMaster& home, const char* function) {
    const auto* button = home.findChild<QAbstractButton*>(QString::fromLatin1(function));
    return button && button->isVisible();
}

}  // namespace

TEST(HomeScreen, standsAfterThreeQuestionsThatAreNeverAskedAgain) {
    const StartFolder folder;
    {
        ModalWindow agreement("frmLicenseAgreement", [](QWidget& window) { press(window, "Accept"); });
        ModalWindow frame("frmSelectFrame", [](QWidget& window) { press(window, "Hoop Frame"); });
        ModalWindow machine("frmSewingMachineInfo", [](QWidget& window) { press(window, "OK"); });
        frmMaster home;
        home.show();
        EXPECT_TRUE(platform::waitUntil([&] { return offers(home, "selectandsew"); }, 60'000));
    }
    forgetSettings();
    frmMaster home;
    home.show();
    EXPECT_TRUE(offers(home, "selectandsew") && offers(home, "settings") && offers(home, "exit"));
    EXPECT_EQ(Encryption::state.operatingMode, 2) << "there is no carriage";
}

TEST(HomeScreen, opensAPatternAndLeaves) {
    const StartFolder folder;
    folder.answerFirstQuestions();
    fileDialog::windows.fileAccess = [] { frmFileAccess().showModal(); };
    frmMaster home;
    home.show();
    QApplication::processEvents();  // to lay out the buttons
    {
        const ModalWindow files("frmFileAccess", [](QWidget& window) {
            auto& grid = *window.findChild<FileGrid*>();
            QTest::mouseClick(&grid, Qt::LeftButton, {}, grid.cellAt(0).center());
            press(window, "Open");
        });
        const ModalWindow pattern("frmPlotTester", [](QWidget& window) { press(window, "Close"); });
        press(home, "selectandsew");
    }
    QTimer::singleShot(0, &home, [&home] { press(home, "exit"); });
    EXPECT_EQ(QApplication::exec(), 0);
    EXPECT_FALSE(home.isLoaded());
    fileDialog::windows = {};
    fileDialog::state = {};
}

TEST(HomeScreen, connectsToTheCarriageOrGoesOnWithoutIt) {
    const StartFolder folder;
    folder.answerFirstQuestions();
    for (const auto& [tries, answer, mode] :
         {std::tuple{0, "", 0}, std::tuple{1, "Retry", 0}, std::tuple{1, "Cancel", 2}}) {
        const FakeLink link(tries);
        ScriptedAnswers answers({answer});
        frmMaster home;
        home.show();
        EXPECT_EQ(Encryption::state.operatingMode, mode) << answer;
        EXPECT_TRUE(offers(home, "selectandsew"));
    }
}

TEST(HomeScreen, isThereWithoutAProductConfigurationToo) {
    const StartFolder folder;
    folder.answerFirstQuestions();
    folder.add(R"(supt\auxfiles\Branding\NewProductConfiguration.txt)", "");
    frmMaster home;
    home.show();
    EXPECT_TRUE(offers(home, "selectandsew") && offers(home, "exit"));
}
