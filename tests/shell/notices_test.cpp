#include "core/program/sysLinks.h"
#include "core/records/xmiUtils.h"
#include "online/updates/notifications.h"
#include "pattern/files/Encryption.h"
#include "platform/clock.h"
#include "shell/frmNotifications.h"
#include "shell/frmZircalFeatures.h"
#include "support/installFolder.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"
#include "support/webServer.h"

#include <QAbstractButton>
#include <QLabel>

#include <gmock/gmock.h>

namespace {

std::string textsOf(const QWidget& window) {
    std::string texts;
    for (const QLabel* label : window.findChildren<QLabel*>())
        if (label->isVisible()) texts += label->text().toStdString() + "|";
    return texts;
}
bool canPress(const QWidget& window, const char* caption) {
    for (const QAbstractButton* button : window.findChildren<QAbstractButton*>())
        if (button->text() == QString::fromUtf8(caption)) return button->isVisible() && button->isEnabled();
    return false;
}

}  // namespace

TEST(Notifications, areShownOneAtATimeTheNewestFirst) {
    const TemporaryInstallFolder folder({{R"(supt\auxfiles\newNotification.txt)", "<NOTICE>new</NOTICE>"}});
    const std::string notices =
        "<CURRENTIDX>3</CURRENTIDX>"
        "<0><TITLE>B</TITLE><MESSAGE>new</MESSAGE><LINK>https://b</LINK></0>"
        "<1><TITLE>A</TITLE><MESSAGE>old</MESSAGE><LINK>C:\\run.exe</LINK></1>"
        "<2><LINK>DownloadPatterns</LINK><LINKCAPTION>Get them</LINKCAPTION></2>";
    folder.add(R"(supt\auxfiles\notifications.txt)", Encryption::sealDataText(notices));
    frmNotifications form;
    form.show();
    EXPECT_EQ(folder.read(R"(supt\auxfiles\newNotification.txt)"), "") << "they count as read";
    EXPECT_EQ(textsOf(form), "B|new|1/3|");
    EXPECT_TRUE(canPress(form, "https://b") && canPress(form, "Prev") && !canPress(form, "Next"));
    press(form, "Prev");
    EXPECT_EQ(textsOf(form), "A|old|2/3|");
    EXPECT_TRUE(!canPress(form, "C:\\run.exe") && canPress(form, "Next"));
    press(form, "Prev");
    EXPECT_TRUE(!canPress(form, "Prev") && canPress(form, "Get them"));
    const ScriptedAnswers answers;
    press(form, "Get them");
    ASSERT_EQ(answers.questions.size(), 1U);
    EXPECT_THAT(answers.questions[0].message, testing::HasSubstr("No pattern server"));
}

TEST(Notifications, appearAsSoonAsTheyCome) {
    const TemporaryInstallFolder folder{{R"(supt\auxfiles\x)", ""}};
    const WebServer server(ok("<NOTICE><KEEP>9</KEEP><COUNT>1</COUNT><0><TITLE>Sale</TITLE></0></NOTICE>"));
    Defines::sysLinks = xmiUtils::makeTag(server.url(), "UPDATESITE");
    frmNotifications form;
    form.show();
    EXPECT_TRUE(platform::waitUntil([&] { return textsOf(form).starts_with("Sale|"); }, 20'000));
    EXPECT_EQ(folder.read(R"(supt\auxfiles\newNotification.txt)"), "") << "it counts as read";
    Defines::sysLinks.clear();
}

TEST(Notifications, sayWhenThereAreNone) {
    const TemporaryInstallFolder folder({{R"(supt\auxfiles\notifications.txt)", "<0>414243damaged</0>"}});
    frmNotifications form;
    form.show();
    EXPECT_THAT(textsOf(form), testing::HasSubstr("There are currently no notifications."));
    EXPECT_FALSE(canPress(form, "Prev") || canPress(form, "Next"));
}

TEST(AdvancedFeatures, leaveTheChosenOneForTheHomeScreen) {
    const TemporaryInstallFolder folder;
    frmZircalFeatures features;
    features.show();
    press(features, "Multi-Pattern Placement");
    EXPECT_FALSE(features.isLoaded());
    EXPECT_EQ(features.advancedFeatureChoice, "MultiPatternPlacement");

    frmZircalFeatures tutorials([](std::string_view tutorial) { return tutorial == "Panto Advanced"; });
    tutorials.show();
    press(tutorials, "Tutorial");
    EXPECT_EQ(tutorials.advancedFeatureChoice, "");
    EXPECT_EQ(tutorials.advancedFeatureTutorial, "Panto Advanced");
}
