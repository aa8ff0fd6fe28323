#include "designers/editing/nodeEdits.h"

#include "core/asking/messageBox.h"
#include "core/text/numberHelpers.h"
#include "designers/editing/extents.h"
#include "designers/editing/transformBox.h"
#include "geometry/curves/arcFlattener.h"
#include "geometry/points/Vector.h"
#include "pattern/Flatten.h"
#include "pattern/segmentStore.h"

#include <algorithm>
#include <cmath>
#include <optional>

using namespace editing;
using MyMath::between;
using MyMath::cross;
using MyMath::dot;
using MyMath::Vector;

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
           Utils::angleDifference(before.angle(), after.angle()) <= 2;
}

/// The last segment comes before the first.
std::size_t before(std::size_t position, std::size_t count) {
    return (position + count - 1) % count;
}

Segment reversed(const Segment& segment) {
    Segment result;
    result.reverseCopy(segment);
    return result;
}

/// Whether its handles lie where its ends head for.
bool isCurve(const Segment& segment) {
    return segment.linetype == Segment::spline || segment.linetype == Segment::parabola;
}

/// The way that a segment takes from its start: to a handle, or as far as it is straight.
Vector departure(const Segment& segment) {
    const MyPoint start = segment.vertex1();
    if (isCurve(segment))
        for (const MyPoint handle : {segment.handle1(), segment.handle2()})
            if (handle != start) return between(start, handle);
    std::vector<MyPoint> points;
    if (segment.linetype == Segment::arc) arcFlattener::getArc(points, segment, 100);
    if (points.size() < 3) return between(start, segment.vertex2());
    // The second step tells how the first one turned away. A third of the arc is as far as a handle would be.
    constexpr double steps = 100 / 6.0;
    const Vector first = between(start, points[1]), second = between(start, points[2]);
    return {steps * (4 * first.x - second.x), steps * (4 * first.y - second.y)};
}

/// Whether the thread turns by less than two degrees there.
bool isSmooth(const Segment& before, const Segment& after) {
    constexpr double slope = 0.035;
    const Vector back = departure(reversed(before)), on = departure(after);
    return std::abs(cross(back, on)) <= -slope * dot(back, on);
}

/// Where the way runs on from one arch to the next. Rounded, both would be flat.
bool isBetweenArches(const Segment& before, const Segment& after) {
    const Vector back = between(before.vertex2(), before.vertex1());
    const Vector on = between(after.vertex1(), after.vertex2());
    constexpr double cosine = 0.7;
    const bool runsOn = dot(back, on) < -cosine * back.length() * on.length();
    return runsOn && cross(back, departure(reversed(before))) * cross(on, departure(after)) < 0;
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
    const MyPoint joint = second.vertex1();
    if (first.linetype == Segment::line && second.linetype == Segment::line)
        return MyMath::toPoint(weight * (double{joint.x} + first.Vx1 + second.Vx2),
                               weight * (double{joint.y} + first.Vy1 + second.Vy2));
    // A curve runs smoothly through any place between the two: through one near the nearer.
    const Vector back = departure(reversed(first)), on = departure(second);
    const double reach = back.length() + on.length();
    return MyMath::moved(MyMath::moved(joint, back, on.length() / reach), on, back.length() / reach);
}

void setSecondHandle(Segment& segment, MyPoint to) {
    segment.Hx2 = to.x;
    segment.Hy2 = to.y;
}

/// A line whose other end has moved no longer leads into its curve: that turns with it.
void keepSmooth(Segment& first, Segment& second) {
    if (isSmooth(first, second)) return;
    const auto leadOn = [](const Segment& line, MyPoint handle) {
        const Vector way = between(line.vertex1(), line.vertex2());
        const double reach = MyMath::distancePoints(line.vertex2(), handle);
        return MyMath::moved(line.vertex2(), way, reach / way.length());
    };
    if (first.linetype == Segment::line && second.linetype == Segment::spline) {
        const MyPoint handle = leadOn(first, second.handle1());
        second.Hx1 = handle.x;
        second.Hy1 = handle.y;
    }
    if (first.linetype == Segment::spline && second.linetype == Segment::line)
        setSecondHandle(first, leadOn(reversed(second), first.handle2()));
}

constexpr float noExtent = 0.001F;

bool hasCollapsed(float now, float old) {
    return now < noExtent && old >= noExtent;
}

/// The curves keep their shape.
void restoreSelectionSize(Layer& layer, const Extents& old, const Extents& now) {
    const double across = now.width() < noExtent ? 1 : double{old.width()} / now.width();
    const double down = now.height() < noExtent ? 1 : double{old.height()} / now.height();
    const auto restore = [&, from = now.middle(), to = old.middle()](float& x, float& y) {
        x = MyMath::toSingle((double{x} - from.x) * across + to.x);
        y = MyMath::toSingle((double{y} - from.y) * down + to.y);
    };
    for (Segment& segment : layer) {
        if (segment.SelV1 == 1) {
            restore(segment.Vx1, segment.Vy1);
            restore(segment.Hx1, segment.Hy1);
        }
        if (segment.SelV2 == 1) {
            restore(segment.Vx2, segment.Vy2);
            restore(segment.Hx2, segment.Hy2);
        }
        if (segment.linetype == Segment::arc || segment.linetype == Segment::parabola)
            setSecondHandle(segment, segment.handle1());
    }
}

/// An arc keeps its shape.
void moveVertex(Segment& segment, MyPoint to) {
    const Segment old = segment;
    (segment.SelV1 == 1 ? setStart : setEnd)(segment, to);
    if (segment.linetype == Segment::arc) segment.CenterArcHandle(old);
}

}  // namespace

void insertSegments() {
    const auto layer = topLayer();
    const std::size_t count = layer.size();
    const auto isSelected = [&](std::size_t i) {
        return count > 1 && layer[before(i, count)].SelV2 == 1 && layer[i].SelV1 == 1;
    };
    const auto givesRoom = [&](std::size_t i) {
        return isSelected(i) && isJoined(layer[before(i, count)], layer[i]);
    };
    Layer pieces(layer.begin(), layer.end());
    for (std::size_t i = 0; i < count; ++i) {
        // A fifth at either end
        const bool isShortened = givesRoom((i + 1) % count);
        if (isShortened) pieces[i].StretchV2(0.8F);
        if (givesRoom(i)) pieces[i].StretchV1(isShortened ? 0.75F : 0.8F);
    }
    Layer result;
    for (std::size_t i = 0; i < count; ++i) {
        const std::size_t next = (i + 1) % count;
        result.push_back(unselected(pieces[i]));
        const MyPoint from = pieces[i].vertex2(), to = pieces[next].vertex1();
        // The last piece and the first only belong together where the figure is closed.
        if ((next == 0 ? givesRoom(next) : isSelected(next)) && from != to)
            result.push_back(makeLine(from, to, editing::state.drawLineType));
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
    const auto previous = [count = layer.size()](std::size_t i) { return before(i, count); };
    auto joints = selectedJoints(layer);
    const auto corners = std::ranges::stable_partition(joints, [&](std::size_t i) {
        return isSmooth(layer[previous(i)], layer[i]) || isBetweenArches(layer[previous(i)], layer[i]);
    });
    if (corners.empty()) return;

    Layer result(layer.begin(), layer.end());
    for (const std::size_t i : corners) {
        setStart(result[i], smoothedJoint(layer[previous(i)], layer[i]));
        setEnd(result[previous(i)], result[i].vertex1());
    }
    for (const std::size_t i : std::ranges::subrange(joints.begin(), corners.begin()))
        keepSmooth(result[previous(i)], result[i]);
    const Extents old = extentsOf(layer, hasSelectedVertex), now = extentsOf(result, hasSelectedVertex);
    if (hasCollapsed(now.width(), old.width()) || hasCollapsed(now.height(), old.height())) return;
    restoreSelectionSize(result, old, now);
    for (const std::size_t i : joints)
        setEnd(result[previous(i)], result[i].vertex1());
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
