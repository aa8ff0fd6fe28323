/*
 * Draws a line at a set distance along an outline, on its outer or inner side. The calls build on
 * each other: load an outline, then makeInnerOuter for the parallels of both sides, then
 * makeCorners to join those of the side in whichEcho, and then echoLine or plotEcho. The joined
 * points form a ring linked by nextIdx, so loops can be cut out by changing links, without moving
 * any point.
 */
#include "regions/marking/Echo.h"

#include "geometry/lines/angles.h"
#include "geometry/lines/intersections.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "pattern/plot/plotDisplay.h"
#include "ui/pictureDrawing.h"

#include <cmath>

namespace {

intersectParms intersect(MyPoint a, MyPoint b, MyPoint c, MyPoint d) {
    intersectParms found;
    MyMath::segIntersectCoords(a.x, a.y, b.x, b.y, c.x, c.y, d.x, d.y, found);
    return found;
}

/// Where the line that leaves point i crosses a later one, it goes on behind that.
void linkAcross(std::vector<EchoPoint>& points, int i, int behind, const intersectParms& crossing) {
    // A crossing right at point i needs no new point; its own link is turned.
    if (crossing.alpha1 == 0) {
        points[i].nextIdx = behind;
        points[i].alpha = 0;
        return;
    }
    // Earlier crossings on this line are passed while they lie nearer to its start. With one at
    // 0.3, a new one at 0.7 is linked after it; a new one at 0.2 is linked before it and drops it.
    // The count of steps ends the walk if the links run in a circle.
    int prior = i;
    for (std::size_t steps = 0;
         steps < points.size() && points[points[prior].nextIdx].alpha < crossing.alpha1; ++steps)
        prior = points[prior].nextIdx;
    points[prior].nextIdx = static_cast<int>(points.size());
    points.push_back({{crossing.x1, crossing.y1}, behind, crossing.alpha1});
}

void cutLoops(std::vector<EchoPoint>& points) {
    // Taken before crossings are appended, so only the original lines are compared.
    const auto count = static_cast<int>(points.size());
    for (int i = 0; i < count; ++i) {
        // Neighbours only touch, and the last line is a neighbour of the first.
        for (int j = i + 2; j < (i == 0 ? count - 1 : count); ++j) {
            const auto crossing = intersect(points[i].place, points[i + 1].place, points[j].place,
                                            points[(j + 1) % count].place);
            if (crossing.status == "hit" && crossing.alpha1 < 1)
                linkAcross(points, i, points[j].nextIdx, crossing);
        }
    }
}

}  // namespace

void Echo::loadPattern(std::span<const MyPoint> points) {
    outlinePoints.assign(points.begin(), points.end());
    inner = {};
    outer = {};
}

void Echo::loadPointList(std::string_view list) {
    loadPattern(PointListUtils::pointListToArray(list));
}

void Echo::makeInnerOuter() {
    inner = {};
    outer = {};
    for (std::size_t k = 1; k < outlinePoints.size(); ++k) {
        // Each segment adds two ends to each side, so segment n has its ends at 2n and 2n + 1;
        // makeCorners counts on that.
        const auto ends = MyMath::getPerpsFromSegment(width, outlinePoints[k - 1], outlinePoints[k]);
        outer.parallels.insert(outer.parallels.end(), {ends[0], ends[2]});
        inner.parallels.insert(inner.parallels.end(), {ends[1], ends[3]});
    }
}

/// Between the parallels a-b and c-d.
std::vector<MyPoint> Echo::makeCorner(MyPoint vertex, MyPoint a, MyPoint b, MyPoint c, MyPoint d) const {
    using namespace MyMath;
    if (cornerStyle == "INTERSECT")
        return {getLineIntersectionCoords(a.x, a.y, b.x, b.y, c.x, c.y, d.x, d.y)};
    if (cornerStyle != "ARC" && cornerStyle != "MITER") return {};
    const intersectParms crossing = intersect(a, b, c, d);
    // Parallels that already cross are both cut there, and only a gap gets an arc or a mitre.
    if (crossing.status == "hit") return {{crossing.x1, crossing.y1}};
    if (crossing.status != "miss" || b == c) return {};

    // Share 0 of the turn gives b and share 1 gives c, both at the echo's distance from the
    // vertex.
    const double turn = GetAngleABC(b, vertex, c), start = getAnglePoints(vertex, b);
    const auto around = [&](double share) {
        return toPoint(vertex.x + width * std::cos(start + turn * share),
                       vertex.y + width * std::sin(start + turn * share));
    };
    if (cornerStyle == "MITER") {
        // The tip is cut off by a cross line at the middle of the arc, which gives one point on
        // each parallel.
        const auto [left, right] = getPerpLine(vertex, around(0.5), 200);
        return {getLineIntersectionPoints(a, b, left, right).point,
                getLineIntersectionPoints(d, c, left, right).point};
    }
    // Five steps to a unit of arc. A quarter turn at width 1 is 1.57 long and gives 7 steps, so 6
    // points between b and c; a very short arc is just b and c.
    const double steps = std::floor(5 * std::abs(turn * width));
    std::vector<MyPoint> arc{b};
    for (int step = 1; step < steps; ++step)
        arc.push_back(around(step / steps));
    arc.push_back(c);
    return arc;
}

const Echo::Side* Echo::chosenSide() const {
    return whichEcho == "OUTER" ? &outer : whichEcho == "INNER" ? &inner : nullptr;
}

void Echo::makeCorners() {
    if (chosenSide() == nullptr) return;
    auto& [ends, points] = whichEcho == "OUTER" ? outer : inner;
    points.clear();
    for (std::size_t c = 0; c < ends.size(); c += 2) {
        // The first corner joins the last segment to the first, so the outline has to end on its
        // starting point. With 4 segments, corner 0 takes ends 6, 7, 0 and 1.
        const std::size_t before = (c == 0 ? ends.size() : c) - 2;
        for (const MyPoint place :
             makeCorner(outlinePoints[c / 2], ends[before], ends[before + 1], ends[c], ends[c + 1]))
            points.push_back({place, static_cast<int>(points.size()) + 1});
    }
    if (points.empty()) return;
    // Closes the ring, which cutLoops and echoLine both need.
    points.back().nextIdx = 0;
    if (whichEcho == "OUTER") cutLoops(points);
}

std::vector<MyPoint> Echo::echoLine() const {
    const Side* const side = chosenSide();
    if (side == nullptr || side->points.empty()) return {};
    std::vector<MyPoint> line;
    int index = 0;
    do {
        line.push_back(side->points[index].place);
        // The walk ends back at point 0, or at the latest after as many points as there are,
        // should the links not lead back.
        index = side->points[index].nextIdx;
    } while (index != 0 && line.size() < side->points.size());
    line.push_back(line.front());
    return line;
}

void Echo::plotEcho(platform::Picture& picture) const {
    PointListUtils::plotPointArray(picture, echoLine(),
                                   {whichEcho == "OUTER" ? plotColours::red : plotColours::blue});
}

void Echo::plotParallelPoints(platform::Picture& picture) const {
    if (chosenSide() == nullptr) return;
    // Uses the parallels alone, so it works before makeCorners.
    for (const MyPoint point : chosenSide()->parallels)
        Utils::drawDot(picture, point, whichEcho == "OUTER" ? plotColours::red : plotColours::blue, 500);
}
