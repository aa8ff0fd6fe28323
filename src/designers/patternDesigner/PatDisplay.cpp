/*
 * Keeps the designer's view: its zoom, its centre and the background beneath the pattern. Changes
 * to the view or the background only empty the kept image, and restoreBackground draws it anew
 * when it is next needed, or else copies it. That function also gives the picture its scale, so it
 * has to run before anything is drawn for a changed view. Zooming goes through setZoom, which
 * sizes the handles and then scrolls, because the limits of scrolling depend on the zoom.
 */
#include "designers/patternDesigner/PatDisplay.h"

#include "core/text/numbers.h"
#include "designers/editing/designDrawing.h"
#include "designers/editing/steps.h"
#include "designers/editing/transformBox.h"
#include "designers/patternDesigner/designer.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/preferences.h"
#include "pattern/segmentStore.h"
#include "platform/picture.h"
#include "regions/marking/DrawList.h"
#include "ui/twips.h"

#include <algorithm>

using editing::unitsToAnInch;
using platform::Picture;

namespace PatDisplay {

namespace {

constexpr int areaReach = 8000;                            // of the drawing area, from the origin
constexpr double unitsToAPixel = 0.17987 * twipsPerPixel;  // at the usual zoom
constexpr float usualZoom = 2, leastZoom = 0.5F, mostZoom = 32;

/// Marks and the reach of a finger keep their size on the screen.
void sizeHandles() {
    constexpr double displayLength = 20, halfAFingertip = 24;  // pixels
    const std::string& choice = preferences::state.handleScale;
    const double handleScale = choice == "Small" ? 0.3 : choice == "Large" ? 0.7 : 0.5;
    // Design units to a screen pixel. Going from zoom 2 to zoom 4 halves them, so a handle covers
    // half the units and looks the same.
    const double pixel = unitsToAPixel * usualZoom / state.zoomFactor;
    const double size = handleScale * displayLength * pixel;
    // Sizes between 1.3 and 2 are raised to 2, so that a small mark does not come out at 1.
    editing::state.handleSize = size > 1.3 && size < 2 ? 2 : numbers::toInt32(size);
    editing::state.fingerReach = numbers::toInt32(halfAFingertip * pixel);
}

void setZoom(float factor, MyPoint centre) {
    // Must be set first: both calls below read it.
    state.zoomFactor = factor;
    sizeHandles();
    scrollView(centre);
}

int darker(int colour, int percent) {
    // Each colour byte is scaled apart from the others and shifted back last, so 200 at 90 percent
    // becomes 180.
    const auto part = [=](int shift) { return (colour >> shift & 255) * percent / 100 << shift; };
    return part(0) | part(8) | part(16);
}

/// A line every inch, a darker one every fifth, and the axes.
void drawGrid(Picture& picture) {
    const platform::Scale& view = picture.scale();
    const auto left = static_cast<float>(view.left), right = static_cast<float>(view.left + view.width);
    const auto top = static_cast<float>(view.top), bottom = static_cast<float>(view.top + view.height);
    // The darker passes come later and cover the lighter ones: inch 5 is drawn twice, inch 0 three
    // times. No inch in the range reaches the last step, so only 0 divides by it.
    for (const auto& [step, shade] : {std::pair{1, 100}, {5, 90}, {2 * areaReach, 72}}) {
        const int colour = darker(preferences::state.gridColor, shade);
        for (int inches = -areaReach / unitsToAnInch; inches <= areaReach / unitsToAnInch; ++inches) {
            const auto at = static_cast<float>(inches * unitsToAnInch);
            if (inches % step != 0) continue;
            if (at >= left && at <= right) picture.drawLine(at, top, at, bottom, colour);
            if (at >= top && at <= bottom) picture.drawLine(left, at, right, at, colour);
        }
    }
}

void drawSafeArea(Picture& picture) {
    const auto half = [](float inches) {
        return static_cast<float>(numbers::toInt32(inches * unitsToAnInch / 2));
    };
    const float across = half(sewingValues::state.safeAreaWidth);
    const float down = half(sewingValues::state.safeAreaHeight);
    picture.drawWidth = 2;
    picture.drawBox(-across, -down, across, down, plotColours::red);
    picture.drawWidth = 1;
    DrawList::shared().drawLines(picture, plotColours::areaEdge, false, unitsToAnInch, -across, -down);
}

/// About the origin. Only the part in sight is scaled.
void drawTracePicture(Picture& picture) {
    const QImage& trace = state.tracePicture;
    const double units = state.traceUnits;
    const platform::Scale& view = picture.scale();
    const QPointF middle(trace.width() / 2.0, trace.height() / 2.0);
    // Turns the view into pixels of the trace, whose middle lies on the origin. At 2 units to a
    // pixel and a width of 400, a left edge at -100 is pixel -50 + 200 = 150.
    const QRectF inSight(QPointF(view.left, view.top) / units + middle,
                         QSizeF(view.width, view.height) / units);
    // The aligned rectangle is rounded outward, so pixels partly in sight at the edge are drawn
    // too.
    const QRect part = inSight.toAlignedRect() & trace.rect();
    // Needed before the copy, as QImage takes a null rectangle to mean the whole picture.
    if (part.isEmpty()) return;
    const QPointF corner = (part.topLeft() - middle) * units;
    picture.drawImage(trace.copy(part),
                      {corner.x(), corner.y(), part.width() * units, part.height() * units});
}

void drawBackground(Picture& picture) {
    constexpr int templateColour = 0xE6A58C;
    picture.setPicture({});
    // Smoothing is off for the grid alone, which keeps its straight lines sharp.
    picture.isSmooth = false;
    if (state.backgroundMode == Background::grid) drawGrid(picture);
    picture.isSmooth = true;
    if (state.backgroundMode == Background::tracePicture) drawTracePicture(picture);
    if (patternDesigner::showsSafeArea()) drawSafeArea(picture);
    ArrayHandler::drawBottomLayer(picture);
    ArrayHandler::drawSegments(picture, state.templateLines, templateColour);
}

}  // namespace

void setViewSize(QSize pixels) {
    // The size is stored as at the usual zoom, whatever the present one. At least 1, so that a
    // window without extent still gives a view with a size.
    editing::state.designWidth = std::max(numbers::toInt32(pixels.width() * unitsToAPixel), 1);
    editing::state.designHeight = std::max(numbers::toInt32(pixels.height() * unitsToAPixel), 1);
    setZoom(state.zoomFactor, state.centre);
}

QSizeF viewSize() {
    return QSizeF(editing::state.designWidth, editing::state.designHeight) * usualZoom / state.zoomFactor;
}

void zoomIn() {
    // Box mode ends even at the greatest zoom, where nothing else happens.
    Boxors::endBoxMode();
    if (canZoomIn()) setZoom(state.zoomFactor * 2, Boxors::selectionExtents().middle());
}

void zoomOut() {
    if (canZoomOut()) setZoom(state.zoomFactor / 2, state.centre);
}

bool canZoomIn() {
    return state.zoomFactor < mostZoom;
}

bool canZoomOut() {
    return state.zoomFactor > leastZoom;
}

void scrollView(MyPoint centre) {
    const auto within = [](double middle, double size) {
        // Keeps the view inside the drawing area: one 6000 wide lets the centre go 5000 either
        // way. A view wider than the whole area gives 0, which holds the centre on the origin and
        // keeps the clamp's bounds in order.
        const double reach = std::max(areaReach - size / 2, 0.0);
        return std::clamp(middle, -reach, reach);
    };
    state.centre =
        MyMath::toPoint(within(centre.x, viewSize().width()), within(centre.y, viewSize().height()));
    refreshBackground();
}

void zoomFit() {
    Boxors::endBoxMode();
    // Comes before viewSize, so that the factor is worked out against the usual zoom.
    setZoom(usualZoom, {});
    const editing::Extents extents = Boxors::getExtents();
    const QSizeF view = viewSize();
    // Fits the height to 80 percent of the view, and the width instead if it would then pass 90
    // percent. In a view of 1000 by 800, a pattern 400 by 200 gets 3.2 from its height; that makes
    // it 1280 wide, so the factor becomes 2. A flat line goes by its width, and a pattern without
    // extent keeps 1.
    double factor = extents.height() > 0 ? 0.8 * view.height() / extents.height() : 1;
    if (extents.width() > 0 && (extents.height() == 0 || extents.width() * factor > 0.9 * view.width()))
        factor = 0.8 * view.width() / extents.width();
    Boxors::centreAndScale(MyMath::toSingle(factor));
}

void refreshBackground() {
    state.keptBackground = {};
}

void setBackground(Background background) {
    state.backgroundMode = background;
    refreshBackground();
}

void showTracePicture(const QImage& picture) {
    state.tracePicture = picture;
    // One picture pixel to a screen pixel at the usual zoom, or less where the picture would not
    // fit the view. The picture must not be empty, since its sides are divisors.
    state.traceUnits =
        std::min({unitsToAPixel, static_cast<double>(editing::state.designWidth) / picture.width(),
                  static_cast<double>(editing::state.designHeight) / picture.height()});
    setBackground(Background::tracePicture);
}

void restoreBackground(Picture& picture) {
    const QSizeF view = viewSize();
    picture.setScale(
        {state.centre.x - view.width() / 2, state.centre.y - view.height() / 2, view.width(), view.height()});
    // An emptied image differs in size from the picture, so this one test covers both a refresh
    // and a resized window.
    if (state.keptBackground.size() != picture.image().size()) {
        drawBackground(picture);
        state.keptBackground = picture.image().copy();
    }
    picture.setPicture(state.keptBackground);
}

void applyLineColor() {
    for (Segment& segment : ArrayHandler::topLayer())
        segment.setColor(ArrayHandler::state.lineColor);
    // The handle scale is a preference too, and the background holds the grid colour, so both are
    // brought up to date here.
    sizeHandles();
    refreshBackground();
}

}  // namespace PatDisplay
