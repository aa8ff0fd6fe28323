// Directions and angles, and on which side of a line or within which box or polygon a point lies. Angles are
// radians, measured from the x axis toward the y axis, unless degrees are asked for.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <string_view>

namespace MyMath {

/// The direction of p1-p2, from 0 up to a full turn; 0 when both are one.
double getAnglePoints(MyPoint p1, MyPoint p2, bool degrees = false);

/// The difference of two directions, at most half a turn.
double angleDiff(double a1, double a2, bool degrees = false);
float angleDiffNew(float a1, float a2, bool degrees = false);

/// The angle at b from a to c, counter-clockwise positive, above -pi and up to pi.
float GetAngleABC(MyPoint a, MyPoint b, MyPoint c);

/// How often a closed polygon runs round a point: once counter-clockwise is -1, once clockwise 1, outside 0.
int windingNumber(std::span<const MyPoint> polygon, MyPoint p);

/// Whether a closed polygon runs round a point an odd number of times.
bool pointInPolygon(std::span<const MyPoint> polygon, MyPoint p);

/// A place inside the polygon of a point list, `tolerance` away from the middle of one of its edges. (0,0)
/// when there is none.
MyPoint findPointInPolygon(std::string_view polygon, float tolerance);

/// Whether the endless line p1-p2 passes the height of p at p or to the right of it. A level line counts from
/// p1.
bool pointToRight(MyPoint p1, MyPoint p2, MyPoint p);

/// Whether neither point lies across the line a-b from the other.
bool PointsOnSameSide(MyPoint p1, MyPoint p2, MyPoint a, MyPoint b);

/// Whether (x, y) lies in the box between two corners, edges included.
bool inboxCoords(double x1, double y1, double x2, double y2, double x, double y);
bool inBoxPoints(MyPoint p1, MyPoint p2, MyPoint p);

/// Whether an interval lies within another that is first widened at both ends by a fraction of its width.
bool isContained(float itemMin, float itemMax, float targetMin, float targetMax, float tolerance);

/// Turns all points about a centre; breaks and missing points stay what they are.
void rotateArray(std::span<MyPoint> points, MyPoint centre, float angle);

}  // namespace MyMath
