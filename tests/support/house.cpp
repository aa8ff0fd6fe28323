#include "support/house.h"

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
