/*
 * Shows one picture above an OK button that closes the form. The constructor does all the work.
 */
#include "ui/input/frmHelpComboPopup.h"

#include "ui/dialogLayout.h"
#include "ui/ImageLoader.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QScreen>
#include <QVBoxLayout>

#include <string>

frmHelpComboPopup::frmHelpComboPopup(std::string_view caption, std::string_view imageFileName)
    : Form("frmHelpComboPopup", caption) {
    auto* page = new QVBoxLayout(this);
    auto* imgHelp = new QLabel;
    // Half the height of the screen goes along with the picture, so the limit follows the monitor
    // and not a fixed number of pixels.
    ImageLoader::loadPic(*imgHelp, R"(ComboHelpPopup\)" + std::string(imageFileName),
                         screen()->availableSize().height() / 2);
    page->addWidget(imgHelp, 1, Qt::AlignCenter);
    auto* btnOK = new PictureButton("OK");
    setLook(btnOK, "primary");
    connect(btnOK, &PictureButton::clicked, this, &frmHelpComboPopup::unload);
    page->addLayout(answerRow({btnOK}));
}
