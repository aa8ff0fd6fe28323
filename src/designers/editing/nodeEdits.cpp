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
#include <array>
#include <cmath>
#include <iterator>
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

bool isLine(const Segment& segment) {
    return segment.linetype == Segment::line;
}

bool isSpline(const Segment& segment) {
    return segment.linetype == Segment::spline;
}

bool isOnChord(const Segment& segment, MyPoint handle) {
    const Vector chord = between(segment.vertex1(), segment.vertex2());
    return std::abs(cross(chord, between(segment.vertex1(), handle))) < 0.01 * chord.length();
}

/// Nobody has bent it yet: it lies on its chord, as a finger draws it.
bool isUnbent(const Segment& segment) {
    const bool isCurve =
        isSpline(segment) || segment.linetype == Segment::arc || segment.linetype == Segment::parabola;
    return isCurve && isOnChord(segment, segment.handle1()) && isOnChord(segment, segment.handle2());
}

/// The way on which a segment leaves its start.
Vector departure(const Segment& segment) {
    const MyPoint start = segment.vertex1();
    if (isSpline(segment) || segment.linetype == Segment::parabola)
        for (const MyPoint handle : {segment.handle1(), segment.handle2()})
            if (handle != start) return between(start, handle);
    std::vector<MyPoint> points;
    if (segment.linetype == Segment::arc) arcFlattener::getArc(points, segment, 100);
    if (points.size() < 3) return between(start, segment.vertex2());
    // The second step tells how the first one turned away.
    const Vector first = between(start, points[1]), second = between(start, points[2]);
    return {4 * first.x - second.x, 4 * first.y - second.y};
}

/// The same from its end, backwards.
Vector arrival(const Segment& segment) {
    Segment reversed;
    reversed.reverseCopy(segment);
    return departure(reversed);
}

/// A selected joint, which belongs to the segment that starts there.
struct Joint {
    std::size_t first, second;
};

std::vector<Joint> selectedJoints(std::span<const Segment> layer) {
    std::vector<Joint> joints;
    for (std::size_t i = 0; i < layer.size(); ++i) {
        const std::size_t previous = before(i, layer.size());
        if (layer[i].SelV1 == 1 && isJoined(layer[previous], layer[i])) joints.push_back({previous, i});
    }
    return joints;
}

void moveJoint(Layer& layer, Joint joint, MyPoint to) {
    setEnd(layer[joint.first], to);
    setStart(layer[joint.second], to);
}

/// The middle of a joint and its two neighbours.
MyPoint middleOf(const Layer& layer, Joint joint) {
    const MyPoint place = layer[joint.second].vertex1();
    const Vector back = between(place, layer[joint.first].vertex1());
    const Vector on = between(place, layer[joint.second].vertex2());
    return MyMath::moved(place, {(back.x + on.x) / 3, (back.y + on.y) / 3});
}

/// From one place to another, but no farther than that.
MyPoint towards(MyPoint from, MyPoint to, double farthest) {
    const Vector way = between(from, to);
    return way.length() > farthest ? MyMath::moved(from, way, farthest / way.length()) : to;
}

constexpr float noExtent = 0.001F;

/// Where a place goes when all that is around it gets its old size back.
MyPoint restored(MyPoint place, const Extents& is, const Extents& was) {
    const auto scale = [](float now, float before) { return now < noExtent ? 1 : double{before} / now; };
    const MyPoint from = is.middle(), to = was.middle();
    return MyMath::toPoint((double{place.x} - from.x) * scale(is.width(), was.width()) + to.x,
                           (double{place.y} - from.y) * scale(is.height(), was.height()) + to.y);
}

/// All lines keep the size that they have together, and their hold on the curves. Those that would shrink to
/// a line stay as they are.
void smoothLines(Layer& layer, std::span<const Joint> joints) {
    const Layer old = layer;
    for (const Joint joint : joints)
        if (isLine(old[joint.first]) && isLine(old[joint.second]))
            moveJoint(layer, joint, middleOf(old, joint));

    const auto counts = [](const Segment& segment) { return isLine(segment) && hasSelectedVertex(segment); };
    const Extents was = extentsOf(old, counts), is = extentsOf(layer, counts);
    const auto hasCollapsed = [](float now, float before) { return now < noExtent && before >= noExtent; };
    if (hasCollapsed(is.width(), was.width()) || hasCollapsed(is.height(), was.height())) {
        layer = old;
        return;
    }
    for (Segment& line : layer) {
        if (!isLine(line)) continue;
        if (line.SelV1 == 1) setStart(line, restored(line.vertex1(), is, was));
        if (line.SelV2 == 1) setEnd(line, restored(line.vertex2(), is, was));
    }
    for (std::size_t i = 0; i < layer.size(); ++i) {
        const std::size_t previous = before(i, layer.size());
        if (!isJoined(old[previous], old[i])) {
            // Level ends stay level, also where the other one is a curve's.
            if (isLine(old[previous])) setEnd(layer[previous], old[previous].vertex2());
            if (isLine(old[i])) setStart(layer[i], old[i].vertex1());
            continue;
        }
        if (isLine(layer[previous])) {
            setEnd(layer[previous], layer[i].vertex1());
        } else {
            setStart(layer[i], layer[previous].vertex2());
        }
    }
}

/// Curves that nobody has bent become ones that can be, with corners that are a little blunter. These are
/// drawn in by as much as the curves beside them swung out when it was tried.
void layCurves(Layer& layer, std::span<const Joint> joints, const Layer& tried) {
    constexpr double tremble = 5;  // of a finger
    const Layer old = layer;
    for (const Joint joint : joints) {
        const Segment &first = old[joint.first], &second = old[joint.second];
        if (!isUnbent(first) || !isUnbent(second)) continue;
        const std::array curves{first, second, tried[joint.first], tried[joint.second]};
        std::array chords = curves;
        for (Segment& chord : chords)
            chord.linetype = Segment::line;
        const MyPoint place = second.vertex1(), blunter = towards(place, middleOf(old, joint), tremble);
        const double farthest = std::min(first.segLength(), second.segLength()) / 7;
        moveJoint(layer, joint,
                  towards(place, restored(blunter, extentsOf(curves), extentsOf(chords)), farthest));
    }
    for (const Joint joint : joints)
        for (const std::size_t i : {joint.first, joint.second})
            if (isUnbent(old[i])) layer[i].SetLineType(Segment::spline);
}

/// The way on which a thread can run through a joint without a corner, if there are handles that can be moved
/// onto it. A line, an arc or a parabola gives its own.
std::optional<Vector> commonWay(const Segment& first, const Segment& second) {
    if (!isSpline(first) && !isSpline(second)) return {};
    const Vector back = arrival(first), on = departure(second);
    if (back.length() == 0 || on.length() == 0) return {};
    const double fromFirst = isSpline(second) ? 1 / back.length() : 0;
    const double fromSecond = isSpline(first) ? 1 / on.length() : 0;
    const Vector way{on.x * fromSecond - back.x * fromFirst, on.y * fromSecond - back.y * fromFirst};
    if (dot(back, way) >= 0 || dot(on, way) <= 0) return {};
    return Vector{way.x / way.length(), way.y / way.length()};
}

/// How far a curve turns away from its chord: the sine of the angle.
double bend(Vector chord, Vector way) {
    return std::abs(cross(chord, way)) / (chord.length() * way.length());
}

/// The handles beside a joint move to the nearest place on one line.
void roundCorners(Layer& layer, std::span<const Joint> joints) {
    std::vector<std::optional<Vector>> ways(layer.size());  // through the joint where each segment starts
    for (const Joint joint : joints)
        ways[joint.second] = commonWay(layer[joint.first], layer[joint.second]);

    // A loop or a scallop would become flat. Two that meet would lose half of their bulge.
    const auto keepsBulge = [&](std::size_t i) {
        constexpr double least = 0.55;
        const Segment& curve = layer[i];
        if (!isSpline(curve)) return true;
        if (curve.vertex1() == curve.vertex2()) return false;
        const Vector chord = between(curve.vertex1(), curve.vertex2());
        const Vector start = departure(curve), end = arrival(curve);
        const double was = bend(chord, start) + bend(chord, end);
        const double is =
            bend(chord, ways[i].value_or(start)) + bend(chord, ways[(i + 1) % layer.size()].value_or(end));
        return is >= least * was;
    };
    std::vector<Joint> corners;
    std::ranges::copy_if(joints, std::back_inserter(corners), [&](Joint joint) {
        return ways[joint.second] && keepsBulge(joint.first) && keepsBulge(joint.second);
    });
    for (const Joint joint : corners) {
        const Vector way = *ways[joint.second];
        const MyPoint place = layer[joint.second].vertex1();
        Segment &first = layer[joint.first], &second = layer[joint.second];
        // A long piece would swing far out beside a short one, unless somebody has placed its handle.
        const double third = std::min(first.segLength(), second.segLength()) / 3;
        const auto bringOnto = [&](const Segment& curve, float& x, float& y) {
            const MyPoint handle = isOnChord(curve, {x, y}) ? towards(place, {x, y}, third) : MyPoint{x, y};
            const MyPoint to = MyMath::moved(place, way, dot(between(place, handle), way));
            x = to.x;
            y = to.y;
        };
        if (isSpline(first)) bringOnto(first, first.Hx2, first.Hy2);
        if (isSpline(second)) bringOnto(second, second.Hx1, second.Hy1);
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
    Layer layer(topLayer().begin(), topLayer().end());
    const std::vector<Joint> joints = selectedJoints(layer);
    if (joints.empty()) return;
    smoothLines(layer, joints);
    const Layer old = layer;
    for (int round = 0; round < 2; ++round) {  // The first one shows how far curves swing out.
        const Layer tried = layer;
        layer = old;
        layCurves(layer, joints, tried);
        roundCorners(layer, joints);
    }
    replaceLayer(layer);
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

}  // namespace ArrayHandler
