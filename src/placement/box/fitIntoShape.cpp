/*
 * Builds the transform that scales, turns and moves a pattern into a shape. The fitting is done in
 * the pattern's own frame, on a copy of the shape turned back by the angle; the returned steps
 * then undo that turn.
 */
#include "placement/box/fitIntoShape.h"

#include "geometry/lines/angles.h"
#include "geometry/points/Vector.h"
#include "geometry/shapes/arcs.h"
#include "geometry/shapes/fitting.h"
#include "geometry/shapes/Polygon.h"
#include "placement/analysis/BoundingBoxes.h"

using namespace MyMath;

namespace {

// The limit grows with the square of the diagonal, so the test does not depend on size: at a
// diagonal of 10 it is 0.0001.
bool isFlat(const std::vector<MyPoint>& shape) {
    const double reach = ExtentsTracker::of(shape).getDiagonal();
    return std::fabs(Polygon::polyAreaArray(shape)) <= 0.000001 * reach * reach;
}

MyPoint middleWithinSidesOf(std::span<const MyPoint> shape, std::span<const MyPoint> pattern) {
    BoundingBoxes sides;
    sides.init(pattern, shape);
    sides.wrapPattern();
    sides.fitTheBox();
    return getCentroid(sides.getBox());
}

}  // namespace

transform fitIntoShape(std::span<const MyPoint> pattern, std::span<const MyPoint> shape, double angle) {
    const MyPoint centre = getCentroid(shape);
    std::vector<MyPoint> level(shape.begin(), shape.end());
    transform steps;
    steps.resetTransform();
    if (isFlat(level)) {
        // Without area there is no room, so every point collapses onto the centre.
        steps.SetScaleMatrix(0, 0);
        steps.SetTranslateMatrix(centre.x, centre.y);
        return steps;
    }
    rotateArray(level, centre, toSingle(-angle));
    const MyPoint middle = middleWithinSidesOf(level, pattern);
    for (MyPoint& corner : level)
        corner = moved(middle, between(centre, corner));
    const double scale = roomForPolygon(pattern, level, middle);

    // The middle goes to the origin first, so that scaling and turning hold it still.
    steps.SetTranslateMatrix(-middle.x, -middle.y);
    steps.SetScaleMatrix(scale, scale);
    steps.SetRotateMatrix(angle);
    steps.SetTranslateMatrix(centre.x, centre.y);
    return steps;
}
