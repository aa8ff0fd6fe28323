/*
 * Keeps a reference box and the scale, flips, turn and move that lead from it to the box shown.
 * transformPoints() recomputes the corners from the reference, so rounding does not pile up over a
 * drag. Moves and turns under way are held apart from the settled ones until a lock call adds
 * them. Sizing goes the other way: doSizeMode() shifts the corners and derives scale and move from
 * them, and needs getSizeMode() first for the handle and the starting pointer.
 */
#include "geometry/shapes/StretchBox.h"

#include "core/text/numbers.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/slopes.h"
#include "platform/picture.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int boxColour = 0xB4B4B4;

// 1 where there is nothing to compare: a box never collapses for good.
double ratio(double size, double reference) {
    return size == 0 || reference == 0 ? 1 : size / reference;
}

double rotationOfDrag(MyPoint center, MyPoint from, MyPoint to) {
    const double start = MyMath::getAngleFromCoords(center.x, center.y, from.x, from.y, true);
    const double now = MyMath::getAngleFromCoords(center.x, center.y, to.x, to.y, true);
    return numbers::roundTo(now - start, 1);
}

void drawLine(platform::Picture& picture, MyPoint from, MyPoint to) {
    picture.drawLine(from.x, from.y, to.x, to.y, boxColour);
}

}  // namespace

void StretchBox::setRefPoints(const Corners& newCorners) {
    refCorners = newCorners;
    refCenter = MyMath::averagePoints(refCorners[0], refCorners[2]);
    clearTransformParams();
    transformPoints();
}

void StretchBox::transformPoints() {
    transform placing;
    placing.resetTransform();
    // The order matters: with the centre at the origin, scale and turn act about it, and scaling
    // before turning stretches the box along its own sides. The last step puts the centre back
    // with the moves added.
    placing.SetTranslateMatrix(-refCenter.x, -refCenter.y);
    placing.SetScaleMatrix(flipH ? -scaleX : scaleX, flipV ? -scaleY : scaleY);
    placing.SetRotateMatrixDeg(rotation + dragRotation);
    placing.SetTranslateMatrix(refCenter.x + moveX + dragMoveX, refCenter.y + moveY + dragMoveY);
    for (std::size_t i = 0; i < corners.size(); ++i)
        corners[i] = placing.transformToNewPoint(refCorners[i].x, refCorners[i].y);
    center = MyMath::averagePoints(corners[0], corners[2]);
}

// Moves, flips and a drag under way stay, so setRefPoints() places the new corners with them.
void StretchBox::clearTransformParams() {
    scaleX = scaleY = 1;
    rotation = 0;
}

// Changes the parameters alone; the corners follow at the next transformPoints(). Sizes are
// lengths in the reference's units: 50 more on a width of 200 adds 0.25 to the scale. A side
// without length keeps its scale.
void StretchBox::incrementTransforms(double moveH, double moveV, double sizeH, double sizeV,
                                     double rotateAngle) {
    moveX += moveH;
    moveY += moveV;
    if (refWidth() != 0) scaleX += sizeH / refWidth();
    if (refHeight() != 0) scaleY += sizeV / refHeight();
    rotation += rotateAngle;
}

// The distances count from the start of the drag and replace the previous ones, so repeated calls
// do not add up.
void StretchBox::doMove(double dx, double dy) {
    dragMoveX = dx;
    dragMoveY = dy;
    transformPoints();
}

// Takes the whole distance of the drag; settling it and clearing the drag in one go leaves the box
// where doMove() showed it.
void StretchBox::lockMove(double dx, double dy) {
    moveX += dx;
    moveY += dy;
    doMove(0, 0);
}

void StretchBox::doRotate(MyPoint from, MyPoint to) {
    dragRotation = rotationOfDrag(center, from, to);
    transformPoints();
}

void StretchBox::lockRotate(MyPoint from, MyPoint to) {
    rotation += rotationOfDrag(center, from, to);
    // Takes off one turn at most and keeps the sign: 350 plus 20 becomes 10, while -350 stays.
    if (rotation >= 360) {
        rotation -= 360;
    } else if (rotation <= -360) {
        rotation += 360;
    }
    dragRotation = 0;
    transformPoints();
}

double StretchBox::getRotationAngle() const {
    // Counts the other way round: a rotation of 30 gives 330 and -30 gives 30, but 0 gives 360.
    const double angle = 360 - (rotation + dragRotation);
    return angle > 360 ? angle - 360 : angle;
}

// Handles 1 to 4 are the corners, 5 to 8 the middles of the edges that start at those corners, and
// 9 is the centre. Number 8 wraps round, between the fourth corner and the first.
MyPoint StretchBox::handle(int number) const {
    if (number == 9) return center;
    const int corner = (number - 1) % 4;
    return number <= 4 ? corners[corner] : MyMath::averagePoints(corners[corner], corners[(corner + 1) % 4]);
}

// Picks the nearest handle, the lower number when two are equally near, and remembers it with the
// pointer for doSizeMode().
int StretchBox::getSizeMode(MyPoint pointer) {
    sizeMode = 1;
    for (int number = 2; number <= 9; ++number) {
        if (MyMath::distancePoints(handle(number), pointer) <
            MyMath::distancePoints(handle(sizeMode), pointer))
            sizeMode = number;
    }
    anchor = pointer;
    return sizeMode;
}

transform StretchBox::unRotateBox() const {
    transform turnBack;
    turnBack.resetTransform();
    turnBack.SetTranslateMatrix(-center.x, -center.y);
    turnBack.SetRotateMatrixDeg(-rotation);
    return turnBack;
}

// Undoes unRotateBox() by taking the opposite steps in the opposite order. Both use the settled
// rotation without one still being dragged.
transform StretchBox::restoreBox() const {
    transform turn;
    turn.resetTransform();
    turn.SetRotateMatrixDeg(rotation);
    turn.SetTranslateMatrix(center.x, center.y);
    return turn;
}

void StretchBox::doSizeMode(MyPoint pointer) {
    if (sizeMode == 9) return;
    // Both are made before the centre changes: the straightened corners are relative to the old
    // centre and have to go back through it.
    const transform turnBack = unRotateBox();
    const transform turn = restoreBox();
    const auto straight = [&](MyPoint point) { return turnBack.transformToNewPoint(point.x, point.y); };
    Corners work;
    std::transform(corners.begin(), corners.end(), work.begin(), straight);
    const float dx = straight(pointer).x - straight(anchor).x;
    const float dy = straight(pointer).y - straight(anchor).y;

    // A corner moves the two edges that meet there. Edge 1 runs from corner 1 to corner 2.
    const auto movesEdge = [&](int edge) {
        // Handle 2 moves edges 1 and 2, handle 6 edge 2 alone. The modulo lets corner 1 move edge
        // 4 as well as edge 1.
        return sizeMode == edge + 4 || sizeMode == edge || sizeMode == edge % 4 + 1;
    };
    if (movesEdge(1)) work[0].y = work[1].y = work[0].y + dy;
    if (movesEdge(2)) work[1].x = work[2].x = work[1].x + dx;
    if (movesEdge(3)) work[2].y = work[3].y = work[2].y + dy;
    if (movesEdge(4)) work[3].x = work[0].x = work[3].x + dx;

    // Sizes are taken without sign, as the flips are kept apart from the scales.
    scaleX = ratio(std::fabs(work[1].x - work[0].x), std::fabs(refWidth()));
    scaleY = ratio(std::fabs(work[3].y - work[0].y), std::fabs(refHeight()));
    std::transform(work.begin(), work.end(), corners.begin(),
                   [&](MyPoint point) { return turn.transformToNewPoint(point.x, point.y); });
    center = MyMath::averagePoints(corners[0], corners[2]);
    // Growing one edge shifts the centre, so the move is measured anew; otherwise the next
    // transformPoints() would let the opposite edge slip.
    moveX = double{center.x} - refCenter.x;
    moveY = double{center.y} - refCenter.y;
    // The corners already hold this step, so the next call may add only what the pointer moves
    // from here.
    anchor = pointer;
}

void StretchBox::doFlip(MyPoint pointer) {
    int nearest = 5;
    for (const int edge : {6, 7, 8}) {
        if (MyMath::distancePoints(handle(edge), pointer) < MyMath::distancePoints(handle(nearest), pointer))
            nearest = edge;
    }
    // Edges 5 and 7, the first and third, flip vertically, 6 and 8 horizontally. The corners
    // change at the next transformPoints().
    bool& flip = nearest % 2 == 1 ? flipV : flipH;
    flip = !flip;
}

bool StretchBox::atCenter(MyPoint pointer) const {
    const float width = std::fabs(corners[0].x - corners[1].x);
    const float height = std::fabs(corners[0].y - corners[3].y);
    return MyMath::distancePoints(center, pointer) < std::min(width, height) / 4;
}

float StretchBox::isItMe(MyPoint pointer) const {
    const double distance = MyMath::distancePoints(center, pointer);
    // The reach is a circle as wide as the longer side, not the outline: a box of 200 by 100
    // answers up to 200 from its centre. A hit may be 0, so a miss is -1.
    const double reach = std::max(scaleX * std::fabs(refWidth()), scaleY * std::fabs(refHeight()));
    return distance < reach ? MyMath::toSingle(distance) : -1;
}

StretchBox::Parameters StretchBox::getParameters() const {
    return {moveX + dragMoveX,
            moveY + dragMoveY,
            MyMath::distancePoints(corners[0], corners[1]) - refWidth(),
            MyMath::distancePoints(corners[0], corners[3]) - refHeight(),
            rotation + dragRotation,
            flipH,
            flipV};
}

void StretchBox::forceParameters(const Parameters& parameters) {
    // The reverse of getParameters(), which gives sizes as growth: 50 on a reference of 200 is a
    // scale of 1.25. Its moves and rotation include any drag, so the drags are cleared here.
    scaleX = ratio(refWidth() + parameters.sizeX, refWidth());
    scaleY = ratio(refHeight() + parameters.sizeY, refHeight());
    moveX = parameters.moveX;
    moveY = parameters.moveY;
    dragMoveX = dragMoveY = 0;
    rotation = parameters.rotation;
    dragRotation = 0;
    flipH = parameters.flipH;
    flipV = parameters.flipV;
    transformPoints();
}

StretchBox::ThumbParameters StretchBox::getThumbParameters(double pictureWidth) const {
    // Either diagonal of a turned box may span more along an axis, so both are measured. A span of
    // 190 in a picture 400 wide gives 380 / 190 = 2, which leaves a margin.
    const auto extent = [&](float MyPoint::*axis) {
        return std::max(std::fabs(corners[0].*axis - corners[2].*axis),
                        std::fabs(corners[1].*axis - corners[3].*axis));
    };
    const float size = std::max(extent(&MyPoint::x), extent(&MyPoint::y));
    return {size > 0 ? pictureWidth * 0.95 / size : 0,
            ratio(MyMath::distancePoints(corners[0], corners[1]), refWidth()),
            ratio(MyMath::distancePoints(corners[0], corners[3]), refHeight()),
            rotation + dragRotation,
            flipH,
            flipV};
}

void StretchBox::setMe(const StretchBox& other) {
    *this = other;
    // The turn is settled before lockMove(), which recomputes the corners.
    rotation += dragRotation;
    dragRotation = 0;
    lockMove(dragMoveX, dragMoveY);
}

void StretchBox::plotMoveBox(platform::Picture& picture) const {
    for (int i = 0; i < 4; ++i)
        drawLine(picture, corners[i], corners[(i + 1) % 4]);
}

void StretchBox::plotStretchBox(platform::Picture& picture) const {
    plotMoveBox(picture);
    for (const float fraction : {0.25F, 0.75F}) {
        const auto onEdge = [&](int from, int to) {
            return MyMath::getNewSegmentByPercent(corners[from], corners[to], fraction);
        };
        drawLine(picture, onEdge(0, 1), onEdge(3, 2));
        drawLine(picture, onEdge(0, 3), onEdge(1, 2));
    }
}

void StretchBox::plotRotateBox(platform::Picture& picture) const {
    const double radius = MyMath::distancePoints(corners[0], corners[2]) / 2;
    const double angle = (rotation + dragRotation) * MyMath::pi / 180;
    const auto onCircle = [&](double distance, double direction) {
        return MyMath::toPoint(center.x + distance * std::cos(direction),
                               center.y + distance * std::sin(direction));
    };
    // The short line marks angle 0 and the long one the present rotation. The radius is half a
    // diagonal, so at 1.2 times that the end sticks out beyond the corners.
    drawLine(picture, center, onCircle(0.7 * radius, 0));
    drawLine(picture, center, onCircle(1.2 * radius, angle));
    plotMoveBox(picture);
}

void StretchBox::plotFlipBox(platform::Picture& picture) const {
    plotMoveBox(picture);
    // Put back at the end, so that later drawing on the picture keeps its own fill.
    const int fillColour = picture.fillColour;
    picture.fillColour = boxColour;
    for (const int edge : {5, 6, 7, 8})
        picture.drawCircle(handle(edge).x, handle(edge).y, 5, boxColour);
    picture.fillColour = fillColour;
}
