/*
 * Draws the fill and turns touches into a marked point or a selection of cells. The drawing is
 * made in full only when the view changes; selection marks are then laid over the kept picture, so
 * that picking cells stays cheap. A press stores the touch, a drag while editing stretches a box
 * from it, and the release passes the end point on as a tap, which picks the cells.
 */
#include "service/fullFillScreen/FillView.h"

#include "carriage/control/carriagePlace.h"
#include "carriage/link/linkState.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/plotDisplay.h"
#include "regions/fill/FullFill.h"
#include "sewing/clipping/NoctenManager.h"

namespace fill {

namespace {

/// A finger that has rested for longer moves the drawing, where there is more of it than is on show.
constexpr int restBeforePanning = 100;

void addLineMarks(std::deque<LineMark>& marks, int count, PictureBox* box) {
    for (int i = 0; i < count; ++i) {
        marks.emplace_back(box).setColour(plotColours::guide);
        marks.back().setWidth(2);
    }
}

std::vector<platform::Line> linesOf(const Path& path) {
    std::vector<platform::Line> lines;
    lines.reserve(path.size());
    // A line needs two real places, so a point that is none leaves a gap: A, B, gap, C, D gives
    // the lines A-B and C-D. An empty path or a single point gives no line.
    for (std::size_t i = 1; i < path.size(); ++i)
        if (isPlace(path[i - 1]) && isPlace(path[i]))
            lines.push_back({path[i - 1].x, path[i - 1].y, path[i].x, path[i].y});
    return lines;
}

}  // namespace

FillView::FillView(FullFill& design) : fill(design) {
    addLineMarks(cursor, 2, box());
    addLineMarks(selectionBox, 4, box());
    connect(this, &ZoomView::viewChanged, this, &FillView::draw);
    connect(box(), &PictureBox::pressed, this, &FillView::pressZoom);
    connect(box(), &PictureBox::moved, this, &FillView::dragZoom);
    connect(box(), &PictureBox::released, this, &FillView::releaseZoom);
    // After a drag, touch still holds the place of the press, so pickCells gets two opposite
    // corners of the box.
    connect(this, &ZoomView::tapped, this, [this](const PictureBox::Pointer& pointer) {
        if (!fill.isEditing) return;
        fill.edits.pickCells(touch, {pointer.x, pointer.y});
        drawSelectionMarks();
    });
    loadDims(0, 0, sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight);
}

void FillView::draw() {
    platform::Picture& sheet = picture();
    const MyPoint low = fill.grid.fillTopLeft();
    const MyPoint high = fill.grid.fillBottomRight();
    // Without a tile the cells themselves are plotted.
    if (!fill.tile)
        for (const TextureBox& cell : fill.grid.cells())
            cell.plotBox(sheet);
    NoctenManager::shared().drawNoctenLayer(sheet);
    sheet.drawBox(low.x, low.y, high.x, high.y, plotColours::guide);
    drawManyLines(sheet, linesOf(fill.path()), {plotColours::blue, plotColours::blue});
    // The finished drawing is kept before any marks are added, so that the cls in
    // drawSelectionMarks wipes the marks and not the drawing.
    sheet.keep();
    drawSelectionMarks();
    placeTouchMark();
}

void FillView::drawSelectionMarks() {
    picture().cls();
    if (!fill.isEditing) return;
    // The marks are drawn on a sheet of their own with the same geometry, so that they can be
    // combined with the drawing in one copy.
    platform::Picture marks;
    marks.takeGeometry(picture());
    for (const TextureBox& cell : fill.grid.cells())
        if (cell.selected) cell.drawSelected(marks);
    // With a bitwise and, white in the marks leaves the drawing below as it is, so its lines show
    // through the selected cells.
    picture().drawImage(marks.image(), picture().scale().left, picture().scale().top,
                        platform::CopyMode::bitAnd);
}

void FillView::drawEditBoxes() {
    picture().removePicture();
    picture().cls();
    for (const TextureBox& cell : fill.grid.cells())
        cell.drawEditBox(picture());
    picture().keep();
}

void FillView::showTouchMark(bool isShown) {
    for (LineMark& line : cursor)
        line.setVisible(isShown);
}

void FillView::placeTouchMark() {
    const auto arm = static_cast<float>(4 * markUnit(picture()));
    cursor[0].place({touch.x - arm, touch.y, touch.x + arm, touch.y});
    cursor[1].place({touch.x, touch.y - arm, touch.x, touch.y + arm});
}

void FillView::pressZoom(const PictureBox::Pointer& pointer) {
    touch = {pointer.x, pointer.y};
    if (usbLink::isSimulation()) carriagePlace::state.position = touch;
    placeTouchMark();
    pressTimer.startTimer();
}

void FillView::dragZoom(const PictureBox::Pointer& pointer) {
    if (!fill.isEditing || pointer.buttons != Qt::LeftButton) return;
    // Once set, the lock holds until the release. In a zoomed view, a first move 80 ms after the
    // press starts a box, but one after 150 ms does not.
    if (zoomLevel() == 0 || pressTimer.getElapsedTime() <= restBeforePanning) mouseLocked = true;
    if (!mouseLocked) return;
    // The corners run round the box, and the remainder by 4 joins the last one to the first.
    const FourPoints corners{{touch, {pointer.x, touch.y}, {pointer.x, pointer.y}, {touch.x, pointer.y}}};
    for (int i = 0; i < 4; ++i) {
        selectionBox[i].place({corners[i].x, corners[i].y, corners[(i + 1) % 4].x, corners[(i + 1) % 4].y});
        selectionBox[i].setVisible(true);
    }
}

void FillView::releaseZoom(const PictureBox::Pointer& pointer) {
    // The lock is read and cleared in one go. A release without a box ends here and sends no tap.
    if (!std::exchange(mouseLocked, false)) return;
    for (LineMark& line : selectionBox)
        line.setVisible(false);
    Q_EMIT tapped(pointer);
}

}  // namespace fill
