// Turns the objects of a DXF drawing into points: arcs in steps of a hundredth of a turn, polylines with the
// bulges of their edges, splines as rational curves. Each appends the points of one object; the coordinates
// stay those of the drawing, with y growing upwards.
#pragma once

#include <vector>

namespace dxfCurves {

/// In double precision, as drawings hold them.
struct Place {
    double x = 0, y = 0;

    bool operator==(const Place&) const = default;
};
using Places = std::vector<Place>;

// Arcs run counter-clockwise in the drawing. They are traced from their end back to their start; equal angles
// make a whole turn.

void addDxfArc(Places& points, Place centre, double radius, double startDegrees, double endDegrees);
void addDxfCircle(Places& points, Place centre, double radius);
/// `major` and `minor` are the half axes, seen from the centre. Start and end are parameters in radians.
void addDxfEllipse(Places& points, Place centre, Place major, Place minor, double start, double end);

struct Vertex {
    Place place;
    double bulge = 0;  // of the edge from here: the tangent of a quarter of its arc, 0 for a straight one
};
void addDxfPolyLine(Places& points, const std::vector<Vertex>& vertices, bool isClosed);

struct Spline {
    int degree = 3;
    bool isClosed = false;  // does not count where there are knots for all control points
    Places controlPoints;
    std::vector<double> knots;
    std::vector<double> weights;  // 1 where there is none
    Places fitPoints;  // the curve passes through them; they count when there are no control points
    Place startTangent, endTangent;  // of such a curve; 0,0 where it may end as it likes
    int samples = 200;               // points on the whole curve; one of many pieces gets more
};
/// One without length adds nothing; one whose values contradict each other throws a DxfError.
void addDxfSpline(Places& points, const Spline& spline);

}  // namespace dxfCurves
