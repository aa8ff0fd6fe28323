// The main function of every test program: screens work, but nothing appears on the desktop.
#include "support/house.h"
#include "support/ModalWindow.h"

#include <QApplication>
#include <QNetworkAccessManager>
#include <QTemporaryDir>
#include <QThread>

#include <cstdio>
#include <gmock/gmock.h>
#ifdef Q_OS_WIN
#include <qt_windows.h>
#endif

namespace {

// The offscreen platform complains about every window it is asked for, which would hide what matters.
void print(QtMsgType type, const QMessageLogContext& context, const QString& message) {
    if (message != QStringLiteral("This plugin does not support propagateSizeHints()"))
        std::fprintf(stderr, "%s\n", qPrintable(qFormatLogMessage(type, context, message)));
}

#ifdef Q_OS_WIN
/// On Windows settings stand in the registry. There the tests have a part of their own.
class OwnSettings {
  public:
    OwnSettings() {
        HKEY key = nullptr;
        RegDeleteTreeW(HKEY_CURRENT_USER, name.c_str());
        RegCreateKeyW(HKEY_CURRENT_USER, name.c_str(), &key);
        RegOverridePredefKey(HKEY_CURRENT_USER, key);
    }
    ~OwnSettings() {
        RegOverridePredefKey(HKEY_CURRENT_USER, nullptr);
        RegDeleteTreeW(HKEY_CURRENT_USER, name.c_str());
    }

  private:
    const std::wstring name = L"Software\\MorvaneTests\\" + std::to_wstring(GetCurrentProcessId());
};

/// They ask for what only Linux has: scripts that are programs, links, drives without letters, names that
/// differ only in their case, settings in files, a clock of the processor's work, Qt's own printer dialog,
/// CMake, a finger in the program itself, and an end to an answer that comes quicker than anybody can read.
constexpr const char* onlyOnLinux =
    "Programs.GetTheirArguments*:Restart.*:LayOut*:fileListings.walkAllSubFolders*:"
    "fileListings.leaveOutNames*:Settings.StayInTheirOwnGroup:Settings.ReportWhatCouldNotBeDone:"
    "Desktop.OpensDocuments*:placeNames.*:paths.findExistingFiles*:paths.findProgramsThat*:"
    "paths.followLinks*:FileDialogTest.opensFoldersOfThePathAndDrives:"
    "CopyBufferTest.leavesWhatCouldNotBeCopied:Clock.ALongWaitSeesTheOutsideWorldSoon*:"
    "OnlineHelp.aTipMakesWayForALater*:PrintTest.theSheetsFollowTheSetUp*:"
    "OnlineOffers.aSignedUpdateGoesOverAStick*:http.AnAnswerWithoutAnEndIsAFailure:Start.leadsFrom*:"
    "Start.sewsABlock*:Start.findsTheCarriage:Start.endsInOrder*:Start.bringsBack*:Start.happensOnce*:"
    "Start.leavesNothing*:Start.hasTheRestartUtility*";
#endif

}  // namespace

#ifdef __SANITIZE_ADDRESS__
// The leak check misjudges the thread-local memory of the JPEG library, and then crashes.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0";
}
#endif

int main(int argc, char* argv[]) {
    // Whoever runs the tests keeps the settings of the program itself.
    const QTemporaryDir settings;
    qputenv("XDG_CONFIG_HOME", settings.path().toLocal8Bit());
#ifdef Q_OS_WIN
    const OwnSettings ownSettings;
#endif
    const QString platform = qEnvironmentVariable("QT_QPA_PLATFORM");
    if (platform.isEmpty() || platform == u"offscreen") house::plugInMonitor();
    qInstallMessageHandler(print);
    QApplication application(argc, argv);
    testing::InitGoogleMock(&argc, argv);
#ifdef Q_OS_WIN
    const std::string filter = GTEST_FLAG_GET(filter);
    GTEST_FLAG_SET(filter, filter + (filter.find('-') == std::string::npos ? '-' : ':') + onlyOnLinux);
#endif
    closeForgottenWindows();
    const int result = RUN_ALL_TESTS();
    // After a web request Qt's network thread tidies up in its own time; ended before, it leaves memory
    // behind.
    if (application.findChild<QNetworkAccessManager*>()) QThread::msleep(100);
    return result;
}
