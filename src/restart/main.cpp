#include "platform/paths.h"
#include "platform/termination.h"
#include "restart/frmSkelbo.h"
#include "ui/messages/messageBox.h"
#include "ui/touchStyle.h"

#include <QApplication>

int main(int argc, char* argv[]) {
    QApplication application(argc, argv);
    QApplication::setApplicationName(QStringLiteral("Skelbo"));
    // Its own folder, not that of the program.
    platform::setInstallFolder(QApplication::applicationDirPath());
    platform::onTermination([] { QApplication::closeAllWindows(); });
    applyTouchStyle(application);
    TsUtilities::installMessageBox();
    frmSkelbo().showModal();
    return 0;
}
