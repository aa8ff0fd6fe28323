// An upright rectangle whose y grows downward, for frames and pictures on a screen and for envelopes of
// blocks. Only the shape dialog uses it, which no screen opens.
#pragma once

#include <array>

namespace platform {
class Picture;
}

struct Box2D {
    double top = 0;
    double left = 0;
    double height = 0;
    double width = 0;
    bool isEmpty = false;  // an empty box is never hit

    double Right() const { return left + width; }
    double Bottom() const { return top + height; }

    /// Mind the order: the top comes first here, the left edge in the coordinates.
    void setDims(double newTop, double newLeft, double newHeight, double newWidth);
    std::array<double, 4> getDims() const { return {top, left, height, width}; }
    void setCoords(double newLeft, double newTop, double right, double bottom);
    std::array<double, 4> getCoords() const { return {left, top, Right(), Bottom()}; }

    /// All edges but the top one belong to the box.
    bool ifHit(double x, double y) const;

    /// The outline in black, its right and bottom sides one unit inside the box.
    void draw(platform::Picture& picture) const;
};
