// Finds the place on a pattern's path where its number is to stand.
#pragma once

#include "geometry/points/mathBasics.h"

#include <span>

/// The place at a fraction of the length of a path that is made of lines.
template <typename Line>
MyPoint placeOnPath(std::span<const Line> path, double fraction) {
    double length = 0;
    for (const Line& line : path)
        length += line.length();
    double rest = length * fraction;
    for (const Line& line : path) {
        const double lineLength = line.length();
        if (rest <= lineLength && lineLength > 0) {
            const double along = rest / lineLength;
            return MyMath::toPoint(line.x1 + (double{line.x2} - line.x1) * along,
                                   line.y1 + (double{line.y2} - line.y1) * along);
        }
        rest -= lineLength;
    }
    return path.back().end();
}
