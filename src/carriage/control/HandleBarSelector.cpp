/*
 * Turns handle bar presses into steps and clicks for one screen. Both enable() forms store a pair
 * of callbacks and start a timer through listen(); each tick of poll() moves the cross-hairs,
 * reads the pressed button and calls the matching callback. Callbacks and position reading may end
 * the listening or change the group, so poll() looks at the timer again after each of them.
 */
#include "carriage/control/HandleBarSelector.h"

#include "carriage/control/ButtonHighlight.h"
#include "carriage/control/carriageMove.h"
#include "carriage/control/handleBars.h"
#include "carriage/link/usbCommands.h"

#include <QAbstractButton>
#include <QApplication>

#include <algorithm>
#include <utility>

HandleBarSelector::HandleBarSelector(QWidget& itsWindow, PictureBox& picture)
    : window(itsWindow),
      linCross(picture),
      fraHilite(new ButtonHighlight(itsWindow)),
      tmrHandleBar([this] { poll(); }) {}

void HandleBarSelector::enable(std::vector<QAbstractButton*> group) {
    if (group.empty()) return stopListening();
    buttons = std::move(group);
    onStep = [this](int step) { stepSelection(step); };
    // The index is looked up at the press, not here, so the click goes to the button that is
    // framed by then. This needs a group that is not empty, which the first line of enable() sees
    // to.
    onExecute = [this] { buttons[static_cast<std::size_t>(handleBarIndex)]->click(); };
    listen();
}

void HandleBarSelector::enable(std::function<void(int)> step, std::function<void()> execute) {
    buttons.clear();
    onStep = std::move(step);
    onExecute = std::move(execute);
    listen();
}

void HandleBarSelector::listen() {
    if (!handleBars::state.masterEnable) return;
    handleBarIndex = 0;
    handleBars::hbarEnable(tmrHandleBar);
    usbCommands::sendUsbCommand("SM ENTER");
    // What was pressed while nobody listened was not meant for this group.
    handleBars::clearSelectedButton();
    highlight();
}

void HandleBarSelector::stopListening() {
    if (!handleBars::state.masterEnable) return;
    handleBars::hbarDisable(tmrHandleBar);
    linCross.hide();
    fraHilite->hiliteHide();
}

void HandleBarSelector::disable() {
    stopListening();
    if (handleBars::state.masterEnable) usbCommands::sendUsbCommand("SM EXIT");
}

void HandleBarSelector::select(const QAbstractButton* button) {
    const auto found = std::ranges::find(buttons, button);
    // A button from outside the group, or a press while nobody listens, leaves the frame where it
    // is.
    if (!tmrHandleBar.isRunning() || found == buttons.end()) return;
    handleBarIndex = static_cast<int>(found - buttons.begin());
    highlight();
}

void HandleBarSelector::poll() {
    const QWidget* const inFront = QApplication::activeModalWidget();
    // During a move, or with another modal window in front, presses are dropped rather than kept,
    // or they would act on this screen later.
    if (carriageMove::state.isMoving || (inFront != nullptr && inFront != &window))
        return handleBars::clearSelectedButton();
    if (!linCross.place()) return;
    // Reading the position handles events.
    if (!tmrHandleBar.isRunning()) return linCross.hide();

    using handleBars::Button;
    const Button pressed = handleBars::whichButton();
    // Copies, since a button may bring up another group.
    if (pressed == Button::HBARMOUSE) std::invoke(std::function(onExecute));
    if (pressed == Button::HBARFORWARD) std::invoke(std::function(onStep), 1);
    if (pressed == Button::HBARBACK) std::invoke(std::function(onStep), -1);
    handleBars::clearSelectedButton();
    // The callback may have ended the listening, and highlight() would then bring back a frame
    // that was just hidden.
    if (tmrHandleBar.isRunning()) highlight();
}

void HandleBarSelector::stepSelection(int step) {
    const int last = static_cast<int>(buttons.size()) - 1;
    // Three buttons give at most three tries, so the search ends even when all of them are
    // disabled.
    for (int tried = 0; tried <= last; ++tried) {
        handleBarIndex = handleBars::incrSelection(last, handleBarIndex, step);
        if (buttons[static_cast<std::size_t>(handleBarIndex)]->isEnabled()) return;
    }
}

void HandleBarSelector::highlight() {
    if (buttons.empty()) return fraHilite->hiliteHide();
    fraHilite->hiliteButton(*buttons[static_cast<std::size_t>(handleBarIndex)]);
}
