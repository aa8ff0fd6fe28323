// Points made from a line or a segment: its perpendiculars and parallels, how far away another point lies,
// and places along it. Shaped placement, borders and clipping build their corners with these. Seen from p1 to
// p2, with y growing upward, (dy, -dx) points to the right.
#pragma once

#include "geometry/points/MyPoint.h"

#include <array>
#include <utility>

namespace MyMath {

/// A place, and how far away it is.
struct DistantPoint {
    MyPoint point;
    float distance = 0;
};
/// Two places on either side of a line.
struct SidePoints {
    MyPoint left, right;
};

struct PerpBisector {
    MyPoint centre, second;
};
/// The middle of a segment, and a second place on its perpendicular bisector, 3 units away in x (in y from a
/// level segment); with `mirror` it lies on the other side of the middle.
PerpBisector getPerpBisector(float x1, float y1, float x2, float y2);
PerpBisector getPerpBisectorPoints(MyPoint p1, MyPoint p2, bool mirror = false);

/// From (x3, y3) to the segment (x1, y1)-(x2, y2). -1 when it lies beside neither: no perpendicular meets
/// the segment.
double distancePointToLineSegment(double x1, double y1, double x2, double y2, double x3, double y3);
/// The same, and the place where the perpendicular meets the segment: p1 when there is none, which goes for
/// every segment without length.
DistantPoint distancePointToSegReturnPoint(MyPoint p1, MyPoint p2, MyPoint p);

/// From p to the endless line p1-p2. Two equal points stand for an upright line.
float distancePointToLineNotBracketed(MyPoint p1, MyPoint p2, MyPoint p);
/// The same, and the place on the line nearest to p.
DistantPoint getPerpPointLineIntersection(MyPoint p1, MyPoint p2, MyPoint p);

/// The end of p1-p2 turned a quarter to the right about p2.
MyPoint getPerpPointFromLine(MyPoint p1, MyPoint p2);
/// The ends of a perpendicular through p2, each as far away from it as the segment is long, times the
/// multiplier.
SidePoints getPerpLine(MyPoint p1, MyPoint p2, float multiplier);
/// The end of a perpendicular of a length upon p2, on the side of the target.
MyPoint getPerpEndSeg(MyPoint p1, MyPoint p2, float length, MyPoint target);
/// The same as long as the target is away from the line, and how long that is.
DistantPoint getPerpEndSeg(MyPoint p1, MyPoint p2, MyPoint target);
/// The place at a distance from the middle of p1-p2: to the right, or to the left of it when s is negative.
MyPoint getPerpPoint(MyPoint p1, MyPoint p2, float s);
/// The two places at a distance from the middle of p1-p2; both are the middle of a segment without length.
SidePoints getPerpPointBisector(MyPoint p1, MyPoint p2, float distance);
/// The corners of the band that reaches `width` to both sides of a segment: p1 right and left, p2 right and
/// left.
std::array<MyPoint, 4> getPerpsFromSegment(float width, MyPoint p1, MyPoint p2);

/// The end of a line from p that runs like p1-p2.
MyPoint makeParallelLine(MyPoint p1, MyPoint p2, MyPoint p);

/// The place at distance d from p1 toward p2; p1 when both are one.
MyPoint getNewSegmentByLength(MyPoint p1, MyPoint p2, float d);
/// The place at a fraction of the way from p1 to p2.
MyPoint getNewSegmentByPercent(MyPoint p1, MyPoint p2, float fraction);
/// The place d beyond p2, seen from p1; moved by d in x when both are one.
MyPoint addDistanceToLine(MyPoint p1, MyPoint p2, float d);
/// The place `length` away from the start in the direction s1-s2; the start when that is none.
MyPoint getInlineSegment(MyPoint s1, MyPoint s2, MyPoint start, float length);

/// The place on p2a-p2b at the fraction of its length that p is away from p1a, measured by p1a-p1b.
MyPoint getCorrespondingPoint(MyPoint p1a, MyPoint p1b, MyPoint p, MyPoint p2a, MyPoint p2b);
/// Segment 1 with its end moved so that its length changes as the distance p2-s2b is to p1-s1b. It stays as
/// it is where one of these lengths is 0.
std::pair<MyPoint, MyPoint> scaleSegByPoints(MyPoint s1a, MyPoint s1b, MyPoint p1, MyPoint s2a, MyPoint s2b,
                                             MyPoint p2);

/// The y of a line at x; the first point's on an upright line.
double solveForY(double x, MyPoint p1, MyPoint p2);
float solveForYcoords(float x, float x1, float y1, float x2, float y2);

}  // namespace MyMath
