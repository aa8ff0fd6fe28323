/*
 * Decides whether segments cross from the signs of orientation. doIntersect compares four of them,
 * and lineRectangleIntersect asks it for each side of a rectangle.
 */
#include "geometry/lines/crossings.h"

#include "geometry/points/mathBasics.h"

namespace MyMath {

int orientation(MyPoint p, MyPoint q, MyPoint r) {
    // For (0,0), (0,1), (1,1) this is 1 * 1 - 0 * 0 = 1, clockwise.
    const double turn = (double{q.y} - p.y) * (double{r.x} - q.x) - (double{q.x} - p.x) * (double{r.y} - q.y);
    return turn > 0 ? 1 : turn < 0 ? -1 : 0;
}

bool onSegment(MyPoint p, MyPoint q, MyPoint r) {
    return inBounds(q.x, p.x, r.x) && inBounds(q.y, p.y, r.y);
}

bool doIntersect(MyPoint p1, MyPoint q1, MyPoint p2, MyPoint q2, bool overlap) {
    const int o1 = orientation(p1, q1, p2);
    const int o2 = orientation(p1, q1, q2);
    const int o3 = orientation(p2, q2, p1);
    const int o4 = orientation(p2, q2, q1);
    // Being on the line, 0, differs from either side, so touching can count even without overlap.
    if (o1 != o2 && o3 != o4) return true;
    if (!overlap) return false;
    return (o1 == 0 && onSegment(p1, p2, q1)) || (o2 == 0 && onSegment(p1, q2, q1)) ||
           (o3 == 0 && onSegment(p2, p1, q2)) || (o4 == 0 && onSegment(p2, q1, q2));
}

bool lineRectangleIntersect(MyPoint p1, MyPoint p2, MyPoint bMin, MyPoint bMax) {
    const MyPoint corners[] = {bMin, {bMax.x, bMin.y}, bMax, {bMin.x, bMax.y}};
    for (int i = 0; i < 4; ++i) {
        if (doIntersect(p1, p2, corners[i], corners[(i + 1) % 4], false)) return true;
    }
    // A segment wholly inside crosses no side and ends here.
    return false;
}

}  // namespace MyMath
