/*
 * Lays out a grid of touch buttons and turns each click into a key press and release sent to a
 * field. The constructor builds the keys once; after that the page and the capitals setting decide
 * what the character keys show, and relabel() writes it onto them. A character key types its own
 * label, so relabel() has to follow every change of page or capitals, or the keys would type the
 * old characters. Command keys send a key code without text.
 */
#include "ui/input/TouchKeys.h"

#include "core/text/text.h"
#include "ui/displayText.h"
#include "ui/PictureButton.h"

#include <QApplication>
#include <QGridLayout>
#include <QKeyEvent>
#include <QScreen>

#include <algorithm>

namespace {

constexpr int keysInRow = 10;
// Two columns to a character let the three-column keys of the bottom row share the grid: ten
// characters fill columns 0 to 19, the commands 20 to 22.
constexpr int characterWidth = 2;  // columns of the grid
constexpr int commandColumn = keysInRow * characterWidth;
constexpr int commandWidth = 3;

constexpr std::string_view digits = "1234567890";
// Three rows each, below the digits.
constexpr const char* letters = "qwertyuiopasdfghjkl'zxcvbnm,.-";
// Each page holds exactly 30 characters, one for each entry of `characters`. relabel() goes by
// position, so a longer string would run past the end of the vector and a shorter one would leave
// old labels standing.
constexpr const char* accents = "àáâãäåæçèéêëìíîïñòóôõöøœùúûüýß";
constexpr const char* signs = "!?\"'()[]{}@#$%&*+-=_/\\:;,.<>~^";

}  // namespace

TouchKeys::TouchKeys(QWidget* field, QWidget* parent)
    : QWidget(parent), target(field), grid(new QGridLayout(this)) {
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setSpacing(6);
    for (int column = 0; column < commandColumn + commandWidth; ++column)
        grid->setColumnStretch(column, 1);
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < keysInRow; ++column) {
            PictureButton* key = addCharacter(row, column);
            if (row == 0) key->setText(displayText(digits.substr(column, 1)));
            // Digits are the same on each page, so they stay out of what relabel() rewrites.
            if (row > 0) characters.push_back(key);
        }
    }
    addCommand(0, commandColumn, commandWidth, "Delete", Qt::Key_Backspace);
    addCommand(1, commandColumn, commandWidth, "Enter", Qt::Key_Return, 2);
    addSwitches();
    PictureButton* space = addKey(4, 6, 11, "Space");
    connect(space, &PictureButton::clicked, this, [this] { send(Qt::Key_Space, QStringLiteral(" ")); });
    addCommand(4, 17, 3, "←", Qt::Key_Left);
    addCommand(4, 20, 3, "→", Qt::Key_Right);
    // As wide as a hand likes it, where the screen has the room.
    setMinimumWidth(std::min(920, screen()->availableSize().width() - 80));
    // Sets the switches too, so it has to come after addSwitches().
    relabel();
}

PictureButton* TouchKeys::addKey(int row, int column, int width, std::string_view caption, int rows) {
    auto* key = new PictureButton(caption);
    key->setMinimumSize(44, 52);
    key->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    // On a real keyboard Tab leads on to the answers, not through all of these.
    key->setFocusPolicy(Qt::NoFocus);
    grid->addWidget(key, row, column, rows, width);
    return key;
}

PictureButton* TouchKeys::addCharacter(int row, int column) {
    PictureButton* key = addKey(row, column * characterWidth, characterWidth, {});
    connect(key, &PictureButton::clicked, this, [this, key] {
        // The label is read at the click, since it changes with the page and with Shift.
        send(Qt::Key_unknown, key->text());
        // A digit uses up a single Shift as well.
        if (capitals != Capitals::one) return;
        capitals = Capitals::none;
        relabel();
    });
    return key;
}

void TouchKeys::addCommand(int row, int column, int width, std::string_view caption, Qt::Key key, int rows) {
    PictureButton* button = addKey(row, column, width, caption, rows);
    // A held Enter counts once; Delete and the arrows repeat.
    button->setAutoRepeat(key != Qt::Key_Return);
    connect(button, &PictureButton::clicked, this, [this, key] { send(key); });
}

/// Shift counts for one letter; pressed twice, it stays until it is pressed again.
void TouchKeys::addSwitches() {
    btnShift = addKey(3, commandColumn, commandWidth, "Shift");
    btnSigns = addKey(4, 0, 3, "#+=");
    btnAccents = addKey(4, 3, 3, "äöü");
    for (PictureButton* button : {btnShift, btnSigns, btnAccents})
        button->setCheckable(true);
    connect(btnShift, &PictureButton::clicked, this, [this] {
        capitals = capitals == Capitals::none  ? Capitals::one
                   : capitals == Capitals::one ? Capitals::all
                                               : Capitals::none;
        relabel();
    });
    const auto turn = [this](Page wanted) {
        // The button of the page already open leads back to the letters.
        page = page == wanted ? Page::letters : wanted;
        relabel();
    };
    connect(btnSigns, &PictureButton::clicked, this, [turn] { turn(Page::signs); });
    connect(btnAccents, &PictureButton::clicked, this, [turn] { turn(Page::accents); });
}

void TouchKeys::relabel() {
    const char* shown = page == Page::signs ? signs : page == Page::accents ? accents : letters;
    const QString text = QString::fromUtf8(shown);
    for (int i = 0; i < text.size(); ++i)
        characters[i]->setText(capitals == Capitals::none ? text[i] : text[i].toUpper());
    // A click has already toggled the checkable button. Going from one capital to all of them
    // would leave it unchecked, so its state is set afresh from `capitals`.
    btnShift->setChecked(capitals != Capitals::none);
    btnShift->setText(displayText(capitals == Capitals::all ? "CAPS" : "Shift"));
    btnSigns->setChecked(page == Page::signs);
    btnAccents->setChecked(page == Page::accents);
}

void TouchKeys::send(int key, const QString& text) {
    QWidget* const field = target ? target : window()->focusWidget();
    if (!field) return;
    for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease}) {
        // A capital travels in the text alone, without a Shift modifier.
        QKeyEvent event(type, key, Qt::NoModifier, text);
        QApplication::sendEvent(field, &event);
    }
}
