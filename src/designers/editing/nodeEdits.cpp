#include "designers/editing/nodeEdits.h"

#include "core/asking/messageBox.h"
#include "designers/editing/extents.h"
#include "designers/editing/transformBox.h"
#include "geometry/curves/arcFlattener.h"
#include "geometry/points/mathBasics.h"
#include "pattern/Flatten.h"
#include "pattern/segmentStore.h"

#include <algorithm>
#include <complex>
#include <optional>

using namespace editing;

namespace ArrayHandler {

namespace {

using Layer = std::vector<Segment>;

void replaceLayer(const Layer& layer) {
    if (!hasRoomFor(std::ssize(layer))) return;
    setSpareBuffer();
    std::ranges::copy(layer, &spareBuffer()[0]);
    flipBuffer(static_cast<int>(layer.size()));
}

Segment unselected(Segment segment) {
    segment.UnSelectSeg();
    return segment;
}

bool runsOn(const Segment& before, const Segment& after) {
    return before.linetype == Segment::line && after.linetype == Segment::line && isJoined(before, after) &&
           std::abs(before.angle() - after.angle()) <= 2;
}

/// The last segment comes before the first.
std::size_t before(std::size_t position, std::size_t count) {
    return (position + count - 1) % count;
}

/// A joint belongs to the segment that starts there.
std::vector<std::size_t> selectedJoints(std::span<const Segment> layer) {
    std::vector<std::size_t> joints;
    for (std::size_t i = 0; i < layer.size(); ++i)
        if (layer[i].SelV1 == 1 && isJoined(layer[before(i, layer.size())], layer[i])) joints.push_back(i);
    return joints;
}

MyPoint smoothedJoint(const Segment& first, const Segment& second) {
    constexpr double weight = 0.333;
    return MyMath::toPoint(weight * (double{second.Vx1} + first.Vx1 + second.Vx2),
                           weight * (double{second.Vy1} + first.Vy1 + second.Vy2));
}

constexpr float noExtent = 0.001F;

void restoreSelectionSize(Layer& layer, const Extents& old, const Extents& now) {
    const auto factor = [](double wanted, double is) {
        return wanted == 0 || is < noExtent ? 1 : wanted / is;
    };
    const double across = factor(old.width(), now.width());
    const double down = factor(old.height(), now.height());
    const auto restored = [&, from = now.middle(), to = old.middle()](MyPoint point) {
        return MyMath::toPoint((double{point.x} - from.x) * across + to.x,
                               (double{point.y} - from.y) * down + to.y);
    };
    for (Segment& segment : layer) {
        if (segment.SelV1 == 1) setStart(segment, restored(segment.vertex1()));
        if (segment.SelV2 == 1) setEnd(segment, restored(segment.vertex2()));
    }
}

/// An arc keeps its shape.
void moveVertex(Segment& segment, MyPoint to) {
    const Segment old = segment;
    (segment.SelV1 == 1 ? setStart : setEnd)(segment, to);
    if (segment.linetype == Segment::arc) segment.CenterArcHandle(old);
}

/// A curve is turned and sized with its ends.
void carryHandles(Segment& segment, const Segment& old) {
    using Complex = std::complex<double>;
    const auto number = [](MyPoint point) { return Complex(point.x, point.y); };
    const Complex from = number(old.vertex1()), to = number(segment.vertex1());
    const Complex oldSpan = number(old.vertex2()) - from;
    const Complex turn =
        std::abs(oldSpan) < noExtent ? Complex(1) : (number(segment.vertex2()) - to) / oldSpan;
    const auto carried = [&](MyPoint handle) {
        const Complex place = to + (number(handle) - from) * turn;
        return MyMath::toPoint(place.real(), place.imag());
    };
    const MyPoint first = carried(old.handle1()), second = carried(old.handle2());
    segment.Hx1 = first.x;
    segment.Hy1 = first.y;
    segment.Hx2 = second.x;
    segment.Hy2 = second.y;
}

}  // namespace

void insertSegments() {
    constexpr float shortened = 0.8F;
    const auto layer = topLayer();
    Layer result;
    result.reserve(layer.size());
    for (std::size_t i = 0; i < layer.size(); ++i) {
        result.push_back(unselected(layer[i]));
        if (i + 1 == layer.size() || layer[i].SelV2 != 1 || layer[i + 1].SelV1 != 1) continue;
        Segment next = unselected(layer[++i]);
        if (isJoined(result.back(), next)) {
            result.back().StretchV2(shortened);
            next.StretchV1(shortened);
        }
        result.push_back(makeLine(result.back().vertex2(), next.vertex1(), editing::state.drawLineType));
        result.push_back(next);
    }
    replaceLayer(result);
    Boxors::endBoxMode();
}

void deleteSegments() {
    if (topLayer().empty()) return;
    Layer result;
    for (const Segment& segment : topLayer())
        if (!segment.SegSelected()) result.push_back(unselected(segment));
    replaceLayer(result);
    Boxors::endBoxMode();
}

void simplify() {
    Layer result;
    for (const Segment& segment : topLayer()) {
        if (!result.empty() && runsOn(result.back(), segment)) {
            setEnd(result.back(), segment.vertex2());
        } else {
            result.push_back(segment);
        }
    }
    replaceLayer(result);
}

void smoothSelected() {
    const auto layer = topLayer();
    const Extents old = extentsOf(layer, hasSelectedVertex);
    if (layer.size() < 2 || old.isEmpty()) return;

    Layer result(layer.begin(), layer.end());
    const auto joints = selectedJoints(layer);
    const auto closeJoints = [&] {
        for (const std::size_t i : joints)
            setEnd(result[before(i, result.size())], result[i].vertex1());
    };
    for (const std::size_t i : joints)
        setStart(result[i], smoothedJoint(layer[before(i, layer.size())], layer[i]));
    closeJoints();

    const Extents now = extentsOf(result, hasSelectedVertex);
    if (now.width() < noExtent && now.height() < noExtent) return;
    restoreSelectionSize(result, old, now);
    closeJoints();
    for (std::size_t i = 0; i < result.size(); ++i)
        carryHandles(result[i], layer[i]);
    replaceLayer(result);
}

void snapNodes() {
    Boxors::endBoxMode();
    if (std::ranges::any_of(topLayer(), &Segment::SegSelected)) {
        TsUtilities::tsMessageBox("Snap not Allowed",
                                  "Both nodes of the same segment cannot be snapped together.", "OK");
        return;
    }
    std::optional<MyPoint> target;
    for (Segment& segment : topLayer()) {
        if (!hasSelectedVertex(segment)) continue;
        if (target) {
            moveVertex(segment, *target);
        } else {
            target = segment.SelV1 == 1 ? segment.vertex1() : segment.vertex2();
        }
    }
    unselectAll();
}

void moveStartPoint() {
    const auto layer = topLayer();
    const auto start = std::ranges::find(layer, 1, &Segment::SelV1);
    Layer result(start, layer.end());
    result.insert(result.end(), layer.begin(), start);
    replaceLayer(result);
    unselectAll();
}

void flattenCurves() {
    Layer result;
    std::vector<MyPoint> points;
    for (const Segment& segment : topLayer()) {
        if (segment.linetype == Segment::line) {
            result.push_back(segment);
            continue;
        }
        arcFlattener::getLineTypesPoints(points, segment, 25);
        if (!hasRoomFor(std::ssize(result) + std::ssize(points) - 1)) return;
        for (std::size_t i = 1; i < points.size(); ++i)
            result.emplace_back(segment).makeSeg(Segment::line, points[i - 1].x, points[i - 1].y, 0, 0, 0, 0,
                                                 points[i].x, points[i].y, segment.kolor);
    }
    replaceLayer(result);
}

void flattenPattern() {
    Flatten::flattenSegments(topLayer());
    const auto& lines = Flatten::state.flatLines;
    // A full table has left the rest out.
    if (!hasRoomFor(std::ssize(lines) + 1)) return;
    Layer result(lines.size());
    for (std::size_t i = 0; i < lines.size(); ++i)
        result[i].makeSeg(Segment::line, lines[i].x1, lines[i].y1, 0, 0, 0, 0, lines[i].x2, lines[i].y2,
                          lines[i].colour);
    replaceLayer(result);
}

std::string flattenPatternToText() {
    flattenPattern();
    std::string text;
    for (const Segment& line : topLayer())
        text += line.vertex1().toString() + ':';
    return text.empty() ? text : text + topLayer().back().vertex2().toString();
}

}  // namespace ArrayHandler
