/*
 * Copies the pictures and resources into a temporary folder, makes that the install folder, then
 * shows the gallery and runs the event loop.
 */
#include "gallery/gallery.h"
#include "platform/paths.h"
#include "ui/messages/messageBox.h"
#include "ui/touchStyle.h"

#include <QApplication>
#include <QDirIterator>
#include <QTemporaryDir>

int main(int argc, char* argv[]) {
    QApplication application(argc, argv);
    applyTouchStyle(application);
    // A folder of its own, since the windows keep their settings there.
    const QTemporaryDir folder;
    for (const char* shipped : {PICTURES, RESOURCES}) {
        const QDir from(QString::fromUtf8(shipped));
        QDirIterator files(from.path(), QDir::Files, QDirIterator::Subdirectories);
        while (files.hasNext()) {
            // The relative path keeps the subfolders, which mkpath() must create first, since
            // QFile::copy() does not. It does not overwrite either, so the first folder wins.
            const QString to = folder.filePath(from.relativeFilePath(files.next()));
            QDir().mkpath(QFileInfo(to).path());
            QFile::copy(files.filePath(), to);
        }
    }
    platform::setInstallFolder(folder.path());
    TsUtilities::installMessageBox();
    frmGallery gallery;
    gallery.showFullScreen();
    return QApplication::exec();
}
