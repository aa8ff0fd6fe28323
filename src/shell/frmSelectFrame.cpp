/*
 * Shows two frame types as cards and stores the tapped one at once, with no OK in between.
 * makeChoice builds a card and ties it to choose, which closes the form only after the type was
 * stored. Until some type is stored, mayClose turns the user's attempts to leave away, and the
 * constructor offers no Cancel.
 */
#include "shell/frmSelectFrame.h"

#include "core/asking/messageBox.h"
#include "machines/quiltingFrame.h"
#include "platform/files.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/touchStyle.h"
#include "zones/model/frameChange.h"

#include <QLabel>
#include <QVBoxLayout>

frmSelectFrame::frmSelectFrame() : Form("frmSelectFrame", "Select Quilting Frame") {
    auto* heading = new QLabel(displayText("Select which style of quilting frame you have:"));
    setLook(heading, "heading");

    auto* choices = new QHBoxLayout;
    choices->setSpacing(24);
    choices->addLayout(makeChoice(btnScrollFrame, "SCROLL", R"(selectFrame\frameScroll)",
                                  "The fabric is rolled onto the horizontal rails."));
    choices->addLayout(makeChoice(btnHoopFrame, "HOOP", R"(selectFrame\frameHoop)",
                                  "The fabric is draped over the frame edges."));

    QVBoxLayout* const page = dialogPage(*this, 24);
    page->addWidget(heading);
    page->addLayout(choices);
    if (Utils::getFrameType().empty()) {
        // The button is a child of the form from the start, so leaving it out of the layout is not
        // enough: it would show up on its own.
        btnCancel->hide();
    } else {
        page->addLayout(answerRow({btnCancel}));
    }
    connect(btnCancel, &PictureButton::clicked, this, &frmSelectFrame::unload);
}

/// The frame in use is marked.
QLayout* frmSelectFrame::makeChoice(PictureButton* button, std::string_view type, std::string_view picture,
                                    std::string_view note) {
    setLook(button, "card");
    button->setIconSize({120, 120});
    button->setFixedSize(384, 264);
    button->setCheckable(true);
    button->setChecked(type == Utils::getFrameType());
    ImageLoader::loadPic(*button, picture);
    // The lambda keeps a view of the type, not a copy. It must therefore outlive the form, as the
    // literals from the constructor do.
    connect(button, &PictureButton::clicked, this, [this, type] { choose(type); });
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
    // After a failure the form stays open, so the user can tap again.
    wasChosen = Utils::setFrameType(type);
    if (wasChosen) {
        unload();
    } else {
        TsUtilities::tsMessageBox("", "The frame could not be stored:\r\n" + platform::fileError(), "OK");
    }
}

// The program itself may close the form at any time, even with no type stored. Anyone else needs a
// stored type.
bool frmSelectFrame::mayClose(Closer closer) {
    if (closer == Closer::program || !Utils::getFrameType().empty()) return true;
    TsUtilities::tsMessageBox("", "You must select a frame.", "OK");
    return false;
}
