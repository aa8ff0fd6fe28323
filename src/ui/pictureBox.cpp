/*
 * Joins a platform Picture to a Qt widget. The surface reports to the box as its view: changes are
 * painted later through the event loop or at once, and a new size of either is passed to the
 * other. Mouse and wheel events go the opposite way, turned into picture units by pointerAt() and
 * sent on as signals. Qt counts in logical pixels and the picture in its own, so pixelRatio()
 * comes in wherever the two meet.
 */
#include "ui/pictureBox.h"

#include "ui/pictureMarks.h"
#include "ui/twips.h"

#include <QKeyEvent>
#include <QMouseEvent>
#include <QPainter>
#include <QPaintEvent>
#include <QWheelEvent>

using platform::pixelRatio;

PictureBox::PictureBox(QWidget* parent) : QWidget(parent) {
    // Qt then leaves out the background, and relies on paintEvent() to cover each part it is
    // given.
    setAttribute(Qt::WA_OpaquePaintEvent);
    setMouseTracking(true);
    setFocusPolicy(Qt::ClickFocus);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    surface.setView(this);
}

platform::Picture& PictureBox::picture() {
    // The event that tells a new size comes only when the box is visible.
    surface.setSize(width() * twipsPerPixel, height() * twipsPerPixel);
    return surface;
}

QPointF PictureBox::positionOf(double x, double y) const {
    return QPointF(surface.toPixel(x, y)) / pixelRatio();
}

void PictureBox::placeOver(QWidget* control, double x, double y, double anchorX, double anchorY) const {
    const QPointF corner =
        positionOf(x, y) - QPointF(anchorX * control->width(), anchorY * control->height());
    control->move(corner.toPoint());
}

// Showing

void PictureBox::pictureChanged() {
    // Queued, so that the update is asked for when control is back in the event loop, not in the
    // midst of drawing.
    QMetaObject::invokeMethod(this, &PictureBox::showChanges, Qt::QueuedConnection);
}

void PictureBox::showChanges() {
    update(coveredBy(surface.takeChanged()));
}

void PictureBox::showPicture() {
    // Unlike update(), this paints before it returns, so progress is seen even while the caller
    // keeps the event loop waiting.
    repaint(coveredBy(surface.takeChanged()));
}

void PictureBox::pictureResized() {
    resize((QSizeF(surface.pixelWidth(), surface.pixelHeight()) / pixelRatio()).toSize());
}

void PictureBox::resizeEvent(QResizeEvent*) {
    // Called for its side effect: it gives the surface the new size of the box.
    picture();
}

QRect PictureBox::coveredBy(const QRectF& pixels) const {
    const double ratio = pixelRatio();
    // Rounds outwards, so that no changed pixel is missed: at a ratio of 1.5, pixel 1 reaches from
    // 0.67 to 1.33 and yields 0 to 2.
    return QRectF(pixels.topLeft() / ratio, pixels.size() / ratio).toAlignedRect();
}

void PictureBox::paintEvent(QPaintEvent* event) {
    QPainter painter(this);
    const double ratio = pixelRatio();
    // So that a pixel of the picture is one of the screen, whatever its scale.
    painter.scale(1 / ratio, 1 / ratio);
    for (const QRect& part : event->region()) {
        const QRect pixels =
            QRectF(QPointF(part.topLeft()) * ratio, QSizeF(part.size()) * ratio).toAlignedRect();
        painter.drawImage(pixels.topLeft(), surface.image(), pixels);
    }
    // Marks come last, to lie above the image. The painter still counts in picture pixels here, as
    // they do.
    for (const PictureMark* mark : marks) {
        if (mark->isVisible()) mark->paint(painter);
    }
}

// Mouse, finger and keys

PictureBox::Pointer PictureBox::pointerAt(const QSinglePointEvent& event) const {
    // Rounds down rather than towards zero: during a drag out of the box, -0.5 must become -1, not
    // the first pixel inside.
    const QPointF place = event.position() * pixelRatio();
    const QPoint pixel(static_cast<int>(std::floor(place.x())), static_cast<int>(std::floor(place.y())));
    return {static_cast<float>(surface.fromPixelX(pixel.x())),
            static_cast<float>(surface.fromPixelY(pixel.y())),
            pixel,
            event.button(),
            event.buttons(),
            event.modifiers()};
}

void PictureBox::mousePressEvent(QMouseEvent* event) {
    Q_EMIT pressed(pointerAt(*event));
}

void PictureBox::mouseMoveEvent(QMouseEvent* event) {
    Q_EMIT moved(pointerAt(*event));
}

void PictureBox::mouseReleaseEvent(QMouseEvent* event) {
    Q_EMIT released(pointerAt(*event));
}

void PictureBox::mouseDoubleClickEvent(QMouseEvent* event) {
    // Qt sends a double click in place of the second press, so that press has to be told from
    // here.
    Q_EMIT pressed(pointerAt(*event));
    Q_EMIT doubleTapped(pointerAt(*event));
}

void PictureBox::wheelEvent(QWheelEvent* event) {
    constexpr double eighthsOfADegree = 120;
    Q_EMIT wheelTurned(pointerAt(*event), event->angleDelta().y() / eighthsOfADegree);
}

void PictureBox::keyPressEvent(QKeyEvent* event) {
    // Must come before the signal, so that a receiver can still accept the event and keep it from
    // the parent.
    event->ignore();
    Q_EMIT keyPressed(event);
}
