// The colours in which designs, marks and hints are drawn, with red in the low byte. Brightness is a
// percentage.
#pragma once

#include "core/text/numbers.h"

namespace MyColors {

constexpr int myRGB(int red, int green, int blue) {
    return red | green << 8 | blue << 16;
}

inline int channel(int percent) {
    return numbers::toInt32(percent * 255 * 0.01);
}
inline int red(int percent) {
    return myRGB(channel(percent), 0, 0);
}
inline int green(int percent) {
    return myRGB(0, channel(percent), 0);
}
inline int blue(int percent) {
    return myRGB(0, 0, channel(percent));
}
inline int yellowShades(int percent) {
    return myRGB(channel(percent), channel(percent), 0);
}

constexpr int anyGray(int value) {
    return myRGB(value, value, value);
}
/// From 0 (black) to 100 (white). In this order of factors 70 becomes 179, not the 178 of the other colours.
inline int scaledGray(int percent) {
    return anyGray(numbers::toInt32(percent * 0.01 * 255));
}

constexpr int black() {
    return 0;
}
constexpr int white() {
    return anyGray(255);
}
/// Full, warm and pale; black for any other index.
constexpr int yellow(int index) {
    constexpr int yellows[] = {myRGB(255, 255, 0), myRGB(255, 240, 0), myRGB(255, 255, 128)};
    return index >= 0 && index < 3 ? yellows[index] : black();
}
constexpr int orange() {
    return myRGB(255, 165, 0);
}
constexpr int brown() {
    return myRGB(172, 107, 72);
}
constexpr int magenta() {
    return myRGB(255, 0, 255);
}
constexpr int cyan() {
    return myRGB(0, 255, 255);
}
constexpr int plotGray() {
    return anyGray(150);
}

/// The grounds of touch points: one that has been set, and one that has not.
constexpr int touchPointON() {
    return myRGB(220, 255, 220);
}
constexpr int touchPointOFF() {
    return anyGray(225);
}

/// The filled part of progress bars.
constexpr int progress() {
    return myRGB(51, 153, 255);
}

}  // namespace MyColors
