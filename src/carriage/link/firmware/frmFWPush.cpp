#include "carriage/link/firmware/frmFWPush.h"

#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QVBoxLayout>

frmFWPush::frmFWPush() : Form("frmFWPush", "Firmware Load Button Push") {
    auto* heading = new QLabel(displayText("Push the firmware button on the carriage."));
    setLook(heading, "heading");
    auto* picPushButton = new QLabel;
    ImageLoader::loadPic(*picPushButton, R"(firmware\PushButton)", 240);
    auto* btnOK = new PictureButton("OK", this);
    setLook(btnOK, "primary");

    QVBoxLayout* const page = dialogPage(*this);
    page->addWidget(heading);
    page->addWidget(picPushButton, 0, Qt::AlignHCenter);
    page->addWidget(
        new QLabel(displayText("(NOTE: Older models do not have this button. Press 'OK' to continue..)")));
    page->addLayout(answerRow({btnOK}));
    connect(btnOK, &PictureButton::clicked, this, &frmFWPush::unload);
}
