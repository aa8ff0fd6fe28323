/*
 * Computes the points strictly between the ends of a curve and appends them; the callers add the
 * vertices. Splines and quadratic curves go through appendCurve, which reads ready weights from a
 * table of hundredths, while arcs turn a radius step by step round the circle that circleOf finds.
 * An arc too flat for a circle, or whose handle lies on the chord, falls back to the quadratic
 * curve.
 */
#include "geometry/curves/curvePoints.h"

#include "geometry/curves/curveWeights.h"
#include "geometry/points/Vector.h"

#include <algorithm>
#include <cmath>

namespace curvePoints {

namespace {

using MyMath::between;
using MyMath::Vector;

int withinLimits(int steps) {
    return std::clamp(steps, 1, 100);
}

template <typename PointAt>
void appendCurve(std::vector<MyPoint>& points, int steps, PointAt pointAt) {
    // Whole division, so the number of parts can differ from steps: 30 gives a stride of 3 and 33
    // points at 3, 6, up to 99 hundredths. A single step gives a stride of 100 and no points.
    // Taking 99 rather than 100 below keeps the end of the curve out.
    const int stride = 100 / withinLimits(steps);
    const auto first = points.size();
    points.resize(first + 99 / stride);
    int i = 0;
    for (auto point = points.begin() + first; point != points.end(); ++point)
        *point = pointAt(curveWeights[i += stride]);
}

// From the chord to the handle, at right angles to the chord.
Vector riseOf(Vector chord, Vector handle) {
    // The part of the handle that is perpendicular to the chord: for a chord 10,0 and a handle 3,4
    // the cross product is 40, divided by 100 it is 0.4, and the rise is 0,4. A chord without
    // length would divide by zero, so the height of the handle is taken instead.
    const double square = dot(chord, chord);
    if (square == 0) return {0, handle.y};
    const double times = cross(chord, handle) / square;
    return {-chord.y * times, chord.x * times};
}

bool isFlat(Vector chord, Vector handle) {
    // A chord of 80 with a rise of 10 is still flat. Both sides are rounded to floats first, so
    // that the last digits of a double do not decide a case on the limit.
    return MyMath::toSingle(chord.length()) >= MyMath::toSingle(8 * riseOf(chord, handle).length());
}

}  // namespace

void appendSpline(std::vector<MyPoint>& points, const Segment& spline, int steps) {
    appendCurve(points, steps, [&s = spline](const CurveWeights& weights) {
        // Lies between the four points, so it can always be held in floats.
        const auto& w = weights.cubic;
        return MyPoint{static_cast<float>(s.Vx1 * w[0] + s.Hx1 * w[1] + s.Hx2 * w[2] + s.Vx2 * w[3]),
                       static_cast<float>(s.Vy1 * w[0] + s.Hy1 * w[1] + s.Hy2 * w[2] + s.Vy2 * w[3])};
    });
}

void appendQuad(std::vector<MyPoint>& points, const Segment& curve, int steps) {
    // A quadratic curve goes half as far as its control point.
    const Vector rise =
        riseOf(between(curve.vertex1(), curve.vertex2()), between(curve.vertex1(), curve.handle1()));
    // Adding the rise once more doubles the height, which the curve then halves: with ends 0,0 and
    // 10,0 and the handle at 5,1 the control point is 5,2 and the middle of the curve 5,1.
    const Vector control{curve.Hx1 + rise.x, curve.Hy1 + rise.y};
    appendCurve(points, steps, [&](const CurveWeights& weights) {
        const auto& w = weights.quadratic;
        return MyMath::toPoint(curve.Vx1 * w[0] + control.x * w[1] + curve.Vx2 * w[2],
                               curve.Vy1 * w[0] + control.y * w[1] + curve.Vy2 * w[2]);
    });
}

// The centre is equally far from both vertices and the handle. For a chord 10,0 and a handle 5,5
// the side is 50 and the centre 5,0. A side of 0 means the three points lie on one line; it has to
// be ruled out before the divisions by it.
std::optional<Circle> circleOf(const Segment& arc) {
    const Vector chord = between(arc.vertex1(), arc.vertex2());
    const Vector handle = between(arc.vertex1(), arc.handle1());
    const double side = cross(chord, handle);
    if (side == 0 || isFlat(chord, handle)) return {};
    const double chordSquare = dot(chord, chord);
    const double handleSquare = dot(handle, handle);
    return Circle{(chordSquare * handle.y - handleSquare * chord.y) / (2 * side),
                  (handleSquare * chord.x - chordSquare * handle.x) / (2 * side), side > 0};
}

void appendArc(std::vector<MyPoint>& points, const Segment& arc, int steps) {
    if (arc.vertex1() == arc.vertex2()) return;
    const auto circle = circleOf(arc);
    if (!circle) {
        appendQuad(points, arc, steps);
        return;
    }
    // Turns the radius from vertex 1 to vertex 2, on the side of the handle.
    Vector radius{-circle->x, -circle->y};
    const Vector lastRadius{double{arc.Vx2} - arc.Vx1 - circle->x, double{arc.Vy2} - arc.Vy1 - circle->y};
    // atan2 gives the shorter way round, between minus and plus half a turn. When the handle lies
    // on the longer way the sign is wrong and a full turn corrects it: a clockwise arc of 270
    // degrees comes out as +90 and becomes -270.
    double sweep = std::atan2(cross(radius, lastRadius), dot(radius, lastRadius));
    if (circle->clockwise && sweep > 0) sweep -= 2 * MyMath::pi;
    if (!circle->clockwise && sweep < 0) sweep += 2 * MyMath::pi;
    const int count = withinLimits(steps);
    // Sine and cosine are needed only once, since each point turns the previous radius by the same
    // angle. Stopping before count gives count - 1 points and leaves vertex 2 to the caller.
    const Vector turn{std::cos(sweep / count), std::sin(sweep / count)};
    for (int i = 1; i < count; ++i) {
        radius = {radius.x * turn.x - radius.y * turn.y, radius.x * turn.y + radius.y * turn.x};
        points.push_back(MyMath::toPoint(arc.Vx1 + circle->x + radius.x, arc.Vy1 + circle->y + radius.y));
    }
}

}  // namespace curvePoints
