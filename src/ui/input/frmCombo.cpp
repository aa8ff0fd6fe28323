/*
 * Builds a pop-up list from the global comboParms and keeps the choice in comboChoice. The
 * constructor reads title, items and help entry from there and makes the buttons; onLoad() reads
 * the position from the same place later, so comboParms must stay unchanged between the two. A
 * click on an item goes through choose(), which stores the text and closes the form, while Cancel
 * closes it and leaves comboChoice at "exit". The help entry opens a picture and leaves the list
 * open.
 */
#include "ui/input/frmCombo.h"

#include "core/files/fileNames.h"
#include "core/records/ListModule.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/input/comboParms.h"
#include "ui/input/frmHelpComboPopup.h"
#include "ui/MonitorManager.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"
#include "ui/twips.h"

#include <QGridLayout>
#include <QLabel>
#include <QScrollArea>

#include <algorithm>

using Defines::comboParms;

namespace {

constexpr int itemHeight = 56;  // at this height a picture stands before its text
constexpr int itemsInColumn = 8;
constexpr int mostColumns = 4;
constexpr int roomForTheRest = 200;  // title, warning and bottom row

constexpr std::string_view pin = "Pin";

struct Item {
    std::string text, picture;
};

/// One with a picture of its own is "width:height:text:picture"; the sizes are ours by now.
Item itemIn(std::string_view entry) {
    const auto parts = text::split(entry, ":");
    if (comboParms.style == 0 && parts.size() == 4)
        return {std::string(parts[2]), fileManager::stripExtension(parts[3])};
    const std::string text(text::trim(entry));
    return {text, text};
}

struct HelpEntry {
    std::string text, picture;
};

HelpEntry helpEntry() {
    const std::string& entry = comboParms.helpEntry;
    // Items count from 0: the label at the front is passed over, 1 is the text and 2 the picture.
    // An empty text means that there is no help entry.
    return {ListModule::getItem(entry, 1, ","), ListModule::getItem(entry, 2, ",")};
}

/// How much of the free room lies before the list.
double shareBefore(std::string_view keyword) {
    if (keyword == "left" || keyword == "top") return 0;
    if (keyword == "mid-left" || keyword == "mid-top") return 0.25;
    if (keyword == "mid-right" || keyword == "mid-bottom") return 0.75;
    return keyword == "right" || keyword == "bottom" ? 1 : 0.5;
}

}  // namespace

frmCombo::frmCombo() : Form("frmCombo") {
    auto* page = new QVBoxLayout(this);
    addTitle(*page);
    addItems(*page);
    addBottom(*page);
}

void frmCombo::addTitle(QBoxLayout& page) {
    const std::string title = ListModule::getItem(comboParms.title, 0, "|");
    const std::string warning = ListModule::getItem(comboParms.title, 1, "|");
    setWindowTitle(displayText(title));
    for (const auto& [text, look] : {std::pair{title, "heading"}, std::pair{warning, "warning"}}) {
        if (text.empty()) continue;
        auto* label = new QLabel(displayText(text));
        label->setWordWrap(true);
        setLook(label, look);
        page.addWidget(label);
    }
}

void frmCombo::addItems(QBoxLayout& page) {
    std::vector<std::string_view> entries = text::split(comboParms.items, ",");
    // The pin gets its button in addBottom(), so it must not appear among the items as well.
    std::erase_if(entries, [](std::string_view entry) { return entry == pin || text::trim(entry).empty(); });
    const HelpEntry help = helpEntry();
    if (!help.text.empty()) entries.push_back(help.text);

    const int count = static_cast<int>(entries.size());
    // Rounded up, then held between 1 and 4: 20 items give 27 / 8 = 3 columns of at most 7 rows;
    // 40 would need 5 columns, get 4, and so stand in 10 rows. An empty list gives one column and
    // no rows, and the loop that divides by `rows` does not run.
    const int columns = std::clamp((count + itemsInColumn - 1) / itemsInColumn, 1, mostColumns);
    const int rows = (count + columns - 1) / columns;
    auto* list = new QWidget;
    auto* grid = new QGridLayout(list);
    grid->setContentsMargins(0, 0, 0, 0);
    for (int i = 0; i < count; ++i) {
        const Item item = itemIn(entries[i]);
        auto* button = new PictureButton(item.text);
        ImageLoader::loadPic(*button, R"(combos\)" + item.picture);
        button->setFixedHeight(itemHeight);
        button->setMinimumWidth(std::max(80 + 240 / columns, button->sizeHint().width()));
        button->isListed = true;
        // The button keeps copies of its text and of the help entry, as the locals are gone by the
        // time of a click.
        connect(button, &PictureButton::clicked, this, [this, help, text = item.text] {
            if (text != help.text) return choose(text);
            frmHelpComboPopup(help.text, help.picture).showModal();
        });
        // Fills column by column: with 7 rows, item 7 starts the second column at the top.
        grid->addWidget(button, i % rows, i / rows);
    }

    // A list higher than this goes into a scroll area, so that title and Cancel still fit: a room
    // of 1080 leaves it 880.
    const int highest = MonitorManager::room(*this).height() - roomForTheRest;
    if (list->sizeHint().height() <= highest) return page.addWidget(list);
    auto* area = new QScrollArea;
    area->setWidget(list);
    area->setWidgetResizable(true);
    // The added width leaves space for the vertical scroll bar.
    area->setMinimumSize(list->sizeHint().width() + 48, highest);
    page.addWidget(area);
}

void frmCombo::addBottom(QBoxLayout& page) {
    auto* row = new QHBoxLayout;
    if (ListModule::isInList(comboParms.items, pin, ",")) {
        auto* btnPin = new PictureButton(pin);
        btnPin->setSizePolicy(QSizePolicy::Minimum, QSizePolicy::Preferred);
        // The answer is "pin" in small letters, unlike the item "Pin" that asks for the button.
        connect(btnPin, &PictureButton::clicked, this, [this] { choose("pin"); });
        row->addWidget(btnPin);
    }
    auto* btnExit = new PictureButton("Cancel");
    connect(btnExit, &PictureButton::clicked, this, &frmCombo::unload);
    row->addLayout(answerRow({btnExit}), 1);
    page.addSpacing(8);
    page.addLayout(row);
}

void frmCombo::choose(const std::string& choice) {
    comboChoice = choice;
    unload();
}

void frmCombo::onLoad() {
    const auto position = text::split(comboParms.position, ",");
    // "CENTERSCREEN" and an empty position have fewer than two parts, and the form stays where it
    // is.
    if (position.size() < 2) return;
    const QRect monitor = MonitorManager::room(*this);
    QRect window = monitor;
    if (position.size() >= 6) {
        const auto pixels = [&position](int index) {
            return pixelsFromTwips(numbers::toDouble(position[index]));
        };
        // Parts 2 to 5 are left, top, width and height in twips. Only what lies on the monitor
        // counts.
        window &= QRect(pixels(2), pixels(3), pixels(4), pixels(5));
    }
    // The free room depends on the final size, so the form is fitted before it is measured.
    MonitorManager::fitToContents(*this);
    const QSize free = window.size() - size();
    QRect place = rect();
    // A list 200 wide in a window of 600 leaves 400 free, so "mid-left" puts it 100 from the
    // window's left edge. In a window narrower than the list the free room is negative, and the
    // list reaches out beyond it.
    place.moveLeft(window.left() + numbers::toInt32(free.width() * shareBefore(position[0])));
    place.moveTop(window.top() + numbers::toInt32(free.height() * shareBefore(position[1])));
    // However small the window is, the list stays on the monitor.
    place.moveRight(std::min(place.right(), monitor.right()));
    place.moveBottom(std::min(place.bottom(), monitor.bottom()));
    // Left and top come last, so a list larger than the monitor loses its right and bottom edges,
    // not its title.
    place.moveLeft(std::max(place.left(), monitor.left()));
    place.moveTop(std::max(place.top(), monitor.top()));
    setGeometry(place);
}
