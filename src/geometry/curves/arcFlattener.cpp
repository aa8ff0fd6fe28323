/*
 * Replaces the contents of a point array with one segment, from vertex 1 to vertex 2.
 * getLineTypesPoints chooses the function by line type; the curve functions write vertex 1, let
 * curvePoints append what lies between, and add vertex 2 themselves, so both ends are exact.
 * getArcCircle instead describes an arc as centre, radius and angles, using the same circle that
 * the points of an arc are taken from.
 */
#include "geometry/curves/arcFlattener.h"

#include "geometry/curves/curvePoints.h"
#include "geometry/points/slopes.h"

#include <utility>

namespace arcFlattener {

void getLineTypesPoints(std::vector<MyPoint>& points, const Segment& segment, int steps,
                        float distanceFilter) {
    switch (segment.linetype) {
        case Segment::line:
            getLinePoints(points, segment);
            break;
        case Segment::spline:
        case Segment::parabola:
            getSplinePoints(points, segment, steps, distanceFilter);
            break;
        case Segment::arc:
            getArc(points, segment, steps);
            break;
        // Clearing matters because callers reuse the array: otherwise the points of the previous
        // segment would be taken for this one.
        default:
            points.clear();
            break;
    }
}

void getLinePoints(std::vector<MyPoint>& points, const Segment& line) {
    points.assign({line.vertex1(), line.vertex2()});
}

void getSplinePoints(std::vector<MyPoint>& points, const Segment& spline, int steps, float distanceFilter) {
    points.assign({spline.vertex1()});
    curvePoints::appendSpline(points, spline, steps);
    // Thinned before vertex 2 is added, so the end stays however close the last point is. Starting
    // at 1 keeps vertex 1 as the first point to measure from.
    if (distanceFilter > 0)
        curvePoints::thinOut(points, 1, [=](double distance) { return distance > distanceFilter; });
    points.push_back(spline.vertex2());
}

void getQuadPoints(std::vector<MyPoint>& points, const Segment& curve, int steps) {
    points.assign({curve.vertex1()});
    curvePoints::appendQuad(points, curve, steps);
    points.push_back(curve.vertex2());
}

void getArc(std::vector<MyPoint>& points, const Segment& arc, int steps) {
    points.assign({arc.vertex1()});
    curvePoints::appendArc(points, arc, steps);
    points.push_back(arc.vertex2());
}

std::optional<ArcCircle> getArcCircle(const Segment& arc) {
    const auto circle = curvePoints::circleOf(arc);
    if (!circle) return {};
    // Seen on the screen, where y is upside down.
    const auto angleOf = [&](MyPoint vertex) {
        return MyMath::directionAngle(double{vertex.x} - arc.Vx1 - circle->x,
                                      circle->y - (double{vertex.y} - arc.Vy1));
    };
    // The circle is given relative to vertex 1, so the distance of its centre from 0,0 is the
    // radius, and vertex 1 has to be added to get the real centre.
    ArcCircle result{MyMath::toPoint(arc.Vx1 + circle->x, arc.Vy1 + circle->y),
                     MyMath::toSingle(MyMath::distanceCoords(0, 0, circle->x, circle->y)),
                     angleOf(arc.vertex1()), angleOf(arc.vertex2())};
    // The angles are in the order of the path up to here. Exchanging them for one direction makes
    // every arc run the same way round from start to end.
    if (!circle->clockwise) std::swap(result.startAngle, result.endAngle);
    return result;
}

}  // namespace arcFlattener
