/*
 * Lays out picture buttons row by row. `places` counts the cells used, skipped ones included,
 * while `buttons` holds only real buttons, so an index counts buttons and not cells. ChoiceGrid
 * builds on this by giving each button a handler that checks it, unchecks the others and emits
 * chose().
 */
#include "ui/panel/ButtonGrid.h"

#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QGridLayout>

#include <algorithm>
#include <utility>

// At least one column, since add() divides by the count.
ButtonGrid::ButtonGrid(int columns, QWidget* parent)
    : QWidget(parent), grid(new QGridLayout(this)), columnCount(std::max(columns, 1)) {
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setSpacing(8);
    for (int column = 0; column < columnCount; ++column)
        grid->setColumnStretch(column, 1);
}

PictureButton* ButtonGrid::add(std::string_view caption, std::string_view picture,
                               std::function<void()> handler) {
    auto* made = new PictureButton(caption);
    ImageLoader::loadPic(*made, picture);
    if (caption.empty()) made->setObjectName(displayText(picture));
    setLook(made, "tile");
    // All are equally wide, whatever their words; a row is as high as its longest caption needs.
    made->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    made->setMinimumSize(44, 48);
    const bool takesTwoLines =
        columnCount >= 4 && caption.size() > 7 && caption.find(' ') != std::string_view::npos;
    // With four columns or more, a caption such as "Zone Size" is expected to break at its space,
    // which together with a picture needs more height.
    if (takesTwoLines && made->hasPicture()) made->setMinimumHeight(92);
    if (columnCount == 1) made->setFixedHeight(48);
    if (handler) connect(made, &PictureButton::clicked, this, std::move(handler));
    // With three columns, place 4 is row 1, column 1, both counted from 0.
    grid->addWidget(made, places / columnCount, places % columnCount);
    ++places;
    buttons.push_back(made);
    return made;
}

void ButtonGrid::clear() {
    // The list is emptied before the loop, so count() is 0 at once and the next choices are
    // numbered from 0 again.
    for (PictureButton* old : std::exchange(buttons, {})) {
        grid->removeWidget(old);
        old->hide();
        // Not deleted at once, because the button may be the one whose click is still being
        // handled. Until then it is hidden.
        old->deleteLater();
    }
    places = 0;
}

ChoiceGrid::ChoiceGrid(int columns, std::initializer_list<Choice> choices, QWidget* parent)
    : ButtonGrid(columns, parent) {
    for (const Choice& choice : choices)
        add(choice.caption, choice.picture);
}

PictureButton* ChoiceGrid::add(std::string_view caption, std::string_view picture) {
    // count() is taken before the button is added, so it is the button's own index.
    PictureButton* const made = ButtonGrid::add(caption, picture, [this, index = count()] {
        // A checkable button toggles itself when clicked, so a tap on the chosen one would uncheck
        // it; this checks it again.
        setChosen(index);
        Q_EMIT chose(index);
    });
    made->setCheckable(true);
    return made;
}

int ChoiceGrid::chosen() const {
    for (int i = 0; i < count(); ++i)
        if (button(i)->isChecked()) return i;
    return -1;
}

// An index that no button has, such as -1, unchecks all. It does not emit chose(), which is kept
// for a person's touch.
void ChoiceGrid::setChosen(int index) {
    for (int i = 0; i < count(); ++i)
        button(i)->setChecked(i == index);
}
