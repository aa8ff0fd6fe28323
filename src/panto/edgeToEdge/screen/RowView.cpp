/*
 * Draws the row, the fabric edges and the nodes for the current page, and turns touches into set
 * nodes or moves of the simulated needle. showPage() sets the zoom and the dimensions for a page;
 * the drawing itself is done by draw(), which runs on viewChanged and picks what to show by the
 * name of the page. A touch passes through press, follow() and tap(), which share touchedAt and
 * isLeadingNeedle. The place of the needle is kept in carriagePlace::state, outside this class.
 */
#include "panto/edgeToEdge/screen/RowView.h"

#include "carriage/control/carriagePlace.h"
#include "carriage/link/linkState.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/points/sewingValues.h"
#include "panto/edgeToEdge/WizardSteps.h"
#include "pattern/plot/plotDisplay.h"
#include "ui/MyColors.h"

#include <algorithm>

using ClipState = PantoBox2point::ClipState;

namespace {

constexpr int offTheFabric = 0xDDE4F8;
// A reference, so that each drawing uses the safe area as it is then.
const auto& area = sewingValues::state;

void fillPolygon(platform::Picture& picture, std::span<const MyPoint> corners, int colour) {
    std::vector<QPoint> pixels;
    for (const MyPoint corner : corners)
        pixels.push_back(picture.toPixel(corner.x, corner.y));
    picture.fillStyle = platform::FillStyle::solid;
    picture.fillColour = colour;
    picture.drawPolygon(pixels, colour);
    // The picture is shared by all the drawing functions, and the outlines that follow must not be
    // filled.
    picture.fillStyle = platform::FillStyle::transparent;
}

}  // namespace

RowView::RowView(const WizardRow& shown) : row(shown), linMove(box()), lblCursor(*box()) {
    linMove.setColour(plotColours::guide);
    linMove.setWidth(2);
    connect(this, &ZoomView::viewChanged, this, &RowView::draw);
    // Each touch starts as a tap. Only follow() can turn it into leading the needle.
    connect(box(), &PictureBox::pressed, this, [this](const PictureBox::Pointer& pointer) {
        touchedAt = pointer.pixel;
        isLeadingNeedle = false;
    });
    connect(box(), &PictureBox::moved, this, &RowView::follow);
    connect(box(), &PictureBox::released, this, &RowView::tap);
}

bool RowView::isZoomAllowed() const {
    // Also decides about touches: on these pages tap() does nothing and the needle is hidden.
    return WizardSteps::isOneOf(page, {"selectpattern", "sizepattern", "spacepanto"});
}

void RowView::showPage(std::string_view newPage) {
    // On the same page the zoom and the part in view are kept.
    if (page == newPage) return redraw();
    page = newPage;
    mouseLocked = !isZoomAllowed();
    {
        // While the factors change, viewChanged must not reach draw(), since the dimensions for
        // the page are set only below.
        const QSignalBlocker drawnOnce(this);
        setZoomFactors(isZoomAllowed() ? "1,2,3,4,5" : "1");
    }
    // At least 1 by 1, so that a safe area of zero does not give a picture without extent.
    loadDims(0, 0, std::max(area.safeAreaWidth, 1.0F), std::max(area.safeAreaHeight, 1.0F));
}

// Drawing

void RowView::draw() {
    picture().isSmooth = true;
    lblCursor.place(carriagePlace::state.position);
    // Comes before the return for a missing design, so the needle is right without one too.
    // follow() takes its being visible as leave to move it.
    lblCursor.setVisible(usbLink::isSimulation() && !isZoomAllowed());
    if (!row.hasDesign()) return;
    if (page == "spacepanto") {
        // The two rows stand one pitch apart. With a height of 8 and a spacing of 0.5 they are
        // moved 4.25 up and 4.25 down.
        const float halfPitch = (row.getPatternHeight() + row.rowSpacing()) / 2;
        drawRow(row.patternPageRow(), plotColours::blue, -halfPitch);
        return drawRow(row.patternPageRow(), plotColours::guide, halfPitch);
    }
    if (isZoomAllowed()) return drawRow(row.patternPageRow(), plotColours::blue);
    drawFabricEdges();
    if (page.starts_with("zones") || page == "edgesset") {
        drawRow(row.patternPageRow(), plotColours::grey);
        return drawEdgePoints();
    }
    drawBox();
    if (page == "placepanto") {
        for (const auto& [place, isSet] : row.box.getTouchPoints())
            drawNode(place, isSet);
    }
    const bool isPlacing = page == "placepanto";
    const auto& points = isPlacing ? row.placedPointList() : row.stitchPath();
    drawRow(points, plotColours::blue);
    // front() and back() below need at least one point.
    if (points.empty()) return;
    // While the row is being placed, its marks stand at the first and last point of the list. On
    // the later pages the row itself says where the stitching starts and ends.
    isPlacing ? drawEndMarks(points.front(), points.back())
              : drawEndMarks(row.stitchEnds().start, row.stitchEnds().end);
}

void RowView::drawRow(std::span<const MyPoint> points, int colour, float dy) {
    std::vector<platform::Line> lines;
    lines.reserve(points.size());
    for (std::size_t i = 1; i < points.size(); ++i) {
        const MyPoint from = points[i - 1], to = points[i];
        // A point that is no place breaks the line. From A, B, a break, C and D come the lines AB
        // and CD, with nothing drawn from B to C.
        if (isPlace(from) && isPlace(to)) lines.push_back({from.x, from.y + dy, to.x, to.y + dy});
    }
    drawManyLines(picture(), lines, {colour, colour});
}

/// Shades what lies beyond each edge.
void RowView::drawFabricEdges() {
    const auto& points = row.box.getClipPoints();
    // Two sides together are longer than the diagonal, so an edge of this length spans the safe
    // area at any slant: for 100 by 20 it is 120 against about 102.
    const float reach = area.safeAreaWidth + area.safeAreaHeight;
    std::vector<platform::Line> edges;
    for (int side = 0; side < 4; ++side) {
        if (!row.box.isSideClipped(side, row.positionCode)) continue;
        const MyPoint a = points[side].place, b = points[(side + 1) % 4].place;
        const MyPoint from = MyMath::getNewSegmentByLength(b, a, reach),
                      to = MyMath::getNewSegmentByLength(a, b, reach);
        // The sides run clockwise, so this leads away from the fabric.
        const MyPoint out{to.y - from.y, from.x - to.x};
        // As y grows downwards, a top edge from (0, 5) to (10, 5) has out = (0, -10), and the band
        // covers what lies above it.
        const MyPoint band[] = {from, to, {to.x + out.x, to.y + out.y}, {from.x + out.x, from.y + out.y}};
        fillPolygon(picture(), band, offTheFabric);
        edges.push_back({from.x, from.y, to.x, to.y});
    }
    // Drawn after all the bands, so that no band covers the line of another edge.
    picture().drawLines(edges, plotColours::outside);
}

/// Each with a short stroke along its edges.
void RowView::drawEdgePoints() {
    const float arm = 0.6F * dotSize();
    for (int i = 0; i < 4; ++i) {
        const auto [place, state] = row.box.getClipPoints()[i];
        if (state == ClipState::off) continue;
        drawNode(place, state == ClipState::marked);
        // The points run clockwise from the top left: 0 and 1 are at the top, 0 and 3 on the left.
        const bool isTop = i < 2, isLeft = i == 0 || i == 3;
        const bool isOnLevelEdge = namesEdge(row.positionCode, isTop ? "t" : "b");
        const bool isOnUprightEdge = namesEdge(row.positionCode, isLeft ? "l" : "r");
        const float dx = isLeft ? arm : -arm, dy = isTop ? arm : -arm;
        const auto [x, y] = place;
        picture().drawWidth = 3;
        // Where two edges meet, the strokes start at the node and run inwards; on a single edge
        // the stroke runs through it. For a top-left node at (10, 5) with an arm of 2, code "t"
        // gives a line from x 8 to 12, while "tl" gives x 10 to 12 and y 5 to 7.
        if (isOnLevelEdge) picture().drawLine(isOnUprightEdge ? x : x - dx, y, x + dx, y, plotColours::red);
        if (isOnUprightEdge) picture().drawLine(x, isOnLevelEdge ? y : y - dy, x, y + dy, plotColours::red);
        picture().drawWidth = 1;
    }
}

void RowView::drawBox() {
    PointListUtils::plotPointArray(picture(), row.box.getBoxCoords(),
                                   {.colour = plotColours::lightGrey, .close = true});
}

/// One that has been set has a bold rim, so that it is told without its colour.
void RowView::drawNode(MyPoint place, bool isSet) {
    platform::Picture& sheet = picture();
    sheet.fillStyle = platform::FillStyle::solid;
    sheet.fillColour = isSet ? MyColors::touchPointON() : MyColors::touchPointOFF();
    sheet.drawWidth = isSet ? 4 : 1;
    sheet.drawCircle(place.x, place.y, dotSize(), isSet ? plotColours::green : plotColours::areaEdge);
    // Fill and width are put back for whatever is drawn next on the same picture.
    sheet.fillStyle = platform::FillStyle::transparent;
    sheet.drawWidth = 1;
}

void RowView::drawEndMarks(MyPoint start, MyPoint end) {
    // On the page about one end of the thread, the mark of that end is twice as large as the
    // other.
    const auto size = [this](std::string_view stressedOn) { return page == stressedOn ? 3.0 : 1.5; };
    drawEndPoint(picture(), start, plotColours::green, size("bobbinstart"), true);
    drawEndSquare(picture(), end, plotColours::red, size("bobbinend"));
}

/// The same on the screen whatever the size of the safe area: 0.3 inch.
float RowView::dotSize() const {
    // 432 twips are 0.3 inch at 1440 to the inch. The result is in units of the drawing, so it
    // also serves as the radius within which a tap is matched to a node. The lower bound of 1
    // avoids dividing by zero.
    return static_cast<float>(picture().scale().width * 432 / std::max(picture().width(), 1.0));
}

// The finger and the needle

void RowView::follow(const PictureBox::Pointer& pointer) {
    constexpr int unsteadyFinger = 24;
    if (!lblCursor.isVisible() || pointer.buttons != Qt::LeftButton) return;
    // Across and down are added up: 15 right and 10 down make 25, which is enough. Once the finger
    // leads, it goes on leading until the next press, even if it comes back.
    if ((pointer.pixel - touchedAt).manhattanLength() > unsteadyFinger) isLeadingNeedle = true;
    if (isLeadingNeedle) moveCursor({pointer.x, pointer.y});
}

void RowView::tap(const PictureBox::Pointer& pointer) {
    if (isZoomAllowed()) return;
    const MyPoint place{pointer.x, pointer.y};
    const bool isForNeedle = isLeadingNeedle || pointer.button == Qt::RightButton;
    // A plain tap is offered to the nodes first and moves the needle only if none took it. onTap
    // must be set by then, because calling an empty std::function throws.
    if (isForNeedle || !onTap(place, dotSize())) moveCursor(place);
}

void RowView::moveCursor(MyPoint place) {
    // On a real machine the position is not for the screen to change.
    if (!usbLink::isSimulation()) return;
    carriagePlace::state.position = {std::clamp(place.x, 0.0F, area.safeAreaWidth),
                                     std::clamp(place.y, 0.0F, area.safeAreaHeight)};
    lblCursor.place(carriagePlace::state.position);
}

void RowView::trackMoveLine(std::optional<MyPoint> place) {
    if (place) {
        const platform::Line& line = linMove.line();
        // The first call finds the line hidden and starts it at the place itself; later calls keep
        // that start and move only the far end. Hiding it at the end of a move is therefore what
        // lets the next one start afresh.
        const MyPoint start = linMove.isVisible() ? MyPoint{line.x1, line.y1} : *place;
        linMove.place({start.x, start.y, place->x, place->y});
        lblCursor.place(*place);
    }
    linMove.setVisible(place.has_value());
}

void RowView::blinkCursor() {
    for (const bool isDown : {true, false}) {
        lblCursor.setNeedleDown(isDown);
        platform::sleep(50);
    }
}
