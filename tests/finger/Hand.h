// Makes touches and keys come in through the window, as real ones do. Each is a row of small motions, of
// which one is made at a time: any of them may open a window, and return only when that has closed.
#pragma once

#include <QPoint>
#include <QString>

#include <deque>
#include <functional>
#include <vector>

class QWidget;

class Hand {
  public:
    /// Places are those of the widget; whatever lies over it there gets the touch.
    void tap(QWidget& widget, QPoint place);
    void tapTwice(QWidget& widget, QPoint place);
    void drag(QWidget& widget, const std::vector<QPoint>& way);
    void press(QWidget& window, Qt::Key key, const QString& text = {});
    void type(QWidget& window, const QString& text);

    bool isAtRest() const { return motions.empty(); }
    void moveOn();

  private:
    void add(QWidget& widget, QPoint place, int type, int pause);

    std::deque<std::function<void()>> motions;
};
