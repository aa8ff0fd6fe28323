/*
 * Computes the first touch points of a placement method from the pattern's envelope. Shapes are
 * worked out about the origin, shrunk there if the method calls for it, and moved to the middle of
 * an area last. A pattern that is a mere line gets a made-up triangle or rhombus where its
 * envelope would say nothing about size.
 */
#include "placement/box/startingShapes.h"

#include "geometry/points/sewingValues.h"
#include "geometry/points/Vector.h"
#include "placement/box/placedPattern.h"
#include "placement/box/RatioHull.h"

using namespace MyMath;

namespace {

using Points = std::vector<MyPoint>;

// How much of the target a shape takes that has to be made to fit.
constexpr float share = 0.6F;

// Expects a shape about the origin: for a target of 10 by 8 every corner moves by 5 and 4.
Points centred(Points shape, MyPoint target) {
    for (MyPoint& corner : shape)
        corner = addPoints(corner, target.scaled(0.5F, 0.5F));
    return shape;
}

// About the origin. It only ever shrinks.
Points fitEnvelopeToTarget(Points shape, MyPoint target) {
    const auto extents = ExtentsTracker::of(shape);
    double scale = 1;
    // The share applies only to a side that is too long. A shape 40 wide and 20 high in 10 by 10
    // first gets 0.3; its width of 12 is still too much, so the scale becomes 0.15 and the shape 6
    // by 3.
    if (extents.getHeight() > target.y) scale = target.y / extents.getHeight() * share;
    if (extents.getWidth() * scale > target.x) scale *= target.x / extents.getWidth() * share;
    for (MyPoint& corner : shape)
        corner = moved({}, between(extents.getCenterPoint(), corner), scale);
    return shape;
}

// A line is no guide to the size of a shape around it. These begin at the smallest y.

Points makeLineTriangle(MyPoint target) {
    constexpr float heightByBase = 0.866F;
    // Starts from a height of 0.6 of the target's. In 10 by 10 the base is about 6.9; in 5 by 10
    // that is too wide, so the base becomes 3 and the height about 2.6.
    float base = share * target.y / heightByBase;
    if (base > target.x) base = share * target.x;
    const float height = base * heightByBase;
    return {{0, -height / 2}, {base / 2, height / 2}, {-base / 2, height / 2}};
}

Points rhombus(float across, float down) {
    return {{0, -down}, {across, 0}, {0, down}, {-across, 0}};
}

// The reach is half a diagonal, so this is larger than the target until startingShape fits it: in
// 10 by 10 it shrinks from 20 across to 6.
Points makeLineDiamond(MyPoint target) {
    const float reach = std::max(target.x, target.y);
    return rhombus(reach, reach);
}

Points makeLineCubeSide(MyPoint target) {
    // Half-diagonals of 0.866 and 0.5 times `side` make all four edges `side` long. The target
    // limits the size, but the safe area sets the middle.
    const float side = std::hypot(target.x, target.y);
    return centred(fitEnvelopeToTarget(rhombus(side * std::sqrt(0.75F), side / 2), target),
                   {sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight});
}

/// What brings a stretch back between the sides of a target about the origin.
float wayInto(float target, float low, float high) {
    // With a target of 10, a stretch from 2 to 8 moves by -3. One that is too long, from -4 to 9,
    // moves by -1: the outer max lets the low end win.
    return std::max(std::min(0.0F, target / 2 - high), -target / 2 - low);
}

// The envelope has to be made first, as the marks are read from the hull as it then lies. Without
// marks the caller gets an empty list, not an empty optional.
Points twoPoints(RatioHull& hull, std::string_view fill, MyPoint target) {
    hull.makeEnvelope("BLOCK");
    const auto marks = placedPattern::marksWhereItLies(hull, fill);
    if (!marks) return {};
    // A pattern that is sewn from its far end hangs beside them.
    const auto [left, top, right, bottom] = ExtentsTracker::of({marks->start, marks->end}).GetExtents();
    const MyPoint back{wayInto(target.x, left, right), wayInto(target.y, top, bottom)};
    // Both marks move alike, which keeps their distance and angle.
    return {addPoints(marks->start, back), addPoints(marks->end, back)};
}

}  // namespace

std::optional<std::vector<MyPoint>> startingShape(RatioHull& hull, std::string_view method,
                                                  std::string_view fill, MyPoint target) {
    const bool isLine = hull.analysis().isLine();
    const auto fitted = [target](Points shape) {
        return centred(fitEnvelopeToTarget(std::move(shape), target), target);
    };
    if (method == "One Point" || method == "Block" || method == "Tilted Block" || method == "Four Points" ||
        method == "Closed")
        return centred(hull.makeEnvelope("BLOCK"), target);
    if (method == "Two Points") return centred(twoPoints(hull, fill, target), target);
    if (method == "Triangle")
        return fitted(isLine ? makeLineTriangle(target) : hull.makeEnvelope("TRIANGLE"));
    if (method == "On Point") return fitted(isLine ? makeLineDiamond(target) : hull.makeEnvelope("ONPOINT"));
    if (method == "Cube Side")
        return isLine ? makeLineCubeSide(target) : centred(hull.makeEnvelope("CUBET"), target);
    return {};
}

// Each list begins with 0 and none is empty, so there is a first node to select even for an
// unknown method.
std::vector<int> selectableNodesOf(std::string_view method) {
    if (method == "Two Points") return {0, 1};
    if (method == "Block") return {0, 2};
    if (method == "Tilted Block") return {0, 2, 3};
    if (method == "Triangle") return {0, 1, 2};
    if (method == "Four Points" || method == "Closed" || method == "On Point" || method == "Cube Side" ||
        method == "Panto")
        return {0, 1, 2, 3};
    if (method == "Full Border") return {0, 1, 2, 3, 4, 5, 6, 7};
    return {0};
}
