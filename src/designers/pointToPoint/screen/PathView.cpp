/*
 * Draws the design over a grid and passes the finger on to it. Pointer events become places
 * through placeOf(), go to the design and are mostly followed by edited(), upon which the screen
 * draws anew. Each redraw settles in mouseLocked whether a drag belongs to the design, and the
 * pointer handlers go by that until the next one. The drawing methods share the buffer lines, so
 * it must be filled right before drawSewn(), which also notes in isOutside whether sewn lines
 * leave the area.
 */
#include "designers/pointToPoint/screen/PathView.h"

#include "geometry/points/mathBasics.h"
#include "pattern/plot/plotDisplay.h"

#include <algorithm>

namespace pointToPoint {

namespace {

// Joins each point to the one before it: three points give two lines, one point or none gives no
// line. Counting from 1 avoids size() - 1, which would wrap round for an empty path.
void makeLines(std::vector<platform::Line>& lines, const Path& path) {
    lines.clear();
    for (std::size_t i = 1; i < path.size(); ++i)
        lines.push_back({path[i - 1].x, path[i - 1].y, path[i].x, path[i].y});
}

}  // namespace

PathView::PathView(PathDesign& shown) : design(shown) {
    using Pointer = PictureBox::Pointer;
    box()->setObjectName(QStringLiteral("picZoom"));
    connect(this, &ZoomView::viewChanged, this, &PathView::redrawView);
    connect(box(), &PictureBox::pressed, this, [this](const Pointer& pointer) {
        if (!isEditing) return;
        design.press(placeOf(pointer));
        Q_EMIT edited();
    });
    connect(box(), &PictureBox::moved, this, [this](const Pointer& pointer) {
        // The design is asked last, so it hears of a move only when the drag is its own and the
        // left button is down.
        if (mouseLocked && pointer.buttons == Qt::LeftButton && design.drag(placeOf(pointer)))
            Q_EMIT edited();
    });
    // Both a tap and the end of a locked drag come through here. A curve sends no signal at this
    // point, as its presses and drags send theirs.
    const auto release = [this](const Pointer& pointer) {
        if (!isEditing || pointer.button != Qt::LeftButton) return;
        design.release(placeOf(pointer));
        if (!design.isCurve()) Q_EMIT edited();
    };
    connect(this, &ZoomView::tapped, this, release);
    connect(box(), &PictureBox::released, this, [this, release](const Pointer& pointer) {
        // Without the lock a release is ignored here, and only what ZoomView reports as a tap
        // reaches the design.
        if (mouseLocked) release(pointer);
    });
    loadDims(0, 0, design.width, design.height);
}

/// A finger that slides off the drawing stays at the edge of the safe area.
MyPoint PathView::placeOf(const PictureBox::Pointer& pointer) const {
    // Each axis is held by itself: in an area of 20 by 10 a pointer at 25, -3 becomes 20, 0.
    return {std::clamp(pointer.x, 0.0F, design.width), std::clamp(pointer.y, 0.0F, design.height)};
}

bool PathView::takesDrags() const {
    if (!isEditing) return false;
    const bool isConnection = design.kind() == Kind::connections;
    // Drawing by hand and bending a connection take the drag at any zoom, so the view cannot be
    // panned meanwhile.
    if (design.isCapturing() || (isConnection && design.connection.type() != Connection::line)) return true;
    // An arc or spline path, or a connection by target points, takes drags only while the view is
    // not zoomed in. Points, lines and shapes leave them to the view.
    return zoomLevel() == 0 && (isConnection || design.isCurve());  // there is nothing to pan
}

void PathView::redrawView() {
    mouseLocked = takesDrags();
    // drawSewn() can only raise this flag, so it has to be cleared before the first line is drawn.
    isOutside = false;
    drawGrid(picture(), {0, 0, design.width, design.height});
    picture().isSmooth = true;
    if (design.kind() == Kind::connections) {
        drawConnection();
    } else {
        drawCopies();
        drawLaidPath();
        if (isEditing && design.isCurve())
            drawHandles(design.curve(), design.kind() == Kind::spline, design.activePoint);
        if (design.kind() == Kind::points || design.kind() == Kind::line) drawCursor(design.releasePoint);
    }
    picture().isSmooth = false;
}

void PathView::drawCopies() {
    // Without a pattern the path itself is sewn, so it is drawn and checked as such. With one it
    // is a mere guide, and may leave the area without a warning.
    if (!design.copies.hasPattern()) {
        makeLines(lines, design.path());
        return drawSewn(plotColours::blue, 2);
    }
    drawPath(design.path(), design.isCapturing() ? plotColours::guide : plotColours::grey, 1);
    // The selected copies come second, so that their thicker blue lines lie on top of their
    // neighbours.
    for (const bool areSelected : {false, true}) {
        lines.clear();
        design.copies.appendLines(lines, areSelected);
        drawSewn(areSelected ? plotColours::blue : plotColours::areaEdge, areSelected ? 2 : 1);
    }
}

void PathView::drawLaidPath() {
    const Path& laid = design.copies.laidPath();
    if (laid.empty()) return;
    for (const MyPoint& point : laid)
        drawPointMarker(point, plotColours::areaEdge, 0.8);
    const float half = MyMath::toSingle(1.8 * markUnit(picture()));
    // With a single point the first is also the last, and only the green mark of the start is
    // drawn.
    if (laid.size() > 1)
        picture().fillBox(laid.back().x - half, laid.back().y - half, laid.back().x + half,
                          laid.back().y + half, plotColours::red);
    drawPointMarker(laid.front(), plotColours::green, 1.6);
}

void PathView::drawHandles(const Curve& curve, bool isSpline, Curve::Point active) {
    // The names follow the order of the array, in which active is an index as well.
    const auto& [v1, h1, h2, v2] = curve.points;
    if (isSpline) {
        drawPath({v1, h1}, plotColours::guide, 1);
        drawPath({v2, h2}, plotColours::guide, 1);
    }
    for (const MyPoint& handle : {h1, h2})
        drawPointMarker(handle, plotColours::guide, 1.4);
    picture().drawWidth = 3;
    curve.points[active].plotMe(picture(), plotColours::guide, "circle",
                                MyMath::toSingle(4 * markUnit(picture())), false);
    picture().drawWidth = 1;
}

void PathView::drawConnection() {
    const Connection& connection = design.connection;
    makeLines(lines, connection.points());
    drawSewn(plotColours::blue, 2);
    if (connection.isCapturing()) drawPath(connection.endLead(), plotColours::guide, 2);
    drawTargetOverlay();
    if (connection.type() == Connection::line) drawCursor(connection.cursorPoint);
    // The handles belong to a curve between two ends, so there are none to show before both are
    // set.
    if (!connection.hasEnds()) return;
    if (connection.type() == Connection::spline)
        drawHandles(connection.curve(), true, connection.connectionHandle);
    // The panel offers no choice of handle for an arc, so H1 is marked every time.
    if (connection.type() == Connection::arc) drawHandles(connection.curve(), false, Curve::H1);
}

// Any of the four targets may be missing. A slope line needs both its points, while a single
// target still gets its mark. The marks follow the lines so as not to be covered.
void PathView::drawTargetOverlay() {
    const auto& [startSlope, start, end, endSlope] = design.connection.targetPoints;
    if (startSlope && start) drawPath({*startSlope, *start}, plotColours::grey, 2);
    if (endSlope && end) drawPath({*end, *endSlope}, plotColours::grey, 2);
    if (startSlope) drawPointMarker(*startSlope, plotColours::areaEdge, 1.2);
    if (endSlope) drawPointMarker(*endSlope, plotColours::areaEdge, 1.2);
    if (end)
        end->plotMe(picture(), plotColours::red, "square", MyMath::toSingle(1.8 * markUnit(picture())), true);
    if (start) drawPointMarker(*start, plotColours::green, 1.6);
}

// Overwrites lines and makes no check against the area, which suits guides and handles. The width
// goes back to 1 because the picture keeps it for whatever is drawn next.
void PathView::drawPath(const Path& path, int colour, int width) {
    makeLines(lines, path);
    picture().drawWidth = width;
    picture().drawLines(lines, colour);
    picture().drawWidth = 1;
}

void PathView::drawSewn(int colour, int width) {
    // Leaves room for rounding: an end 0.005 beyond the edge still counts as inside, one 0.02
    // beyond it does not.
    constexpr float hair = 0.01F;
    isOutside = isOutside || std::ranges::any_of(lines, [this](const platform::Line& line) {
                    return line.x2 < -hair || line.y2 < -hair || line.x2 > design.width + hair ||
                           line.y2 > design.height + hair;
                });
    picture().drawWidth = width;
    drawManyLines(picture(), lines, {colour, colour});
    picture().drawWidth = 1;
}

void PathView::drawPointMarker(MyPoint place, int colour, double size) {
    place.plotMe(picture(), colour, "circle", MyMath::toSingle(size * markUnit(picture())), true);
}

void PathView::drawCursor(const std::optional<MyPoint>& place) {
    if (!place || !isEditing) return;
    const float arm = MyMath::toSingle(5 * markUnit(picture()));
    drawPath({{place->x - arm, place->y}, {place->x + arm, place->y}}, plotColours::guide, 2);
    drawPath({{place->x, place->y - arm}, {place->x, place->y + arm}}, plotColours::guide, 2);
}

}  // namespace pointToPoint
