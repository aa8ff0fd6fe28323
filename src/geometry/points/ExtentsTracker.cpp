/*
 * Collects the bounding box and the first and last point of a path, and works out size, closure
 * and shape from them. init() begins a path; updateExtents() then widens the box, moves the end
 * point along and takes the start from the first point. The readers of lists and arrays drop
 * breaks and missing points before they feed it. No result is cached, so questions may be asked
 * between two points. A new tracker without init() already holds (0, 0) as box and start.
 */
#include "geometry/points/ExtentsTracker.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/slopes.h"
#include "platform/picture.h"

#include <algorithm>
#include <cmath>

void ExtentsTracker::init(float limit) {
    // The box starts inside out, so the first point wins both comparisons. A limit smaller than
    // the coordinates would stay in the box: with limit 10, a first point at x = 50 leaves the
    // minimum at 10.
    boxMin = {limit, limit};
    boxMax = {-limit, -limit};
    isFirstPoint = true;
    for (auto& extreme : extremes)
        extreme.distance = 0;
}

void ExtentsTracker::updateExtents(float x, float y, bool diagonals) {
    boxMin = {std::min(boxMin.x, x), std::min(boxMin.y, y)};
    boxMax = {std::max(boxMax.x, x), std::max(boxMax.y, y)};
    endPoint = {x, y};
    if (isFirstPoint) startPoint = endPoint;
    isFirstPoint = false;
    hasEndPoints = true;
    if (diagonals) updateDiagonals(endPoint);
}

void ExtentsTracker::updatePointExtents(MyPoint point) {
    if (point.isValid()) updateExtents(point.x, point.y);
}

void ExtentsTracker::updateDiagonals(MyPoint point) {
    // A point on an axis belongs to no quadrant.
    if (point.x == 0 || point.y == 0) return;
    // (3, -4) goes to quadrant 1 with the distance 7, (-3, 4) to quadrant 3.
    const int quadrant = point.y < 0 ? (point.x < 0 ? 0 : 1) : (point.x > 0 ? 2 : 3);
    const float distance = std::fabs(point.x) + std::fabs(point.y);
    // On a tie the later point wins: (4, -3) replaces (3, -4), as both have the distance 7.
    if (distance >= extremes[quadrant].distance) extremes[quadrant] = {point, distance};
}

void ExtentsTracker::getFromPointAry(const std::vector<MyPoint>& points) {
    init();
    for (const MyPoint& point : points) {
        if (isPlace(point)) updateExtents(point.x, point.y);
    }
}

void ExtentsTracker::getFromPointList(std::string_view text) {
    // Without a "#" find() gives npos, and substr() then takes the whole text.
    getFromPointAry(PointListUtils::pointListToArray(text.substr(0, text.find('#'))));
}

void ExtentsTracker::updateFromPointList(std::string_view text) {
    for (const MyPoint& point : PointListUtils::pointListToArray(text)) {
        // isPlace() is the stricter test: it also drops empty points, which isValid() lets
        // through.
        if (isPlace(point)) updatePointExtents(point);
    }
}

void ExtentsTracker::setExtents(float minX, float minY, float maxX, float maxY) {
    boxMin = {minX, minY};
    boxMax = {maxX, maxY};
}

MyPoint ExtentsTracker::getCenterPoint() const {
    // Adding in double keeps the sum from being rounded to a float before it is halved.
    return MyMath::toPoint((double{boxMax.x} + boxMin.x) / 2, (double{boxMax.y} + boxMin.y) / 2);
}

std::string ExtentsTracker::getCenterPointString() const {
    std::string text;
    numbers::append(text, (double{boxMax.x} + boxMin.x) / 2);
    text += ',';
    numbers::append(text, (double{boxMax.y} + boxMin.y) / 2);
    return text;
}

float ExtentsTracker::getDiagonal() const {
    return MyMath::toSingle(MyMath::distancePoints(boxMin, boxMax));
}

float ExtentsTracker::getWidth() const {
    // Before the first point the box is inside out, and fabs() makes of it a width of about 20
    // million, not 0.
    return numbers::roundTo(std::fabs(getSides().width), 4);
}
float ExtentsTracker::getHeight() const {
    return numbers::roundTo(std::fabs(getSides().height), 4);
}
float ExtentsTracker::minDim() const {
    return std::min(getWidth(), getHeight());
}
float ExtentsTracker::maxDim() const {
    return std::max(getWidth(), getHeight());
}

void ExtentsTracker::setEndPoints(float startX, float startY, float endX, float endY) {
    startPoint = {startX, startY};
    endPoint = {endX, endY};
    hasEndPoints = true;
}

float ExtentsTracker::getEndPointWidth() const {
    return std::fabs(endPoint.x - startPoint.x);
}
float ExtentsTracker::getEndPointsLength() const {
    return MyMath::toSingle(MyMath::distancePoints(startPoint, endPoint));
}
float ExtentsTracker::getEndPointsAngle(bool degrees) const {
    return MyMath::getAngleFromCoords(startPoint.x, startPoint.y, endPoint.x, endPoint.y, degrees);
}
float ExtentsTracker::getStartDeltaX() const {
    // setEndPoints() does not touch the box, so an end may lie outside it; the difference is then
    // cut to 0.
    return std::max(startPoint.x - boxMin.x, 0.0F);
}
float ExtentsTracker::getEndDeltaX() const {
    return std::max(boxMax.x - endPoint.x, 0.0F);
}

float ExtentsTracker::getStartYperc() const {
    const float height = getHeight();
    // A flat path has no height to divide by. In a box from y = 2 to y = 6, a start at y = 3 gives
    // 0.25.
    return height == 0 ? 0 : numbers::roundTo((startPoint.y - boxMin.y) / height, 4);
}

bool ExtentsTracker::isClosedLoop() const {
    return std::fabs(startPoint.x - endPoint.x) < 0.1F;
}

ExtentsTracker::PathType ExtentsTracker::getType() const {
    // This test comes first, so a path whose ends are less than 0.1 apart in x counts as closed
    // even when it reaches from edge to edge.
    if (isClosedLoop()) return closedInX;
    // Exact comparison works here because the box keeps the very floats it was fed.
    return startPoint.x == boxMin.x && endPoint.x == boxMax.x ? acrossTheBox : otherPath;
}

std::string ExtentsTracker::getLoopType() const {
    const float gap = getEndPointsLength();
    if (gap == 0) return "CLOSED";
    const float diagonal = getDiagonal();
    // The gap is judged relative to the size: 0.5 in a box with the diagonal 10 is 0.05 and so
    // semiclosed. The diagonal can be 0 despite a gap when the ends were set apart from the box.
    return diagonal > 0 && gap / diagonal <= 0.1F ? "SEMICLOSED" : "OPEN";
}

std::string ExtentsTracker::getFootPrint() const {
    // The sides are already rounded to 4 decimals, so a stroke 0.00004 wide counts as a line.
    const bool hasWidth = getWidth() != 0;
    const bool hasHeight = getHeight() != 0;
    if (hasWidth) return hasHeight ? "BLOCK" : "HLINE";
    return hasHeight ? "VLINE" : "NULL";
}

std::array<MyPoint, 4> ExtentsTracker::get45s() const {
    return {extremes[0].point, extremes[1].point, extremes[2].point, extremes[3].point};
}

void ExtentsTracker::copyToMe(const ExtentsTracker& source) {
    boxMin = source.boxMin;
    boxMax = source.boxMax;
    startPoint = source.startPoint;
    endPoint = source.endPoint;
    hasEndPoints = source.hasEndPoints;
}

void ExtentsTracker::updateExtentsFlippedOffset(float& pathMinX, float& startX, float& pathMaxX, float& endX,
                                                float endY, bool flip) {
    // Values that an earlier call has exchanged are not exchanged back, since pathMinX is then the
    // larger one.
    if (flip && pathMinX < pathMaxX) {
        std::swap(startX, endX);
        std::swap(pathMinX, pathMaxX);
    }
    boxMin.x = std::min({boxMin.x, pathMinX, startX});
    boxMax = {std::max(boxMax.x, pathMaxX), std::max(boxMax.y, endY)};
    if (isFirstPoint) startPoint.x = startX;
    isFirstPoint = false;
    endPoint = {endX, endY};
    hasEndPoints = true;
}

std::string ExtentsTracker::toString() const {
    // Three commas make four empty fields, so the text has eight fields either way.
    const auto ends = hasEndPoints ? startPoint.toString() + ',' + endPoint.toString() : ",,,";
    return minPoint() + ',' + maxPoint() + ',' + ends;
}

bool ExtentsTracker::toObject(std::string_view text) {
    const auto fields = text::split(text, ",");
    // The order must match the one toString() writes.
    float* const values[] = {&boxMin.x,     &boxMin.y,     &boxMax.x,   &boxMax.y,
                             &startPoint.x, &startPoint.y, &endPoint.x, &endPoint.y};
    for (std::size_t i = 0; i < std::size(values); ++i) {
        // Values are stored as they are read: if the sixth field fails, five have changed, while
        // hasEndPoints keeps its old state.
        if (i >= fields.size() || !numbers::isNumber(fields[i])) return false;
        *values[i] = numbers::toFloat(fields[i]);
    }
    hasEndPoints = true;
    return true;
}

std::string ExtentsTracker::toPointList() const {
    return minPoint() + ':' + maxPoint() + ':';
}

std::string ExtentsTracker::getFourCorners() const {
    // The corners go round the box, so neighbours in the list share a side; no ":" follows the
    // last one.
    return minPoint() + ':' + MyPoint{boxMax.x, boxMin.y}.toString() + ':' + maxPoint() + ':' +
           MyPoint{boxMin.x, boxMax.y}.toString();
}

void ExtentsTracker::plotExtents(platform::Picture& picture, std::string_view commands) const {
    constexpr int colour = 0xE6E6E6;
    text::forEachPiece(commands, ",", [&](std::string_view command) {
        if (command == "BOX") {
            picture.drawBox(boxMin.x, boxMin.y, boxMax.x, boxMax.y, colour);
        } else if (command == "X") {
            picture.drawLine(boxMin.x, boxMin.y, boxMax.x, boxMax.y, colour);
            picture.drawLine(boxMax.x, boxMin.y, boxMin.x, boxMax.y, colour);
        }
    });
}
