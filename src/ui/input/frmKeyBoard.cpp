/*
 * Puts a line of text above a set of TouchKeys that type into it. Return, from the touch keys or
 * from a real keyboard, passes through the line edit to keyPressEvent() here, which stores the
 * text and closes the form. Cancel closes it with keyboardText still empty.
 */
#include "ui/input/frmKeyBoard.h"

#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/input/TouchKeys.h"
#include "ui/MonitorManager.h"
#include "ui/PictureButton.h"
#include "ui/returnKey.h"

#include <QLabel>
#include <QLineEdit>
#include <QVBoxLayout>

#include <utility>

frmKeyBoard::frmKeyBoard(std::string_view start, std::string_view instruction, LiveFilter keyboardLiveFilter)
    : Form("frmKeyBoard", "Touch Keyboard"),
      txtInput(new QLineEdit(displayText(start))),
      standsBelow(keyboardLiveFilter != nullptr) {
    auto* page = new QVBoxLayout(this);
    if (!instruction.empty()) {
        auto* lblInstruction = new QLabel(displayText(instruction));
        lblInstruction->setWordWrap(true);
        page->addWidget(lblInstruction);
    }
    auto* btnCancel = new PictureButton("Cancel");
    connect(btnCancel, &PictureButton::clicked, this, &frmKeyBoard::unload);
    auto* field = new QHBoxLayout;
    field->addWidget(txtInput, 1);
    field->addLayout(answerRow({btnCancel}));
    page->addLayout(field);
    page->addWidget(new TouchKeys(txtInput));
    // With everything selected, the first character typed replaces the start text.
    txtInput->selectAll();
    txtInput->setFocus();
    if (!standsBelow) return;
    needsNoTitle(*this);  // it would hide what is being looked for
    // Connected after the start text is in place, so the filter hears of changes alone, not of the
    // start text.
    connect(txtInput, &QLineEdit::textChanged, this,
            [tell = std::move(keyboardLiveFilter)](const QString& text) { tell(storedText(text)); });
}

void frmKeyBoard::onLoad() {
    if (!standsBelow) return;
    MonitorManager::fitToContents(*this);
    QRect place = rect();
    place.moveCenter(MonitorManager::room(*this).center());
    // Moves the form down without changing the horizontal centre set just before.
    place.moveBottom(MonitorManager::room(*this).bottom());
    setGeometry(place);
}

void frmKeyBoard::keyPressEvent(QKeyEvent* event) {
    if (!isReturnKey(*event)) return Form::keyPressEvent(event);
    keyboardText = storedText(txtInput->text());
    unload();
}
