/*
 * Turns the box of a pattern about a pivot that is carried to a destination, and works out the
 * four corners that result. The box itself stays as it was given; pivot, destination and angle are
 * kept beside it, and getTransform() computes the corners afresh from them, so repeated turns do
 * not add up. init() has to come first, since it sets the box against which the later steps
 * measure.
 */
#include "placement/shaped/ends/PlacementRotate.h"

#include "core/text/numbers.h"
#include "geometry/lines/angles.h"
#include "geometry/points/transform.h"
#include "ui/launchers.h"

namespace {

// Turns about `from` and carries it to `to`.
transform turnAndCarry(MyPoint from, float angle, MyPoint to) {
    // The turn goes about the origin, hence the order: `from` is shifted there first, and the
    // shift to `to` follows the turn.
    transform steps;
    steps.resetTransform();
    steps.SetTranslateMatrix(-from.x, -from.y);
    steps.SetRotateMatrix(angle);
    steps.SetTranslateMatrix(to.x, to.y);
    return steps;
}

}  // namespace

void PlacementRotate::init(float left, float top, float right, float bottom, float pivotX, float pivotY) {
    boxCorners = {{{left, top}, {right, top}, {right, bottom}, {left, bottom}}};
    angle = 0;
    pivot = pivotX == penUp ? boxCenter() : MyPoint{pivotX, pivotY};
    destPoint = pivot;
}

void PlacementRotate::resize(float left, float top, float right, float bottom) {
    const auto carried = [](float at, float from, float to, float newFrom, float newTo) {
        return from == to ? (newFrom + newTo) / 2 : newFrom + (at - from) * (newTo - newFrom) / (to - from);
    };
    // Has to precede the new corners, as the old ones give the proportion: a pivot at 2 in a box
    // from 0 to 4 goes to 4 in one from 0 to 8.
    pivot = {carried(pivot.x, boxCorners[0].x, boxCorners[2].x, left, right),
             carried(pivot.y, boxCorners[0].y, boxCorners[2].y, top, bottom)};
    boxCorners = {{{left, top}, {right, top}, {right, bottom}, {left, bottom}}};
}

void PlacementRotate::doFunction(std::string_view command, std::string_view xy) {
    MyPoint point;
    point.toObject(xy);
    if (command == "rotate place" && isPlace(point)) movePlacement(point);
    if (command == "rotate pattern" && isPlace(point)) rotateToPoint(point);
    if (command == "rotate set") setAngle();
    if (command == "rotate reset" || command == "rotate reset all") angle = 0;
}

void PlacementRotate::rotateToPoint(MyPoint point) {
    angle = -MyMath::GetAngleABC(point, destPoint, {destPoint.x + 100, destPoint.y});
}

void PlacementRotate::setAngle() {
    const std::string degrees = Utils::showKeypadInput("Set Rotation Angle", "", "negDecimal", "360", "-360",
                                                       "Enter the rotation angle in degrees");
    // An empty answer leaves the angle as it is.
    if (!degrees.empty()) angle = MyMath::toSingle(numbers::toDouble(degrees) * MyMath::pi / 180);
}

void PlacementRotate::pivotAtCenter() {
    pivot = boxCenter();
}

void PlacementRotate::pivotAtPlaced(MyPoint place) {
    // Runs getTransform() backwards, still with the old pivot. Without a turn, with pivot (0, 0)
    // and destination (5, 5), the place (6, 5) gives (1, 0).
    pivot = turnAndCarry(destPoint, -angle, pivot).transformToNewPoint(place.x, place.y);
}

void PlacementRotate::resetPlacement() {
    angle = 0;
    destPoint = boxCenter();
}

void PlacementRotate::getTransform(std::span<MyPoint> placementPoints) const {
    const transform steps = turnAndCarry(pivot, angle, destPoint);
    for (std::size_t i = 0; i < boxCorners.size(); ++i)
        placementPoints[i] = steps.transformToNewPoint(boxCorners[i].x, boxCorners[i].y);
}

MyPoint PlacementRotate::boxCenter() const {
    return MyMath::averagePoints(boxCorners[0], boxCorners[2]);
}
