#include "gallery/gallery.h"
#include "platform/paths.h"
#include "ui/messages/messageBox.h"
#include "ui/touchStyle.h"

#include <QApplication>
#include <QDir>
#include <QTemporaryDir>

int main(int argc, char* argv[]) {
    QApplication application(argc, argv);
    applyTouchStyle(application);
    // A folder of its own, since the windows keep their settings there.
    const QTemporaryDir folder;
    const QDir pictures(QStringLiteral(PICTURES));
    for (const QString& name : pictures.entryList(QDir::Files))
        QFile::copy(pictures.filePath(name), folder.filePath(name));
    platform::setInstallFolder(folder.path());
    TsUtilities::installMessageBox();
    frmGallery gallery;
    gallery.showFullScreen();
    return QApplication::exec();
}
