/*
 * Queues each tap, stroke and key as closures, one for each mouse or key event, and runs the front
 * one at each call of moveOn. tap, tapTwice and drag all go through add and so share its timing;
 * keys are queued directly. Windows are held weakly, so an event for one that has gone does
 * nothing.
 */
#include "finger/Hand.h"

#include "platform/clock.h"

#include <QPointer>
#include <QTest>
#include <QWidget>
#include <QWindow>

namespace {

// Milliseconds, as the events tell them.
constexpr int betweenTaps = 1000;
constexpr int betweenMotions = 30;

constexpr int motionsInStroke = 6;

}  // namespace

void Hand::add(QWidget& widget, QPoint place, int type, int pause) {
    const QPointer<QWindow> window = widget.window()->windowHandle();
    // The place is mapped to the window now, as the widget may be gone when the motion runs.
    motions.emplace_back([window, type, pause, at = widget.mapTo(widget.window(), place)] {
        if (!window) return;
        const bool isMove = type == QEvent::MouseMove;
        if (isMove) platform::pause(pause);
        qt_handleMouseEvent(window, at, window->mapToGlobal(at),
                            type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton,
                            isMove ? Qt::NoButton : Qt::LeftButton, static_cast<QEvent::Type>(type), {},
                            QTest::lastMouseTimestamp += pause);
    });
}

void Hand::tap(QWidget& widget, QPoint place) {
    drag(widget, {place});
}

void Hand::tapTwice(QWidget& widget, QPoint place) {
    tap(widget, place);
    add(widget, place, QEvent::MouseButtonPress, betweenMotions);
    add(widget, place, QEvent::MouseButtonRelease, betweenMotions);
}

void Hand::drag(QWidget& widget, const std::vector<QPoint>& way) {
    // The event's time jumps ahead by 1000 without a wait, so that two taps in a row do not count
    // as a double one. tapTwice uses 30 to get just that.
    add(widget, way.front(), QEvent::MouseButtonPress, betweenTaps);
    for (std::size_t i = 1; i < way.size(); ++i) {
        for (int part = 1; part <= motionsInStroke; ++part)
            add(widget, way[i - 1] + (way[i] - way[i - 1]) * part / motionsInStroke, QEvent::MouseMove,
                betweenMotions);
    }
    add(widget, way.back(), QEvent::MouseButtonRelease, betweenMotions);
}

void Hand::press(QWidget& window, Qt::Key key, const QString& text) {
    for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease}) {
        motions.emplace_back([handle = QPointer(window.windowHandle()), type, key, text] {
            if (handle) qt_handleKeyEvent(handle, type, key, {}, text);
        });
    }
}

void Hand::type(QWidget& window, const QString& text) {
    for (const QChar character : text)
        press(window, Qt::Key_unknown, character);
}

void Hand::moveOn() {
    // Taken off the queue before it runs, since moveOn may be called again while a window opened
    // by it is still open.
    const auto motion = std::move(motions.front());
    motions.pop_front();
    motion();
}
