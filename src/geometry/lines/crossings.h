// Whether segments cross, decided by the sense of turns alone: exact, without any tolerance.
#pragma once

#include "geometry/points/MyPoint.h"

namespace MyMath {

/// With y upwards: 1 when the path p, q, r turns clockwise, -1 when it turns the other way, 0 when it is
/// straight.
int orientation(MyPoint p, MyPoint q, MyPoint r);

/// Whether q lies in the box spanned by p and r, edges included.
bool onSegment(MyPoint p, MyPoint q, MyPoint r);

/// Whether p1-q1 and p2-q2 cross. Segments on one line count only with `overlap`, and when they touch.
bool doIntersect(MyPoint p1, MyPoint q1, MyPoint p2, MyPoint q2, bool overlap);

/// Whether the segment crosses the outline of the rectangle between two opposite corners.
bool lineRectangleIntersect(MyPoint p1, MyPoint p2, MyPoint bMin, MyPoint bMax);

}  // namespace MyMath
