/*
 * Paints a red star over a drawing and publishes its position on the desktop in
 * TsUtilities::placeInSight. show() stores the place, from which both the extent and the painting
 * are then worked out.
 */
#include "carriage/control/DestinationMark.h"

#include "pattern/plot/plotDisplay.h"
#include "platform/picture.h"
#include "ui/messages/messageBox.h"
#include "ui/pictureBox.h"

#include <QPainter>

#include <cmath>
#include <numbers>

namespace {

constexpr double arm = 16;  // in pixels at 100 %

}  // namespace

DestinationMark::DestinationMark(PictureBox& over) : PictureMark(&over), drawing(over) {
    setColour(plotColours::red);
}

void DestinationMark::show(std::optional<MyPoint> place) {
    setVisible(false);
    // Cleared ahead of the early return, so that no position outlives a mark that has gone.
    TsUtilities::placeInSight.reset();
    if (!place) return;
    at = *place;
    setVisible(true);
    TsUtilities::placeInSight = drawing.mapToGlobal((pixelAt(at.x, at.y) / platform::pixelRatio()).toPoint());
}

QRectF DestinationMark::extent() const {
    // Arm and margin make 20 pixels, which covers the 16 of the arm and half the pen's width of 4.
    // At a pixel ratio of 2 that is 40.
    const double reach = (arm + 4) * platform::pixelRatio();
    return QRectF(pixelAt(at.x, at.y), QSizeF(0, 0)).adjusted(-reach, -reach, reach, reach);
}

void DestinationMark::paint(QPainter& painter) const {
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(pixelAt(at.x, at.y));
    painter.scale(platform::pixelRatio(), platform::pixelRatio());
    painter.setPen(QPen(QColor::fromRgb(platform::raster::pixelOf(colour())), 4));
    for (int i = 0; i < 3; ++i) {
        // The angles are 0, 60 and 120 degrees. Each line runs through the centre, so three lines
        // make six arms.
        const double angle = i * std::numbers::pi / 3;
        const QPointF end(arm * std::sin(angle), arm * std::cos(angle));
        painter.drawLine(-end, end);
    }
    painter.restore();
}
