#include "machine/SewParameters.h"
#include "platform/clock.h"
#include "shell/ConfigureSoftware.h"
#include "shell/startFolder.h"
#include "support/house.h"
#include "support/scriptedAnswers.h"

#include <QDeadlineTimer>
#include <QFileInfo>
#include <QImage>
#include <QProcess>

#include <filesystem>
#include <gmock/gmock.h>

namespace {

constexpr int patience = 120'000;

/// A program itself, started as a person does it, on a screen that nobody sees. It says which windows it
/// shows.
class RunningProgram {
  public:
    /// The finger touches the `steps`, see finger/Finger.cpp.
    RunningProgram(const QString& program, const QString& folder, const QString& steps = {}) {
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        for (const char* home : {"HOME", "XDG_CONFIG_HOME", "XDG_RUNTIME_DIR"})
            environment.insert(QString::fromLatin1(home), folder);
        environment.insert(QStringLiteral("QT_QPA_PLATFORM"), QStringLiteral("offscreen"));
        environment.insert(QStringLiteral("QT_LOGGING_RULES"), QStringLiteral("morvane.screens.debug=true"));
        environment.insert(QStringLiteral("QT_MESSAGE_PATTERN"), QStringLiteral("%{message}"));
        if (!steps.isEmpty()) {
            environment.insert(QStringLiteral("QT_PLUGIN_PATH"), house::plugins());
            environment.insert(QStringLiteral("QT_QPA_GENERIC_PLUGINS"), QStringLiteral("finger:") + steps);
        }
        process.setProcessEnvironment(environment);
        process.setWorkingDirectory(folder);
        process.setProcessChannelMode(QProcess::MergedChannels);
        process.start(program, {});
    }

    /// Tells it to end when it has shown that window.
    void endAfter(const QByteArray& window) {
        const QDeadlineTimer limit(patience);
        while (!said.contains(window + " shown\n") && process.state() != QProcess::NotRunning &&
               !limit.hasExpired()) {
            process.waitForReadyRead(100);
            said += process.readAll();
        }
        process.terminate();
    }

    /// All that it said until it ended in order.
    std::string output() {
        EXPECT_TRUE(process.waitForFinished(patience)) << "is still running";
        EXPECT_EQ(process.exitStatus(), QProcess::NormalExit);
        EXPECT_EQ(process.exitCode(), 0);
        said += process.readAll();
        said.replace("This plugin does not support propagateSizeHints()\n",
                     "");  // the offscreen platform's own
        return said.toStdString();
    }

  private:
    QProcess process;
    QByteArray said;
};

std::string screensUntilTold(const QString& program, const QString& folder, const QByteArray& lastScreen) {
    RunningProgram running(program, folder);
    running.endAfter(lastScreen);
    return running.output();
}

/// An install folder with the program in it, never started before.
struct NewProgram : StartFolder {
    // Beside the build, where the program can be linked to instead of copied.
    NewProgram() : StartFolder(QFileInfo(house::program()).path() + QStringLiteral("-start-XXXXXX")) {
        std::filesystem::create_hard_link(house::program().toStdString(), program.toStdString());
    }

    const QString realFolder = platform::realPath(path());
    const QString program = realFolder + QStringLiteral("Lunivar");
};

/// How much of a picture is drawn in the blue of stitches.
int stitchesIn(const QImage& picture) {
    int count = 0;
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x)
            count += picture.pixel(x, y) == qRgb(0, 0, 255);
    return count;
}

}  // namespace

TEST(Start, leadsFromTheFirstQuestionsToAPatternAndOut) {
    const NewProgram home;
    EXPECT_EQ(RunningProgram(home.program, home.realFolder,
                             QStringLiteral("frmLicenseAgreement/Accept;"
                                            "frmSelectFrame/Hoop Frame;"
                                            "frmSewingMachineInfo/OK;"
                                            "frmMaster/Open a Pattern;"
                                            "frmFileAccess/picFiles;"
                                            "frmFileAccess/Open;"
                                            "frmPlotTester/Close;"
                                            "frmMaster/Exit"))
                  .output(),
              "frmMaster shown\n"
              "frmLicenseAgreement shown\nfrmLicenseAgreement closed\n"
              "frmSelectFrame shown\nfrmSelectFrame closed\n"
              "frmSewingMachineInfo shown\nfrmSewingMachineInfo closed\n"
              "frmFileAccess shown\nfrmFileAccess closed\n"
              "frmPlotTester shown\nfrmPlotTester closed\n"
              "frmMaster closed\n");
    EXPECT_GT(stitchesIn(QImage(home.realFolder + QStringLiteral("frmPlotTester.png"))), 500);
    // The answers are known from now on.
    EXPECT_EQ(RunningProgram(home.program, home.realFolder, QStringLiteral("frmMaster/Exit")).output(),
              "frmMaster shown\nfrmMaster closed\n");
}

TEST(Start, endsInOrderWhenToldWhateverIsOpen) {
    const NewProgram home;
    home.add(R"(supt\auxfiles\LicenseAgreementResponse.txt)", "<0> TRUE </0>");
    EXPECT_EQ(screensUntilTold(home.program, home.realFolder, "frmSelectFrame"),
              "frmMaster shown\nfrmSelectFrame shown\nfrmSelectFrame closed\nfrmMaster closed\n");
    home.answerFirstQuestions();
    EXPECT_EQ(screensUntilTold(home.program, home.realFolder, "frmMaster"),
              "frmMaster shown\nfrmMaster closed\n");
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
