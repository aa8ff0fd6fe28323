#include "core/asking/fileDialog.h"
#include "files/dialog/frmFileAccess.h"
#include "io/imports/frmPatternHeader.h"
#include "io/imports/ImpExp.h"
#include "pattern/files/kpxFormat.h"
#include "platform/paths.h"
#include "platform/termination.h"
#include "shell/frmMaster.h"
#include "ui/messages/messageBox.h"
#include "ui/touchStyle.h"

#include <QApplication>

int main(int argc, char* argv[]) {
    QApplication application(argc, argv);
    // The restart utility asks a new version whether it runs at all before it gives up the old one.
    if (application.arguments().contains(QStringLiteral("--check"))) return 0;
    QApplication::setApplicationName(QStringLiteral("Morvane"));
    platform::setInstallFolder(QApplication::applicationDirPath());
    applyTouchStyle(application);
    TsUtilities::installMessageBox();
    fileDialog::windows.fileAccess = [] { frmFileAccess().showModal(); };
    kpxFormat::state.askForHeader = frmPatternHeader::ask;
    ImpExp::PatternFileDialogs patternFiles;
    PointListUtils::setPatternFileServices(&patternFiles);

    frmMaster master;
    platform::onTermination([&master] { master.unload(); });
    master.show();
    // It may have ended already, for an update or because the agreement was declined.
    return master.isLoaded() ? QApplication::exec() : 0;
}
