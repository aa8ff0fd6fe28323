/*
 * Finds the point that a press means, and selects, moves and retypes parts of the top layer.
 * findPointAt() turns a press into a Grab and writes the picked segment back to the layer;
 * movingSegments() lists the positions that hold a selected point, and moveSelectedPoints() shifts
 * the points of those. What is selected is kept in the segments themselves, so these functions
 * work together through the layer and not through variables of their own.
 */
#include "designers/editing/selection.h"

#include "core/text/numberHelpers.h"
#include "geometry/points/mathBasics.h"
#include "pattern/segmentStore.h"

#include <map>
#include <optional>
#include <ranges>

using editing::Grab;
using editing::isJoined;
using editing::Place;

namespace ArrayHandler {

namespace {

MyPoint pointOf(const Segment& segment, Segment::Hit part) {
    if (part == Segment::hitHandle1) return segment.handle1();
    if (part == Segment::hitHandle2) return segment.handle2();
    return part == Segment::hitVertex1 ? segment.vertex1() : segment.vertex2();
}

/// A handle that is not shown would take the press from the node beside it, and move nothing.
Grab pick(Place place, int reach) {
    // Runs from the back, so where several segments have a point within reach, the last one in the
    // layer gets the press.
    for (Segment& segment : topLayer() | std::views::reverse) {
        // PointSelected() works on a copy, which is written back only once the hit is accepted. A
        // refused handle thus leaves no trace in the layer. The test for handles relies on their
        // Hit values lying below hitVertex1.
        Segment picked = segment;
        const Segment::Hit part = picked.PointSelected(place.x, place.y, reach);
        if (part == Segment::hitNothing || (part < Segment::hitVertex1 && !segment.SegSelected())) continue;
        segment = picked;
        return {part, Place::nearest(pointOf(segment, part))};
    }
    return {};
}

/// Of those that can be seen.
std::optional<MyPoint> nearestPoint(Place press, double reach) {
    std::optional<MyPoint> nearest;
    const auto consider = [&](MyPoint point) {
        const double distance = MyMath::distancePoints(point, press.point());
        if (distance > reach) return;
        // The reach shrinks to the best distance so far, so a later point has to be at least as
        // near. With distances of 10, 15 and 10 the third point is taken, since an equal distance
        // does not return early.
        reach = distance;
        nearest = point;
    };
    for (const Segment& segment : topLayer()) {
        consider(segment.vertex1());
        consider(segment.vertex2());
        if (!segment.SegSelected() || segment.linetype == Segment::line) continue;
        consider(segment.handle1());
        consider(segment.handle2());
    }
    return nearest;
}

bool isSharp(const Segment& before, const Segment& after) {
    return Utils::angleDifference(before.angle(), after.angle()) >= 95;
}

bool isSmoothJoint(const Segment& before, const Segment& after) {
    return isJoined(before, after) && !isSharp(before, after);
}

/// Marks all that is connected with a segment, and returns it.
template <typename IsConnected>
std::span<Segment> markRun(std::size_t position, int mark, IsConnected isConnected) {
    // Grows in both directions until a neighbour is not connected. With breaks after segments 1
    // and 4, position 3 gives the run 2 to 4. The search stops at the ends of the layer and does
    // not go round from the last segment to the first, even in a closed figure.
    const auto layer = topLayer();
    std::size_t first = position;
    std::size_t last = position;
    while (first > 0 && isConnected(layer[first - 1], layer[first]))
        --first;
    while (last + 1 < layer.size() && isConnected(layer[last], layer[last + 1]))
        ++last;
    const auto run = layer.subspan(first, last - first + 1);
    for (Segment& segment : run) {
        segment.SelV1 = segment.SelV2 = mark;
        segment.UnSelectHandles();
    }
    return run;
}

void selectSection(std::size_t position, int mark) {
    markRun(position, mark, isJoined);
}

/// The corners themselves stay out, so that smoothing leaves them sharp.
void selectToCorners(std::size_t position, int mark) {
    const auto run = markRun(position, mark, isSmoothJoint);
    // front() and back() can be used without a test, because a run holds at least the segment at
    // its position.
    run.front().SelV1 = 0;
    if (&run.back() != &topLayer().back()) run.back().SelV2 = 0;
}

}  // namespace

// A direct hit within the handle size comes first; only a miss looks for the nearest point within
// the finger's reach. That point is then picked again with a reach of 1, which is enough: rounding
// to whole units shifts it by at most half a unit on each axis, about 0.71 in all.
Grab findPointAt(Place press) {
    if (const Grab grab = pick(press, editing::state.handleSize)) return grab;
    const auto nearest = nearestPoint(press, editing::state.fingerReach);
    return nearest ? pick(Place::nearest(*nearest), 1) : Grab{};
}

void clearPickedPoints() {
    for (const auto lines : {topLayer(), mirrors()})
        for (Segment& line : lines)
            line.ClearPointSelect();
}

// One selected vertex or handle is enough to be listed. The result holds positions, which
// moveSelectedPoints() looks up again, so it is valid only until segments are added, removed or
// reordered.
std::vector<int> movingSegments() {
    std::vector<int> moving;
    for (int i = 0; const Segment& segment : topLayer()) {
        if (segment.SelV1 > 0 || segment.SelV2 > 0 || segment.SelH1 > 0 || segment.SelH2 > 0)
            moving.push_back(i);
        ++i;
    }
    return moving;
}

void moveSelectedPoints(std::span<const int> moving, const Grab& grab, Place from, Place to) {
    for (const int position : moving) {
        Segment& segment = activeBuffer()[position];
        if (grab.isVertex()) {
            segment.MoveSelected(to.x - from.x, to.y - from.y);
        } else if (segment.linetype == Segment::arc) {
            // Handles of an arc are given the place itself, the others the distance. From (10, 10)
            // to (15, 8), an arc receives 15, 8 and a spline 5, -2.
            segment.MoveSelectedHandles(to.x, to.y);
        } else {
            segment.MoveSelectedHandles(to.x - from.x, to.y - from.y);
        }
    }
}

void boxSelectSegments(Place corner, Place otherCorner) {
    using enum editing::MassSelection;
    const auto layer = topLayer();
    for (std::size_t i = 0; i < layer.size(); ++i) {
        const int changes = layer[i].BoxSel(corner.x, corner.y, otherCorner.x, otherCorner.y);
        if (changes == 0) continue;
        // The whole run follows the first segment that the box changed: it is selected if that one
        // had a vertex selected, and otherwise unselected. Both returns end the search there, so
        // later segments inside the box are not tested. Without mass selection the loop goes on
        // through the layer.
        const int mark = changes & (Segment::vertex1Selected | Segment::vertex2Selected) ? 1 : 0;
        if (editing::state.massSelection == sections) return selectSection(i, mark);
        if (editing::state.massSelection == corners) return selectToCorners(i, mark);
    }
}

void selectAll() {
    for (Segment& segment : topLayer())
        segment.selectSeg();
}

void invertSelection() {
    for (Segment& segment : topLayer()) {
        // Anything other than 1 counts as unselected and becomes 1.
        segment.SelV1 = segment.SelV1 == 1 ? 0 : 1;
        segment.SelV2 = segment.SelV2 == 1 ? 0 : 1;
    }
}

void unselectSharpJoints() {
    const auto layer = topLayer();
    for (std::size_t i = 0; i < layer.size(); ++i) {
        // The last segment is paired with the first, so the joint that closes a figure is tested
        // as well. A single segment is paired with itself; its angle does not differ from its own,
        // so it stays as it is.
        Segment& next = layer[(i + 1) % layer.size()];
        if (isJoined(layer[i], next) && isSharp(layer[i], next)) layer[i].SelV2 = next.SelV1 = 0;
    }
}

void setSelectedLineType(std::string_view name) {
    const std::map<std::string_view, int> types{{"Line", Segment::line},
                                                {"Spline", Segment::spline},
                                                {"Arc", Segment::arc},
                                                {"Parabola", Segment::parabola},
                                                {"Mirror", Segment::singleMirror}};
    const auto type = types.find(name);
    for (Segment& segment : topLayer()) {
        if (!segment.SegSelected()) continue;
        // A name that is not in the table changes no type, but the handles are unselected all the
        // same.
        if (type != types.end()) segment.SetLineType(type->second);
        segment.UnSelectHandles();
    }
}

}  // namespace ArrayHandler
