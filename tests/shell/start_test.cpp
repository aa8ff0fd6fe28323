#include "support/house.h"

#include <QDeadlineTimer>
#include <QFileInfo>
#include <QProcess>
#include <QTemporaryDir>

#include <filesystem>
#include <gmock/gmock.h>

// The program itself, as a person starts it for the first time.
TEST(Start, showsTheHomeScreenAndEndsInOrderWhenTold) {
    // Beside the build, where the program can be linked to instead of copied.
    const QTemporaryDir folder(QFileInfo(house::program()).path() + QStringLiteral("-start-XXXXXX"));
    ASSERT_EQ(house::layOut(folder.path()), QString());
    const QString program = folder.filePath(QStringLiteral("Morvane"));
    std::filesystem::create_hard_link(house::program().toStdString(), program.toStdString());

    QProcess morvane;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    for (const char* home : {"HOME", "XDG_CONFIG_HOME", "XDG_RUNTIME_DIR"})
        environment.insert(QString::fromLatin1(home), folder.path());
    environment.insert(QStringLiteral("QT_QPA_PLATFORM"), QStringLiteral("offscreen"));
    environment.insert(QStringLiteral("QT_LOGGING_RULES"), QStringLiteral("morvane.screens.debug=true"));
    environment.insert(QStringLiteral("QT_MESSAGE_PATTERN"), QStringLiteral("%{message}"));
    morvane.setProcessEnvironment(environment);
    morvane.setProcessChannelMode(QProcess::MergedChannels);
    morvane.start(program, {});

    QByteArray said;
    const QDeadlineTimer patience(60'000);
    while (!said.contains("frmMaster shown\n") && morvane.state() != QProcess::NotRunning &&
           !patience.hasExpired()) {
        morvane.waitForReadyRead(100);
        said += morvane.readAll();
    }
    morvane.terminate();
    ASSERT_TRUE(morvane.waitForFinished(60'000)) << said.toStdString();

    EXPECT_EQ(morvane.exitStatus(), QProcess::NormalExit);
    EXPECT_EQ(morvane.exitCode(), 0);
    said += morvane.readAll();
    said.replace("This plugin does not support propagateSizeHints()\n", "");  // the offscreen platform's own
    EXPECT_EQ(said.toStdString(), "frmMaster shown\nfrmMaster closed\n");
}
