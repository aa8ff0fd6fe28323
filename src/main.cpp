#include "core/asking/messageBox.h"
#include "platform/paths.h"
#include "platform/termination.h"
#include "shell/frmMaster.h"
#include "shell/OnlyCopy.h"
#include "shell/screenScaling.h"
#include "shell/Wiring.h"
#include "ui/touchStyle.h"

#include <QApplication>

#ifdef __SANITIZE_ADDRESS__
// The leak check misjudges the thread-local memory of the JPEG library, and then crashes.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0";
}
#endif

namespace {

/// A screen that is at work closes only when that has come to rest; those behind it follow then.
void endInOrder(Form& master) {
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
    const Wiring wiring;
    OnlyCopy copy;
    if (!copy.isAlone()) {
        TsUtilities::tsMessageBox("", "The program is already running.", "OK");
        return 0;
    }

    frmMaster master;
    platform::onTermination([&master] { endInOrder(master); });
    master.show();
    // It may have ended already, for an update or because the agreement was declined.
    return master.isLoaded() ? QApplication::exec() : 0;
}
