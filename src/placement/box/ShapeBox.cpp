/*
 * Moves a set of corners by two basic steps: scaleTo, which scales about one point and carries it
 * to another, and layOn, which brings one line onto another. The whole-box operations are built
 * from these, while the later ones set corners one by one. boxCenter, baseCorners and startTarget
 * are only read here, so their values are the caller's to supply. placedFlag matters to
 * touchBoxHandle: until it is set, a touch carries the whole box along instead of reshaping it.
 */
#include "placement/box/ShapeBox.h"

#include "core/asking/messageBox.h"
#include "geometry/lines/angles.h"
#include "geometry/lines/intersections.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/paths/pointListMeasures.h"
#include "geometry/points/transform.h"
#include "geometry/points/Vector.h"
#include "placement/analysis/PatternCharacterization.h"

#include <algorithm>

using namespace MyMath;

namespace {

// A length of zero cannot be stretched to any other, so it keeps the factor 1.
double ratioOrOne(double wanted, double present) {
    return present == 0 ? 1 : wanted / present;
}

}  // namespace

// From (1, 1) to (5, 5) with both scales 2, the corner (2, 3) goes to (7, 9). `from` is taken by
// value because touchBoxHandle passes one of the very corners that the loop overwrites.
void ShapeBox::scaleTo(MyPoint from, double scaleX, double scaleY, MyPoint to) {
    for (MyPoint& corner : boxCorners) {
        const Vector way = between(from, corner);
        corner = moved(to, {way.x * scaleX, way.y * scaleY});
    }
}

// Turns, scales and moves the corners so that one line comes to lie on another.
void ShapeBox::layOn(ExtentsTracker::EndPoints from, ExtentsTracker::EndPoints to) {
    // The start lands on its target first and then serves as the pivot, so the turn cannot move it
    // away again. The scale is the same both ways, which keeps the box's proportions.
    const double scale = ratioOrOne(distancePoints(to.start, to.end), distancePoints(from.start, from.end));
    scaleTo(from.start, scale, scale, to.start);
    rotateArray(boxCorners, to.start,
                toSingle(getAnglePoints(to.start, to.end) - getAnglePoints(from.start, from.end)));
    placedFlag = true;
}

// As a whole

void ShapeBox::moveShapeBoxPlacedTo(MyPoint centre) {
    // Leaves placedFlag as it is, unlike moveEntirePlaceBox.
    scaleTo(boxCenter, 1, 1, centre);
}

void ShapeBox::moveEntirePlaceBox(MyPoint from, MyPoint carriage) {
    scaleTo(from, 1, 1, carriage);
    placedFlag = true;
}

void ShapeBox::movePlacement(const ExtentsTracker& pattern, MyPoint centre) {
    moveEntirePlaceBox(pattern.getCenterPoint(), centre);
}

void ShapeBox::moveAndScalePlacement(const ExtentsTracker& pattern, MyPoint size, MyPoint centre) {
    // Width and height have factors of their own, so proportions may change. A pattern without
    // height keeps its vertical factor at 1.
    scaleTo(pattern.getCenterPoint(), ratioOrOne(size.x, pattern.getWidth()),
            ratioOrOne(size.y, pattern.getHeight()), centre);
    placedFlag = true;
}

void ShapeBox::rotatePlacement(const ExtentsTracker& pattern, double degrees) {
    double angle = degrees * pi / 180;
    // For 0 the angle comes from side 0-1: if it lies at 30 degrees and its base side at 0, the
    // box is turned by -30.
    if (degrees == 0 && boxCorners.size() >= 2 && baseCorners.size() >= 2) {
        angle = -angleDiff(getAnglePoints(boxCorners[0], boxCorners[1]),
                           getAnglePoints(baseCorners[0], baseCorners[1]));
    }
    rotateArray(boxCorners, pattern.getCenterPoint(), toSingle(angle));
}

void ShapeBox::scaleToHeight(const ExtentsTracker& pattern, MyPoint area, float share) {
    // In an area of 100 by 20 with a share of 0.5, a pattern of 40 by 20 gets the smaller of 0.5
    // and 1.25, and its centre goes to (50, 10). One that already fits is neither enlarged nor
    // moved.
    const double scale = std::min({1.0, ratioOrOne(area.y * share, pattern.getHeight()),
                                   ratioOrOne(area.x * share, pattern.getWidth())});
    if (scale < 1) scaleTo(pattern.getCenterPoint(), scale, scale, area.scaled(0.5F, 0.5F));
}

void ShapeBox::recordBoxDims(bool withFirstSide) {
    if (boxCorners.size() < 4) return;
    if (withFirstSide) boxDims.x = toSingle(distancePoints(boxCorners[0], boxCorners[1]));
    boxDims.y = toSingle(distancePoints(boxCorners[0], boxCorners[3]));
}

void ShapeBox::restoreBoxDimensions() {
    if (boxCorners.size() < 4) return;
    const auto scale = [this](float recorded, std::size_t corner) {
        return recorded == 0 ? 1 : ratioOrOne(recorded, distancePoints(boxCorners[0], boxCorners[corner]));
    };
    // Levelling side 0-1 first lets the x factor act along it and, in a rectangle, the y factor
    // along side 0-3. The same angle then turns the box back. A recorded length of 0 leaves its
    // direction unscaled.
    const float angle = toSingle(getAnglePoints(boxCorners[0], boxCorners[1]));
    rotateArray(boxCorners, boxCenter, -angle);
    scaleTo(boxCenter, scale(boxDims.x, 1), scale(boxDims.y, 3), boxCenter);
    rotateArray(boxCorners, boxCenter, angle);
    placedFlag = true;
}

bool ShapeBox::endPointStretch(const PatternCharacterization& pattern, MyPoint carriage) {
    const auto& points = pattern.getNormalSourceList();
    if (points.empty() || points.front() == points.back()) {
        TsUtilities::tsMessageBox(
            "", "This placement method cannot be used for patterns with co-located endpoints.", "OK");
        return false;
    }
    if (baseCorners.empty()) return false;
    // The pattern's points are in the frame of the base corners, so each stretch starts from those
    // and not from the last result.
    boxCorners = baseCorners;
    layOn({points.front(), points.back()}, {startTarget, carriage});
    return true;
}

// Onto marked points

void ShapeBox::lockPoints(std::span<const MyPoint> marked) {
    if (marked.size() != boxCorners.size()) {
        TsUtilities::tsMessageBox(
            "", "The Placement Box and the Gemmet must have the same number of corners.", "OK");
        return;
    }
    std::vector<MyPoint*> unclaimed;
    unclaimed.reserve(boxCorners.size());
    for (MyPoint& corner : boxCorners)
        unclaimed.push_back(&corner);
    // Marks choose in their given order, so order can matter. With corners at 0 and 10 on a line,
    // a mark at 6 takes the corner at 10, and a following mark at 9 is left with the one at 0.
    for (const MyPoint point : marked) {
        const auto nearest = std::ranges::min_element(
            unclaimed, {}, [point](const MyPoint* corner) { return distancePoints(*corner, point); });
        **nearest = point;
        unclaimed.erase(nearest);
    }
    placedFlag = true;
}

void ShapeBox::placeAxial(std::span<const MyPoint> shape) {
    std::vector<MyPoint> places;
    std::ranges::copy_if(shape, std::back_inserter(places), isPlace);
    const auto axis = PointListUtils::findMajorAxis(places);
    // An axis whose ends coincide gives no direction to lay the diagonal along; the former axial
    // points then stay.
    if (!axis || (*axis)[0] == (*axis)[2]) return;
    axialPoints.assign(axis->begin(), axis->end());
    if (boxCorners.size() >= 4 && boxCorners[0] != boxCorners[2])
        layOn({boxCorners[0], boxCorners[2]}, {axialPoints[0], axialPoints[2]});
}

// Single corners of four

bool ShapeBox::touchBoxHandle(const PlacementTouch& touch) {
    if (boxCorners.size() < 4) return false;
    auto& c = boxCorners;
    MyPoint base = averagePoints(c[0], c[1]);
    // The first handle within reach wins, not the nearest: the middle of the base, then corner 3,
    // then corner 2.
    for (MyPoint* handle : {&base, &c[3], &c[2]}) {
        if (distancePoints(touch.place, *handle) >= touch.radius) continue;
        if (!placedFlag) {
            moveEntirePlaceBox(*handle, touch.carriage);
            return true;
        }
        // Measured before the handle moves, since moving corner 3 would change the length of side
        // 0-3. `base` is only a local copy, so a touch there acts through this height alone.
        const double height = handle == &base ? distancePointToLineNotBracketed(c[2], c[3], touch.carriage)
                                              : distancePoints(c[0], c[3]);
        *handle = touch.carriage;
        rebuildTiltedBase(c, height);
        return true;
    }
    return false;
}

void ShapeBox::moveCornerToCarriage(std::size_t corner, MyPoint carriage) {
    if (boxCorners.size() != 4 || corner >= 4) return;
    const Vector way = between(boxCorners[corner], carriage);
    const MyPoint opposite = boxCorners[(corner + 2) % 4];
    boxCorners[corner] = carriage;
    // Each neighbour slides along its side to the opposite corner, until it meets the moved side.
    // In the square (0, 0), (4, 0), (4, 4), (0, 4), taking corner 0 to (1, -1) puts corner 1 at
    // (4, -1) and corner 3 at (1, 4).
    for (MyPoint* neighbour : {&boxCorners[(corner + 1) % 4], &boxCorners[(corner + 3) % 4]})
        *neighbour = getLineIntersectionPoints(carriage, moved(*neighbour, way), opposite, *neighbour).point;
}
