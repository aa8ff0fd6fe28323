// The restart utility. It asks and tells by the system's own message boxes: nothing of the program that it
// replaces may be needed here.
#include "core/messageBox.h"
#include "platform/paths.h"
#include "platform/termination.h"
#include "restart/frmSkelbo.h"
#include "ui/displayText.h"
#include "ui/touchStyle.h"

#include <QApplication>
#include <QMessageBox>

int main(int argc, char* argv[]) {
    QApplication application(argc, argv);
    QApplication::setApplicationName(QStringLiteral("Skelbo"));
    platform::setInstallFolder(QApplication::applicationDirPath());
    platform::onTermination([] { QApplication::closeAllWindows(); });
    applyTouchStyle(application);
    TsUtilities::setMessageBox([](const TsUtilities::Question& question) {
        QMessageBox(QMessageBox::NoIcon, QStringLiteral("Re-start Program"), displayText(question.message),
                    QMessageBox::Ok, QApplication::activeWindow())
            .exec();
        return std::string("OK");
    });
    frmSkelbo().showModal();
}
