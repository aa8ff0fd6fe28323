/*
 * Builds the line that joins two pieces of quilting, as a chord, spline, arc or free-hand path.
 * start() sets up the curve or opens free-hand capture, press() and drag() reshape it, and
 * points() delivers the result. A free-hand path gets its opening lead at the start and its
 * closing lead when capture stops.
 */
#include "designers/pointToPoint/Connection.h"

#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>

namespace pointToPoint {

// With a slope point the direction runs from it through the end and on; without one it runs
// towards the other end. Slope (0, 0), end (1, 0) and distance 0.4 give (1.4, 0).
MyPoint Connection::inward(Target end, float distance) const {
    const MyPoint place = *targetPoints[end];
    if (const auto& slope = targetPoints[end == startPoint ? startSlope : endSlope])
        return MyMath::getInlineSegment(*slope, place, place, distance);
    return MyMath::getInlineSegment(place, *targetPoints[end == startPoint ? endPoint : startPoint], place,
                                    distance);
}

// Sixteen points, from the end itself to 15 * 0.04 = 0.6 into the line.
Path Connection::lead(Target end) const {
    constexpr int steps = 15;
    constexpr float step = 0.04F;
    Path points{*targetPoints[end]};
    for (int i = 1; i <= steps; ++i)
        points.push_back(inward(end, step * static_cast<float>(i)));
    return points;
}

Path Connection::endLead() const {
    Path points = lead(endPoint);
    std::ranges::reverse(points);
    return points;
}

void Connection::start(Type type) {
    connectionType = type;
    connectionFreeHandOn = type == freeHand && hasEnds();
    // Reads the capture flag, so the flag must be set first.
    resetFreeHand();
    if (!hasEnds()) return;
    const MyPoint from = *targetPoints[startPoint], to = *targetPoints[endPoint];
    const float reach = MyMath::toSingle(0.4 * MyMath::distancePoints(from, to));
    shape = type == spline ? Curve{{from, inward(startPoint, reach), inward(endPoint, reach), to}}
                           : Curve::chord(from, to);
}

// Compares with a copy begun anew. If capture is over here, it is ended in the copy too, so that
// both have the closing lead and the same smoothing.
bool Connection::isShaped() const {
    Connection begun = *this;
    begun.start(connectionType);
    if (!isCapturing()) begun.stopConnectionFreeHand();
    return points() != begun.points();
}

Path Connection::points() const {
    if (!hasEnds()) return {};
    if (connectionType == spline) return shape.asSpline();
    if (connectionType == arc) return shape.asArc();
    if (connectionType == freeHand) return connectionFreeHandPoints;
    return {*targetPoints[startPoint], *targetPoints[endPoint]};
}

void Connection::press(MyPoint place) {
    cursorPoint = lastCapturePoint = place;
    if (connectionType == spline) shape.points[connectionHandle] = place;
    if (connectionType == arc) shape.setArcApex(place);
    if (connectionFreeHandOn) connectionFreeHandPoints.push_back(place);
}

// Distance is measured from the last captured place, so slow movement adds up: at 0.06 nothing is
// captured, at 0.12 it is.
bool Connection::drag(MyPoint place) {
    constexpr float step = 0.1F;
    cursorPoint = place;
    if (connectionType == line) return true;
    if (MyMath::distancePoints(lastCapturePoint, place) <= step) return false;
    press(place);
    return true;
}

void Connection::stopConnectionFreeHand() {
    // Clears the flag while testing it, so a second call cannot append the closing lead again.
    if (!std::exchange(connectionFreeHandOn, false)) return;
    const Path arrival = endLead();
    connectionFreeHandPoints.insert(connectionFreeHandPoints.end(), arrival.begin(), arrival.end());
    smoothConnectionFreeHand(10);
}

void Connection::resetFreeHand() {
    connectionFreeHandPoints = connectionFreeHandOn ? lead(startPoint) : Path();
}

void Connection::smoothConnectionFreeHand(int passes) {
    for (int pass = 0; pass < passes; ++pass)
        smooth(connectionFreeHandPoints);
}

}  // namespace pointToPoint
