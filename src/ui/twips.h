// The unit in which screen lengths of the program's rules and files are given: 1/15 of a pixel at 100 %. Qt
// counts in the same pixels whatever the screen's scale is, so the ratio never changes.
#pragma once

#include "core/text/numbers.h"

inline constexpr int twipsPerPixel = 15;

inline int pixelsFromTwips(double twips) {
    return numbers::toInt32(twips / twipsPerPixel);
}

inline int twipsFromPixels(double pixels) {
    return numbers::toInt32(pixels * twipsPerPixel);
}
