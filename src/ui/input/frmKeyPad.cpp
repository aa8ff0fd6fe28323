/*
 * Shows a number and the keys that change it, while KeypadEntry holds the number and the rules for
 * it. Clicks and real key presses both go to `entry`, and show() then copies its state to the
 * labels. init() has to run once before the form is shown, because the mode decides which keys
 * exist. accept() is the one place that sets `answer`, so closing the form in another way leaves
 * it without a value.
 */
#include "ui/input/frmKeyPad.h"

#include "core/asking/messageBox.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QKeyEvent>
#include <QLabel>
#include <QScreen>
#include <QVBoxLayout>

#include <algorithm>

frmKeyPad::frmKeyPad() : Form("frmKeyPad"), lblNumber(new QLabel(this)), lblRange(new QLabel(this)) {}

void frmKeyPad::init(std::string_view title, std::string_view start, std::string_view mode,
                     std::string_view upper, std::string_view lower, std::string_view instruction) {
    startValue = start;
    // Comes before makeKeys(), which asks the entry which keys the mode needs.
    entry = KeypadEntry(start, mode, upper, lower);
    // One limit is enough to show the range; the other then stays blank in it.
    if (!upper.empty() || !lower.empty())
        range = "Limit Range: " + std::string(lower) + " to " + std::string(upper);
    setWindowTitle(displayText(std::string(title) + (range.empty() ? "" : "    (" + range + ")")));

    needsNoTitle(*this);
    auto* page = new QVBoxLayout(this);
    auto* top = new QHBoxLayout;
    auto* lblTitle = new QLabel(displayText(title));
    lblTitle->setWordWrap(true);
    setLook(lblTitle, "heading");
    auto* btnCancel = new PictureButton("Cancel");
    connect(btnCancel, &PictureButton::clicked, this, &frmKeyPad::unload);
    top->addWidget(lblTitle, 1);
    top->addLayout(answerRow({btnCancel}));
    page->addLayout(top);
    lblNumber->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    lblRange->setWordWrap(true);
    page->addWidget(lblNumber);
    page->addWidget(lblRange);
    page->addLayout(makeKeys());
    if (!instruction.empty()) {
        auto* lblInstruction = new QLabel(displayText(instruction));
        lblInstruction->setWordWrap(true);
        page->addWidget(lblInstruction);
    }
    show({});
}

QGridLayout* frmKeyPad::makeKeys() {
    auto* keys = new QGridLayout;
    for (int i = 0; i < 9; ++i)
        addCharacter(*keys, {i % 3, 2 - i / 3}, static_cast<char>('1' + i));
    const char left = entry.takesMinus() || entry.takesPages() ? '-' : 0;
    // Where pages are entered, the comma takes the place of the point.
    const char right = entry.takesPages() ? ',' : entry.takesPoint() ? '.' : 0;
    if (left) addCharacter(*keys, {0, 3}, left);
    // The zero fills what its neighbours leave free: one column between two of them, two beside a
    // single one, and all three when it is alone.
    addCharacter(*keys, {.column = left ? 1 : 0, .row = 3, .columns = 1 + !left + !right}, '0');
    if (right) addCharacter(*keys, {2, 3}, right);

    PictureButton* btnDelete = addKey(*keys, {3, 0}, "Delete");
    btnDelete->setAutoRepeat(true);
    connect(btnDelete, &PictureButton::clicked, this, [this] {
        entry.erase();
        show({});
    });
    connect(addKey(*keys, {3, 1}, "Clear"), &PictureButton::clicked, this, [this] {
        entry.clear();
        show({});
    });
    PictureButton* btnOK = addKey(*keys, {.column = 3, .row = 2, .rows = 2}, "OK");
    setLook(btnOK, "primary key");
    connect(btnOK, &PictureButton::clicked, this, &frmKeyPad::accept);
    if (entry.takesFractions()) addFractions(*keys);
    return keys;
}

void frmKeyPad::addFractions(QGridLayout& keys) {
    constexpr std::string_view captions[] = {"1/8", "1/4", "3/8", "1/2", "5/8", "3/4", "7/8"};
    for (int i = 0; i < 7; ++i) {
        PictureButton* key =
            addKey(keys, {.column = 4 + i % 2, .row = i / 2, .columns = i == 6 ? 2 : 1}, captions[i]);
        // The index counts eighths from 0: "3/8" has i = 2 and sends 3.
        connect(key, &PictureButton::clicked, this, [this, i] { show(entry.pressEighths(i + 1)); });
    }
}

PictureButton* frmKeyPad::addKey(QGridLayout& keys, const Place& place, std::string_view caption) {
    // Four rows share what is left of the screen after 300 pixels: a height of 600 gives keys of
    // 75 by at least 93, while one of 768 would give 117 and is held at 104.
    const int height = std::clamp((screen()->availableSize().height() - 300) / 4, 64, 104);
    auto* key = new PictureButton(caption);
    key->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    key->setMinimumSize(height * 5 / 4, height);
    keys.addWidget(key, place.row, place.column, place.rows, place.columns);
    return key;
}

void frmKeyPad::addCharacter(QGridLayout& keys, const Place& place, char character) {
    PictureButton* key = addKey(keys, place, {&character, 1});
    setLook(key, "key");
    connect(key, &PictureButton::clicked, this, [this, character] { show(entry.press(character)); });
}

/// A message takes the place of the limits until the next key.
void frmKeyPad::show(const std::string& message) {
    lblNumber->setText(displayText(entry.text()));
    // The look tells a start value that is still untouched from a number being typed.
    setLook(lblNumber, entry.isUntouched() ? "old number" : "number");
    lblRange->setText(displayText(message.empty() ? range : message));
    setLook(lblRange, message.empty() ? "hint" : "alert");
}

void frmKeyPad::accept() {
    const KeypadEntry::Result result = entry.accept();
    // Brings the number up to date before a message box can appear in front of it.
    show({});
    if (!result.message.empty()) TsUtilities::tsMessageBox("", result.message);
    // Without an answer of its own the entry gives back the start value. The form closes even
    // after a message.
    answer = result.answer.value_or(startValue);
    unload();
}

void frmKeyPad::keyPressEvent(QKeyEvent* event) {
    const QString typed = event->text();
    if (event->key() == Qt::Key_Backspace) {
        entry.erase();
        show({});
    } else if (typed.size() == 1 && QStringView(u"0123456789-.,").contains(typed[0])) {
        show(entry.press(typed[0].toLatin1()));
    } else {
        // Other keys are left to the form.
        Form::keyPressEvent(event);
    }
}
