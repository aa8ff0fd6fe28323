#include "shell/OnlyCopy.h"

#include "core/files/Defines.h"
#include "platform/clock.h"
#include "platform/paths.h"

#include <QSysInfo>

OnlyCopy::OnlyCopy() : lock(platform::realPath(Defines::installed("running.lock"))) {
    lock.setStaleLockTime(0);  // however long the program runs
}

bool OnlyCopy::isAlone() {
    constexpr int untilTheOtherHasEnded = 5000;
    if (platform::waitUntil([this] { return lock.tryLock(0); }, untilTheOtherHasEnded)) return true;
    // A file that says nothing of a program on this computer must not keep the quilter out.
    qint64 process = 0;
    QString computer, program;
    return !lock.getLockInfo(&process, &computer, &program) || computer != QSysInfo::machineHostName();
}
