// Directions and comparisons of the geometry library: angles from slopes and from two points, how far they
// differ, and on which side of a line a point lies.
#pragma once

#include "geometry/points/MyPoint.h"

namespace MyMath {

float getMin(float a, float b);
float getMax(float a, float b);

/// -1 or 1, by chance.
int rndSign();

/// The angle at b of the path a, b, c, taken from the slopes of its two legs.
double getAngleABCbySlopes(MyPoint a, MyPoint b, MyPoint c, bool degrees);

/// From -pi/2 to pi/2: the two directions of a line have the same slope.
double getAngleFromSlope(float dx, float dy);

/// The direction of a vector in radians, from +x towards +y and up to a whole turn; 0 without a direction.
double directionAngle(double dx, double dy);

/// The direction from one place to another, measured in the same way.
float getAngleFromCoords(float x1, float y1, float x2, float y2, bool degrees);

/// Whether p1 to p2 and p3 to p4 run the same way, within a tolerance in degrees. Opposite directions are
/// not parallel here.
bool isParallel(MyPoint p1, MyPoint p2, MyPoint p3, MyPoint p4, float tolerance);

/// How far two directions differ the shorter way round: up to pi, or 180 degrees.
float angleDiffAsSingle(float a1, float a2, bool degrees);

/// Whether b lies between a and c, both included, in either order.
bool isBracketed(float a, float b, float c);

/// With y upwards: 1 for a point to the right of the direction (x1, y1) to (x2, y2), -1 to its left, 0 on
/// the line.
int whichSideOfLine(float x, float y, float x1, float y1, float x2, float y2);

}  // namespace MyMath
