/*
 * Keeps a view of a drawing as a zoom level and a top left corner, and works out its size in
 * pixels and its extent in units anew at each call. Zooming, centring and panning all end in
 * moveTo, which holds the corner within the drawing. init has to supply the room and the drawing
 * first.
 */
#include "ui/zoom/ZoomNoPicManager.h"

#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double pixelsPerInch = 96;

/// Of a length: what fits into the room, in whole pixels.
int pixelsShown(double length, double room) {
    // A length of 299.995, short of 300 by rounding alone, still gives 300; 299.5 gives 299.
    return numbers::toInt32(std::floor(std::min(length, room) + 0.01));
}

/// Of a drawing's side. Its far edge must not get lost between two pixels.
double unitsShown(double side, double pixels, double pixelsPerUnit) {
    return side * pixelsPerUnit < pixels + 1 ? side : pixels / pixelsPerUnit;
}

}  // namespace

void ZoomNoPicManager::init(const QSizeF& room, const platform::Scale& drawing, std::string_view factors) {
    available = room;
    whole = drawing;
    factorList.clear();
    text::forEachPiece(factors, ",",
                       [this](std::string_view factor) { factorList.push_back(numbers::toDouble(factor)); });
    // pixelsPerUnit indexes this list unchecked, so it must hold at least one factor.
    if (factorList.empty()) factorList.push_back(1);
    zoomIndex = 0;
    moveTo(whole.left, whole.top);
}

double ZoomNoPicManager::pixelsPerUnit() const {
    const double factor = factorList[zoomIndex];
    if (factor <= 0) return pixelsPerInch;
    // The tighter direction decides: 42 by 12 units in 420 by 300 pixels give 10 pixels per unit
    // at factor 1, not 25.
    return factor * std::min(available.width() / whole.width, available.height() / whole.height);
}

QSize ZoomNoPicManager::size() const {
    if (whole.width <= 0 || whole.height <= 0) return {0, 0};
    const double pixels = pixelsPerUnit();
    return {pixelsShown(whole.width * pixels, available.width()),
            pixelsShown(whole.height * pixels, available.height())};
}

platform::Scale ZoomNoPicManager::scale() const {
    if (size().isEmpty()) return whole;
    return {viewLeft, viewTop, unitsShown(whole.width, size().width(), pixelsPerUnit()),
            unitsShown(whole.height, size().height(), pixelsPerUnit())};
}

void ZoomNoPicManager::moveTo(double left, double top) {
    const platform::Scale shown = scale();
    // The differences first: rounded, the other order can end before the drawing begins.
    viewLeft = std::clamp(left, whole.left, whole.left + (whole.width - shown.width));
    viewTop = std::clamp(top, whole.top, whole.top + (whole.height - shown.height));
}

void ZoomNoPicManager::centerAtPoint(double x, double y) {
    const platform::Scale shown = scale();
    moveTo(x - shown.width / 2, y - shown.height / 2);
}

void ZoomNoPicManager::setZoomIndex(int index) {
    // Taken before the factor changes, because the middle of the old view is to stay in the
    // middle.
    const platform::Scale shown = scale();
    zoomIndex = std::clamp(index, 0, getMaxZoomIdx());
    centerAtPoint(shown.left + shown.width / 2, shown.top + shown.height / 2);
}

void ZoomNoPicManager::initPan(double x, double y) {
    pressX = x;
    pressY = y;
}

void ZoomNoPicManager::doPan(double x, double y) {
    // Pressed at 10 and now over 12, the left edge drops by 2, which brings 10 back under the
    // finger.
    moveTo(viewLeft + pressX - x, viewTop + pressY - y);
}
