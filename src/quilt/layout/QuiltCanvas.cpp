/*
 * Draws the quilt in two layers and turns touches into selections. replot settles the visible area
 * and its scale, plots the stitching onto picStage and ends in redrawBlocks, which paints the
 * blocks and lays that stitching over them. After a change of selection redrawBlocks is enough; it
 * turns to replot by itself when the area has changed. The drawing methods rely on shown, the area
 * in inches, and pixel, the inches in one pixel, so these come first. Selecting by finger or
 * corner button ends in selectionChanged and does not redraw the blocks here.
 */
#include "quilt/layout/QuiltCanvas.h"

#include "core/text/numbers.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/preferences.h"
#include "quilt/blocks/blockSelection.h"
#include "quilt/blocks/quiltPictures.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QScopedValueRollback>

using namespace QuiltCtl;

namespace {

// In pixels. The headers of rows and columns and the corner buttons stand around the quilt.
constexpr int headerSide = 44;
constexpr int gap = 4;
// 44 + 4 = 48 pixels on each side of the quilt, the header taking the outer 44.
constexpr int margin = headerSide + gap;

int colourOf(const QColor& colour) {
    return preferences::rgb(colour.red(), colour.green(), colour.blue());
}

// Lets spanBlock work out the place in a temporary block, so that a range can be measured without
// touching the blocks of the quilt.
DesignBox boxOf(const CellRange& range) {
    Block block;
    spanBlock(block, range);
    return block.box();
}

void outline(platform::Picture& picture, const DesignBox& box, int colour, int width = 1) {
    // The old width comes back when the function ends, so a thick frame does not thicken the lines
    // drawn after it.
    const QScopedValueRollback pen(picture.drawWidth, width);
    picture.drawBox(box.lft, box.top, box.rgt, box.btm, colour);
}

void fill(platform::Picture& picture, const DesignBox& box, int colour) {
    picture.fillBox(box.lft, box.top, box.rgt, box.btm, colour);
}

}  // namespace

QuiltCanvas::QuiltCanvas() {
    setObjectName(QStringLiteral("picQuilt"));
    // In the order top left, top right, bottom left, bottom right, which placeCornerButtons works
    // out from the index alone. There must be as many entries as btnCorner has buttons.
    constexpr struct {
        const char *name, *picture;
        Selecting mode;
    } corners[] = {{"Select/Unselect All", "qCornerAllNone", Selecting::select},
                   {"Select/Unselect Border", "qCornerBorder", Selecting::nextBorder},
                   {"Checkerboard Select", "qCornerCheckerBoard", Selecting::checkerBoard},
                   {"Invert Select", "qCornerOpposite", Selecting::opposite}};
    for (std::size_t i = 0; i < btnCorner.size(); ++i) {
        PictureButton* const button = btnCorner.at(i) = new PictureButton({}, this);
        ImageLoader::loadPic(*button, corners[i].picture);
        button->setAccessibleName(displayText(corners[i].name));
        setLook(button, "tile");
        button->setFixedSize(headerSide, headerSide);
        // The mode is copied into the function because corners is local to the constructor and
        // gone when a button is clicked.
        connect(button, &PictureButton::clicked, this, [this, mode = corners[i].mode] {
            selectBlockRange(mode);
            Q_EMIT selectionChanged();
        });
    }
    picStage.isSmooth = true;
    connect(this, &PictureBox::pressed, this, &QuiltCanvas::press);
    connect(this, &PictureBox::moved, this, &QuiltCanvas::follow);
    connect(this, &PictureBox::released, this, &QuiltCanvas::release);
}

void QuiltCanvas::resizeEvent(QResizeEvent* event) {
    PictureBox::resizeEvent(event);
    // The scale depends on the width and height of the canvas, so the stitching has to be plotted
    // again at the new size.
    replot();
}

// replot does no drawing while the canvas is hidden, so whatever changed in that time is drawn
// now.
void QuiltCanvas::showEvent(QShowEvent*) {
    replot();
}

void QuiltCanvas::setZoomed(bool isOn) {
    zoomView = isOn;
    replot();
}

// Drawing

DesignBox QuiltCanvas::wantedArea() {
    // Asking for the area can also end the zoom: with nothing selected there are no bounds,
    // zoomView becomes false and the whole quilt is returned.
    const auto bounds = zoomView ? getSelectionBounds() : std::nullopt;
    zoomView = bounds.has_value();
    return bounds ? boxOf(*bounds) : DesignBox{0, 0, state.quilt.width, state.quilt.height};
}

void QuiltCanvas::sizeQuiltPicture() {
    // The pixels to be left free in each direction: 2 * 48 + 2 = 98 with headers, 2 * 8 + 2 = 18
    // when zoomed.
    const int around = 2 * (zoomView ? 2 * gap : margin) + 2;
    // The lower limit keeps the divisor below above zero when the canvas is narrower than its
    // margins.
    const auto room = [&](int side) { return static_cast<float>(std::max(side - around, headerSide)); };
    // The larger ratio is taken so that both directions fit. A quilt of 100 by 80 inches on 898 by
    // 498 pixels has room for 800 by 400; the ratios are 0.125 and 0.2, and 0.2 wins.
    pixel = std::max(shown.wid() / room(width()), shown.hgt() / room(height()));
    const double across = double{pixel} * width(), down = double{pixel} * height();
    // The spare inches are shared equally between both sides. In that example the canvas is 179.6
    // inches across, so its left edge lies at -39.8 and the quilt is centred.
    picture().setScale(
        {shown.lft - (across - shown.wid()) / 2, shown.top - (down - shown.hgt()) / 2, across, down});
    // The stage takes over the same geometry, since redrawBlocks lays the two pictures over each
    // other.
    picStage.takeGeometry(picture());
}

void QuiltCanvas::placeCornerButtons() {
    const DesignBox around = shown.grown(gap * pixel);
    for (std::size_t i = 0; i < btnCorner.size(); ++i) {
        // The index gives the corner: even ones are left, the first two are at the top, so 2 is
        // bottom left.
        const bool isLeft = i % 2 == 0, isTop = i < 2;
        placeOver(btnCorner.at(i), isLeft ? around.lft : around.rgt, isTop ? around.top : around.btm,
                  isLeft ? 1 : 0, isTop ? 1 : 0);
        btnCorner.at(i)->setVisible(!zoomView);
    }
}

void QuiltCanvas::replot() {
    // Done before the early return, so that the area and the zoom are up to date even when nothing
    // can be drawn.
    shown = wantedArea();
    // A long plot lets events in.
    if (!isVisible() || isPlotting) return;
    // A call that arrives while a plot is running returns above. The flag falls back by itself at
    // the end of this function.
    const QScopedValueRollback plotting(isPlotting, true);
    // The scale comes first: the corner buttons are placed with the new pixel, and the stage needs
    // its new geometry before it is plotted on.
    sizeQuiltPicture();
    placeCornerButtons();
    picStage.cls();
    PatternCtl::drawQuiltLines(picStage, preferences::state.patternLineColor);
    redrawBlocks();
}

void QuiltCanvas::redrawBlocks() {
    // While zoomed, another selection can have other bounds. The stitching on the stage would then
    // have the wrong scale and place, so it is plotted anew.
    if (wantedArea() != shown) return replot();
    platform::Picture& picQuilt = picture();
    // The rubber band reaches a little over the outline.
    fill(picQuilt, shown.grown(gap * pixel), colourOf(palette().window().color()));
    // Cells covered by a merged block are passed over, because drawBlock paints the whole region
    // from its head; their own fill would hide part of it.
    for (const Cell cell : wholeQuilt().byColumns())
        if (Blocks(cell).Merged != Block::covered) drawBlock(cell);
    // Combining by AND keeps both layers: where the stage is white the fill stays as it is, and
    // where a stitch is black the result is black.
    picQuilt.drawImage(picStage.image(), picQuilt.scale().left, picQuilt.scale().top,
                       platform::CopyMode::bitAnd);
    // After the stitching, to remove what sticks out beyond the quilt, and before the headers,
    // which lie in the strip that is cleared.
    clearSurroundings();
    if (!zoomView) drawHeaders();
    // Keeps the finished drawing for drawSelectionRect, which calls cls before each new rubber
    // band and draws nothing but the band itself.
    picQuilt.keep();
}

void QuiltCanvas::clearSurroundings() {
    // Beyond the outline, whichever way its pixels are rounded.
    const DesignBox kept = shown.grown(2 * pixel);
    // Grown by the longer side of the canvas in each direction, which reaches past its edges
    // wherever the quilt lies.
    const DesignBox all = shown.grown(pixel * static_cast<float>(std::max(width(), height())));
    // The strips above and below run the full width, and those at the sides only fill the height
    // between them, so the kept area is not painted.
    for (const DesignBox& side :
         {DesignBox{all.lft, all.top, all.rgt, kept.top}, DesignBox{all.lft, kept.btm, all.rgt, all.btm},
          DesignBox{all.lft, kept.top, kept.lft, kept.btm}, DesignBox{kept.rgt, kept.top, all.rgt, kept.btm}})
        fill(picture(), side, colourOf(palette().window().color()));
}

void QuiltCanvas::drawHeaders() {
    platform::Picture& picQuilt = picture();
    picQuilt.font = font();
    picQuilt.font.setPointSize(13);
    picQuilt.foreColour = plotColours::areaEdge;
    const auto draw = [&](const DesignBox& box, int number) {
        fill(picQuilt, box, plotColours::ground);
        outline(picQuilt, box, plotColours::grey);
        const std::string text = numbers::toText(number);
        // Room is measured for "50" and not for the number itself, so that in narrow cells 1 to 9
        // do not show while 10 and above are missing. The box is already drawn and then stays
        // empty.
        const QSizeF size = picQuilt.textSize(text), widest = picQuilt.textSize("50");
        if (widest.width() > box.wid() || widest.height() > box.hgt()) return;
        picQuilt.drawText(static_cast<float>(box.lft + (box.wid() - size.width()) / 2),
                          static_cast<float>(box.top + (box.hgt() - size.height()) / 2), text);
    };
    // Negative, because the quilt begins at 0 and the headers stand before it. With a pixel of 0.2
    // inches they reach from -9.6 to -0.8.
    const float outer = -margin * pixel, inner = -gap * pixel;
    for (int col = 0; col < state.quilt.Columns; ++col) {
        // Measured on the single cell and not on its merged region, so each column keeps a header.
        // One pixel off either side leaves two between neighbours.
        const DesignBox cell = boxOf({{col, 0}, {col, 0}});
        draw({cell.lft + pixel, outer, cell.rgt - pixel, inner}, col + 1);
    }
    for (int row = 0; row < state.quilt.rows; ++row) {
        const DesignBox cell = boxOf({{0, row}, {0, row}});
        draw({outer, cell.top + pixel, inner, cell.btm - pixel}, row + 1);
    }
}

void QuiltCanvas::drawBlock(Cell cell) {
    const Block& block = Blocks(cell);
    // For the head of a merged block this is the whole region, so one fill and one outline cover
    // all its cells.
    const DesignBox box = boxOf(regionOf(cell));
    // The only block is tinted only when it is selected.
    const bool isCurrent = headOf(state.current) == cell && regionOf(cell) != wholeQuilt();
    const auto& liked = preferences::state;
    fill(picture(), box,
         block.selected ? (isCurrent ? preferences::activeSelectedBlockColor() : liked.selectedBlockColor)
                        : (isCurrent ? liked.activeBlockColor : plotColours::ground));
    outline(picture(), box, plotColours::areaEdge);
    // The fills are pale, and of a person's choice: the frame tells a selected block at a glance.
    const bool isRoomy = std::min(box.wid(), box.hgt()) > 24 * pixel;
    // In a block more than 24 pixels each way the frame lies two pixels inside and is two wide, in
    // a smaller one it is one and one. The current block gets one pixel more, so a roomy one has
    // three.
    if (block.selected)
        outline(picture(), box.grown((isRoomy ? -2 : -1) * pixel), plotColours::guide,
                (isRoomy ? 2 : 1) + (isCurrent ? 1 : 0));
    drawTriangleMarks(block);
}

void QuiltCanvas::drawTriangleMarks(const Block& block) {
    const MyPoint topLeft{block.left, block.top}, topRight{block.Right, block.top};
    const MyPoint bottomLeft{block.left, block.Bottom}, bottomRight{block.Right, block.Bottom};
    const MyPoint centre{block.xOffset, block.yOffset};
    // Four fifths of the triangle, moved from its apex towards its base.
    const auto mark = [&](int bit, MyPoint first, MyPoint apex, MyPoint third) {
        if ((block.TriangleMode & bit) == 0) return;
        // In a block of 10 inches, a half with its apex at (0, 0) gets its mark from (0.75, 0.75),
        // and the corner (10, 0) moves to (8.75, 0.75). Triangles that meet in the centre are
        // smaller and move by half the factor: their base, 5 inches away, is drawn at 4.375.
        const float shift = apex == centre ? 0.075F / 2 : 0.075F;
        const auto inset = [&](MyPoint corner) {
            return MyPoint{apex.x + 0.8F * (corner.x - apex.x) + shift * (first.x + third.x - 2 * apex.x),
                           apex.y + 0.8F * (corner.y - apex.y) + shift * (first.y + third.y - 2 * apex.y)};
        };
        const MyPoint a = inset(first), b = inset(apex), c = inset(third);
        const platform::Line sides[] = {{a.x, a.y, b.x, b.y}, {b.x, b.y, c.x, c.y}, {c.x, c.y, a.x, a.y}};
        picture().drawLines(sides, preferences::triangleMarkColor());
    };
    // The bits are those that the triangle switches set, 1 << i for switch i. A diagonal uses only
    // two of them, criss cross all four; other modes get no marks.
    if (block.NestMode == Block::diagonal1) {
        mark(1, bottomLeft, topLeft, topRight);
        mark(4, bottomLeft, bottomRight, topRight);
    } else if (block.NestMode == Block::diagonal2) {
        mark(2, topLeft, topRight, bottomRight);
        mark(8, topLeft, bottomLeft, bottomRight);
    } else if (block.NestMode == Block::crissCross) {
        mark(1, topLeft, centre, topRight);
        mark(2, topRight, centre, bottomRight);
        mark(4, bottomLeft, centre, bottomRight);
        mark(8, topLeft, centre, bottomLeft);
    }
}

void QuiltCanvas::drawSelectionRect() {
    if (!selection.rubberBand) return;
    // Takes the previous band away before the new one is drawn.
    picture().cls();
    const auto [start, end] = *selection.rubberBand;
    // The thick frame shows the cells that the band takes in, the thin one the path from the start
    // to the finger.
    outline(picture(), boxOf(rangeOf(*selection.rubberBand)), plotColours::guide, 3);
    outline(picture(), {start.x, start.y, end.x, end.y}, plotColours::guide);
}

// The finger

void QuiltCanvas::press(const Pointer& pointer) {
    const MyPoint point{pointer.x, pointer.y};
    // The headers count as part of the quilt here, so a touch may begin on them. A touch farther
    // out, or during zoom, is ignored until the finger is lifted.
    isPressed = !zoomView && shown.grown(margin * pixel).contains(point);
    if (!isPressed) return;
    startRectSelect(point);
    drawSelectionRect();
}

void QuiltCanvas::follow(const Pointer& pointer) {
    if (!isPressed) return;
    dragRectSelect({pointer.x, pointer.y});
    drawSelectionRect();
}

void QuiltCanvas::release(const Pointer& pointer) {
    // Reads and clears the flag in one step. A release without an accepted press ends here, and
    // the flag is already down when selectionChanged is emitted.
    if (!std::exchange(isPressed, false)) return;
    selectByClick({pointer.x, pointer.y});
    Q_EMIT selectionChanged();
}
