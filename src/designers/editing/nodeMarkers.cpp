/*
 * Collects the marks of points and then draws them by kind. A grid whose cells are as wide as a
 * mark lies over the picture, and add() accepts one hollow and one filled mark in each cell. The
 * first point in a cell therefore wins, and points have to be added before drawCircles() or
 * drawSquares() is called.
 */
#include "designers/editing/nodeMarkers.h"

#include "core/text/numbers.h"
#include "designers/editing/editing.h"
#include "pattern/plot/plotDisplay.h"
#include "platform/picture.h"

#include <algorithm>

// A handle size below 1 counts as 1, because the radius is a divisor below. Size 27 without
// enlargement gives a radius of 13.5, so a picture 2200 units wide gets 81 + 1 = 82 columns.
nodeMarkers::nodeMarkers(platform::Picture& target, double enlargement)
    : picture(target),
      radius(static_cast<float>(std::max(editing::state.handleSize, 1) * enlargement / 2)),
      columns(static_cast<int>(target.scale().width / (2 * radius)) + 1),
      rows(static_cast<int>(target.scale().height / (2 * radius)) + 1),
      isTaken(2 * static_cast<std::size_t>(columns) * rows) {}

bool nodeMarkers::add(MyPoint point, bool isSelected) {
    const double column = (point.x - picture.scale().left) / (2 * radius);
    const double row = (point.y - picture.scale().top) / (2 * radius);
    // Negated as a whole, so that a coordinate that is not a number is refused too, before the
    // casts to int.
    if (!(column >= 0 && column < columns && row >= 0 && row < rows)) return false;
    // From a std::vector<bool>, auto yields a proxy for the bit and no copy, so the assignment
    // below marks the cell itself.
    auto taken = isTaken[2 * (static_cast<int>(row) * columns + static_cast<int>(column)) + isSelected];
    if (taken) return false;
    taken = true;
    (isSelected ? filled : hollow).push_back({point.x, point.y, point.x, point.y});
    return true;
}

// A wide line without a length is a disc.
void nodeMarkers::drawCircles(int colour) const {
    const int diameter = numbers::toInt32(2 * radius * picture.pixelWidth() / picture.scale().width);
    picture.drawWidth = diameter - 2;
    picture.drawLines(hollow, colour);
    // The ground colour laid over the first disc leaves a ring: a diameter of 20 draws 18, then 15
    // on top.
    picture.drawWidth = std::max(diameter - 5, 1);
    picture.drawLines(hollow, plotColours::ground);
    picture.drawWidth = diameter + 1;
    picture.drawLines(filled, colour);
    picture.drawWidth = 1;
}

void nodeMarkers::drawSquares(int colour) const {
    const auto fill = [this](const platform::Line& at, float reach, int ink) {
        picture.fillBox(at.x1 - reach, at.y1 - reach, at.x1 + reach, at.y1 + reach, ink);
    };
    for (const platform::Line& at : hollow) {
        fill(at, 0.9F * radius, colour);
        fill(at, 0.55F * radius, plotColours::ground);
    }
    for (const platform::Line& at : filled)
        fill(at, radius, colour);
}
