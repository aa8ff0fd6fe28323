#include "shell/frmMaster.h"

#include "carriage/FakeLink.h"
#include "core/program/KeyUtils.h"
#include "core/program/sysLinks.h"
#include "core/program/TheRegistry.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "online/analytics/Analytics.h"
#include "pattern/files/Encryption.h"
#include "platform/clock.h"
#include "shell/startFolder.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"
#include "support/webServer.h"

#include <QAbstractButton>
#include <QPointer>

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
    const std::string large = text::replaceAll(shipped, "378,160", "2147483647,2147483647");
    EXPECT_NE(large, shipped);
    for (const std::string& damaged : {std::string(), shipped.substr(0, shipped.find("<MAIN>\r\n")), large}) {
        folder.add(file, damaged);
        MasterConfig::state = {};
        frmMaster home;
        home.show();
        EXPECT_TRUE(offers(home, "selectandsew") && offers(home, "exit")) << damaged;
    }
}

TEST(HomeScreen, handsOverWhatEarlierRunsRecordedOnceItIsOnline) {
    const StartFolder folder;
    folder.answerFirstQuestions();
    const WebServer server(ok("<DATE>today</DATE>"));
    const std::string links = xmiUtils::makeTag(xmiUtils::makeTag(server.url(), "CLOUDDATEURL"), "LINKS");
    const std::string sealed = xmiUtils::getTag(Encryption::sealDataText(links), "0");
    folder.add(R"(supt\resources\Mappings\sysLinks.hex)", "00000000001" + sealed + "\r\nEND");
    folder.add(R"(supt\auxfiles\analytics\Map\AnalyticsMap.txt)", "<MAXFIELDS>1</MAXFIELDS>");
    folder.add(R"(supt\auxfiles\analytics\000007.txt)", "<ALYT>today,Home,Buttons,print,MG,1^</ALYT>");
    const TheRegistry settings;
    settings.SaveSetting("Analytics", "Endpoint", server.url("events"));
    frmMaster home;
    home.show();
    const QPointer<QAbstractButton> exit = home.findChild<QAbstractButton*>(QStringLiteral("exit"));
    const auto isHandedOver = [&server] {
        return std::ranges::any_of(server.requests, [](const std::string& request) {
            return request.starts_with("POST /events ") && request.ends_with("}]");
        });
    };
    EXPECT_TRUE(platform::waitUntil(isHandedOver, 20'000));
    EXPECT_TRUE(platform::waitUntil([] { return !Analytics::state.isUploading; }, 20'000));
    EXPECT_TRUE(exit) << "a finger may be on it, and nothing new has come";
    settings.DeleteSetting("Analytics", "");
    Analytics::state = {};
    KeyUtils::state = {};
    Defines::sysLinks.clear();
}
