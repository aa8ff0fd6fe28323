/*
 * Float coordinates are widened to double before they are subtracted or multiplied, and most
 * results return to float through toSingle, which keeps them finite. The functions hold no state;
 * where a divisor can be 0, they test it first and give a fixed answer.
 */
#include "geometry/points/mathBasics.h"

#include "core/text/numbers.h"

#include <utility>

namespace MyMath {

namespace {
constexpr double twipsPerPixel = 15;
}

float CrossProduct(MyPoint p1, MyPoint p2) {
    return toSingle(double{p1.x} * p2.y - double{p2.x} * p1.y);
}

float CrossProductLength(MyPoint a, MyPoint b, MyPoint c) {
    return toSingle((double{a.x} - b.x) * (double{c.y} - b.y) - (double{a.y} - b.y) * (double{c.x} - b.x));
}

float ATan2(float opp, float adj) {
    constexpr float upright = 1e-12F;
    float angle = toSingle(pi / 2);
    // The angle is first worked out between 0 and pi / 2, then mirrored for a negative adj and
    // negated for a negative opp: (1, -1) goes from pi / 4 to 3 pi / 4.
    if (std::fabs(adj) >= upright) angle = toSingle(std::fabs(std::atan(double{opp} / adj)));
    if (adj < 0) angle = toSingle(pi - angle);
    return opp < 0 ? -angle : angle;
}

bool pointsEqualCoords(double x1, double y1, double x2, double y2, int decimals) {
    // The differences are rounded, not the coordinates: at 2 decimals 1.004 and 1.006 are equal,
    // though they would round to 1.00 and 1.01.
    return numbers::roundTo(x1 - x2, decimals) == 0 && numbers::roundTo(y1 - y2, decimals) == 0;
}

bool pointsEqualPoints(MyPoint p1, MyPoint p2, int decimals) {
    return pointsEqualCoords(p1.x, p1.y, p2.x, p2.y, decimals);
}

void swapPoints(MyPoint& p1, MyPoint& p2) {
    std::swap(p1, p2);
}

void swapSingles(float& a, float& b) {
    std::swap(a, b);
}

float pixelsToScaled(float scaleHeight, float outerHeight, int pixels) {
    if (outerHeight == 0) return 0;
    // With 10 units on 1500 twips, 20 pixels are 300 twips and cover 2 units.
    return toSingle(scaleHeight / double{outerHeight} * pixels * twipsPerPixel);
}

std::string coordsToString(float x, float y, std::string_view delimiter, int decimals) {
    std::string text;
    numbers::append(text, toSingle(numbers::roundTo(x, decimals)));
    text += delimiter;
    numbers::append(text, toSingle(numbers::roundTo(y, decimals)));
    return text;
}

double interpolateY(double x, double x1, double x2, double y1, double y2) {
    if (x1 == x2) return y1;
    return (y2 - y1) * ((x - x1) / (x2 - x1)) + y1;
}

}  // namespace MyMath
