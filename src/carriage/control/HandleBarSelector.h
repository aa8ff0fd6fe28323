// A screen's side of the handle bars: while it listens, cross-hairs follow the carriage, "forward" and "back"
// lead an orange frame over a group of buttons, and "mouse" presses the framed one. On a machine without
// handle bars nothing here does anything.
#pragma once

#include "carriage/control/CrossHairs.h"
#include "platform/clock.h"

#include <functional>
#include <vector>

class ButtonHighlight;
class QAbstractButton;
class QWidget;

class HandleBarSelector {
  public:
    HandleBarSelector(QWidget& itsWindow, PictureBox& picture);

    /// Listens for these buttons, in this order, from the first on. Disabled ones are passed over.
    void enable(std::vector<QAbstractButton*> group);
    /// Listens for something that has no buttons: the steps are 1 and -1.
    void enable(std::function<void(int step)> step, std::function<void()> execute);
    /// Call one of them before the screen closes. The second also takes the controller out of its link mode.
    void stopListening();
    void disable();

    /// Brings the frame to a button of the group that a finger has pressed.
    void select(const QAbstractButton* button);

  private:
    void listen();
    void poll();
    void stepSelection(int step);
    void highlight();

    QWidget& window;
    CrossHairs linCross;
    ButtonHighlight* fraHilite;
    platform::Timer tmrHandleBar;

    std::vector<QAbstractButton*> buttons;
    int handleBarIndex = 0;
    std::function<void(int)> onStep;
    std::function<void()> onExecute;
};
