/*
 * Keeps lines and round handles above a picture without drawing into it. A mark enters the list of
 * its box when it is made and leaves it when it is destroyed, and the box paints the list over its
 * image. A change of place or width stands between two calls of repaint(), so that both the area
 * left and the area taken are painted.
 */
#include "ui/pictureMarks.h"

#include "ui/pictureBox.h"

#include <QPainter>

namespace {

QColor colourFor(int colour) {
    return QColor::fromRgb(platform::raster::pixelOf(colour));
}

}  // namespace

PictureMark::PictureMark(PictureBox* over) : box(over) {
    box->marks.push_back(this);
}

PictureMark::~PictureMark() {
    // The box may have gone first, and its list with it; the pointer is then null.
    if (!box) return;
    std::erase(box->marks, this);
    // What it covers is known only to the kind of mark it was.
    if (isShown) box->update();
}

void PictureMark::repaint() const {
    // The extra pixel on each side takes in the soft edges of antialiasing.
    if (box && isShown) box->update(box->coveredBy(extent().adjusted(-1, -1, 1, 1)));
}

QPointF PictureMark::pixelAt(double x, double y) const {
    return box->surface.toPixel(x, y);
}

void PictureMark::setVisible(bool visible) {
    // A hidden mark asks for nothing, so this call counts when hiding and the second one when
    // showing.
    repaint();
    isShown = visible;
    repaint();
}

void PictureMark::setColour(int newColour) {
    ownColour = newColour;
    repaint();
}

// Lines

void LineMark::place(const platform::Line& newLine) {
    repaint();
    ends = newLine;
    repaint();
}

void LineMark::setWidth(int pixels) {
    repaint();
    // Qt would draw a pen of width 0 one pixel wide, while extent() would add no margin for it.
    ownWidth = std::max(pixels, 1);
    repaint();
}

QRectF LineMark::extent() const {
    const QRectF line = QRectF(pixelAt(ends.x1, ends.y1), pixelAt(ends.x2, ends.y2)).normalized();
    // A level line has no height of its own; at a width of 3 the margins make it 6.
    return line.adjusted(-ownWidth, -ownWidth, ownWidth, ownWidth);
}

void LineMark::paint(QPainter& painter) const {
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(colourFor(colour()), ownWidth));
    // The middle of a pixel, or the border between two for an even width: so straight lines stay sharp.
    const QPointF middle = QPointF(0.5, 0.5) * (ownWidth % 2);
    painter.drawLine(pixelAt(ends.x1, ends.y1) + middle, pixelAt(ends.x2, ends.y2) + middle);
}

// Round handles

void RoundMark::place(const QRectF& newArea) {
    repaint();
    ownArea = newArea;
    repaint();
}

QRectF RoundMark::extent() const {
    // A scale that runs upwards would swap top and bottom, hence normalized().
    return QRectF(pixelAt(ownArea.left(), ownArea.top()), pixelAt(ownArea.right(), ownArea.bottom()))
        .normalized();
}

void RoundMark::paint(QPainter& painter) const {
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(colourFor(colour()));
    painter.drawEllipse(extent());
}
