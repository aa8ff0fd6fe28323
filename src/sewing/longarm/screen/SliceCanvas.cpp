/*
 * Shows the design inside the quilt's outline and lets a finger drag the boundaries of the grid.
 * The design is drawn once into a kept picture, and drawOverlay redraws just the boundaries above
 * it, so a drag need not plot the stitches again. Pointer events go to the SliceGrid, which holds
 * the drag; the canvas reports a move through gridChanged and leaves the redraw to its listener.
 */
#include "sewing/longarm/screen/SliceCanvas.h"

#include "pattern/plot/plotDisplay.h"
#include "sewing/longarm/SliceGrid.h"

#include <QScopedValueRollback>

#include <algorithm>

using MyMath::toSingle;

namespace {

// In pixels: a handle is as large for a finger whatever the quilt's size.
constexpr int unitOfHandles = 14;
constexpr int border = 4 * unitOfHandles;

}  // namespace

SliceCanvas::SliceCanvas(SliceGrid& itsGrid) : grid(itsGrid) {
    setObjectName(QStringLiteral("picVL"));
    picture().isSmooth = true;
    connect(this, &PictureBox::pressed, this, [this](const Pointer& pointer) {
        grid.startDrag({pointer.x, pointer.y}, handleUnit);
        drawOverlay();
    });
    connect(this, &PictureBox::moved, this, [this](const Pointer& pointer) {
        // Boundaries that can be held count from 1, so two zeros mean that the press met no
        // handle.
        if (grid.hitRow == 0 && grid.hitCol == 0) return;
        grid.dragTo({pointer.x, pointer.y});
        Q_EMIT gridChanged();
    });
    connect(this, &PictureBox::released, this, [this] {
        grid.endDrag();
        drawOverlay();
    });
}

void SliceCanvas::resizeEvent(QResizeEvent* event) {
    PictureBox::resizeEvent(event);
    drawBackground();
}

void SliceCanvas::showEvent(QShowEvent*) {
    drawBackground();
}

void SliceCanvas::showDesign(std::span<const PlotLine> design, std::optional<SingleBox> itsMarginBox) {
    // Kept as lines ready to draw, so that a resize or a show can redraw without the design.
    lines = shownStitches(design, nullptr);
    marginBox = itsMarginBox;
    drawBackground();
}

void SliceCanvas::layoutPicture() {
    const SliceBox& quilt = grid.getBounds();
    // Never less than the border, or a tiny widget would give a zero or negative divisor.
    const auto room = [](int side) { return std::max(side - 2 * border, border); };
    // Inches per pixel; the larger ratio lets the whole quilt fit. A quilt of 100 by 50 on 612 by
    // 412 pixels has room for 500 by 300, so a pixel is 0.2, the view 122.4 wide, and its left
    // edge 11.2 before the quilt's.
    const double pixel = std::max(quilt.width() / room(width()), quilt.height() / room(height()));
    const double across = pixel * width(), down = pixel * height();
    picture().setScale(
        {quilt.x1 - (across - quilt.width()) / 2, quilt.y1 - (down - quilt.height()) / 2, across, down});
    handleUnit = unitOfHandles * pixel;
}

void SliceCanvas::drawBackground() {
    // Nothing is lost by leaving here, as showEvent draws again.
    if (!isVisible()) return;
    layoutPicture();
    picture().removePicture();
    picture().cls();
    if (marginBox) marginBox->drawBox(picture(), plotColours::grey);
    drawManyLines(picture(), lines, {plotColours::blue, plotColours::blue});
    SingleBox outline;
    outline.setDims(grid.getBounds());
    outline.drawBox(picture(), plotColours::areaEdge);
    picture().keep();
    drawOverlay();
}

void SliceCanvas::drawOverlay() {
    picture().cls();
    const SliceBox& quilt = grid.getBounds();
    // The first and last bounds are the quilt's own edges and get no handle: 4 bounds give 2
    // boundaries.
    for (int i = 1; i < std::ssize(grid.rowBounds()) - 1; ++i)
        drawBoundary(MyMath::toPoint(quilt.x1, grid.rowBounds()[i]), grid.rowHandle(i, handleUnit),
                     i == grid.hitRow);
    for (int i = 1; i <= grid.splitCount(); ++i)
        drawBoundary(MyMath::toPoint(grid.colBounds()[i], quilt.y2), grid.splitHandle(i, handleUnit),
                     i == grid.hitCol);
}

void SliceCanvas::drawBoundary(MyPoint from, MyPoint handle, bool isHeld) {
    platform::Picture& picVL = picture();
    const int colour = isHeld ? plotColours::trim : plotColours::guide;
    const QScopedValueRollback pen(picVL.drawWidth, 2);
    const QScopedValueRollback fill(picVL.fillStyle, platform::FillStyle::solid);
    picVL.fillColour = colour;
    picVL.drawLine(from.x, from.y, handle.x, handle.y, colour);
    picVL.drawCircle(handle.x, handle.y, toSingle(0.8 * handleUnit), colour);
}
