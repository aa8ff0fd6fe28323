#include "designers/editing/transformBox.h"

#include "core/text/numbers.h"
#include "geometry/curves/curveWeights.h"
#include "pattern/PlotCtl.h"
#include "pattern/segmentStore.h"

#include <algorithm>
#include <cmath>

using namespace editing;

namespace Boxors {

namespace {

enum Edge { top, right, bottom, left };

bool isLevel(int edge) {
    return edge == top || edge == bottom;
}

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

void setRectangle(const Extents& sides) {
    setCorner(top, {sides.minX, sides.minY});
    setCorner(right, {sides.maxX, sides.minY});
    setCorner(bottom, {sides.maxX, sides.maxY});
    setCorner(left, {sides.minX, sides.maxY});
    setBoxEdgeTypes();
}

/// It stays about its centre; by a corner it also keeps its proportions.
void dragRectangle(const BoxPoint& held, Place pointer) {
    const MyPoint centre = box.asLaid.middle();
    float halfWidth = box.asLaid.width() / 2;
    float halfHeight = box.asLaid.height() / 2;
    if (held.kind == BoxPoint::corner) {
        const int diagonal = numbers::toInt32(PlotCtl::vectorAngle(0, 0, halfWidth, halfHeight));
        const float distance = PlotCtl::pointDistance(centre.x, centre.y, pointer.x, pointer.y);
        halfWidth = std::fabs(PlotCtl::cosTable[diagonal] * distance);
        halfHeight = std::fabs(PlotCtl::sinTable[diagonal] * distance);
    } else if (isLevel(held.edge)) {
        halfHeight = std::fabs(pointer.point().y - centre.y);
    } else {
        halfWidth = std::fabs(pointer.point().x - centre.x);
    }
    setRectangle({centre.x - halfWidth, centre.y - halfHeight, centre.x + halfWidth, centre.y + halfHeight});
}

/// Only across its edge.
void dragHandle(const BoxPoint& held, MyPoint step) {
    Segment& edge = box.boxEdges[held.edge];
    const bool isFirst = held.kind == BoxPoint::handle1;
    if (isLevel(held.edge)) {
        (isFirst ? edge.Hy1 : edge.Hy2) += step.y;
    } else {
        (isFirst ? edge.Hx1 : edge.Hx2) += step.x;
    }
}

/// Where the edges lie at every hundredth of the way down or across.
class Envelope {
  public:
    Envelope() {
        for (int edge = top; edge <= left; ++edge)
            for (int percent = 0; percent <= 100; ++percent)
                tables[edge][percent] = sample(edge, edge < bottom ? percent : 100 - percent);
    }

    /// Handles go by the place of their vertex, so that curves keep their direction there.
    Segment mapped(Segment segment) const {
        const Segment old = segment;
        map(segment.Vx1, segment.Vy1, old.vertex1());
        map(segment.Hx1, segment.Hy1, old.vertex1());
        map(segment.Vx2, segment.Vy2, old.vertex2());
        map(segment.Hx2, segment.Hy2, old.vertex2());
        if (segment.linetype == Segment::arc || segment.linetype == Segment::parabola) {
            segment.Hx2 = segment.Hx1;
            segment.Hy2 = segment.Hy1;
        }
        return segment;
    }

  private:
    static double sample(int index, int percent) {
        const Segment& edge = box.boxEdges[index];
        const auto across = isLevel(index) ? std::array{edge.Vy1, edge.Hy1, edge.Hy2, edge.Vy2}
                                           : std::array{edge.Vx1, edge.Hx1, edge.Hx2, edge.Vx2};
        if (edge.linetype != Segment::spline)
            return across[0] + (double{across[3]} - across[0]) * percent / 100;
        const auto& weights = curveWeights[percent].cubic;
        return weights[0] * across[0] + weights[1] * across[1] + weights[2] * across[2] +
               weights[3] * across[3];
    }

    void map(float& x, float& y, MyPoint vertex) const {
        const Extents& laid = box.asLaid;
        const auto percent = [](double offset, double size) {
            return std::min(numbers::toInt32(std::fabs(offset) * 100 / size), 100);
        };
        const int across = percent(double{vertex.x} - laid.minX, laid.width());
        const int down = percent(double{vertex.y} - laid.minY, laid.height());
        x = MyMath::toSingle(
            std::lerp(tables[left][down], tables[right][down], (double{x} - laid.minX) / laid.width()));
        y = MyMath::toSingle(
            std::lerp(tables[top][across], tables[bottom][across], (double{y} - laid.minY) / laid.height()));
    }

    std::array<std::array<double, 101>, 4> tables{};
};

}  // namespace

bool applyBoxors(BoxMode mode) {
    constexpr float margin = 10;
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
    const Envelope envelope;
    std::vector<Segment> preview;
    for (const Segment& segment : ArrayHandler::topLayer())
        if (segment.SegSelected()) preview.push_back(envelope.mapped(segment));
    return preview;
}

void applyEnvelope() {
    const Envelope envelope;
    for (Segment& segment : ArrayHandler::topLayer())
        if (segment.SegSelected()) segment = envelope.mapped(segment);
    applyBoxors(state.boxMode);
}

}  // namespace Boxors
