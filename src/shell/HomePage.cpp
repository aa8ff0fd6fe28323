/*
 * Builds the home screen from the buttons of a layout and keeps its proportions as the window
 * changes. The constructor sorts the buttons into rows by their top, makes cards of the high rows
 * and a bar of the low ones, and adds header, extras and footer. A click goes through makeButton's
 * connection to the chosen callback, which the caller supplies. The cards are remembered with
 * their designed sizes, so that resizeEvent can scale them, and the entry named HOME is kept for
 * paintEvent as the background.
 */
#include "shell/HomePage.h"

#include "carriage/control/CarriageLink.h"
#include "carriage/link/linkState.h"
#include "core/files/fileManager.h"
#include "core/program/Debug.h"
#include "core/program/developerSwitches.h"
#include "core/program/product.h"
#include "core/program/smallSettings.h"
#include "core/text/numbers.h"
#include "machines/quiltingFrame.h"
#include "machines/SewModelHolder.h"
#include "online/updates/notifications.h"
#include "shell/homeFunctions.h"
#include "shell/MasterConfig.h"
#include "ui/displayText.h"
#include "ui/PictureButton.h"
#include "ui/pictureFile.h"
#include "ui/touchStyle.h"

#include <QIcon>
#include <QLabel>
#include <QMouseEvent>
#include <QPainter>
#include <QResizeEvent>
#include <QVBoxLayout>

#include <algorithm>
#include <map>

using ScreenManager::HomeButton;
using ScreenManager::HomeScreen;

namespace {

// The positions and sizes of the layout are meant for a screen of this size; scale() relates the
// real page to it.
constexpr QSize designedSize(1280, 800);
constexpr int sideMargin = 48;
// Divides bar from cards: a button 99 high goes into the bar, one of 100 becomes a card.
constexpr int lowestCard = 100;
constexpr int barHeight = 56;
constexpr int wideGap = 100;  // buttons of the bar that stand so far apart stay apart on every screen

// The leftmost button decides for its whole row. A row must not be empty, which rowsOf ensures by
// creating one only when it has a button to put in.
bool isLow(const HomePage::Row& row) {
    return row.front().height < lowestCard;
}

/// The buttons from top to bottom and from left to right, without those that lead nowhere.
std::map<int, HomePage::Row> rowsOf(const HomeScreen& screen) {
    // The map's order gives the rows from top to bottom. Only an equal top makes a common row:
    // buttons at 300 and 301 end up in two.
    std::map<int, HomePage::Row> rows;
    for (const HomeButton& button : screen.buttons)
        if (homeFunctions::find(button.function)) rows[button.top].push_back(button);
    // The sort is stable, so buttons with the same left keep their order from the layout.
    for (auto& [top, row] : rows)
        std::ranges::stable_sort(row, {}, &HomeButton::left);
    return rows;
}

// The label has no parent yet. It gets one, and with it an owner, when its layout is joined to
// that of the page.
QLabel* makeLabel(std::string_view text, const char* look) {
    auto* label = new QLabel(displayText(text));
    setLook(label, look);
    return label;
}

std::string machineInWords() {
    const std::string frame = Utils::getFrameTypeName();
    return SewModelHolder::machineName() + (frame.empty() ? "" : ", " + frame + " frame");
}

}  // namespace

// Rows are gone through twice, first for the cards and then for the bars, so low rows end up at
// the foot even if the layout has them higher up. The stretches before and after the cards hold
// these in the middle of the free height.
HomePage::HomePage(const HomeScreen& screen, std::string_view forcedStatus, Chosen whenChosen)
    : chosen(std::move(whenChosen)) {
    // Cards and margins follow the page's size: they must not keep it from following a smaller monitor.
    setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    const auto rows = rowsOf(screen);
    auto* page = new QVBoxLayout(this);
    page->setContentsMargins(sideMargin, 32, sideMargin, 24);
    page->setSpacing(24);
    auto* header = new QVBoxLayout;
    header->setSpacing(8);
    header->addLayout(makeHeader(screen, forcedStatus));
    header->addLayout(makeExtras());
    page->addLayout(header);
    page->addStretch();
    for (const auto& [top, row] : rows)
        if (!isLow(row)) page->addLayout(makeCards(row));
    page->addStretch();
    for (const auto& [top, row] : rows)
        if (isLow(row)) page->addLayout(makeBar(row));
    page->addLayout(makeFooter());
    // Kept as a copy, since the page outlives this call and paintEvent needs it each time.
    if (const HomeButton* home = screen.find("HOME")) background = *home;
}

QLayout* HomePage::makeHeader(const HomeScreen& screen, std::string_view forcedStatus) {
    // A forced status replaces the real one entirely: any word other than "CONNECTED" counts as
    // not connected, even while the link is open.
    const bool isConnected = forcedStatus.empty() ? carriageLink::isOpen() : forcedStatus == "CONNECTED";
    auto* picture = new QLabel;
    if (const HomeButton* state = screen.find(isConnected ? "CONNECTED" : "NOTCONNECTED"))
        picture->setPixmap(sharedIcon(pictureFile(state->picture)).pixmap(32, 32));
    auto* header = new QHBoxLayout;
    header->setSpacing(12);
    header->addWidget(makeLabel(product::names.title, "title"));
    header->addStretch();
    header->addWidget(picture);
    // Simulation is mentioned only if no status is forced, or a forced "NOTCONNECTED" could not be
    // seen in simulation. The label is kept in lblStatus in each case because mousePressEvent has
    // to recognise it.
    if (isConnected)
        lblStatus = makeLabel("The carriage is connected", "hint");
    else if (forcedStatus.empty() && usbLink::isSimulation())
        lblStatus = makeLabel("Simulation: no carriage is connected", "hint");
    else
        lblStatus = makeLabel(
            forcedStatus == "PROBLEMS" ? "The connection has problems" : "The carriage is not connected",
            "alert");
    header->addWidget(lblStatus);
    return header;
}

// The stretch comes first and pushes the buttons to the right. If no condition holds, the row
// stays without buttons.
QLayout* HomePage::makeExtras() {
    auto* row = new QHBoxLayout;
    row->setSpacing(12);
    row->addStretch();
    const auto add = [&](std::string_view word, std::string_view caption) {
        // An extra is a layout button with nothing but its function, so that it can go through
        // makeButton like the others. Its caption then replaces the function's own.
        HomeButton extra;
        extra.function = word;
        PictureButton* const button = makeButton(extra);
        button->setText(displayText(caption));
        row->addWidget(button);
    };
    const auto& training = smallSettings::state;
    if (EnableHandler::getTrap("MASTERTOOLS")) add("burnin", "Burn-in");
    if (Debug::isDebugActive()) add("debuglog", "Debug Log");
    if (training.offersTraining)
        add("training", training.isTraining ? "Training Mode: ON" : "Training Mode: OFF");
    if (fileManager::fileExists(Utils::getNewNotificationFile())) add("notifications", "New notices");
    // The function is looked up first because makeButton relies on finding it.
    if (!carriageLink::isOpen() && homeFunctions::find("reconnect")) add("reconnect", "Reconnect");
    return row;
}

QLayout* HomePage::makeCards(const Row& row) {
    auto* line = new QHBoxLayout;
    line->setSpacing(24);
    line->addStretch();
    for (const HomeButton& button : row) {
        PictureButton* const card = makeButton(button);
        setLook(card, "card");
        card->setIconSize({72, 72});
        card->setMinimumSize(lowestCard, lowestCard);  // until the page knows its size
        // The size noted here is the designed one. resizeEvent always scales from it, so rounding
        // does not add up over many changes of size. The pointer does not own the button; the page
        // does, as its parent.
        cards.push_back({card, {button.width, button.height}});
        line->addWidget(card);
    }
    line->addStretch();
    return line;
}

QLayout* HomePage::makeBar(const Row& row) {
    auto* bar = new QHBoxLayout;
    bar->setSpacing(16);
    const HomeButton* previous = nullptr;
    for (const HomeButton& button : row) {
        // The gap runs from the right end of the previous button. If that one begins at 48 and is
        // 200 wide, a button at 400 leaves 152 and gets a stretch before it, while one at 264
        // leaves 16 and stays beside it.
        if (previous && button.left - previous->left - previous->width >= wideGap) bar->addStretch();
        PictureButton* const low = makeButton(button);
        // Height and least width are not scaled: the bar keeps its size on a larger screen, and
        // paintEvent counts on that.
        low->setFixedHeight(barHeight);
        low->setMinimumWidth(button.width);
        bar->addWidget(low);
        previous = &button;
    }
    return bar;
}

QLayout* HomePage::makeFooter() {
    auto* footer = new QHBoxLayout;
    footer->addWidget(makeLabel(machineInWords(), "hint"));
    footer->addStretch();
    footer->addWidget(makeLabel(MasterConfig::state.copyrightInfo, "hint"));
    return footer;
}

// The function has to be known to homeFunctions, for the result is used at once. rowsOf has
// already dropped the buttons for which this does not hold.
PictureButton* HomePage::makeButton(const HomeButton& button) {
    const HomeFunction* const function = homeFunctions::find(button.function);
    auto* result = new PictureButton(function->caption, this);
    result->setObjectName(displayText(button.function));
    result->setPictures(button.picture);
    // The connection keeps the pointer itself, so what find returns must live as long as the
    // button. With the page as context, the connection ends when the page is destroyed.
    connect(result, &PictureButton::clicked, this, [this, function] { chosen(*function); });
    return result;
}

// The smaller ratio wins, so that the design fits both ways. A page of 1920 x 1080 gives 1.5 and
// 1.35, and so 1.35.
double HomePage::scale() const {
    return std::min(static_cast<double>(width()) / designedSize.width(),
                    static_cast<double>(height()) / designedSize.height());
}

/// Five taps on the status are the service technician's way in.
void HomePage::mousePressEvent(QMouseEvent* event) {
    constexpr int tapsToConsole = 5;
    // The taps must follow one another: a press that reaches the page anywhere else sets the count
    // back to 0.
    tapsOnStatus = childAt(event->pos()) == lblStatus ? tapsOnStatus + 1 : 0;
    // Tests for equality, so a sixth tap does not open the console again. A new series needs a
    // press beside the status first.
    if (tapsOnStatus == tapsToConsole) chosen(*homeFunctions::find("console"));
}

/// Cards grow with the screen.
void HomePage::resizeEvent(QResizeEvent* event) {
    QWidget::resizeEvent(event);
    // Centres the scaled width between the margins. At 1280 x 800 that is (1280 - 1184) / 2 = 48,
    // the designed margin; at 1920 x 1080 the content is 1598.4 wide and about 160 remain on each
    // side.
    const int side = numbers::toInt32((width() - (designedSize.width() - 2 * sideMargin) * scale()) / 2);
    layout()->setContentsMargins(side, 32, side, 24);
    for (const Card& card : cards)
        card.button->setFixedSize((QSizeF(card.size) * scale()).toSize());
}

/// The background picture is repeated across the screen, like a pattern along a quilt.
void HomePage::paintEvent(QPaintEvent*) {
    // The size is in logical units. The pixel ratio is passed along with it so that the picture is
    // sharp on dense screens.
    const QSize size = (QSizeF(background.width, background.height) * scale()).toSize();
    const QPixmap picture = sharedIcon(pictureFile(background.picture)).pixmap(size, devicePixelRatioF());
    if (picture.isNull()) return;
    // It keeps its distance from the head or the bar, which do not grow.
    const int below = designedSize.height() - background.top - background.height;
    // The nearer edge of the design decides. A picture at 100 stays at 100. One at 500 that is 200
    // high has 100 below it; on a page of 1920 x 1080 it becomes 270 high and starts at 1080 - 100
    // - 270 = 710.
    const int top = background.top < below ? background.top : height() - below - size.height();
    QPainter(this).drawTiledPixmap(QRect(0, top, width(), size.height()), picture);
}
