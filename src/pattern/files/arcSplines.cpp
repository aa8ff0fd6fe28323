/*
 * Replaces an arc by cubic splines: an arc with a circle becomes a spline for each step that
 * getArc yields, and one without becomes a single flat curve.
 */
#include "pattern/files/arcSplines.h"

#include "geometry/curves/arcFlattener.h"
#include "geometry/curves/curvePoints.h"

#include <algorithm>

namespace {

Segment makeSpline(MyPoint start, MyPoint handle1, MyPoint handle2, MyPoint end, int colour) {
    Segment curve;
    curve.makeSeg(Segment::spline, start.x, start.y, handle1.x, handle1.y, handle2.x, handle2.y, end.x, end.y,
                  colour);
    return curve;
}

// A quadratic curve whose control point lies twice as far from the chord as its middle.
Segment flatArc(const Segment& arc, MyPoint middle) {
    // For ends (0, 0) and (10, 0) and middle (5, 2) the control point is (5, 4). Handles two
    // thirds of the way to it make the cubic equal to that quadratic curve.
    const double x = 2.0 * middle.x - (double{arc.Vx1} + arc.Vx2) / 2;
    const double y = 2.0 * middle.y - (double{arc.Vy1} + arc.Vy2) / 2;
    const auto handle = [&](MyPoint end) {
        return MyMath::toPoint(end.x + (x - end.x) * 2 / 3, end.y + (y - end.y) * 2 / 3);
    };
    return makeSpline(arc.vertex1(), handle(arc.vertex1()), handle(arc.vertex2()), arc.vertex2(), arc.kolor);
}

}  // namespace

void appendArcSplines(std::vector<Segment>& curves, const Segment& arc) {
    std::vector<MyPoint> points;
    const auto circle = curvePoints::circleOf(arc);
    arcFlattener::getArc(points, arc, circle ? 4 : 2);
    // Too few points to form a curve, so nothing is appended.
    if (points.size() < 3) return;
    if (!circle) {
        curves.push_back(flatArc(arc, points[1]));
        return;
    }
    const double centreX = arc.Vx1 + circle->x;
    const double centreY = arc.Vy1 + circle->y;
    const double radius = std::hypot(circle->x, circle->y);
    const double halfChord = MyMath::distancePoints(points[0], points[1]) / 2;
    // Half the chord over the radius is the sine of half the step's angle. The limit of 1 keeps
    // rounding from giving asin a value that yields NaN.
    const double quarterAngle = std::asin(std::min(halfChord / radius, 1.0)) / 2;
    // Handle length in radii: a step of 90 degrees gives tan(22.5°) * 4 / 3, about 0.552.
    const double reach = std::tan(quarterAngle) * 4 / 3 * (circle->clockwise ? -1 : 1);
    const auto handle = [&](MyPoint end, double length) {
        // Turns the radius by a right angle, so the handle lies on the tangent; the negative reach
        // at the far end points back along the arc.
        return MyMath::toPoint(end.x - (end.y - centreY) * length, end.y + (end.x - centreX) * length);
    };
    for (std::size_t i = 1; i < points.size(); ++i)
        curves.push_back(makeSpline(points[i - 1], handle(points[i - 1], reach), handle(points[i], -reach),
                                    points[i], arc.kolor));
}
