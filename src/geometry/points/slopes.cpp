/*
 * Directions are worked out from coordinate differences in two ways: as a slope, which covers half
 * a turn, or as a full direction from 0 up to a whole turn. directionAngle is the base of the
 * latter; getAngleFromCoords feeds it two places, and isParallel compares two such results through
 * angleDiffAsSingle. Apart from the random sign, nothing is kept between calls.
 */
#include "geometry/points/slopes.h"

#include "geometry/points/mathBasics.h"

#include <cmath>
#include <random>

namespace MyMath {

float getMin(float a, float b) {
    return returnMin(a, b);
}
float getMax(float a, float b) {
    return returnMax(a, b);
}

int rndSign() {
    // The generator is seeded once, at the first call, and later calls carry on its sequence.
    static std::minstd_rand random{std::random_device{}()};
    return std::bernoulli_distribution{}(random) ? 1 : -1;
}

double getAngleABCbySlopes(MyPoint a, MyPoint b, MyPoint c, bool degrees) {
    const double first = getAngleFromSlope(b.x - a.x, b.y - a.y);
    const double second = getAngleFromSlope(c.x - b.x, c.y - b.y);
    // Legs of equal slope give pi, a straight path. From (0, 0) over (1, 0) to (1, 1) the slopes
    // are 0 and pi / 2, which leaves a right angle.
    const double angle = pi - std::fabs(second - first);
    return degrees ? angle * 180 / pi : angle;
}

double getAngleFromSlope(float dx, float dy) {
    if (dx != 0) return std::atan(double{dy} / dx);
    // A vertical has no quotient, so the sign of dy decides; without any direction the result is
    // pi / 2.
    return dy < 0 ? -pi / 2 : pi / 2;
}

double directionAngle(double dx, double dy) {
    // Right angles are exact: much of the program asks for them.
    if (dx == 0) return dy > 0 ? pi / 2 : dy < 0 ? 3 * pi / 2 : 0;
    // The steepness lies between 0 and pi / 2, and the signs then place it in its quarter: (-1, 1)
    // gives 3 pi / 4, (-1, -1) gives 5 pi / 4.
    const double steepness = std::atan(std::fabs(dy / dx));
    if (dx > 0) return dy < 0 ? 2 * pi - steepness : steepness;
    return dy > 0 ? pi - steepness : pi + steepness;
}

float getAngleFromCoords(float x1, float y1, float x2, float y2, bool degrees) {
    const double angle = directionAngle(double{x2} - x1, double{y2} - y1);
    return toSingle(degrees ? angle * 180 / pi : angle);
}

bool isParallel(MyPoint p1, MyPoint p2, MyPoint p3, MyPoint p4, float tolerance) {
    const float first = getAngleFromCoords(p1.x, p1.y, p2.x, p2.y, true);
    const float second = getAngleFromCoords(p3.x, p3.y, p4.x, p4.y, true);
    // The shorter way round matters near +x, where 359.9 and 0.1 degrees are only 0.2 apart.
    return angleDiffAsSingle(first, second, true) <= tolerance;
}

float angleDiffAsSingle(float a1, float a2, bool degrees) {
    const double halfTurn = degrees ? 180 : pi;
    const double difference = std::fabs(double{a1} - a2);
    // Beyond half a turn the rest of the circle is shorter: 350 and 10 degrees differ by 340,
    // which becomes 20.
    return toSingle(difference > halfTurn ? std::fabs(difference - 2 * halfTurn) : difference);
}

bool isBracketed(float a, float b, float c) {
    return inBounds(b, a, c);
}

int whichSideOfLine(float x, float y, float x1, float y1, float x2, float y2) {
    // This is the cross product with its sign reversed: for the direction (0, 0) to (0, 1), the
    // point (1, 0) gives 1.
    const double side = (double{y2} - y1) * (double{x} - x1) - (double{y} - y1) * (double{x2} - x1);
    return side > 0 ? 1 : side < 0 ? -1 : 0;
}

}  // namespace MyMath
