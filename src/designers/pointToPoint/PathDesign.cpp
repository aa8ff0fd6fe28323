/*
 * Turns the finger's presses and the buttons' edits into one path, and keeps the copies laid along
 * it. Curves and shapes have their own parameters, from which the path points are rebuilt; the
 * other kinds edit the points directly, except connections, which keep theirs in the connection
 * object. Changes end in buildLaidPath(), which divides the path as its kind requires and passes
 * it to the copies. Free hand is the exception: its copies stay away while it is drawn, until
 * stopCapture() lays them.
 */
#include "designers/pointToPoint/PathDesign.h"

#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>
#include <utility>

namespace pointToPoint {

std::optional<Kind> kindNamed(std::string_view name) {
    const auto found = std::ranges::find(kindNames, name);
    if (found == kindNames.end()) return {};
    // The position is the enum value, so kindNames and Kind must keep the same order.
    return static_cast<Kind>(found - kindNames.begin());
}

PathDesign::PathDesign(float areaWidth, float areaHeight) : width(areaWidth), height(areaHeight) {
    // It goes on as it was, unless its drawing was given up.
    if (connection.isCapturing()) connection.start(Connection::line);
}

void PathDesign::setKind(Kind newKind) {
    // Comes before the kind changes, because ending a free-hand drawing lays its path by the old
    // kind.
    stopCapture();
    // Laying nothing drops the copies' attributes, so those on the new path start with defaults.
    copies.lay({});
    placement = newKind;
    connection.start(Connection::line);
    if (isCurve())
        resetCurve();
    else if (placement == Kind::shape)
        makeShape(polygon);
    else
        editPointList(removeAll);
    // What the kind begins with is the baseline for hasUnsewnPath(), so an untouched curve or
    // shape does not count as unsewn.
    keptPath = drawnPath();
}

/// The ends of a connection stay, whatever becomes of its line.
Path PathDesign::drawnPath() const {
    if (placement != Kind::connections) return pathPoints;
    return connection.type() == Connection::line ? Path() : connection.points();
}

bool PathDesign::hasUnsewnPath() const {
    const Path drawn = drawnPath();
    return !drawn.empty() && drawn != keptPath;
}

void PathDesign::setCount(int count) {
    patternCount = std::clamp(count, 1, mostPatterns);
    buildLaidPath();
}

void PathDesign::buildLaidPath() {
    if (placement == Kind::connections) return copies.lay({});
    if (placement == Kind::line) return copies.lay(divideLine(pathPoints, patternCount));
    // Points and shapes put their copies between their own corners, whatever the count.
    copies.lay(hasCount() ? divideCurve(pathPoints, patternCount) : pathPoints);
}

void PathDesign::press(MyPoint place) {
    pressPoint = place;
    if (placement == Kind::connections) connection.press(place);
    if (isCurve()) takePressPoint();
    if (!freeHandOn) return;
    // Each press starts the drawing over, and the copies of the former one go.
    pathPoints = {place};
    copies.lay({});
}

bool PathDesign::drag(MyPoint place) {
    constexpr float freeHandStep = 0.1F;
    if (placement == Kind::connections) return connection.drag(place);
    if (isCurve()) {
        press(place);
        return true;
    }
    if (!freeHandOn || pathPoints.empty() || MyMath::distancePoints(pathPoints.back(), place) <= freeHandStep)
        return false;
    // Evenly, however fast the finger moves: "Smooth" goes by the number of points.
    while (MyMath::distancePoints(pathPoints.back(), place) > freeHandStep)
        pathPoints.push_back(MyMath::getNewSegmentByLength(pathPoints.back(), place, freeHandStep));
    return true;
}

void PathDesign::release(MyPoint place) {
    releasePoint = place;
    if (freeHandOn) pathPoints.push_back(place);
}

void PathDesign::editPointList(Edit edit) {
    if (edit == removeAll) {
        // The calls below lay the path again at once, but through the empty one the copies lose
        // their attributes. A curve keeps its handles; a shape goes back to the default one.
        copies.lay({});
        if (isCurve()) return flattenCurve();
        if (placement == Kind::shape) return makeShape({});
        pathPoints.clear();
    } else if (edit == removeLast) {
        if (!pathPoints.empty()) pathPoints.pop_back();
    } else if (releasePoint) {
        // `last` is index 1. With one point there it is appended, with two it replaces the second,
        // and on an empty path nothing happens.
        const std::size_t place = edit == add ? pathPoints.size() : edit == first ? 0 : 1;
        if (place == pathPoints.size()) pathPoints.push_back(*releasePoint);
        if (place < pathPoints.size()) pathPoints[place] = *releasePoint;
    }
    buildLaidPath();
}

void PathDesign::takePressPoint() {
    if (!pressPoint) return;
    auto& points = splinePoints.points;
    const bool isEnd = activePoint == Curve::V1 || activePoint == Curve::V2;
    points[activePoint] = *pressPoint;
    // Moving an end makes the arc straight again, as its old apex belonged to the old ends. Either
    // handle moves the apex.
    if (placement == Kind::arc && isEnd) splinePoints = Curve::chord(points[Curve::V1], points[Curve::V2]);
    if (placement == Kind::arc && !isEnd) splinePoints.setArcApex(*pressPoint);
    flattenCurve();
}

void PathDesign::resetCurve() {
    const auto at = [this](float share) { return MyPoint{share * width, height / 2}; };
    splinePoints = placement == Kind::arc ? Curve::chord(at(0.2F), at(0.8F))
                                          : Curve{{at(0.2F), at(0.4F), at(0.6F), at(0.8F)}};
    activePoint = Curve::V1;
    // Otherwise takePressPoint() could bring the new curve's first end to a press made on the old
    // one.
    pressPoint.reset();
    flattenCurve();
}

void PathDesign::flattenCurve() {
    pathPoints = placement == Kind::arc ? splinePoints.asArc() : splinePoints.asSpline();
    buildLaidPath();
}

void PathDesign::makeShape(Shape newShape) {
    polygon = newShape;
    pathPoints = polygon.cornersAbout({width / 2, height / 2}, 0.3 * height);
    buildLaidPath();
}

void PathDesign::startFreeHand() {
    editPointList(removeAll);
    freeHandOn = true;
}

void PathDesign::stopCapture() {
    connection.stopConnectionFreeHand();
    // Clears the flag and lays the copies only if a free-hand drawing was under way, so it can be
    // called at any time.
    if (std::exchange(freeHandOn, false)) buildLaidPath();
}

void PathDesign::smoothFreeHand() {
    // One pass moves a point only towards its neighbours, so many are needed to show. Calling this
    // again smooths further.
    for (int pass = 0; pass < 25; ++pass)
        smooth(pathPoints);
    buildLaidPath();
}

bool PathDesign::choosePattern(const std::string& path) {
    if (isCurve()) flattenCurve();
    return copies.readPattern(path);
}

void PathDesign::removePattern() {
    if (isCurve()) flattenCurve();
    copies.removePattern();
}

bool PathDesign::hasOutput() const {
    return (placement == Kind::connections ? connection.points() : pathPoints).size() >= 2;
}

Path PathDesign::buildOutput() const {
    if (placement == Kind::connections) return connection.points();
    return copies.hasPattern() ? copies.placedPoints() : pathPoints;
}

}  // namespace pointToPoint
