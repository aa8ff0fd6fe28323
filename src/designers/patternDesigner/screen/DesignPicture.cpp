/*
 * Turns pointer events into calls of a drawing tool and paints the design when the program is at
 * rest. A press creates the tool, moves feed it, and the release ends it through finish, which
 * runs the result as one command. While scrolls is set, heldCentre takes the place of the tool and
 * the same events move the view. Requests to redraw are gathered into one queued drawing, whose
 * signal lets the form bring its controls up to date.
 */
#include "designers/patternDesigner/screen/DesignPicture.h"

#include "core/text/numbers.h"
#include "designers/editing/designDrawing.h"
#include "designers/editing/selection.h"
#include "designers/patternDesigner/designer.h"
#include "designers/patternDesigner/PatDisplay.h"
#include "geometry/points/mathBasics.h"
#include "ui/displayText.h"

#include <QPainter>

using editing::Place;

namespace {

constexpr int unsteadyFinger = 6;   // pixels
constexpr int restingFinger = 900;  // milliseconds

Place placeOf(const PictureBox::Pointer& pointer) {
    return Place::nearest({pointer.x, pointer.y});
}

// In the same measure as the captions, so both change together with the safe area.
std::string coordinates(editing::Place place) {
    const auto [unit, name] = patternDesigner::measure();
    return numbers::toText(place.x / unit) + ", " + numbers::toText(place.y / unit) + std::string(name);
}

}  // namespace

DesignPicture::DesignPicture() {
    setObjectName(QStringLiteral("PatPic"));
    setMinimumSize(120, 120);
    connect(this, &PictureBox::pressed, this, &DesignPicture::press);
    connect(this, &PictureBox::moved, this, &DesignPicture::move);
    connect(this, &PictureBox::released, this, &DesignPicture::release);
    connect(this, &PictureBox::wheelTurned, this, [this](const Pointer&, double steps) {
        // The wheel is ignored while a tool is at work, since zooming would shift the design under
        // the finger.
        if (!tool && steps != 0)
            patternDesigner::perform(steps > 0 ? PatDisplay::zoomIn : PatDisplay::zoomOut);
    });
}

// Drawing

void DesignPicture::redraw() {
    // Only the first request queues a drawing; further ones before it runs find isDue set. Three
    // calls in one command so give one drawing.
    if (!std::exchange(isDue, true))
        QMetaObject::invokeMethod(this, &DesignPicture::drawIfDue, Qt::QueuedConnection);
}

void DesignPicture::drawIfDue() {
    // A press may have drawn already; the queued call then finds nothing due.
    if (!std::exchange(isDue, false)) return;
    // The background replaces the whole picture, so the design has to be drawn after it.
    PatDisplay::restoreBackground(picture());
    ArrayHandler::redrawPattern(picture());
    picture().keep();
    Q_EMIT redrawn();
}

void DesignPicture::resizeEvent(QResizeEvent* event) {
    PictureBox::resizeEvent(event);
    PatDisplay::setViewSize(size());
    redraw();
}

QRect DesignPicture::coordinatesPlace() const {
    return {8, height() - 32, 160, 28};
}

void DesignPicture::paintEvent(QPaintEvent* event) {
    PictureBox::paintEvent(event);
    QPainter painter(this);
    painter.setPen(palette().color(QPalette::Mid));
    painter.drawRect(rect().adjusted(0, 0, -1, -1));
    if (!place) return;
    painter.setPen(palette().color(QPalette::Dark));
    // Painted over the widget and not into the picture, so a move has only to update this small
    // rectangle.
    painter.drawText(coordinatesPlace(), Qt::AlignVCenter, displayText(coordinates(*place)));
}

// The finger

void DesignPicture::press(const Pointer& pointer) {
    if (tool) return;
    if (pointer.button == Qt::RightButton) return askForMenu();
    if (pointer.button != Qt::LeftButton) return;
    // The tool must start on a picture that shows the latest design, even if its drawing is still
    // queued.
    drawIfDue();
    pressedAt = pointer.pixel;
    isDrag = false;
    if (scrolls) {
        heldCentre = PatDisplay::state.centre;
        return;
    }
    place = MouseHandler::snapped(placeOf(pointer));
    tool = MouseHandler::press(picture(), placeOf(pointer));
    if (editing::state.designMode != editing::Mode::tool) longPress.start(restingFinger);
}

void DesignPicture::move(const Pointer& pointer) {
    // Comes before the test of the edge, so scrolling goes on when the finger leaves the picture.
    // A drawing tool is finished there instead, at the last place inside.
    if (heldCentre) return scrollTo(pointer.pixel);
    if (!picture().image().rect().contains(pointer.pixel)) return finish();
    // Once a drag, it stays one until the next press, even if the finger comes back to where it
    // began. At a pixel ratio of 2 the finger may stray 12 pixels.
    isDrag |= (pointer.pixel - pressedAt).manhattanLength() > unsteadyFinger * platform::pixelRatio();
    if (tool && !isDrag) return;
    longPress.stop();
    place = MouseHandler::snapped(placeOf(pointer));
    update(coordinatesPlace());
    if (!tool) return;

    // A tool may show a message, while which the finger is lifted.
    auto working = std::move(tool);
    // As tool is empty meanwhile, a release that arrives finds nothing to finish, and the working
    // tool is not destroyed under its own call.
    const bool goesOn = working->move(*place);
    tool = std::move(working);
    if (!goesOn) finish();
}

void DesignPicture::release(const Pointer& pointer) {
    if (pointer.button != Qt::LeftButton) return;
    heldCentre.reset();
    // The finger may have come up at a place that no move reported, so the tool is led there
    // first.
    if (tool && MouseHandler::snapped(placeOf(pointer)) != place) move(pointer);
    finish();
}

/// Where the finger was last on the picture.
void DesignPicture::finish() {
    longPress.stop();
    // Taken out before the command runs, so the picture no longer counts as in use while it does.
    const auto done = std::move(tool);
    if (done) patternDesigner::perform([&] { isDrag ? done->release(*place) : done->tap(); });
}

void DesignPicture::askForMenu() {
    longPress.stop();
    // Dropped without release or tap, so what was begun leaves nothing in the design.
    tool.reset();
    ArrayHandler::clearPickedPoints();
    if (editing::state.designMode != editing::Mode::tool) Q_EMIT menuWanted();
}

void DesignPicture::scrollTo(QPoint pixel) {
    // Measured from the press and not from the last move, so rounding cannot add up. With a scale
    // width of 800 on 400 pixels, 10 pixels to the right are 20 units, and the centre goes 20 to
    // the left.
    const QPointF way = QPointF(pixel - pressedAt) * picture().scale().width / picture().pixelWidth();
    PatDisplay::scrollView(MyMath::toPoint(heldCentre->x - way.x(), heldCentre->y - way.y()));
    redraw();
}
