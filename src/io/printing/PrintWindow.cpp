/*
 * Keeps the print window inside its bounds while a finger drags it. hitTestWindow turns a place
 * into the edges held there, and moveWindowEdges hands these with a step to a Span for x and one
 * for y, which write into the window through references. So a step refused across can still be
 * made down.
 */
#include "io/printing/PrintWindow.h"

#include <cmath>

namespace PrintHandler {

namespace {

/// One direction of the window.
struct Span {
    double &low, &high;
    double lowest, highest;

    void move(bool movesLow, bool movesHigh, double step) const {
        if (movesLow && movesHigh) {
            // The whole window keeps its size: a step is made by both edges or by neither, and one
            // as long as the window is dropped.
            if (low + step <= lowest || high + step >= highest || std::abs(step) >= high - low) return;
            low += step;
            high += step;
        } else if (movesLow) {
            if (low + step > lowest && low + step < high - PrintWindow::reach) low += step;
        } else if (movesHigh) {
            if (high + step < highest && high + step > low + PrintWindow::reach) high += step;
        }
    }
};

}  // namespace

GrabHandle PrintWindow::hitTestWindow(double x, double y) const {
    const auto isNear = [](double place, double edge) { return std::abs(place - edge) <= reach; };
    const bool left = isNear(x, window.minX), right = isNear(x, window.maxX);
    const bool top = isNear(y, window.minY), bottom = isNear(y, window.maxY);
    // In a small window a finger can be near two opposite edges; top and left then win, so both
    // are never held.
    if (top || bottom) return {left, top, right && !left, !top};
    if (left || right) return {.left = !right, .right = right};
    const bool isInside = x >= window.minX && x <= window.maxX && y >= window.minY && y <= window.maxY;
    return {isInside, isInside, isInside, isInside};
}

void PrintWindow::moveWindowEdges(GrabHandle handle, double dx, double dy) {
    Span{window.minX, window.maxX, bounds.minX, bounds.maxX}.move(handle.left, handle.right, dx);
    Span{window.minY, window.maxY, bounds.minY, bounds.maxY}.move(handle.top, handle.bottom, dy);
}

}  // namespace PrintHandler
