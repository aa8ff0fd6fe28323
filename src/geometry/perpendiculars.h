// Points made from a line or a segment: its perpendiculars and parallels, how far away another point lies,
// and places along it. Shaped placement, borders and clipping build their corners with these. Seen from p1 to
// p2, with y growing upward, (dy, -dx) points to the right.
#pragma once

#include "geometry/MyPoint.h"

#include <array>

namespace MyMath {

/// The middle of a segment, and a second place on its perpendicular bisector, 3 units away in x (in y from a
/// level segment).
void getPerpBisector(float x1, float y1, float x2, float y2, float& xc, float& yc, float& x3, float& y3);
/// The same as points; with `mirror` the second one on the other side of the middle.
void getPerpBisectorPoints(MyPoint p1, MyPoint p2, MyPoint& centre, MyPoint& second, bool mirror);

/// From (x3, y3) to the segment (x1, y1)-(x2, y2). -1 when it lies beside neither: no perpendicular meets
/// the segment.
double distancePointToLineSegment(double x1, double y1, double x2, double y2, double x3, double y3);
/// The same, and the place where the perpendicular meets the segment, which stays as it was without one. A
/// segment without length has none, and is its own foot.
float distancePointToSegReturnPoint(MyPoint p1, MyPoint p2, MyPoint p, MyPoint& foot);

/// From p to the endless line p1-p2. Two equal points stand for an upright line.
float distancePointToLineNotBracketed(MyPoint p1, MyPoint p2, MyPoint p);
/// The same, and the place on the line nearest to p.
float getPerpPointLineIntersection(MyPoint p1, MyPoint p2, MyPoint p, MyPoint& foot);

/// p becomes the end of p1-p2 turned a quarter to the right about p2.
void getPerpPointFromLine(MyPoint p1, MyPoint p2, MyPoint& p);
/// p3 and p2 become the two ends of a perpendicular through where p2 was: right and left, each as far away
/// as the segment is long, times the multiplier.
void getPerpLine(MyPoint p1, MyPoint& p2, MyPoint& p3, float multiplier);
/// The end of a perpendicular of length d upon p2, on the side of the target. With d = -1 it becomes as long
/// as p is away from the line, stands on the side of p, and d tells the length.
void getPerpEndSeg(MyPoint p1, MyPoint p2, MyPoint p, MyPoint& result, float& d, MyPoint target);
/// p3 becomes the place at a distance from the middle of p1-p2: to the right, or to the left of it when s is
/// negative.
void getPerpPoint(MyPoint p1, MyPoint p2, float s, MyPoint& p3);
/// The two places at a distance from the middle of p1-p2, p3 to the left and p4 to the right. False, and
/// both in the middle, for a segment without length.
bool getPerpPointBisector(MyPoint p1, MyPoint p2, float distance, MyPoint& p3, MyPoint& p4);
/// The corners of the band that reaches `width` to both sides of a segment: p1 right and left, p2 right and
/// left.
void getPerpsFromSegment(float width, MyPoint p1, MyPoint p2, std::array<MyPoint, 4>& band);

/// The target becomes the end of a line from p that runs like p1-p2.
void makeParallelLine(MyPoint p1, MyPoint p2, MyPoint p, MyPoint& target);

/// The place at distance d from p1 toward p2; p1 when both are one.
void getNewSegmentByLength(MyPoint p1, MyPoint p2, float d, MyPoint& result);
/// The place at a fraction of the way from p1 to p2.
void getNewSegmentByPercent(MyPoint p1, MyPoint p2, float fraction, MyPoint& result);
/// The place d beyond p2, seen from p1; moved by d in x when both are one.
void addDistanceToLine(MyPoint p1, MyPoint p2, float d, MyPoint& result);
/// The place `length` away from the start in the direction s1-s2; the start when that is none.
void getInlineSegment(MyPoint s1, MyPoint s2, MyPoint start, float length, MyPoint& result);

/// The place on p2a-p2b at the fraction of its length that p is away from p1a, measured by p1a-p1b.
void getCorrespondingPoint(MyPoint p1a, MyPoint p1b, MyPoint p, MyPoint p2a, MyPoint p2b, MyPoint& result);
/// Copies segment 1 to r1-r2 and moves its end so that its length changes as the distance p2-s2b is to
/// p1-s1b. It stays as it is where one of these lengths is 0.
void scaleSegByPoints(MyPoint s1a, MyPoint s1b, MyPoint p1, MyPoint s2a, MyPoint s2b, MyPoint p2, MyPoint& r1,
                      MyPoint& r2);

/// The y of a line at x; the first point's on an upright line.
double solveForY(double x, MyPoint p1, MyPoint p2);
float solveForYcoords(float x, float x1, float y1, float x2, float y2);

}  // namespace MyMath
