/*
 * Lays a box of four edges around the selection, lets its corners and handles be dragged, and maps
 * the selected segments through its changed shape. applyBoxors must come first, as it sets the
 * mode, the edges and the laid rectangle that the mapping measures from. Drags touch only the
 * edges; previewEnvelope and applyEnvelope both send segments through mapped, the first into
 * copies, the second in place. After applying, the box is laid again around the result.
 */
#include "designers/editing/transformBox.h"

#include "geometry/curves/curveWeights.h"
#include "geometry/points/Vector.h"
#include "pattern/segmentStore.h"

#include <algorithm>
#include <cmath>
#include <numeric>

using namespace editing;
using MyMath::Vector;

namespace Boxors {

namespace {

// The values are the indices in boxEdges, clockwise. Corner arithmetic, the direction in edgeAt
// and the loop in boxPoints depend on this order.
enum Edge { top, right, bottom, left };

bool isLevel(int edge) {
    return edge == top || edge == bottom;
}

// Moves the start of this edge and the end of the one before it together, so the box stays closed.
// For top, 0, the one before is (0 + 3) % 4 = 3, left.
void setCorner(int edge, MyPoint to) {
    setStart(box.boxEdges[edge], to);
    setEnd(box.boxEdges[(edge + 3) % 4], to);
}

void setBoxEdgeTypes() {
    const int type = state.boxMode == BoxMode::stretch ? Segment::boxEdge
                     : state.boxMode == BoxMode::warp  ? Segment::spline
                                                       : Segment::line;
    for (Segment& edge : box.boxEdges)
        edge.SetLineType(type);
}

// The edge types come last, once all four corners are in place.
void setRectangle(const Extents& sides) {
    setCorner(top, {sides.minX, sides.minY});
    setCorner(right, {sides.maxX, sides.minY});
    setCorner(bottom, {sides.maxX, sides.maxY});
    setCorner(left, {sides.minX, sides.maxY});
    setBoxEdgeTypes();
}

/// It stays about its centre; by a corner it also keeps its proportions.
void dragRectangle(const BoxPoint& held, Place pointer) {
    // Computed from the box as laid and not from its present edges, so repeated steps do not add
    // up. With half sides of 30 and 40 the diagonal is 50; a pointer 100 from the centre doubles
    // them to 60 and 80.
    const MyPoint centre = box.asLaid.middle();
    float halfWidth = box.asLaid.width() / 2;
    float halfHeight = box.asLaid.height() / 2;
    if (held.kind == BoxPoint::corner) {
        const double growth =
            MyMath::distancePoints(centre, pointer.point()) / std::hypot(halfWidth, halfHeight);
        halfWidth = MyMath::toSingle(halfWidth * growth);
        halfHeight = MyMath::toSingle(halfHeight * growth);
    } else if (isLevel(held.edge)) {
        halfHeight = std::fabs(pointer.point().y - centre.y);
    } else {
        halfWidth = std::fabs(pointer.point().x - centre.x);
    }
    setRectangle({centre.x - halfWidth, centre.y - halfHeight, centre.x + halfWidth, centre.y + halfHeight});
}

/// Only across its edge.
void dragHandle(const BoxPoint& held, MyPoint step) {
    // A level edge takes only the vertical part of the step, an upright one only the horizontal
    // part.
    Segment& edge = box.boxEdges[held.edge];
    const bool isFirst = held.kind == BoxPoint::handle1;
    if (isLevel(held.edge)) {
        (isFirst ? edge.Hy1 : edge.Hy2) += step.y;
    } else {
        (isFirst ? edge.Hx1 : edge.Hx2) += step.x;
    }
}

/// Where an edge lies at a part of the way down or across.
double edgeAt(int index, double part) {
    const Segment& edge = box.boxEdges[index];
    const auto across = isLevel(index) ? std::array{edge.Vy1, edge.Hy1, edge.Hy2, edge.Vy2}
                                       : std::array{edge.Vx1, edge.Hx1, edge.Hx2, edge.Vx2};
    // Top and right run in the direction of growing x and y, bottom and left against it. A quarter
    // of the way across is therefore 0.75 of the way along the bottom edge.
    const double way = index < bottom ? part : 1 - part;
    // Only splines bend here; for other types the handles are ignored and the edge is straight.
    if (edge.linetype != Segment::spline) return std::lerp(double{across[0]}, double{across[3]}, way);
    const auto weights = CurveWeights::at(way).cubic;
    return std::inner_product(weights.begin(), weights.end(), across.begin(), 0.0);
}

/// Where the box carries a place.
Vector carried(Vector place) {
    const double across = (place.x - box.asLaid.minX) / box.asLaid.width();
    const double down = (place.y - box.asLaid.minY) / box.asLaid.height();
    return {std::lerp(edgeAt(left, down), edgeAt(right, down), across),
            std::lerp(edgeAt(top, across), edgeAt(bottom, across), down)};
}

/// A handle goes the way that the box leads from its vertex, so that what is smooth stays smooth. That of an
/// arc lies on the curve itself.
Segment mapped(const Segment& segment) {
    const auto carry = [](float& x, float& y, float& handleX, float& handleY) {
        // The handle's direction is found by carrying a point a ten-thousandth of the way along it
        // and stretching the difference back to full length. Doubles are needed, as the difference
        // is tiny.
        constexpr double portion = 1e-4;
        const Vector from{x, y}, way{double{handleX} - x, double{handleY} - y};
        const Vector to = carried(from), next = carried({from.x + portion * way.x, from.y + portion * way.y});
        x = MyMath::toSingle(to.x);
        y = MyMath::toSingle(to.y);
        handleX = MyMath::toSingle(to.x + (next.x - to.x) / portion);
        handleY = MyMath::toSingle(to.y + (next.y - to.y) / portion);
    };
    Segment changed = segment;
    carry(changed.Vx1, changed.Vy1, changed.Hx1, changed.Hy1);
    carry(changed.Vx2, changed.Vy2, changed.Hx2, changed.Hy2);
    if (segment.linetype == Segment::arc) {
        // Read from the original segment, because carry has already overwritten the handle in the
        // copy.
        const Vector middle = carried({segment.Hx1, segment.Hy1});
        changed.Hx1 = MyMath::toSingle(middle.x);
        changed.Hy1 = MyMath::toSingle(middle.y);
    }
    // These types have one handle, stored twice, and both must agree.
    if (segment.linetype == Segment::arc || segment.linetype == Segment::parabola) {
        changed.Hx2 = changed.Hx1;
        changed.Hy2 = changed.Hy1;
    }
    Segment result = segment;
    result.TakeSelected(changed);
    return result;
}

}  // namespace

bool applyBoxors(BoxMode mode) {
    constexpr float margin = 10;
    // A selection that is flat in either direction cannot be measured in shares, so a box that is
    // already open is closed too.
    const Extents selection = selectionExtents();
    if (selection.width() == 0 || selection.height() == 0) {
        endBoxMode();
        return false;
    }
    state.designMode = Mode::tool;
    state.boxMode = mode;
    box.asLaid = {selection.minX - margin, selection.minY - margin, selection.maxX + margin,
                  selection.maxY + margin};
    setRectangle(box.asLaid);
    return true;
}

void endBoxMode() {
    if (state.boxMode != BoxMode::none) PatDisplay::setDesignMode(Mode::edit);
}

// Stretch offers the corners and one handle for each edge, skew the corners alone, warp the
// corners and both handles.
std::vector<BoxPoint> boxPoints() {
    std::vector<BoxPoint> points;
    for (int edge = top; edge <= left; ++edge) {
        points.push_back({BoxPoint::corner, edge});
        if (state.boxMode != BoxMode::skew) points.push_back({BoxPoint::handle1, edge});
        if (state.boxMode == BoxMode::warp) points.push_back({BoxPoint::handle2, edge});
    }
    return points;
}

MyPoint placeOf(const BoxPoint& point) {
    const Segment& edge = box.boxEdges[point.edge];
    if (point.kind == BoxPoint::inside) return box.asLaid.middle();
    if (point.kind == BoxPoint::corner) return edge.vertex1();
    return point.kind == BoxPoint::handle1 ? edge.handle1() : edge.handle2();
}

BoxPoint hitBoxPoint(Place press) {
    const MyPoint finger = press.point();
    const auto distance = [&](const BoxPoint& point) {
        return MyMath::distancePoints(placeOf(point), finger);
    };
    // The middle is one of them, or a box smaller than a fingertip could never be moved.
    auto points = boxPoints();
    points.push_back({BoxPoint::inside});
    const BoxPoint nearest = std::ranges::min(points, {}, distance);
    // Within reach, the nearest point wins even if the finger is also inside the box. Further off,
    // only the laid rectangle decides between inside and nothing.
    if (distance(nearest) <= std::max(state.handleSize, state.fingerReach)) return nearest;
    const Extents& laid = box.asLaid;
    const bool isInside =
        MyMath::inBounds(finger.x, laid.minX, laid.maxX) && MyMath::inBounds(finger.y, laid.minY, laid.maxY);
    return {isInside ? BoxPoint::inside : BoxPoint::nothing};
}

void dragBox(const BoxPoint& held, Place from, Place to) {
    const MyPoint step = MyMath::VSub(to.point(), from.point());
    if (held.kind == BoxPoint::nothing) return;
    if (held.kind == BoxPoint::inside) {
        for (Segment& edge : box.boxEdges)
            edge.move(step.x, step.y);
    } else if (state.boxMode == BoxMode::stretch) {
        dragRectangle(held, from);
    } else if (held.kind == BoxPoint::corner) {
        setCorner(held.edge, MyMath::addPoints(placeOf(held), step));
    } else {
        dragHandle(held, step);
    }
}

std::vector<Segment> previewEnvelope() {
    std::vector<Segment> preview;
    for (const Segment& segment : ArrayHandler::topLayer())
        if (hasSelectedVertex(segment)) preview.push_back(mapped(segment));
    return preview;
}

void applyEnvelope() {
    for (Segment& segment : ArrayHandler::topLayer())
        if (hasSelectedVertex(segment)) segment = mapped(segment);
    // Only after the loop, since every segment must be mapped by the same box. The fresh box
    // starts undistorted, so the change is not applied twice.
    applyBoxors(state.boxMode);
}

}  // namespace Boxors
