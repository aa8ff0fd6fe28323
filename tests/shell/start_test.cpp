#include "core/program/runMode.h"
#include "core/text/text.h"
#include "machines/SewParameters.h"
#include "pattern/files/OlvendPattern.h"
#include "platform/clock.h"
#include "shell/ConfigureSoftware.h"
#include "shell/startFolder.h"
#include "support/house.h"
#include "support/scriptedAnswers.h"

#include <QFileInfo>
#include <QImage>
#include <QProcess>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <gmock/gmock.h>

namespace {

constexpr int patience = 60'000;

/// Starts a program itself, as a person does. The finger touches the `things` (see finger/plugin.cpp).
void start(QProcess& morvane, const QString& program, const QString& folder, const char* things = "") {
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    for (const char* home : {"HOME", "XDG_CONFIG_HOME", "XDG_RUNTIME_DIR"})
        environment.insert(QString::fromLatin1(home), folder);
    environment.insert(QStringLiteral("QT_QPA_PLATFORM"), house::offscreenMonitor());
    environment.insert(QStringLiteral("QT_LOGGING_RULES"), QStringLiteral("morvane.screens.debug=true"));
    environment.insert(QStringLiteral("QT_MESSAGE_PATTERN"), QStringLiteral("%{message}"));
    if (*things) {
        environment.insert(QStringLiteral("QT_PLUGIN_PATH"), house::fingerPlugin());
        environment.insert(QStringLiteral("QT_QPA_GENERIC_PLUGINS"),
                           QStringLiteral("finger:jump;") + QString::fromLatin1(things));
    }
    morvane.setProcessEnvironment(environment);
    morvane.setWorkingDirectory(folder);
    morvane.setProcessChannelMode(QProcess::MergedChannels);
    morvane.start(program, {});
}

/// All that it says until it has shown that screen, or has ended.
QByteArray readUntil(const QByteArray& screen, QProcess& morvane) {
    QByteArray said;
    while ((screen.isEmpty() || !said.contains(screen + " shown\n")) && morvane.waitForReadyRead(patience))
        said += morvane.readAll();
    return said;
}

/// Which screens there were until the program ended in order. It is told to end when it has shown
/// `lastScreen`; without one, it ends by itself.
std::string screensOf(const QString& program, const QString& folder, const QByteArray& lastScreen,
                      const char* things = "") {
    QProcess morvane;
    start(morvane, program, folder, things);
    QByteArray said = readUntil(lastScreen, morvane);
    morvane.terminate();
    morvane.waitForFinished(patience);
    EXPECT_EQ(morvane.state(), QProcess::NotRunning) << said.toStdString();
    EXPECT_EQ(morvane.exitStatus(), QProcess::NormalExit);
    EXPECT_EQ(morvane.exitCode(), 0);
    said += morvane.readAll();
    // Of the offscreen platform, and of starts on a busy machine.
    for (const char* line : {"This plugin does not support propagateSizeHints()\n", "frmSplash shown\n"})
        said.replace(line, "");
    return said.toStdString();
}

/// Beside the build, where the program can be linked to instead of copied.
QString placeForProgram() {
    return QFileInfo(house::program()).path() + QStringLiteral("-start-XXXXXX");
}

/// An install folder with the program in it, never started before.
struct NewProgram : StartFolder {
    NewProgram() : StartFolder(placeForProgram()) {
        std::filesystem::create_hard_link(house::program().toStdString(), program.toStdString());
    }
    std::string screens(const QByteArray& lastScreen, const char* things = "") const {
        return screensOf(program, realFolder, lastScreen, things);
    }

    const QString realFolder = platform::realPath(path());
    const QString program = realFolder + QStringLiteral("Lunivar");
};

/// How much of a picture is drawn in the blue of stitches.
auto stitchesIn(const QString& picture) {
    const QImage image = QImage(picture).copy(0, 200, 900, 500).convertToFormat(QImage::Format_RGB32);
    const auto* const pixels = reinterpret_cast<const QRgb*>(image.constBits());
    // Smooth lines have all shades of the stitches' blue. The panel beside them is left out.
    const auto isStitch = [](QRgb pixel) { return qBlue(pixel) > qRed(pixel) + 50; };
    return std::count_if(pixels, pixels + image.width() * image.height(), isStitch);
}

std::vector<MyPoint> inUnitSquare(std::vector<MyPoint> path) {
    const auto [left, top, right, bottom] = ExtentsTracker::of(path).GetExtents();
    for (MyPoint& point : path)
        point = {(point.x - left) / (right - left), (point.y - top) / (bottom - top)};
    return path;
}

/// How far from the lines of `path` the farthest of the points is.
float farthestFrom(const std::vector<MyPoint>& path, const std::vector<MyPoint>& points) {
    float farthest = 0;
    for (const MyPoint point : points) {
        float nearest = 1;
        for (std::size_t i = 1; i < path.size(); ++i) {
            const float dx = path[i].x - path[i - 1].x, dy = path[i].y - path[i - 1].y;
            const float x = point.x - path[i - 1].x, y = point.y - path[i - 1].y;
            const float along = std::clamp((x * dx + y * dy) / (dx * dx + dy * dy + 1e-12F), 0.0F, 1.0F);
            nearest = std::min(nearest, std::hypot(x - along * dx, y - along * dy));
        }
        farthest = std::max(farthest, nearest);
    }
    return farthest;
}

}  // namespace

TEST(Start, leadsFromTheFirstQuestionsToAPatternAndOut) {
    const NewProgram morvane;
    EXPECT_EQ(morvane.screens(
                  {}, "Accept;Hoop Frame;OK;Simulation;Open a Pattern;file=Block\\Garden Snail;Back;Exit"),
              "frmMaster shown\n"
              "frmLicenseAgreement shown\nfrmLicenseAgreement closed\n"
              "frmSelectFrame shown\nfrmSelectFrame closed\n"
              "frmSewingMachineInfo shown\nfrmSewingMachineInfo closed\n"
              "frmMessageBox shown\nfrmMessageBox closed\n"
              "frmFileAccess shown\nfrmFileAccess closed\n"
              "frmPlacement shown\nfrmPlacement closed\n"
              "frmMaster closed\n");
    EXPECT_GT(stitchesIn(morvane.realFolder + QStringLiteral("frmPlacement.png")), 500);
    EXPECT_EQ(morvane.screens({}, "Exit"), "frmMaster shown\nfrmMaster closed\n")
        << "the answers are known from now on";
}

TEST(Start, sewsABlockOnTheCarriage) {
    const NewProgram morvane;
    morvane.answerFirstQuestions();
    runMode::choose(runMode::normal);
    EXPECT_THAT(morvane.screens(
                    {},
                    "carriage;OK;Open a Pattern;file=Block\\Garden Snail;wait=600;"
                    "Top Left;text=Bottom Right;wait=2000;push=20 9;Bottom Right;window=frmPlacement;Sew;Yes;"
                    "window=frmRovanta;Sew;moves=200;Stop;text=Sewing Paused;wait=600;Resume;"
                    "text=Sewing Finished;stitches=sewn.txt;Back;Back;No;Exit"),
                testing::HasSubstr("frmRovanta shown\nfrmRovanta closed\nfrmPlacement closed\n"));

    // Wherever it lies and whatever its size, it is the file's pattern: all of it, and nothing else.
    std::vector<MyPoint> sewn;
    const std::string log = morvane.read("sewn.txt");
    for (const std::string_view line : text::split(log, "\n"))
        if (!line.empty()) sewn.emplace_back().toObject(line);
    const auto pattern = OlvendPattern::readKPFtoPoints(morvane.path(R"(Patterns\Block\Garden Snail.kpf)"));
    ASSERT_GT(sewn.size(), 200U);
    constexpr float aStitch = 0.02F;
    EXPECT_LT(farthestFrom(inUnitSquare(pattern), inUnitSquare(sewn)), aStitch);
    EXPECT_LT(farthestFrom(inUnitSquare(sewn), inUnitSquare(pattern)), aStitch);
}

TEST(Start, findsTheCarriage) {
    const NewProgram morvane;
    morvane.answerFirstQuestions();
    runMode::choose(runMode::normal);
    EXPECT_THAT(morvane.screens({}, "carriage;OK;Help;About;text=TQ5104;Close;Exit"),
                testing::EndsWith("frmAbout closed\nfrmMaster closed\n"));
}

TEST(Start, endsInOrderWhenToldWhateverIsOpen) {
    const NewProgram morvane;
    morvane.add(R"(supt\auxfiles\LicenseAgreementResponse.txt)", "<0> TRUE </0>");
    EXPECT_EQ(morvane.screens("frmSelectFrame"),
              "frmMaster shown\nfrmSelectFrame shown\nfrmSelectFrame closed\nfrmMaster closed\n");
    morvane.answerFirstQuestions();
    EXPECT_EQ(morvane.screens("frmMaster"), "frmMaster shown\nfrmMaster closed\n");
    runMode::choose(runMode::simulation);
    EXPECT_THAT(morvane.screens("frmOptimize",
                                "Open a Pattern;file=Block\\Garden Snail;Sew;Yes;window=frmRovanta;Optimize"),
                testing::EndsWith("frmRovanta closed\nfrmPlacement closed\nfrmMaster closed\n"))
        << "a screen that is at work";
    EXPECT_THAT(
        morvane.screens("frmMarkZoneOptions",
                        "Quilt Layout;Read Pattern;file=Block\\Garden Snail;at=4 4;at=4 36;Place;Sew;"
                        "text=Save it now;No;window=frmRovanta;Corner A;OK;Sew;text=Next Zone;Next Zone"),
        testing::EndsWith(
            "frmMarkZoneOptions closed\nfrmRovanta closed\nfrmMorvane closed\nfrmMaster closed\n"))
        << "marks that are not sewn yet";
    EXPECT_THAT(morvane.screens("frmImageViewer", "Edge to Edge;Next"),
                testing::EndsWith("frmImageViewer closed\nfrmTavro closed\nfrmMaster closed\n"))
        << "a lesson that the next one would follow";
}

TEST(Start, bringsBackADesignThatWasOpenWhenTheComputerEndedTheProgram) {
    const NewProgram morvane;
    morvane.answerFirstQuestions();
    runMode::choose(runMode::simulation);
    EXPECT_THAT(morvane.screens("frmMessageBox",
                                "Quilt Layout;Read Pattern;file=Block\\Garden Snail;at=4 4;Place;Back"),
                testing::EndsWith("frmMessageBox closed\nfrmMorvane closed\nfrmMaster closed\n"));
    EXPECT_THAT(morvane.screens({}, "Quilt Layout;text=resume your last session;Yes;Back;text=save;No;Exit"),
                testing::EndsWith("frmMorvane closed\nfrmMaster closed\n"));
}

TEST(Start, happensOnceInAFolderUntilThatProgramHasEndedOrWasKilled) {
    const NewProgram morvane;
    morvane.answerFirstQuestions();
    QProcess first;
    start(first, morvane.program, morvane.realFolder);
    readUntil("frmMaster", first);
    EXPECT_EQ(morvane.screens({}, "text=running already;OK"), "frmMessageBox shown\nfrmMessageBox closed\n");
    first.kill();
    first.waitForFinished(patience);
    EXPECT_EQ(morvane.screens("frmMaster"), "frmMaster shown\nfrmMaster closed\n");
}

TEST(Start, leavesNothingWhereTheProgramWasCopiedWithoutItsFolder) {
    const TemporaryInstallFolder desktop(placeForProgram());
    const QString program = platform::realPath(desktop.path("Lunivar"));
    std::filesystem::create_hard_link(house::program().toStdString(), program.toStdString());
    EXPECT_EQ(screensOf(program, platform::realPath(desktop.path()), "frmMessageBox"),
              "frmMessageBox shown\nfrmMessageBox closed\nfrmMaster closed\n");
    EXPECT_EQ(QFileInfo(program).dir().entryList(QDir::AllEntries | QDir::NoDotAndDotDot),
              QStringList(QStringLiteral("Lunivar")));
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

TEST(Start, givesTheQuilterHisSewingSettingsBackAfterAPowerCutInTheWizard) {
    const StartFolder folder;
    const std::string stored = R"(supt\Preferences\rvPreferences)";
    ConfigureSoftware::readSettings();
    const std::string own = folder.read(stored);
    const WizardSewSettings cutOff;
    EXPECT_NE(folder.read(stored), own);
    ConfigureSoftware::readSettings();
    EXPECT_EQ(folder.read(stored), own);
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
    EXPECT_EQ(screensOf(platform::realPath(R"(supt\recovery\skelbo.exe)"), realHome, "frmSkelbo"),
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
