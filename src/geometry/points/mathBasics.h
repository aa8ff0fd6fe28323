// The ground of the geometry library: distances, sums and products of points, bounds, equality within
// decimals, and coordinates as text. Every screen and engine that handles shapes calls it.
#pragma once

#include "geometry/points/MyPoint.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <string>
#include <string_view>
#include <type_traits>

namespace MyMath {

/// The value of pi throughout the program; files hold angles worked out with it.
inline constexpr double pi = 3.14159265358979;

/// The nearest float. What is too large for one becomes the largest there is, and what is no number 0, so
/// that no coordinate is ever infinite or NaN.
inline float toSingle(double value) {
    constexpr double largest = std::numeric_limits<float>::max();
    if (std::isnan(value)) return 0;
    return static_cast<float>(std::clamp(value, -largest, largest));
}

/// The point nearest to a place that was worked out in double precision.
inline MyPoint toPoint(double x, double y) {
    return {toSingle(x), toSingle(y)};
}

inline double distanceCoords(double x1, double y1, double x2, double y2) {
    return std::sqrt((x2 - x1) * (x2 - x1) + (y2 - y1) * (y2 - y1));
}
inline double distancePoints(MyPoint p1, MyPoint p2) {
    return distanceCoords(p1.x, p1.y, p2.x, p2.y);
}

/// The place halfway between two others.
inline MyPoint averagePoints(MyPoint p1, MyPoint p2) {
    return toPoint((double{p1.x} + p2.x) * 0.5, (double{p1.y} + p2.y) * 0.5);
}
inline MyPoint addPoints(MyPoint p1, MyPoint p2) {
    return toPoint(double{p1.x} + p2.x, double{p1.y} + p2.y);
}
/// a - b.
inline MyPoint VSub(MyPoint a, MyPoint b) {
    return toPoint(double{a.x} - b.x, double{a.y} - b.y);
}

/// Of two vectors. Positive when p2 points to the left of p1.
float CrossProduct(MyPoint p1, MyPoint p2);
/// Of the vectors from b to a and from b to c.
float CrossProductLength(MyPoint a, MyPoint b, MyPoint c);

/// The angle of the vector (adj, opp), above -pi and up to pi. Without a direction it is pi / 2.
float ATan2(float opp, float adj);

template <typename A, typename B>
constexpr std::common_type_t<A, B> returnMin(A a, B b) {
    return a < b ? a : b;
}
template <typename A, typename B>
constexpr std::common_type_t<A, B> returnMax(A a, B b) {
    return a > b ? a : b;
}

/// Whether x lies between a and b, both included, in whichever order they come.
constexpr bool inBounds(double x, double a, double b) {
    return returnMin(a, b) <= x && x <= returnMax(a, b);
}

/// One step round a closed shape: beyond the last index comes the first, before the first the last.
constexpr int circularIndex(int index, int max, int min) {
    if (index < min) return max;
    return index > max ? min : index;
}

/// Equal when both differences round to 0 at that many decimals.
bool pointsEqualCoords(double x1, double y1, double x2, double y2, int decimals);
bool pointsEqualPoints(MyPoint p1, MyPoint p2, int decimals);

void swapPoints(MyPoint& p1, MyPoint& p2);
void swapSingles(float& a, float& b);

/// How many user units a number of pixels covers on a picture whose height is `scaleHeight` units and
/// `outerHeight` twips; 0 on a picture without height.
float pixelsToScaled(float scaleHeight, float outerHeight, int pixels);

/// Both coordinates rounded, with the delimiter between them.
std::string coordsToString(float x, float y, std::string_view delimiter, int decimals);

/// The y at x on the line through two places; y1 when they stand one above the other.
double interpolateY(double x, double x1, double x2, double y1, double y2);

}  // namespace MyMath
