#include "carriage/link/firmware/frmBTRXreset.h"

#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QVBoxLayout>

frmBTRXreset::frmBTRXreset()
    : Form("frmBTRXreset", "BTRX Reset"),
      lblMessage(new QLabel(displayText("Does the back side of the Sendral carriage have a serial number?"))),
      imgBTRX(new QLabel) {
    lblMessage->setWordWrap(true);
    lblMessage->setMinimumSize(640, 88);
    setLook(btnOK, "primary");
    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(lblMessage);
    page->addWidget(imgBTRX, 0, Qt::AlignHCenter);
    page->addLayout(answerRow({btnYes, btnNo, btnZoom, btnOK}));
    btnZoom->hide();
    btnOK->hide();
    showPicture("ResetSerialNumber");

    connect(btnYes, &PictureButton::clicked, this, [this] { showResetButton("Under"); });
    connect(btnNo, &PictureButton::clicked, this, [this] { showResetButton("Side"); });
    connect(btnZoom, &PictureButton::clicked, this, [this] { setZoomed(zoomSuffix.empty()); });
    connect(btnOK, &PictureButton::clicked, this, &frmBTRXreset::unload);
}

void frmBTRXreset::showResetButton(std::string_view side) {
    resetSide = side;
    lblMessage->setText(
        displayText(std::string("Using the eraser end of a pencil, push the reset button on the ") +
                    (side == "Under" ? "BOTTOM" : "BELT SIDE") +
                    " of the carriage, then touch 'OK'. (You may need two people for this process)"));
    btnYes->hide();
    btnNo->hide();
    btnZoom->show();
    btnOK->show();
    setZoomed(false);
}

void frmBTRXreset::setZoomed(bool isZoomed) {
    zoomSuffix = isZoomed ? "Zoom" : "";
    ImageLoader::loadPic(*btnZoom, isZoomed ? "toolbar-zoomout" : "toolbar-zoomin");
    showPicture("Reset" + resetSide + zoomSuffix);
}

/// A shop's photograph goes before our drawing.
void frmBTRXreset::showPicture(const std::string& name) {
    constexpr int height = 240;
    ImageLoader::loadPic(*imgBTRX, name + ".jpg", height);
    if (imgBTRX->pixmap().isNull()) ImageLoader::loadPic(*imgBTRX, R"(firmware\)" + name, height);
}
