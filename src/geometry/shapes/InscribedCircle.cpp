/*
 * Finds room inside a boundary by trying random places and keeping the best. findCircle() scatters
 * tries over the bounding box and measures the distance to the nearest edge; findPlace() starts
 * from that circle's centre and searches round the best place so far, in ever smaller rounds, for
 * the largest scale of the polygon. The lists are read as rings without breaks for the search, and
 * the polygon is read a second time for the result, which keeps its breaks.
 */
#include "geometry/shapes/InscribedCircle.h"

#include "core/text/numbers.h"
#include "geometry/lines/angles.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/shapes/fitting.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <random>
#include <vector>

namespace InscribedCircle {

namespace {

using Polygon = std::vector<MyPoint>;

// Until isFound is set, the centre and radius mean nothing; a found circle may still have radius
// 0, on an edge.
struct Circle {
    MyPoint centre;
    float radius = 0;
    bool isFound = false;
};

// The corners of a list whose pieces are taken as one ring.
Polygon readRing(std::string_view text) {
    auto ring = PointListUtils::pointListToArray(text);
    std::erase_if(ring, [](MyPoint point) { return !isPlace(point); });
    return ring;
}

class Chance {
  public:
    /// At least 0 and below 1.
    double next() { return distribution(generator); }

  private:
    std::mt19937 generator{std::random_device{}()};
    std::uniform_real_distribution<> distribution;
};

double distanceToEdge(MyPoint start, MyPoint end, MyPoint p) {
    const double dx = double{end.x} - start.x;
    const double dy = double{end.y} - start.y;
    const double square = dx * dx + dy * dy;
    // How far along the edge the foot of the perpendicular falls, as a fraction. Clamping it makes
    // a point past an end measure to that end: for the edge (0, 0) to (10, 0) and (13, 4), 1.3
    // becomes 1 and the distance is 5. An edge without length counts as its start.
    const double along =
        square == 0 ? 0 : ((double{p.x} - start.x) * dx + (double{p.y} - start.y) * dy) / square;
    const double onEdge = std::clamp(along, 0.0, 1.0);
    return MyMath::distanceCoords(start.x + dx * onEdge, start.y + dy * onEdge, p.x, p.y);
}

// The modulo adds the edge from the last corner back to the first, so the list need not be closed.
float clearance(const Polygon& boundary, MyPoint p) {
    double nearest = std::numeric_limits<double>::max();
    for (std::size_t i = 0; i < boundary.size(); ++i)
        nearest = std::min(nearest, distanceToEdge(boundary[i], boundary[(i + 1) % boundary.size()], p));
    return MyMath::toSingle(nearest);
}

Circle findCircle(const Polygon& boundary, int attempts) {
    const auto box = ExtentsTracker::of(boundary);
    Chance chance;
    Circle best;
    for (int i = 0; i < attempts; ++i) {
        const double x = box.minX() + (double{box.maxX()} - box.minX()) * chance.next();
        const double y = box.minY() + (double{box.maxY()} - box.minY()) * chance.next();
        const MyPoint p = MyMath::toPoint(x, y);
        // A place outside still uses up an attempt, so a thin boundary in a wide box gets few real
        // tries.
        if (!MyMath::pointInPolygon(boundary, p)) continue;
        const float radius = clearance(boundary, p);
        if (!best.isFound || radius > best.radius) best = {p, radius, true};
    }
    return best;
}

std::string toText(const Circle& circle, char separator) {
    return circle.centre.toString() + separator + numbers::toText(circle.radius);
}

struct Placing {
    MyPoint centre;
    double scale = 0;
};

// How large a polygon, given by its corners seen from its centre, can be with its centre in a place.
Placing placeAt(MyPoint place, const Polygon& offsets, const Polygon& boundary) {
    Placing placing{place, 0};
    if (!MyMath::pointInPolygon(boundary, place)) return placing;
    for (const MyPoint offset : offsets) {
        const double limit = MyMath::reachOfRay(place, offset.x, offset.y, boundary).nearest;
        // The limit is a multiple of the offset's length: an edge 6 away along an offset of length
        // 2 allows a scale of 3. The tightest corner decides. A scale of 0 stands for none found
        // yet, and, once returned, for no room.
        if (limit > 0 && (placing.scale == 0 || limit < placing.scale)) placing.scale = limit;
    }
    return placing;
}

// Tries places in the boundary's circle, then closer and closer round the best one.
Placing findPlace(const Circle& circle, const Polygon& offsets, const Polygon& boundary) {
    Chance chance;
    Placing best = placeAt(circle.centre, offsets, boundary);
    double reach = circle.radius * 0.95;
    for (int round = 0; round < 8; ++round) {
        // Held for the whole round, while best may move on; the next round starts from there.
        const MyPoint middle = best.centre;
        for (int i = 0; i < 201; ++i) {
            const double distance = reach * chance.next();
            const double angle = 2 * MyMath::pi * chance.next();
            const MyPoint place =
                MyMath::toPoint(middle.x + std::cos(angle) * distance, middle.y + std::sin(angle) * distance);
            const Placing placing = placeAt(place, offsets, boundary);
            if (placing.scale > best.scale) best = placing;
        }
        // From a radius of 100 the reach goes 95, 57, 34.2 and so on, but never below 0.25, so
        // that late rounds still move.
        reach = std::max(0.25, reach * 0.6);
    }
    return best;
}

}  // namespace

std::string getInscribedCircle(std::string_view boundary, int attempts) {
    const Circle circle = findCircle(readRing(boundary), attempts);
    return circle.isFound ? toText(circle, ':') : ",:0";
}

std::string getInscribedPolygon(std::string_view polygon, std::string_view boundary) {
    const Polygon ring = readRing(boundary);
    Polygon offsets = readRing(polygon);
    const Circle circle = findCircle(ring, 2500);
    if (offsets.size() < 2 || !circle.isFound) return {};

    // The middle of the extents, not the centroid. The same centre has to serve the search and the
    // final scaling, or the fitted corners would miss the boundary measured for them.
    const MyPoint centre = ExtentsTracker::of(offsets).getCenterPoint();
    for (MyPoint& offset : offsets)
        offset = MyMath::VSub(offset, centre);
    const Placing placing = findPlace(circle, offsets, ring);

    // Read again because the offsets have lost their breaks. With centre (5, 5), scale 3 and a new
    // centre (20, 20), the point (7, 5) lands on (26, 20).
    auto fitted = PointListUtils::pointListToArray(polygon);
    for (MyPoint& point : fitted) {
        if (!isPlace(point)) continue;
        point = MyMath::toPoint(placing.centre.x + (double{point.x} - centre.x) * placing.scale,
                                placing.centre.y + (double{point.y} - centre.y) * placing.scale);
    }
    return PointListUtils::pointArrayToList(fitted) + '$' + placing.centre.toString() + '$' +
           toText(circle, '$') + '$';
}

}  // namespace InscribedCircle
