/*
 * Turns arcs, circles, ellipses and polylines into points appended to the caller's list. The round
 * shapes share one tracer, which walks backwards from an end angle through a counter-clockwise
 * sweep; a circle is an arc of a whole turn. Polylines go edge by edge, and an edge with a bulge
 * runs round a centre worked out from its chord.
 */
#include "pattern/files/dxfCurves.h"

#include "pattern/files/angleSteps.h"

#include <cmath>

namespace dxfCurves {

namespace {

// How far it is counter-clockwise from one angle to another, above 0 and up to a whole turn.
double dxfSweepAngle(double start, double end, double turn) {
    // From 350 to 10 degrees, fmod gives -340 and the added turn makes it 20. A sweep that misses
    // 0 or the whole by a billionth of a turn counts as the whole.
    const double negligible = turn * 1e-9;
    double sweep = std::fmod(end - start, turn);
    if (sweep < 0) sweep += turn;
    return sweep < negligible || turn - sweep < negligible ? turn : sweep;
}

Place ellipsePoint(Place centre, Place major, Place minor, double angle) {
    const double along = std::cos(angle);
    const double across = std::sin(angle);
    return {centre.x + major.x * along + minor.x * across, centre.y + major.y * along + minor.y * across};
}

// From an angle backwards. A whole turn ends exactly where it began.
void traceBack(Places& points, Place centre, Place major, Place minor, double from, double sweep) {
    const auto start = ellipsePoint(centre, major, minor, from);
    points.push_back(start);
    forEachAngle(from, -sweep,
                 [&](double angle) { points.push_back(ellipsePoint(centre, major, minor, angle)); });
    if (sweep == fullTurn) points.back() = start;
}

void addEdge(Places& points, const Vertex& from, Place to) {
    constexpr double straight = 1e-9;
    if (to == from.place) return;
    const double bulge = from.bulge;
    if (std::fabs(bulge) > straight) {
        const double dx = to.x - from.place.x;
        const double dy = to.y - from.place.y;
        // A bulge of 1 gives 0, a half circle round the middle of the chord; 0.4142 gives 0.5, a
        // quarter circle. A negative bulge moves the centre to the other side and makes the sweep
        // below clockwise.
        const double rise = (1 / bulge - bulge) / 4;  // of the centre above the chord, in chords
        const Place centre{(from.place.x + to.x) / 2 - dy * rise, (from.place.y + to.y) / 2 + dx * rise};
        const Place toStart{from.place.x - centre.x, from.place.y - centre.y};
        forEachAngle(0, 4 * std::atan(bulge), [&](double angle) {
            points.push_back(ellipsePoint(centre, toStart, {-toStart.y, toStart.x}, angle));
        });
        // The computed end gives way to the exact vertex.
        points.pop_back();
    }
    points.push_back(to);
}

}  // namespace

void addDxfArc(Places& points, Place centre, double radius, double startDegrees, double endDegrees) {
    constexpr double radians = MyMath::pi / 180;
    const double sweep = dxfSweepAngle(startDegrees, endDegrees, 360);
    // A whole turn is passed on as fullTurn itself, because traceBack compares exactly.
    traceBack(points, centre, {radius, 0}, {0, radius}, endDegrees * radians,
              sweep == 360 ? fullTurn : sweep * radians);
}

void addDxfCircle(Places& points, Place centre, double radius) {
    traceBack(points, centre, {radius, 0}, {0, radius}, 0, fullTurn);
}

void addDxfEllipse(Places& points, Place centre, Place major, Place minor, double start, double end) {
    traceBack(points, centre, major, minor, end, dxfSweepAngle(start, end, fullTurn));
}

void addDxfPolyLine(Places& points, const std::vector<Vertex>& vertices, bool isClosed) {
    if (vertices.size() < 2) return;
    points.push_back(vertices.front().place);
    for (std::size_t i = 1; i < vertices.size(); ++i)
        addEdge(points, vertices[i - 1], vertices[i].place);
    if (isClosed) addEdge(points, vertices.back(), vertices.front().place);
}

}  // namespace dxfCurves
