/*
 * Builds arcs from three points and measures points given as text lists or spans. The list
 * functions parse first and hand the work to functions on points, so that text and points give the
 * same result. Sums and products are formed in double and brought down to single precision at the
 * end. Where breaks would disturb a sum over neighbours, readPlaces() takes them out beforehand;
 * getCentroid() passes over them itself.
 */
#include "geometry/shapes/arcs.h"

#include "core/text/numbers.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/shapes/convexHull.h"
#include "geometry/shapes/InscribedCircle.h"
#include "geometry/shapes/MyArc.h"

#include <cmath>
#include <vector>

namespace MyMath {

namespace {

std::vector<MyPoint> readPlaces(std::string_view list) {
    auto points = PointListUtils::pointListToArray(list);
    std::erase_if(points, [](MyPoint point) { return !isPlace(point); });
    return points;
}

MyPoint exchanged(MyPoint point) {
    return {point.y, point.x};
}

}  // namespace

std::string getArcPoints(float percX, double percY, int numPoints, std::string_view axis) {
    const bool isUpright = axis == "Y" || axis == "y";
    if (!isUpright && axis != "X" && axis != "x") return {};

    // How far a quarter circle stands off its chord, with the unit square as its box.
    const double depth = (std::sqrt(0.5) - 0.5) / std::sqrt(0.5) / 2;
    // For the upright arc the two percentages change roles here and the points change x and y
    // below, so the code between needs to know one direction only.
    const double inset = depth * (isUpright ? percY : percX);
    const double across = depth * (isUpright ? percX : percY);
    MyPoint start{0, 0};
    MyPoint end{1, 0};
    MyPoint bulge = toPoint(0.5, -across);
    // With percX and percY both 1, depth is about 0.146: the ends lie at (0.146, 0.146) and
    // (0.854, 0.146) and the middle touches the side at (0.5, 0). With a negative value the ends
    // stay in the corners and the middle moves off the side; minus across makes that distance
    // positive.
    if (across > 0) {
        start = toPoint(inset, across);
        end = toPoint(1 - inset, across);
        bulge = {0.5, 0};
    }
    MyArc arc;
    if (isUpright) {
        arc.init(exchanged(start), exchanged(end), exchanged(bulge));
    } else {
        arc.init(start, end, bulge);
    }

    std::vector<MyPoint> points;
    for (int i = 0; i <= numPoints; ++i) {
        // The fraction runs from 0 to 1 with both ends included, so 4 gives 0, 0.25, 0.5, 0.75 and
        // 1. For numPoints 0 the single point is the start, without a division by 0; below 0 the
        // list is empty.
        const double along = numPoints == 0 ? 0 : double(i) / numPoints;
        points.push_back(arc.getArcPointPerc(toSingle(along)));
    }
    return PointListUtils::pointArrayToList(points);
}

std::string polygonDiameter(std::string_view list) {
    // Breaks stay in the list here, so that the numbers given back are places in the caller's
    // list. "0,0:3,0:3,4" gives "5,0,2".
    const auto points = PointListUtils::pointListToArray(list);
    const auto ends = farthestPair(points);
    if (!ends) return numbers::toText(double{penUp}) + ',';
    const double diameter = distancePoints(points[ends->first], points[ends->second]);
    return numbers::toText(numbers::roundTo(diameter, 4)) + ',' + numbers::toText(ends->first) + ',' +
           numbers::toText(ends->second);
}

// Averages the corners, not the surface, so a corner listed twice weighs double: a square from 0
// to 4 whose first corner 0,0 is repeated at the end has its x at 8 / 5 = 1.6 instead of 2.
MyPoint getCentroid(std::span<const MyPoint> points) {
    double x = 0;
    double y = 0;
    int count = 0;
    for (const MyPoint point : points) {
        if (!isPlace(point)) continue;
        x += point.x;
        y += point.y;
        ++count;
    }
    return count == 0 ? breakPoint : toPoint(x / count, y / count);
}

std::string getCentroidPointList(std::string_view list) {
    return getCentroid(PointListUtils::pointListToArray(list)).toString();
}

std::string getCentroidPointAry(std::span<const MyPoint> points) {
    return getCentroid(points).toString();
}

float areaTrianglePlist(std::string_view list) {
    const auto points = PointListUtils::pointListToArray(list);
    return points.size() < 3 ? 0 : areaTriangle(points[0], points[1], points[2]);
}

float areaTriangle(MyPoint p1, MyPoint p2, MyPoint p3) {
    // Half the parallelogram over the two sides that begin at p1. The absolute value makes the
    // result independent of the direction in which the corners run.
    return std::fabs(CrossProductLength(p2, p1, p3)) / 2;
}

float areaOfTriangle(MyPoint p1, MyPoint p2, MyPoint p3) {
    return areaTriangle(p1, p2, p3);
}

// Cuts along the diagonal between corners 0 and 2. Both parts count as positive, so this diagonal
// has to run inside the shape.
float areaOfQuadrilateral(const std::array<MyPoint, 4>& corners) {
    return areaTriangle(corners[2], corners[3], corners[0]) +
           areaTriangle(corners[0], corners[1], corners[2]);
}

// Adds up a fan of triangles from the centroid to each side, the last one leading back to the
// first corner. A repeated closing corner only adds a triangle without area. An empty list gives
// 0, as the loop never uses the centroid then.
float areaPolygon(std::string_view list) {
    const auto points = readPlaces(list);
    const MyPoint centre = getCentroid(points);
    double area = 0;
    for (std::size_t i = 0; i < points.size(); ++i)
        area += areaTriangle(centre, points[i], points[(i + 1) % points.size()]);
    return toSingle(area);
}

float distanceToCentroid(std::string_view list) {
    const auto points = readPlaces(list);
    const MyPoint centre = getCentroid(points);
    double sum = 0;
    for (const MyPoint point : points)
        sum += distancePoints(centre, point);
    return toSingle(sum);
}

std::string circleFrom3Pts(MyPoint p1, MyPoint p2, MyPoint p3) {
    // Seen from p1.
    const double x2 = double{p2.x} - p1.x;
    const double y2 = double{p2.y} - p1.y;
    const double x3 = double{p3.x} - p1.x;
    const double y3 = double{p3.y} - p1.y;
    // Close to 0 when the points lie on one line; the centre is found by dividing by it, hence the
    // check before that.
    const double twiceArea = x2 * y3 - x3 * y2;
    MyPoint centre;
    double radius = distancePoints(p1, p3) / 2;
    if (numbers::roundTo(twiceArea, 4) == 0) {
        centre = averagePoints(p1, p3);
    } else {
        const double square2 = x2 * x2 + y2 * y2;
        const double square3 = x3 * x3 + y3 * y3;
        // The centre is as far from p1 as from p2 and p3, which gives two linear equations, solved
        // here relative to p1. For 0,0 and 4,0 and 0,3 twiceArea is 12, x = 16 * 3 / 24 = 2 and y
        // = 9 * 4 / 24 = 1.5, so the radius is 2.5.
        const double x = (square2 * y3 - square3 * y2) / (2 * twiceArea);
        const double y = (square3 * x2 - square2 * x3) / (2 * twiceArea);
        centre = toPoint(numbers::roundTo(p1.x + x, 4), numbers::roundTo(p1.y + y, 4));
        radius = std::sqrt(x * x + y * y);
    }
    return centre.toString() + ' ' + numbers::toText(toSingle(numbers::roundTo(radius, 4)));
}

// The limit is an area, so the distance allowed shrinks as p1-p2 grows: with a limit of 1 and
// p1-p2 10 long, p must be less than 0.1 off the line.
bool isPointCollinear(MyPoint p1, MyPoint p2, MyPoint p, double limit) {
    return std::fabs(CrossProductLength(p2, p1, p)) < limit;
}

std::string inscribedCircleInPolygon(std::string_view boundary, int attempts) {
    return InscribedCircle::getInscribedCircle(boundary, attempts);
}

std::string inscribedPolyInPoly(std::string_view polygon, std::string_view boundary) {
    return InscribedCircle::getInscribedPolygon(polygon, boundary);
}

}  // namespace MyMath
