/*
 * Draws the needle's mark around a position in inches, with its own size taken from the screen's
 * pixel ratio alone. Each change of state asks for a repaint, and extent() tells how much room
 * paint() needs.
 */
#include "carriage/control/CarriageCursor.h"

#include "platform/picture.h"
#include "ui/MyColors.h"

#include <QPainter>

namespace {

// In pixels at 100 %.
constexpr double ring = 8, tickStart = 4, tickEnd = 16, halo = 5;

}  // namespace

CarriageCursor::CarriageCursor(PictureBox& over) : PictureMark(&over) {
    setColour(MyColors::myRGB(34, 40, 43));
}

void CarriageCursor::place(MyPoint inches) {
    // Once before and once after the change, since the extent depends on `at`: the first call
    // covers the old place, the second the new one.
    repaint();
    at = inches;
    repaint();
}

void CarriageCursor::setNeedleDown(bool isDown) {
    isNeedleDown = isDown;
    repaint();
}

QRectF CarriageCursor::extent() const {
    // Must cover all that paint() draws: 16 + 5 = 21 pixels each way, or 42 at a pixel ratio of 2.
    const double reach = (tickEnd + halo) * platform::pixelRatio();
    return QRectF(pixelAt(at.x, at.y), QSizeF(0, 0)).adjusted(-reach, -reach, reach, reach);
}

void CarriageCursor::paint(QPainter& painter) const {
    const QColor ink = QColor::fromRgb(platform::raster::pixelOf(colour()));
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(pixelAt(at.x, at.y));
    painter.scale(platform::pixelRatio(), platform::pixelRatio());
    painter.setBrush(isNeedleDown ? QBrush(ink) : QBrush(Qt::NoBrush));
    // The white one first: it sets the needle off from any stitches.
    for (const QPen& pen : {QPen(Qt::white, halo), QPen(ink, 2)}) {
        painter.setPen(pen);
        painter.drawEllipse(QPointF(), ring, ring);
        for (const QPointF way : {QPointF(1, 0), QPointF(-1, 0), QPointF(0, 1), QPointF(0, -1)})
            painter.drawLine(way * tickStart, way * tickEnd);
    }
    painter.restore();
}
