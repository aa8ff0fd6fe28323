#include "shell/frmSelectFrame.h"

#include "core/messageBox.h"
#include "machine/quiltingFrame.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/touchStyle.h"
#include "zones/frameChange.h"

#include <QLabel>
#include <QVBoxLayout>

frmSelectFrame::frmSelectFrame() : Form("frmSelectFrame", "Select Quilting Frame") {
    auto* heading = new QLabel(displayText("Select which style of quilting frame you have:"));
    setLook(heading, "heading");

    auto* choices = new QHBoxLayout;
    choices->setSpacing(24);
    choices->addLayout(makeChoice(btnScrollFrame, R"(selectFrame\frameScroll)",
                                  "The fabric is rolled onto the horizontal rails."));
    choices->addLayout(
        makeChoice(btnHoopFrame, R"(selectFrame\frameHoop)", "The fabric is draped over the frame edges."));

    auto* page = new QVBoxLayout(this);
    page->setContentsMargins(32, 24, 32, 32);
    page->setSpacing(24);
    page->addWidget(heading);
    page->addLayout(choices);

    connect(btnScrollFrame, &PictureButton::clicked, this, [this] { choose("SCROLL"); });
    connect(btnHoopFrame, &PictureButton::clicked, this, [this] { choose("HOOP"); });
}

QLayout* frmSelectFrame::makeChoice(PictureButton* button, std::string_view picture, std::string_view note) {
    setLook(button, "card");
    button->setIconSize({120, 120});
    button->setFixedSize(320, 280);
    ImageLoader::loadPic(*button, picture);
    auto* hint = new QLabel(displayText(note));
    setLook(hint, "hint");
    hint->setWordWrap(true);
    hint->setAlignment(Qt::AlignHCenter);
    auto* choice = new QVBoxLayout;
    choice->addWidget(button);
    choice->addWidget(hint);
    return choice;
}

void frmSelectFrame::choose(std::string_view type) {
    Utils::setFrameType(type);
    unload();
}

bool frmSelectFrame::mayClose(Closer closer) {
    if (closer == Closer::program || !Utils::getFrameType().empty()) return true;
    TsUtilities::tsMessageBox("", "You must select a frame.", "OK");
    return false;
}
