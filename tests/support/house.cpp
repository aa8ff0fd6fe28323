/*
 * Tells where things lie from macros set by the build, and prepares the environment for Qt's
 * offscreen platform. MORVANE_MONITOR steers both the monitor and the name of the picture folder,
 * so pictures from one size do not replace those from another.
 */
#include "support/house.h"

#include <QDir>
#include <QProcess>
#include <QRegularExpression>
#include <QSaveFile>

#include <filesystem>

namespace house {

namespace {

QString otherMonitor() {
    return qEnvironmentVariable("MORVANE_MONITOR");
}

}  // namespace

QString sourceFolder() {
    return QStringLiteral(SOURCE_FOLDER);
}

QString program() {
    return QStringLiteral(PROGRAM);
}

QString offscreenMonitor() {
    return QStringLiteral("offscreen:configfile=" SOURCE_FOLDER "/tests/support/monitor.json");
}

void plugInMonitor() {
    // Holds when no other monitor is named; otherwise it is replaced below.
    qputenv("QT_QPA_PLATFORM", offscreenMonitor().toLocal8Bit());
    if (otherMonitor().isEmpty()) return;
    // From 1920x1080@125 it captures 1920, 1080 and 125. Without the last part the third capture
    // is empty and reads as 0, so no scale is set.
    const auto wanted =
        QRegularExpression(QStringLiteral(R"(^(\d+)x(\d+)(?:@(\d+))?$)")).match(otherMonitor());
    if (!wanted.hasMatch()) qFatal("MORVANE_MONITOR is written like 1920x1080 or 1920x1080@125.");
    const QString description = QStringLiteral(R"({"screens": [{"width": %1, "height": %2}]})");
    QSaveFile file(pictureFolder() + QStringLiteral("monitor.json"));
    if (file.open(QIODevice::WriteOnly))
        file.write(description.arg(wanted.captured(1), wanted.captured(2)).toUtf8());
    // A file that could not be opened fails here too, so one check covers opening, writing and
    // renaming.
    if (!file.commit()) qFatal("%s cannot be written.", qPrintable(file.fileName()));
    qputenv("QT_QPA_PLATFORM", "offscreen:configfile=" + file.fileName().toLocal8Bit());
    // Turns 125 into the factor 1.25.
    if (const int percent = wanted.captured(3).toInt())
        qputenv("QT_SCALE_FACTOR", QByteArray::number(percent / 100.0));
}

QString pictureFolder(const char* below) {
    const QString monitor = otherMonitor().isEmpty() ? QString() : u'-' + otherMonitor();
    // Cleaning resolves the two steps up from the plugin and drops a slash at the end, also when
    // nothing is given below. That is why the slash is added again on return.
    const QString folder =
        QDir::cleanPath(QStringLiteral(FINGER "/../../pictures") + monitor + u'/' + QString::fromUtf8(below));
    QDir().mkpath(folder);
    return folder + u'/';
}

QString fingerPlugin() {
    return QStringLiteral(FINGER);
}

#ifdef Q_OS_WIN

/// There is no CMake where the tests were built elsewhere: they copy what that build has laid out, without
/// its programs.
QString layOut(const QString& folder, const QString&) {
    // With this the copy reports a failure instead of throwing, and its message becomes the
    // result.
    std::error_code error;
    std::filesystem::copy(QFileInfo(program()).dir().filesystemPath(), QDir(folder).filesystemPath(),
                          std::filesystem::copy_options::recursive, error);
    for (const char* program : {"/Lunivar.exe", "/supt/recovery/skelbo.exe"})
        QFile::remove(folder + QLatin1String(program));
    return QString::fromLocal8Bit(error ? error.message().c_str() : "");
}

#else

QString layOut(const QString& folder, const QString& shipped) {
    QProcess cmake;
    // Errors and ordinary output come back as one text, so the script has to be silent when all
    // goes well.
    cmake.setProcessChannelMode(QProcess::MergedChannels);
    cmake.start(QStringLiteral(CMAKE),
                {QStringLiteral("-DSHIPPED=") + shipped, QStringLiteral("-DINSTALLED=") + folder,
                 QStringLiteral("-P"), sourceFolder() + QStringLiteral("/cmake/layOut.cmake")});
    cmake.waitForFinished();
    return QString::fromUtf8(cmake.readAll());
}

#endif

}  // namespace house
