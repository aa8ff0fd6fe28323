/*
 * Lays a see-through child widget over a button and paints a rounded frame along its border.
 */
#include "carriage/control/ButtonHighlight.h"

#include <QPainter>

ButtonHighlight::ButtonHighlight(QWidget& window) : QWidget(&window) {
    setAttribute(Qt::WA_TransparentForMouseEvents);
    hide();
}

void ButtonHighlight::hiliteButton(const QWidget& button) {
    setGeometry({button.mapTo(parentWidget(), QPoint()), button.size()});
    raise();
    show();
}

void ButtonHighlight::paintEvent(QPaintEvent*) {
    // A pen is centred on its path, so without the inset half of the 3 pixels would be cut off at
    // the widget's edge.
    constexpr double thickness = 3, inset = thickness / 2, corner = 6;
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(QColor(255, 165, 0), thickness));
    painter.drawRoundedRect(QRectF(rect()).adjusted(inset, inset, -inset, -inset), corner, corner);
}
