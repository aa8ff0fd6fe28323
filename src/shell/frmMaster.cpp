#include "shell/frmMaster.h"

#include "ui/displayText.h"
#include "ui/touchStyle.h"

#include <QCoreApplication>
#include <QLabel>
#include <QVBoxLayout>

frmMaster::frmMaster() : Form("frmMaster", "Morvane") {
    auto* title = new QLabel(displayText("Morvane"));
    setLook(title, "title");
    auto* purpose =
        new QLabel(displayText("Lay out a quilt, place stitching patterns on it and have them sewn."));
    setLook(purpose, "hint");

    auto* page = new QVBoxLayout(this);
    page->setSpacing(16);
    page->addStretch();
    for (QWidget* control :
         {static_cast<QWidget*>(title), static_cast<QWidget*>(purpose), static_cast<QWidget*>(btnExit)})
        page->addWidget(control, 0, Qt::AlignHCenter);
    page->addStretch();

    setWindowState(Qt::WindowFullScreen);
    connect(btnExit, &PictureButton::clicked, this, &frmMaster::unload);
}

void frmMaster::onUnload() {
    QCoreApplication::exit();
}
