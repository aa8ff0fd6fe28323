/*
 * Lays a translucent child over a window. Its filter on that window keeps it equally large and on
 * top, and paintEvent() shades what dimmed() returns, which a subclass can narrow.
 */
#include "ui/Veil.h"

#include <QEvent>
#include <QPainter>

Veil::Veil(QWidget& window) : QWidget(&window) {
    // Touches reach the window below unless a subclass takes this back.
    setAttribute(Qt::WA_TransparentForMouseEvents);
    setAttribute(Qt::WA_NoMousePropagation);
    setGeometry(window.rect());
    window.installEventFilter(this);
}

void Veil::showEvent(QShowEvent*) {
    raise();
}

void Veil::paintEvent(QPaintEvent*) {
    QColor shade = palette().color(QPalette::Active, QPalette::WindowText);
    shade.setAlphaF(0.45F);
    QPainter painter(this);
    painter.setClipRegion(dimmed());
    painter.fillRect(rect(), shade);
}

bool Veil::eventFilter(QObject* receiver, QEvent* event) {
    if (receiver != parent()) return false;
    if (event->type() == QEvent::Resize) setGeometry(parentWidget()->rect());
    // What the window gets meanwhile lies behind the veil, too.
    if (event->type() == QEvent::ChildPolished && isVisible()) raise();
    return false;
}
