/*
 * Shows the title and buttons of fpManager's current screen and hands touches on as signals. One
 * button number runs through it all: it is the index into btnFp, the layout cells, the enable mask
 * and the panel's captions. showCurrentScreen depends on its order, because placing the buttons
 * decides which of them are hidden, and captions and pictures are then loaded just for the others.
 * A resize repeats the placing alone.
 */
#include "sewing/screen/FrontPanelArea.h"

#include "core/files/fileNames.h"
#include "core/text/numbers.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/job/buttonSets.h"
#include "sewing/job/panelRules.h"
#include "ui/FittedLabel.h"
#include "ui/pictureFile.h"
#include "ui/toolTips.h"
#include "ui/touchStyle.h"

#include <QHBoxLayout>

#include <algorithm>
#include <bitset>

namespace {

// In pixels. highestRow caps the height of a row, and is also the height of the strip at the foot
// that Stop leaves free.
constexpr int titleHeight = 48, gap = 8, betweenSets = 16, highestRow = 112;

}  // namespace

FrontPanelArea::FrontPanelArea() : lblScreenTitle(new FittedLabel("heading")) {
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    auto* row = new QHBoxLayout(fraTitle);
    row->setContentsMargins(0, 0, 0, 0);
    row->addWidget(lblScreenTitle, 1);
    for (PictureButton* button : {lblZoneNumber, btnMoreInfo}) {
        setLook(button, "value");
        button->setFixedHeight(titleHeight);
        row->addWidget(button);
        button->hide();
    }
    setLook(btnStop, "stop");
    btnStop->hide();
    for (PictureButton* button : btnFp)
        button->hide();

    btnFp.on(&PictureButton::clicked, [this](int button) { Q_EMIT touched(button); });
    connect(btnStop, &PictureButton::pressed, this, &FrontPanelArea::stopTouched);
    connect(lblZoneNumber, &PictureButton::clicked, this, &FrontPanelArea::zoneNumberTouched);
    connect(btnMoreInfo, &PictureButton::clicked, this, &FrontPanelArea::moreInfoTouched);
}

void FrontPanelArea::showCurrentScreen() {
    changeTitle(fpManager::currentPanel().name);
    placeButtons();
    // isHidden asks for the button's own flag. isVisible would be false as long as the area itself
    // is not on the screen, and the pictures would not be loaded.
    for (int i = 0; i < btnFp.size(); ++i)
        if (!btnFp[i]->isHidden()) loadButtonImage(i);
    setButtonEnables();
}

void FrontPanelArea::changeTitle(const std::string& title) {
    lblScreenTitle->setText(displayText(title));
}

// A number below 1 hides the button; its text is set all the same.
void FrontPanelArea::showZoneNumber(int number) {
    lblZoneNumber->setText(displayText("Zone " + numbers::toText(number)));
    lblZoneNumber->setVisible(number > 0);
}

void FrontPanelArea::offerMoreInfo(bool isOffered) {
    btnMoreInfo->setVisible(isOffered);
}

void FrontPanelArea::resizeEvent(QResizeEvent*) {
    placeButtons();
}

void FrontPanelArea::placeButtons() {
    using namespace buttonSets;
    fraTitle->setGeometry(0, 0, width(), titleHeight);
    // With a gap behind the last row and column, as behind all others.
    const QRect room(0, titleHeight + gap, width() + gap, height() - titleHeight - gap);
    // It ends above the row in which Resume will stand: a finger that comes twice must not start the machine.
    btnStop->setGeometry(room.adjusted(0, 0, -gap, -highestRow - gap));
    const bool stops = panelRules::isStopScreen();
    btnStop->setVisible(stops);

    // On a stop screen this refuses every button, so that nothing but Stop is left to touch.
    const auto isShown = [stops](int button) { return !stops && fpManager::isOffered(button); };
    const Layout first = layoutButtonSet(fpManager::currentPanel().layout, Set::main, isShown);
    const Layout second = layoutButtonSet(fpManager::currentPanel().layout2, Set::second, isShown);
    // Both sets share one row height. With 544 pixels of room, six rows get (544 - 16) / 6 = 88
    // each, while four rows would get 132 and are held at 112. The max keeps a screen without rows
    // from dividing by zero.
    const int rowHeight =
        std::min(highestRow, (room.height() - betweenSets) / std::max(first.rows + second.rows, 1));
    std::bitset<TsFrontPanel::buttonCount> placed;
    const auto place = [&](const Layout& layout, int top) {
        // A main set that fills the room takes what the second set leaves; otherwise its height
        // follows from its rows.
        const int height =
            layout.fillsRoom ? room.height() - second.rows * rowHeight : layout.rows * rowHeight;
        // Cells are fractions of the room's width and of the height of their set.
        const auto pixel = [&](QPointF at) {
            return QPointF(at.x() * room.width(), top + at.y() * height).toPoint();
        };
        for (const auto& [button, at] : layout.cells) {
            // QRect counts its bottom right pixel as inside, hence gap + 1. A cell from 0 to 0.5
            // in a room 408 wide ends at 204 - 9 = 195, and the next one begins at 204, which
            // leaves 8 pixels free.
            btnFp[button]->setGeometry(
                QRect(pixel(at.topLeft()), pixel(at.bottomRight()) - QPoint(gap + 1, gap + 1)));
            placed.set(button);
        }
    };
    place(first, room.top());
    place(second, room.top() + room.height() - second.rows * rowHeight);
    // After both sets, since a button that neither of them has placed must go.
    for (int i = 0; i < btnFp.size(); ++i)
        btnFp[i]->setVisible(placed[i]);
}

void FrontPanelArea::loadButtonImage(int button) {
    if (button < 0 || button >= btnFp.size()) return;
    const TsFrontPanel& panel = fpManager::currentPanel();
    // The caption is set before the picture, because changeButtonImage looks at it to decide
    // whether a file name has to be shown.
    btnFp[button]->setText(displayText(panel.getCaption(button)));
    btnFp[button]->setToolTip(Utils::getToolTipsOn() ? displayText(panel.getToolTip(button)) : QString());
    changeButtonImage(button, panel.getImageFileName(button));
}

void FrontPanelArea::changeButtonImage(int button, const std::string& fileName) {
    if (button < 0 || button >= btnFp.size()) return;
    PictureButton& control = *btnFp[button];
    const std::string name = fileManager::stripExtension(fileName);
    // The tag holds the name shown last, so the same name again costs nothing.
    if (control.tag != name) {
        control.tag = name;
        // Names without a file are kept too, with empty paths, so they are looked for once.
        const auto [entry, isNew] = pictures.try_emplace(name);
        Pictures& found = entry->second;
        if (isNew) {
            const auto ifThere = [](const std::string& file) {
                const std::string path = fpManager::fpPath(file);
                return pictureFile(path).isEmpty() ? std::string() : path;
            };
            found = {ifThere(name), ifThere(name + "-hit"), ifThere(name + "-dis")};
        }
        control.setPictures(found.normal, found.pressed, found.disabled);
    }
    // A button with neither picture nor caption shows the name of its file, so that it can be told
    // from the others.
    if (!control.hasPicture() && control.text().isEmpty()) control.setText(displayText(name + ".bmp"));
}

void FrontPanelArea::setButtonEnables() {
    // One character for each button, from button 0. With "101" button 1 is disabled, and button 3
    // and those after it are enabled because the mask does not reach them.
    const std::string mask = panelRules::enableMask();
    for (int i = 0; i < btnFp.size(); ++i)
        btnFp[i]->setEnabled(std::cmp_greater_equal(i, mask.size()) || mask[i] != '0');
}

void FrontPanelArea::showNextStep() {
    const TsFrontPanel& panel = fpManager::currentPanel();
    const int next = panel.nextButton();
    for (int i = 0; i < btnFp.size(); ++i) {
        // Reads the real width, so the buttons must have been placed before. On an area 400 wide a
        // button counts as wide from 301 pixels.
        const bool isWide = btnFp[i]->width() > width() * 3 / 4;
        // Primary goes before next: a primary button that is also the next one keeps its primary
        // look.
        const char* look = panel.isPrimary(i) ? (isWide ? "primary large" : "primary")
                           : i == next        ? "next"
                                              : "tile";
        if (!btnFp[i]->isHidden() && btnFp[i]->property("look").toString() != QLatin1String(look))
            setLook(btnFp[i], look);
    }
}
