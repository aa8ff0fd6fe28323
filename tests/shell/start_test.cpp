#include "machine/SewParameters.h"
#include "platform/clock.h"
#include "shell/ConfigureSoftware.h"
#include "shell/startFolder.h"
#include "support/house.h"
#include "support/scriptedAnswers.h"

#include <QDeadlineTimer>
#include <QFileInfo>
#include <QProcess>

#include <filesystem>
#include <gmock/gmock.h>

namespace {

/// Starts a program itself, as a person does, tells it to end when it has shown a screen, and returns which
/// screens there were.
std::string screensUntilTold(const QString& program, const QString& folder, const QByteArray& lastScreen) {
    QProcess morvane;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    for (const char* home : {"HOME", "XDG_CONFIG_HOME", "XDG_RUNTIME_DIR"})
        environment.insert(QString::fromLatin1(home), folder);
    environment.insert(QStringLiteral("QT_QPA_PLATFORM"), QStringLiteral("offscreen"));
    environment.insert(QStringLiteral("QT_LOGGING_RULES"), QStringLiteral("morvane.screens.debug=true"));
    environment.insert(QStringLiteral("QT_MESSAGE_PATTERN"), QStringLiteral("%{message}"));
    morvane.setProcessEnvironment(environment);
    morvane.setProcessChannelMode(QProcess::MergedChannels);
    morvane.start(program, {});

    QByteArray said;
    const QDeadlineTimer patience(60'000);
    while (!said.contains(lastScreen + " shown\n") && morvane.state() != QProcess::NotRunning &&
           !patience.hasExpired()) {
        morvane.waitForReadyRead(100);
        said += morvane.readAll();
    }
    morvane.terminate();
    EXPECT_TRUE(morvane.waitForFinished(60'000)) << said.toStdString();
    EXPECT_EQ(morvane.exitStatus(), QProcess::NormalExit);
    EXPECT_EQ(morvane.exitCode(), 0);
    said += morvane.readAll();
    said.replace("This plugin does not support propagateSizeHints()\n", "");  // the offscreen platform's own
    return said.toStdString();
}

}  // namespace

TEST(Start, endsInOrderWhenToldWhateverIsOpen) {
    // Beside the build, where the program can be linked to instead of copied.
    const StartFolder folder(QFileInfo(house::program()).path() + QStringLiteral("-start-XXXXXX"));
    const QString realFolder = platform::realPath(folder.path());
    const QString program = realFolder + QStringLiteral("Lunivar");
    std::filesystem::create_hard_link(house::program().toStdString(), program.toStdString());

    folder.add(R"(supt\auxfiles\LicenseAgreementResponse.txt)", "<0> TRUE </0>");
    EXPECT_EQ(screensUntilTold(program, realFolder, "frmSelectFrame"),
              "frmMaster shown\nfrmSelectFrame shown\nfrmSelectFrame closed\nfrmMaster closed\n");
    folder.answerFirstQuestions();
    EXPECT_EQ(screensUntilTold(program, realFolder, "frmMaster"), "frmMaster shown\nfrmMaster closed\n");
}

TEST(Start, takesTheFactorysSewingSettingsUntilThereAreOthers) {
    const StartFolder folder;
    const std::string own = R"(supt\Preferences\rvPreferences)";
    ConfigureSoftware::readSettings();
    EXPECT_EQ(folder.read(own), folder.read(R"(supt\Preferences\rvDefaultPreferences)"));
    folder.add(own, "<STITCHESPERINCH>12</STITCHESPERINCH><PLACEMETHOD>Two Points</PLACEMETHOD>");
    ConfigureSoftware::readSettings();
    EXPECT_EQ(SewParameters::shared().stitchesPerInch(), 12);
}

TEST(Start, asksOnlyWhatHasAnAnswer) {
    using ConfigureSoftware::Question;
    const StartFolder folder;
    folder.answerFirstQuestions();
    EXPECT_EQ(ConfigureSoftware::missingAnswer(), Question::none);
    folder.add(R"(supt\auxfiles\frametype.txt)", "");
    EXPECT_EQ(ConfigureSoftware::missingAnswer(), Question::frame) << "its name alone does not tell";
    folder.answerFirstQuestions();
    folder.add(R"(supt\SewModels\selectedSewModel.txt)", "");
    SewModelHolder::state = {};
    EXPECT_EQ(ConfigureSoftware::missingAnswer(), Question::sewingMachine);
    folder.add(R"(supt\SewModels\SewModelList.txt)", "");
    EXPECT_EQ(ConfigureSoftware::missingAnswer(), Question::none) << "there is none to choose";
}

TEST(Start, hasTheRestartUtilityAtHand) {
    const TemporaryInstallFolder home;
    const QString realHome = platform::realPath(home.path());
    platform::setInstallFolder(QFileInfo(house::program()).path());
    EXPECT_EQ(screensUntilTold(platform::realPath(R"(supt\recovery\skelbo.exe)"), realHome, "frmSkelbo"),
              "frmSkelbo shown\nfrmSkelbo closed\n");
}

TEST(Start, asksForARestartWhenAnUpdateHasBroughtANewProgram) {
    const platform::JumpingClock clock;
    const StartFolder folder;
    ScriptedAnswers answers;
    ConfigureSoftware::readSettings();
    EXPECT_EQ(programEnd::state.restartRequest, "");
    folder.add(R"(newUpdates\instructionList.txt)", "OVWR::LunivarUPDATE.exe");
    folder.add(R"(newUpdates\LunivarUPDATE.exe)", "program");
    ConfigureSoftware::readSettings();
    EXPECT_EQ(programEnd::state.restartRequest, "RESTART");
    EXPECT_EQ(folder.read("LunivarUPDATE.exe"), "program");
    forgetSettings();
}
