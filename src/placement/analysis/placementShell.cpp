/*
 * The shell is found in stages, each handing fewer points to the next: the pattern is cut down to
 * its hull, a polygon of 75 sides is shrunk onto that, and the touched points make a first shell.
 * A flat one is then reduced to its two ends, and one that leaves too much outside is widened.
 * Outlines run counter-clockwise with y upwards, because the sign of a cross product decides what
 * lies outside. The simpler outlines of the class are all computed in one go, and its getters only
 * look them up.
 */
#include "placement/analysis/placementShell.h"

#include "core/text/numbers.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/Vector.h"
#include "geometry/shapes/arcs.h"
#include "geometry/shapes/convexHull.h"
#include "placement/analysis/BoundingBoxes.h"

#include <algorithm>
#include <array>

using namespace MyMath;

namespace {

using Points = std::vector<MyPoint>;
using Path = std::span<const MyPoint>;

// As shares of the pattern's longer side: how far a straight line may waver, how far any other pattern may
// reach out of its shell, and what is no thickness at all but the rounding of numbers.
constexpr double lineWaver = 0.001;
constexpr double overhang = 0.0005;
constexpr double rounding = 0.00005;

Points hullOf(Path points) {
    Points corners;
    for (const int index : convexHull(points))
        corners.push_back(points[static_cast<std::size_t>(index)]);
    return corners;
}

// The places that lie farthest in each direction.
template <std::size_t count>
Points farthestTowards(Path points, const std::array<Vector, count>& directions) {
    // Breaks are skipped, so without a single place the results stay breakPoint. Of equally far
    // points the first wins. The diagonal directions are longer than the axes, which does not
    // matter, as a reach is compared only within its own direction.
    Points farthest(count, breakPoint);
    std::array<double, count> reach;
    reach.fill(std::numeric_limits<double>::lowest());
    for (const MyPoint point : points) {
        if (!isPlace(point)) continue;
        for (std::size_t i = 0; i < count; ++i) {
            const double along = dot(directions[i], {point.x, point.y});
            if (along <= reach[i]) continue;
            reach[i] = along;
            farthest[i] = point;
        }
    }
    return farthest;
}

constexpr std::array<Vector, 4> axes{{{1, 0}, {0, 1}, {-1, 0}, {0, -1}}};
constexpr std::array<Vector, 8> compass{
    {{1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}}};

// Of each side, the point that lies farthest beyond it, if that is more than the tolerance.
Points pointsBeyond(Path shell, Path points, double tolerance) {
    Points beyond;
    MyPoint from = shell.back();
    for (const MyPoint to : shell) {
        // The cross product is the distance from the side times the side's length, negative
        // outside. The tolerance is therefore multiplied by the length: for a side of 0.5 and a
        // tolerance of 0.0005 the limit is -0.00025. A shell of two corners is walked there and
        // back, which covers both its flanks.
        const Vector side = between(from, to);
        const auto inwards = [&](MyPoint point) { return cross(side, between(from, point)); };
        const MyPoint farthest = std::ranges::min(points, {}, inwards);
        if (inwards(farthest) < -tolerance * side.length()) beyond.push_back(farthest);
        from = to;
    }
    return beyond;
}

// The extreme points join the touched ones so that the shell keeps the full width and height of
// the outline.
Points touchPointsOf(Path outer) {
    BoundingBoxes boxes;
    boxes.init(outer, BoundingBoxes::makeInitBox("POLY:75"));
    boxes.centerBoxes(true);
    boxes.shrinkWrap();
    // None of the 75 sides faces left, right or +y.
    Points touched = farthestTowards(outer, axes);
    for (const std::size_t index : boxes.touchIndexes())
        touched.push_back(outer[index]);
    return touched;
}

// Where the lines a-b and c-d meet; a when they are parallel, however short they are.
MyPoint meetingOf(MyPoint a, MyPoint b, MyPoint c, MyPoint d) {
    const Vector first = between(a, b);
    const Vector second = between(c, d);
    const double turn = cross(first, second);
    if (std::fabs(turn) <= 0.000001 * first.length() * second.length()) return a;
    // From a-b = (0,0)-(1,0) and c-d = (3,1)-(3,2) the turn is 1 and the share 3, which gives
    // (3,0). The share may exceed 1 or be negative, since both lines are endless.
    return moved(a, first, cross(between(a, c), second) / turn);
}

}  // namespace

namespace placementShell {

// Most points of a large design lie within an octagon and need not be sorted.
std::vector<MyPoint> outermost(std::span<const MyPoint> pattern) {
    const Points octagon = hullOf(farthestTowards(pattern, compass));
    // Points on a side count as inside. If the octagon is only a line, one of its two directions
    // rejects each point off that line, so none is lost.
    const auto liesBeyond = [&octagon](MyPoint point) {
        MyPoint from = octagon.back();
        for (const MyPoint to : octagon) {
            if (cross(between(from, to), between(from, point)) < 0) return true;
            from = to;
        }
        return false;
    };
    Points outer = octagon;
    for (const MyPoint point : pattern)
        if (isPlace(point) && liesBeyond(point)) outer.push_back(point);
    return hullOf(outer);
}

std::vector<MyPoint> shellOf(std::span<const MyPoint> pattern) {
    Points outer = outermost(pattern);
    if (outer.size() < 3) return outer;

    Points shell = hullOf(touchPointsOf(outer));
    const auto [first, second] = *farthestPair(shell);
    // Going through hullOf again puts the two ends in the hull's order, whichever way round the
    // pair was found.
    const Points ends = hullOf(Points{shell[first], shell[second]});
    if (pointsBeyond(ends, shell, rounding).empty()) shell = ends;
    // Here the whole outline is measured, not just the touched points. A line that wavers more
    // than this goes on to the loop below, which gives it corners.
    if (shell.size() == 2 && pointsBeyond(shell, outer, lineWaver).empty()) return shell;

    // A long and gentle curve bulges out between two touch points, and would out of the marked shape.
    for (Points missed; !(missed = pointsBeyond(shell, outer, overhang)).empty();) {
        // Each pass adds outline points that lay outside, and hullOf drops the corners they make
        // needless. The outline has a limited number of points, so the loop ends.
        missed.insert(missed.end(), shell.begin(), shell.end());
        shell = hullOf(missed);
    }
    return shell;
}

std::optional<MyPoint> findClosestPointToLine(std::span<const MyPoint> shell, MyPoint p1, MyPoint p2) {
    if (shell.empty()) return {};
    return std::ranges::min(shell, {},
                            [&](MyPoint corner) { return distancePointToLineNotBracketed(p1, p2, corner); });
}

std::vector<MyPoint> MakePolygon(std::span<const MyPoint> shell, std::string_view numSides, bool onPoint) {
    constexpr double radius = 5;
    const MyPoint centre = shell.empty() ? MyPoint{} : getCentroid(shell);
    Points corners;
    if (numSides == "CUBESIDE") {
        // The half diagonals 0.866 and 0.5 give four sides of length 1, before the radius enlarges
        // them.
        const float across = std::sqrt(0.75F);
        corners = {{0, -0.5F}, {across, 0}, {0, 0.5F}, {-across, 0}};
    } else {
        // Those polygons begin half a turn away.
        corners = BoundingBoxes::makePoly((onPoint ? "POINT:" : "POLY:") + std::string(numSides));
        for (MyPoint& corner : corners)
            corner = corner.scaled(-1, -1);
    }
    for (MyPoint& corner : corners)
        corner = moved(centre, {corner.x, corner.y}, radius);
    return corners;
}

}  // namespace placementShell

void ShortenedHulls::makeShortestHullList(std::span<const MyPoint> outline) {
    shortenedHulls.assign(outline.size(), {});
    hullCosts.assign(outline.size(), 0);
    if (outline.empty()) return;
    Points corners(outline.begin(), outline.end());
    shortenedHulls.back() = corners;
    for (std::size_t count = corners.size(); count > 3; --count) {
        const auto corner = [&](std::size_t index) { return corners[index % count]; };
        const auto length = [&](std::size_t side) { return distancePoints(corner(side), corner(side + 1)); };
        std::size_t shortest = 0;
        double perimeter = 0;
        for (std::size_t side = 0; side < count; ++side) {
            perimeter += length(side);
            if (length(side) < length(shortest)) shortest = side;
        }
        hullCosts[count - 1] = toSingle(perimeter);
        // The arguments are read before the corner is overwritten. In (0,0), (10,0), (10,9),
        // (9,10), (0,10) the side from (10,9) to (9,10) is shortest; its neighbours meet at
        // (10,10), which replaces the first of the two, and the second is erased. The resulting
        // square is stored at index 3.
        corners[shortest] = meetingOf(corner(shortest + count - 1), corner(shortest), corner(shortest + 1),
                                      corner(shortest + 2));
        corners.erase(corners.begin() + static_cast<std::ptrdiff_t>((shortest + 1) % count));
        shortenedHulls[count - 2] = corners;
    }
    // Outlines of three corners or fewer skip the loop, so whole is 0 and their costs become 1.
    const float whole = hullCosts.back();
    for (float& cost : hullCosts)
        cost = whole > 0 ? cost / whole : 1;
}

std::span<const MyPoint> ShortenedHulls::getShortenedHullList(std::size_t lastIndex) const {
    return lastIndex < shortenedHulls.size() ? Path(shortenedHulls[lastIndex]) : Path();
}

float ShortenedHulls::getSimplicityCoeff(std::size_t lastIndex) const {
    return lastIndex < hullCosts.size() ? hullCosts[lastIndex] : 1;
}

std::span<const MyPoint> ShortenedHulls::getSimpleConvexHull() const {
    if (shortenedHulls.empty()) return {};
    std::size_t index = shortenedHulls.size() - 1;
    // Each step is compared with the outline just before it, not with the first, so small growths
    // may add up.
    while (index > 3 && hullCosts[index - 1] <= 1.025F * hullCosts[index])
        --index;
    return shortenedHulls[index];
}
