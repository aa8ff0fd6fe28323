#include "ui/secondTap.h"

#include <QApplication>
#include <QMouseEvent>
#include <QPointer>
#include <QWindow>

#include <utility>

namespace {

class SecondTap : public QObject {
  public:
    static SecondTap& instance() {
        static QPointer<SecondTap> only;
        if (!only) only = new SecondTap;
        return *only;
    }

    bool hasChange = false;  // of the windows, since the last tap

  private:
    SecondTap() : QObject(qApp) { qApp->installEventFilter(this); }

    /// Sees what happens to every window, also to the system's own and to open lists.
    bool eventFilter(QObject* receiver, QEvent* event) override {
        if (!receiver->isWindowType()) return false;
        switch (event->type()) {
            case QEvent::Show:
            case QEvent::Hide:
                hasChange |= static_cast<QWindow*>(receiver)->type() != Qt::ToolTip;
                return false;
            case QEvent::MouseButtonPress:
            case QEvent::MouseButtonDblClick:
                return isMeantForAnother(*static_cast<QMouseEvent*>(event));
            default:
                return false;
        }
    }

    /// Goes by the time at which the finger came down, however busy the program was.
    bool isMeantForAnother(const QMouseEvent& tap) {
        constexpr int farthest = 40;
        const auto pause = static_cast<qint64>(tap.timestamp() - std::exchange(time, tap.timestamp()));
        const QPoint way = tap.globalPosition().toPoint() - place;
        place += way;
        hasChange =
            hasChange && pause < QApplication::doubleClickInterval() && way.manhattanLength() < farthest;
        return hasChange;
    }

    quint64 time = 0;
    QPoint place;
};

}  // namespace

void secondTap::guard() {
    SecondTap::instance();
}

void secondTap::noteChange() {
    SecondTap::instance().hasChange = true;
}
