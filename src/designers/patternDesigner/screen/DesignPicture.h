// The designer's picture: it hands what a finger does to the tool of the mode, and draws the design once for
// all the changes of one command.
#pragma once

#include "designers/patternDesigner/MouseHandler.h"
#include "platform/clock.h"
#include "ui/pictureBox.h"

#include <optional>

class DesignPicture : public PictureBox {
    Q_OBJECT
  public:
    DesignPicture();

    /// Has it drawn as soon as the program is at rest.
    void redraw();

    /// A finger is drawing or dragging.
    bool isInUse() const { return tool != nullptr; }

    /// While it is set, a finger moves the view and draws nothing.
    bool scrolls = false;

  Q_SIGNALS:
    void redrawn();
    /// By the right button, or a finger that rests.
    void menuWanted();

  private:
    void resizeEvent(QResizeEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

    void drawIfDue();
    void press(const Pointer& pointer);
    void move(const Pointer& pointer);
    void release(const Pointer& pointer);
    void finish();
    void askForMenu();
    void scrollTo(QPoint pixel);
    QRect coordinatesPlace() const;

    std::unique_ptr<MouseHandler::Tool> tool;
    QPoint pressedAt;
    bool isDrag = false;
    std::optional<MyPoint> heldCentre;    // of the view, while it is being moved
    std::optional<editing::Place> place;  // where the pointer was last seen on the picture
    bool isDue = false;
    platform::Timer longPress{[this] { askForMenu(); }};
};
