#include "shell/frmMaster.h"

#include "core/text.h"
#include "machine/FakeLink.h"
#include "pattern/files/Encryption.h"
#include "platform/clock.h"
#include "shell/startFolder.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"

#include <QAbstractButton>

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

TEST(HomeScreen, isThereWithADamagedProductConfigurationToo) {
    const StartFolder folder;
    folder.answerFirstQuestions();
    const std::string file = R"(supt\auxfiles\Branding\NewProductConfiguration.txt)";
    const std::string shipped = folder.read(file);
    const std::string large = text::replaceAll(shipped, "400,260", "2147483647,2147483647");
    EXPECT_NE(large, shipped);
    for (const std::string& damaged : {std::string(), shipped.substr(0, shipped.find("<MAIN>\r\n")), large}) {
        folder.add(file, damaged);
        MasterConfig::state = {};
        frmMaster home;
        home.show();
        EXPECT_TRUE(offers(home, "selectandsew") && offers(home, "exit")) << damaged;
    }
}
