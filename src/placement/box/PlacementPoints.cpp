/*
 * Moves and draws the points by which a pattern is placed. A touch is first matched to one of the
 * handles that the method offers, and then the function for that method brings the point to the
 * carriage. Until something has been placed, most methods move the whole set; afterwards they move
 * single points. takenAt runs parallel to touchPoints and holds the order in which points were
 * set, with 0 for one that still waits. It settles which of several close points is meant, which
 * neighbours may follow, and how a handle is drawn.
 */
#include "placement/box/PlacementPoints.h"

#include "geometry/lines/angles.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "geometry/points/Vector.h"
#include "geometry/shapes/fitting.h"
#include "pattern/plot/plotDisplay.h"
#include "ui/MyColors.h"

#include <algorithm>
#include <utility>

using namespace MyMath;
using brevant::PlacementPoints;

namespace {

// The neighbours of a corner in an upright box that have its x, and its y.
constexpr std::size_t sameX(std::size_t corner) {
    // Corners are numbered around the box, so 0 and 3 share their x, as do 1 and 2. The pairs that
    // share their y are 0 and 1, and 2 and 3.
    return 3 - corner;
}
constexpr std::size_t sameY(std::size_t corner) {
    return corner ^ 1U;
}

}  // namespace

MyPoint nearestInSafeArea(MyPoint point) {
    const auto& area = sewingValues::state;
    return {std::max(0.0F, std::min(point.x, area.safeAreaWidth)),
            std::max(0.0F, std::min(point.y, area.safeAreaHeight))};
}

void rebuildTiltedBase(std::span<MyPoint> corners, double height) {
    // Corners 3 and 2 are kept and the other two are set at right angles to them. With corner 3 at
    // (2,10), corner 2 at (8,10) and a height of 4, corners 0 and 1 become (2,6) and (8,6).
    const double angle = getAnglePoints(corners[3], corners[2]);
    const Vector across{std::sin(angle), -std::cos(angle)};
    corners[0] = moved(corners[3], across, height);
    corners[1] = moved(corners[2], across, height);
}

void PlacementPoints::init(std::vector<MyPoint> points) {
    touchPoints = std::move(points);
    takenAt.assign(touchPoints.size(), 0);
    placed = false;
    startAngle = getPlacedAngle(false);
}

void PlacementPoints::copyPlacement() {
    const auto& area = sewingValues::state;
    // With the marks cleared and placed false, the next touch takes the copy along as a whole.
    moveToCarriage(centerPoint(), {area.safeAreaWidth / 2, area.safeAreaHeight / 2});
    takenAt.assign(touchPoints.size(), 0);
    placed = false;
}

MyPoint PlacementPoints::centerPoint() const {
    return ExtentsTracker::of(touchPoints).getCenterPoint();
}

float PlacementPoints::getPlacedAngle(bool ofBlock) const {
    const auto& p = touchPoints;
    // The line between the middles of two opposite sides evens out a block whose upper and lower
    // edges are not parallel.
    if (ofBlock && p.size() >= 4)
        return toSingle(getAnglePoints(averagePoints(p[0], p[3]), averagePoints(p[1], p[2])));
    return p.size() < 2 ? 0 : toSingle(getAnglePoints(p[0], p[1]));
}

std::string PlacementPoints::toString() const {
    return PointListUtils::pointArrayToList(touchPoints) + '#' + centerPoint().toString();
}

// The whole set

void PlacementPoints::setBox(std::span<const MyPoint> corners, std::string_view flipCode, bool quickExit) {
    if (corners.size() < 2) return;
    // Kept as long as the four points set below. Marks that exist already survive, and added ones
    // start as waiting.
    takenAt.resize(4);
    if (corners.size() == 4 && quickExit) {
        touchPoints = std::vector(corners.begin(), corners.end());
        return;
    }
    // Only the first two corners count here, as opposite ends of a diagonal. They are copied, so
    // the span may view touchPoints itself. Flipping (1,2) and (5,8) by H gives (5,2) and (1,8):
    // the box covers the same area, but its corners are numbered from the other side.
    MyPoint a = corners[0];
    MyPoint b = corners[1];
    if (flipCode.find('H') != std::string_view::npos) a.swapX(b);
    if (flipCode.find('V') != std::string_view::npos) a.swapY(b);
    touchPoints = {a, {b.x, a.y}, b, {a.x, b.y}};
}

void PlacementPoints::setEndPointsForTwoPoints(MyPoint start, MyPoint end) {
    if (touchPoints.size() < 2) return;
    touchPoints[0] = start;
    touchPoints[1] = end;
}

void PlacementPoints::moveBox(float dx, float dy) {
    moveToCarriage({}, {dx, dy});
}

void PlacementPoints::transformPlacement(const ExtentsTracker& from, const ExtentsTracker& to) {
    // Width and height are added, so the scale is the same in both directions and a box of 4 by 2
    // that becomes 2 by 4 keeps its size. A box without extent is only moved.
    const double before = double{from.getSides().width} + from.getSides().height;
    const double scale = before == 0 ? 1 : (to.getSides().width + to.getSides().height) / before;
    for (MyPoint& point : touchPoints)
        point = moved(to.getCenterPoint(), between(from.getCenterPoint(), point), scale);
}

void PlacementPoints::getRotatedPlacementBox(float degrees) {
    if (touchPoints.size() != 4) return;
    // Zero does not mean standing still: it turns the box back by its own angle, to level the edge
    // from corner 0 to corner 1.
    const float angle = degrees == 0 ? -getPlacedAngle(false) : toSingle(degrees * pi / 180);
    rotateArray(touchPoints, averagePoints(touchPoints[0], touchPoints[2]), angle);
}

// Single points

bool PlacementPoints::moveCorner(const PlacementTouch& touch, std::string_view method, std::string_view fill,
                                 const Ends& ends) {
    if (touchPoints.empty() || !isPlace(touch.carriage)) return false;
    // The handles are taken before anything moves, so their places stay those that the user
    // touched.
    const auto offered = handles(method, fill, ends);
    const bool hasMoved = method == "One Point"      ? moveOnePoint(touch, offered)
                          : method == "Block"        ? moveBlockCorner(touch, offered)
                          : method == "Tilted Block" ? moveTiltedBlock(touch, offered)
                                                     : moveTouchedPoint(touch, method, offered);
    // Once set, this stays true through failed touches, until init or copyPlacement begins anew.
    placed = placed || hasMoved;
    return hasMoved;
}

std::optional<std::size_t> PlacementPoints::findTouchedPoint(const PlacementTouch& touch,
                                                             std::span<const Handle> offered) {
    const auto isQuick = [&](const Handle& handle) { return handle.node == prenloCorner; };
    const auto distance = [&](const Handle& handle) { return distancePoints(touch.place, handle.place); };
    // A prenloCorner other than -1 names the node outright, and then neither the distance nor the
    // radius matters.
    auto taken = prenloCorner == -1 ? std::ranges::min_element(offered, {}, distance)
                                    : std::ranges::find_if(offered, isQuick);
    if (taken == offered.end() || (prenloCorner == -1 && distance(*taken) > touch.radius)) return {};
    // Where a new placement begins at the end of the last one, points lie together for a while, as exactly as
    // a hand leads the carriage, and no finger tells them apart. With the needle still there, the quilter
    // corrects the one that was set last; else the one that has waited longest is meant.
    const auto isThere = [&](MyPoint place) {
        return distancePoints(place, taken->place) < 0.3 * touch.radius;
    };
    const auto turnOf = [&](const Handle& handle) {
        // The lowest turn wins. Of two points together with marks 1 and 0, the waiting one has the
        // lower turn; with the carriage on them the signs change, and -1 beats 0, so the one
        // already set is corrected.
        const int turn = takenAt[static_cast<std::size_t>(handle.node)];
        return isThere(touch.carriage) ? -turn : turn;
    };
    if (prenloCorner == -1) {
        // Kept apart from taken, because isThere measures from taken and its circle must not
        // wander during the search.
        auto meant = taken;
        for (auto handle = offered.begin(); handle != offered.end(); ++handle)
            if (isThere(handle->place) && turnOf(*handle) < turnOf(*meant)) meant = handle;
        taken = meant;
    }
    noteTaken(static_cast<std::size_t>(taken->node));
    return taken->node;
}

void PlacementPoints::noteTaken(std::size_t node) {
    // Numbers only grow, so the highest is the latest: {2,0,1,0} becomes {2,3,1,0} when node 1 is
    // taken.
    takenAt[node] = std::ranges::max(takenAt) + 1;
}

// The reference is passed by value because callers hand over one of touchPoints, which the loop
// itself changes.
void PlacementPoints::moveToCarriage(MyPoint reference, MyPoint carriage) {
    for (MyPoint& point : touchPoints)
        point = moved(carriage, between(reference, point));
}

// What would reach out of the safe area shrinks towards the carriage.
void PlacementPoints::placeWhole(MyPoint reference, MyPoint carriage) {
    moveToCarriage(reference, carriage);
    // Clamping leaves a point inside the area as it is, so an exact comparison will do.
    if (std::ranges::all_of(touchPoints, [](MyPoint point) { return point == nearestInSafeArea(point); }))
        return;
    ExtentsTracker area;
    area.setExtents(0, 0, sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight);
    touchPoints = PointListUtils::pointListToArray(keepPolyInPoly(
        PointListUtils::pointArrayToList(touchPoints), area.getFourCorners(), carriage.toString()));
}

bool PlacementPoints::moveOnePoint(const PlacementTouch& touch, std::span<const Handle> offered) {
    if (!findTouchedPoint(touch, offered)) return false;
    // The handle can be a place that is not among touchPoints, such as the pattern's start, and so
    // its place serves as the reference.
    moveToCarriage(offered[0].place, touch.carriage);
    return true;
}

bool PlacementPoints::moveBlockCorner(const PlacementTouch& touch, std::span<const Handle> offered) {
    const auto corner = findTouchedPoint(touch, offered);
    if (touchPoints.size() != 4 || !corner) return false;
    if (!placed) {
        placeWhole(touchPoints[*corner], touch.carriage);
        return true;
    }
    // The opposite corner stays. When corner 0 of a box from (1,1) to (5,4) goes to (0,2), corner
    // 3 becomes (0,4) and corner 1 becomes (5,2).
    touchPoints[*corner] = touch.carriage;
    touchPoints[sameX(*corner)].x = touch.carriage.x;
    touchPoints[sameY(*corner)].y = touch.carriage.y;
    return true;
}

bool PlacementPoints::moveTiltedBlock(const PlacementTouch& touch, std::span<const Handle> offered) {
    if (touchPoints.size() != 4) return false;
    auto& p = touchPoints;
    const MyPoint base = averagePoints(p[0], p[1]);
    const auto corner = findTouchedPoint(touch, offered);
    if (!corner) return false;
    // topMark holds the marked top relative to the diagonal from corner 3 to corner 1. Applied to
    // the present diagonal, it finds the mark again after the block was moved, turned or scaled
    // elsewhere.
    MyPoint top = moved(p[3], turned(between(p[3], p[1]), topMark));
    if (placed) {
        // The height must be read before a lower corner moves. The mark is read after
        // findTouchedPoint, so a top that is being touched now counts as marked.
        const double height = distancePoints(p[0], p[3]);
        const bool isTopMarked = takenAt[0] != 0;
        (corner == 0U ? top : p[*corner]) = touch.carriage;
        // The lower corners lie together for a while when the block begins where the last one ended.
        const double toTop =
            p[2] == p[3] ? distancePoints(p[3], top) : distancePointToLineNotBracketed(p[2], p[3], top);
        // The lower corners decide place, tilt and width, and a marked top decides only the
        // height. It need not lie above the middle of the block.
        rebuildTiltedBase(p, isTopMarked ? toTop : height);
    } else {
        placeWhole(corner == 0U ? base : p[*corner], touch.carriage);
        // Read again, since placing the block may have moved and shrunk it.
        top = averagePoints(p[0], p[1]);
    }
    const Vector diagonal = between(p[3], p[1]);
    // This diagonal vanishes only when the block has neither width nor height, and the mark then
    // falls on corner 3.
    topMark = diagonal.length() == 0 ? Vector() : quotient(between(p[3], top), diagonal);
    return true;
}

bool PlacementPoints::moveTouchedPoint(const PlacementTouch& touch, std::string_view method,
                                       std::span<const Handle> offered) {
    const auto corner = findTouchedPoint(touch, offered);
    if (!corner) return false;
    if (!placed) {
        placeWhole(touchPoints[*corner], touch.carriage);
        return true;
    }
    touchPoints[*corner] = touch.carriage;
    if (method == "Four Points" && touchPoints.size() == 4) placeSlaves(*corner);
    return true;
}

void PlacementPoints::placeSlaves(std::size_t corner) {
    // Neighbours that wait follow, to keep the box upright, while those already set stay. If
    // corner 0 is set and corner 1 goes to (9,2), corner 2 takes the x of 9 but corner 0 keeps its
    // y.
    if (takenAt[sameX(corner)] == 0) touchPoints[sameX(corner)].x = touchPoints[corner].x;
    if (takenAt[sameY(corner)] == 0) touchPoints[sameY(corner)].y = touchPoints[corner].y;
}

void PlacementPoints::moveTwoPoints() {
    if (touchPoints.size() < 2) return;
    const MyPoint end = touchPoints[1];
    // The new end needs the old start, so it is computed first. A line from (2,3) to (6,3)
    // continues to (10,3), or to (9,3) in an area 9 wide. The start then counts as set and the end
    // waits.
    touchPoints[1] = nearestInSafeArea(moved(end, between(touchPoints[0], end)));
    touchPoints[0] = end;
    placed = true;
    noteTaken(0);
    takenAt[1] = 0;
}

// Drawing

std::vector<PlacementPoints::Handle> PlacementPoints::handles(std::string_view method, std::string_view fill,
                                                              const Ends& ends) const {
    const auto& p = touchPoints;
    if (p.empty()) return {};
    // Node numbers index takenAt. One Point has a single handle, always node 0, and a fill that is
    // not listed gives none, so that a touch does nothing.
    if (method == "One Point") {
        if (fill == "Start Point") return {{0, ends.start}};
        if (fill == "End Point") return {{0, ends.end}};
        if (fill == "Center Point") return {{0, centerPoint()}};
        if (fill == "Block Corner") return {{0, p[0]}};
        return {};
    }
    if (method == "Two Points" && p.size() >= 2) return {{0, p[0]}, {1, p[1]}};
    if (method == "Block" && p.size() == 4) return {{0, p[0]}, {2, p[2]}};
    // Node 0 stands for the middle of the upper edge here, not for corner 0.
    if (method == "Tilted Block" && p.size() == 4)
        return {{0, averagePoints(p[0], p[1])}, {2, p[2]}, {3, p[3]}};
    std::vector<Handle> all;
    all.reserve(p.size());
    for (const MyPoint point : p)
        all.push_back({static_cast<int>(all.size()), point});
    return all;
}

void PlacementPoints::plotBorder(platform::Picture& picture, float radius, std::string_view method,
                                 std::string_view fill, const Ends& ends, int ringedNode) const {
    if (touchPoints.size() < 2) return;
    const bool isLine = method == "Two Points";
    PointListUtils::plotPointArray(picture, std::span(touchPoints).first(isLine ? 2 : touchPoints.size()),
                                   {.colour = plotColours::guide, .drawWidth = 2, .close = !isLine});
    for (const auto& [node, place] : handles(method, fill, ends)) {
        picture.drawWidth = 1;
        // Drawn first and larger, so that the handle covers its middle and only a ring remains.
        if (node == ringedNode) place.plotMe(picture, MyColors::orange(), "circle", 1.4F * radius, true);
        const bool isSet = takenAt[static_cast<std::size_t>(node)] != 0;
        place.plotMe(picture, isSet ? MyColors::touchPointON() : MyColors::touchPointOFF(), "circle", radius,
                     true);
        // A point that waits to be set has a dot, for those who cannot tell the colours apart.
        picture.drawWidth = isSet ? 5 : 3;
        place.plotMe(picture, isSet ? plotColours::green : plotColours::guide, "circle", radius, false);
        if (!isSet) place.plotMe(picture, plotColours::guide, "circle", 0.3F * radius, true);
    }
    picture.drawWidth = 1;
}
