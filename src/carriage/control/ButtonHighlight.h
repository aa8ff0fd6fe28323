// The orange frame around the button that the handle bars would press. Fingers go through it.
#pragma once

#include <QWidget>

class ButtonHighlight final : public QWidget {
  public:
    /// It belongs to the window, and is hidden at first.
    explicit ButtonHighlight(QWidget& window);

    /// Any control of that window.
    void hiliteButton(const QWidget& button);
    void hiliteHide() { hide(); }

  private:
    void paintEvent(QPaintEvent* event) override;
};
