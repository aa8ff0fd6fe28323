#include "core/asking/messageBox.h"
#include "core/program/programEnd.h"
#include "platform/paths.h"
#include "platform/termination.h"
#include "shell/frmMaster.h"
#include "shell/screenScaling.h"
#include "shell/Wiring.h"
#include "ui/ImageLoader.h"
#include "ui/pictureFile.h"
#include "ui/touchStyle.h"

#include <QApplication>
#include <QFileInfo>
#include <QLockFile>
#include <QScopedValueRollback>
#include <QTimer>

#ifdef __SANITIZE_ADDRESS__
// The leak check misjudges the thread-local memory of the JPEG library, and then crashes.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0";
}
#endif

namespace {

/// Two programs in one folder would take each other's undo steps for their own. Where no lock can be written
/// there is no folder to share.
bool isAlone(QLockFile& lock) {
    constexpr int lastSteps = 3000;  // of a program that is started anew
    lock.setStaleLockTime(0);        // by its age no lock is a stale one
    if (lock.tryLock(lastSteps) || lock.error() != QLockFile::LockFailedError) return true;
    // After a crash another program can have the number of the one before, and a copied folder brings along
    // the lock of another computer. The lock of a program that runs cannot be removed.
    if (lock.removeStaleLockFile()) return lock.tryLock();
    // One on a read-only disk stays for ever.
    return !QFileInfo(lock.fileName()).isWritable();
}

/// A screen that is at work closes only when that has come to rest; those behind it follow then.
void endInOrder(Form& master) {
    const QScopedValueRollback told(programEnd::state.isToldByComputer, true);
    if (master.unload()) return;
    QObject::connect(
        Form::loadedForms().back(), &QObject::destroyed, &master, [&master] { endInOrder(master); },
        Qt::QueuedConnection);
}

}  // namespace

int main(int argc, char* argv[]) {
    screenScaling::apply();
    QApplication application(argc, argv);
    // The restart utility asks a new version whether it runs at all before it gives up the old one.
    if (application.arguments().contains(QStringLiteral("--check"))) return 0;
    QApplication::setApplicationName(QStringLiteral("Morvane"));
    platform::setInstallFolder(QApplication::applicationDirPath());
    applyTouchStyle(application);
    QApplication::setWindowIcon(sharedIcon(pictureFile(ImageLoader::basePath() + "morvane")));
    const Wiring wiring;
    QLockFile lock(platform::realPath(platform::installFolder() + R"(supt\running.lock)"));
    if (!isAlone(lock)) {
        TsUtilities::tsMessageBox("", "Morvane is running already.", "OK");
        return 0;
    }

    frmMaster master;
    platform::onTermination([&master] {
        // An open question holds up the screen that asks it, and so does the dialog in which that saves.
        for (const char* const name : {"frmMessageBox", "frmFileAccess"})
            if (Form* const open = Form::findLoaded(name)) open->unload();
        QTimer::singleShot(0, &master, [&master] { endInOrder(master); });
    });
    master.show();
    // It may have ended already, for an update or because the agreement was declined.
    return master.isLoaded() ? QApplication::exec() : 0;
}
