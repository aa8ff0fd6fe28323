/*
 * Keeps the points of a border in drawing order and joins neighbours with lines; the outline
 * closes only after closeLoop() has repeated the first point.
 */
#include "geometry/shapes/SingleBorder.h"

#include "platform/picture.h"

void SingleBorder::init() {
    mode = keepsAll;
    selected = false;
    sew = false;
    deleteAll();
}

void SingleBorder::closeLoop() {
    if (points.size() > 1) points.push_back(points.front());
}

void SingleBorder::incrKeep() {
    if (placementType) {
        // The full cycle runs all, none, in, out and back to all, so it relies on the order of the
        // enum values.
        mode = mode == keepsOut ? keepsAll : static_cast<KeepMode>(mode + 1);
    } else {
        // All and none lead to in as well.
        mode = mode == keepsIn ? keepsOut : keepsIn;
    }
}

void SingleBorder::draw(platform::Picture& picture, int kolor) const {
    if (points.size() == 1 && picture.width() > 0) {
        constexpr double radiusInTwips = 75;
        // Turns a size in twips into the picture's own units; the width is checked first because
        // it divides.
        const double radius = radiusInTwips * picture.scale().width / picture.width();
        points.front().plotMe(picture, kolor, "circle", static_cast<float>(radius), true);
    }
    for (std::size_t i = 1; i < points.size(); ++i)
        picture.drawLine(points[i - 1].x, points[i - 1].y, points[i].x, points[i].y, kolor);
}
