/*
 * Keeps a box as corner and size, from which its right and bottom edges are worked out for hit
 * tests and drawing.
 */
#include "geometry/points/Box2D.h"

#include "platform/picture.h"

void Box2D::setDims(double newTop, double newLeft, double newHeight, double newWidth) {
    top = newTop;
    left = newLeft;
    height = newHeight;
    width = newWidth;
}

void Box2D::setCoords(double newLeft, double newTop, double right, double bottom) {
    // Edges become sizes: top 2 and bottom 5 give the height 3.
    setDims(newTop, newLeft, bottom - newTop, right - newLeft);
}

bool Box2D::ifHit(double x, double y) const {
    return !isEmpty && left <= x && x <= Right() && top < y && y <= Bottom();
}

void Box2D::draw(platform::Picture& picture) const {
    picture.drawBox(static_cast<float>(left), static_cast<float>(top), static_cast<float>(Right() - 1),
                    static_cast<float>(Bottom() - 1), 0);
}
