#include "support/house.h"

#include <QDir>
#include <QProcess>

namespace house {

QString sourceFolder() {
    return QStringLiteral(SOURCE_FOLDER);
}

QString program() {
    return QStringLiteral(PROGRAM);
}

QString offscreenMonitor() {
    return QStringLiteral("offscreen:configfile=" SOURCE_FOLDER "/tests/support/monitor.json");
}

QString pictureFolder(const char* below) {
    const QString folder =
        QDir::cleanPath(QStringLiteral(FINGER "/../../pictures/") + QString::fromUtf8(below));
    QDir().mkpath(folder);
    return folder + u'/';
}

QString fingerPlugin() {
    return QStringLiteral(FINGER);
}

QString layOut(const QString& folder, const QString& shipped) {
    QProcess cmake;
    cmake.setProcessChannelMode(QProcess::MergedChannels);
    cmake.start(QStringLiteral(CMAKE),
                {QStringLiteral("-DSHIPPED=") + shipped, QStringLiteral("-DINSTALLED=") + folder,
                 QStringLiteral("-P"), sourceFolder() + QStringLiteral("/cmake/layOut.cmake")});
    cmake.waitForFinished();
    return QString::fromUtf8(cmake.readAll());
}

}  // namespace house
