#include "io/imports/frmAddCopyright.h"

#include "core/asking/messageBox.h"
#include "core/text/text.h"
#include "io/imports/patternFileDialogs.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/segmentStore.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/input/TouchKeys.h"
#include "ui/messages/textFont.h"
#include "ui/touchStyle.h"

#include <QLabel>
#include <QPlainTextEdit>
#include <QVBoxLayout>

namespace {

using Purpose = frmAddCopyright::Purpose;

// Both are views, so they must point to text that outlives the form, as the literals in wordsFor
// do.
struct Words {
    std::string_view caption, message;
};
Words wordsFor(Purpose purpose) {
    switch (purpose) {
        case Purpose::addToPattern:
            return {"Add Copyright",
                    "Please add/append your copyright information. Once added, new copyright information can "
                    "only be appended."};
        case Purpose::showQuilt:
            return {"Copyrighted Patterns ", "The current selection contains copyrights and/or instructions"};
        case Purpose::emptyQuilt:
            return {"Copyrighted Patterns ", "The current selection contains no copyrighted patterns."};
        case Purpose::showPattern:
            return {"Copyrighted Pattern(s) ", "The above copyright(s) apply to the pattern(s)"};
        case Purpose::emptyPattern:
            break;
    }
    // Reached by emptyPattern, which breaks out of the switch.
    return {"No Copyrights", "The above pattern(s) have no copyrights."};
}

// Notices are often laid out with blanks.
QPlainTextEdit* makeBox() {
    auto* box = new QPlainTextEdit;
    box->setFont(textFont(box->font(), "Courier New", {}));
    // Tab moves on to the next control instead of being typed into the text.
    box->setTabChangesFocus(true);
    // Its own least height would leave no room for the keys on a small monitor.
    box->setMinimumHeight(80);
    return box;
}

QPlainTextEdit* makeNoticeBox() {
    QPlainTextEdit* const box = makeBox();
    box->setPlainText(displayText(copyrighthandler::getNotice()));
    box->setReadOnly(true);
    return box;
}

void show(Purpose withNotice, Purpose withoutNotice) {
    // The temporary form lives until the end of this statement, and so until showModal has
    // returned.
    frmAddCopyright(copyrighthandler::getNotice().empty() ? withoutNotice : withNotice).showModal();
}

}  // namespace

frmAddCopyright::frmAddCopyright(Purpose purpose) : Form("frmAddCopyright", wordsFor(purpose).caption) {
    const bool isEditor = purpose == Purpose::addToPattern;
    auto* lblMessage = new QLabel(displayText(wordsFor(purpose).message));
    // Only the editor has a message long enough to need wrapping.
    lblMessage->setWordWrap(isEditor);
    setLook(cmdOK, "primary");
    cmdCancel->setVisible(isEditor);

    QVBoxLayout* const page = dialogPage(*this, isEditor ? 8 : 16);
    // Creates txtCopyrightInfo, so it has to come before the touch keys and the focus, which use
    // that pointer.
    if (isEditor) page->addLayout(makeEditor(), 1);
    // The two empty purposes show their message alone.
    if (purpose == Purpose::showQuilt || purpose == Purpose::showPattern) {
        QPlainTextEdit* const box = makeNoticeBox();
        box->setMinimumSize(800, 360);
        page->addWidget(box, 1);
    }
    page->addWidget(lblMessage);
    if (isEditor) page->addWidget(new TouchKeys(txtCopyrightInfo));
    page->addLayout(answerRow({cmdCancel, cmdOK}));
    // Only now does it belong to the window.
    if (isEditor) txtCopyrightInfo->setFocus();

    connect(cmdOK, &PictureButton::clicked, this, &frmAddCopyright::accept);
    connect(cmdCancel, &PictureButton::clicked, this, &frmAddCopyright::unload);
}

/// The new text, beside what is there.
QBoxLayout* frmAddCopyright::makeEditor() {
    auto* boxes = new QHBoxLayout;
    boxes->setSpacing(16);
    // With a notice the two boxes share the width equally; without one the input box has the row
    // to itself.
    if (!copyrighthandler::getNotice().empty()) {
        auto* existing = new QVBoxLayout;
        existing->addWidget(new QLabel(displayText("Existing Copyrights (cannot be edited)")));
        existing->addWidget(makeNoticeBox());
        boxes->addLayout(existing, 1);
    }
    txtCopyrightInfo = makeBox();
    boxes->addWidget(txtCopyrightInfo, 1);
    return boxes;
}

void frmAddCopyright::accept() {
    // When the form only shows a notice there is no input box, and OK just closes it.
    const QString typed = txtCopyrightInfo ? txtCopyrightInfo->toPlainText() : QString();
    // Blanks and line breaks alone count as nothing typed. The trimming serves this test only; the
    // text is passed on with its outer blanks.
    if (!typed.trimmed().isEmpty()) {
        // The box separates its lines with a bare line feed, which is replaced by the line end
        // that the program's texts use.
        copyrighthandler::addNotice(text::replaceAll(storedText(typed), "\n", text::lineEnd));
        wasAdded = true;
    }
    unload();
}

namespace copyrighthandler {

void addCopyright() {
    frmAddCopyright form(Purpose::addToPattern);
    form.showModal();
    // Still false after Cancel, and after OK with nothing typed.
    if (!form.wasAdded) return;
    // The file does not have the notice yet.
    ArrayHandler::clearSavedCopy();
    // With an empty top layer the question is skipped, but the notice stays added.
    if (ArrayHandler::topLayer().empty()) return;
    if (TsUtilities::tsMessageBox("", "Do you wish to save this pattern now?", "Yes,No") == "Yes")
        saveWithCopyright();
}

void showQuiltCopyrights() {
    show(Purpose::showQuilt, Purpose::emptyQuilt);
}

void showPatternCopyright() {
    show(Purpose::showPattern, Purpose::emptyPattern);
}

}  // namespace copyrighthandler
