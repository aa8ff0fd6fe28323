#include "gallery/gallery.h"
#include "platform/paths.h"
#include "ui/touchStyle.h"

#include <QApplication>

int main(int argc, char* argv[]) {
    QApplication application(argc, argv);
    applyTouchStyle(application);
    platform::setInstallFolder(QStringLiteral(PICTURES));
    frmGallery gallery;
    gallery.showFullScreen();
    return QApplication::exec();
}
