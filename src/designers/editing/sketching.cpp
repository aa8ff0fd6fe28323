/*
 * Turns finger strokes into segments at the end of the top layer and pulls ends that nearly meet
 * exactly together. A stroke gets its start from strokeStart, addSketchSegment appends it, and
 * dropShortEnd may take the last piece off again. pointSnap then works on what is left, mirrors
 * first, because the pattern's two outer ends are snapped to the first mirror at the end. All but
 * strokeStart act on the shared segment store and its count.
 */
#include "designers/editing/sketching.h"

#include "core/text/numbers.h"
#include "pattern/plot/preferences.h"
#include "pattern/segmentStore.h"

#include <cmath>

using editing::isJoined;
using editing::setEnd;
using editing::setStart;

// Without lines the first tap stands in for their end. A press 10 across and 10 down from it gives
// 200 and still continues there; 10 and 11 give 221, and the stroke starts at the press unless
// lines always continue.
MyPoint editing::strokeStart(std::span<const Segment> lines, Place press) {
    constexpr double nearSquared = 200;
    if (lines.empty() && !state.firstTap) return press.point();
    const MyPoint end = lines.empty() ? *state.firstTap : lines.back().vertex2();
    const double dx = numbers::toInt32(double{end.x} - press.x);
    const double dy = numbers::toInt32(double{end.y} - press.y);
    return preferences::state.autoContinuous || dx * dx + dy * dy <= nearSquared ? end : press.point();
}

namespace ArrayHandler {

namespace {

constexpr float snapWindow = 40;

bool isClose(MyPoint a, MyPoint b) {
    return std::fabs(a.x - b.x) < snapWindow && std::fabs(a.y - b.y) < snapWindow;
}

// Neither end ever goes onto the other one: the line would be gone.

bool snapStart(Segment& line, MyPoint to) {
    if (!isClose(line.vertex1(), to) || to == line.vertex2()) return false;
    setStart(line, to);
    return true;
}

bool snapEnd(Segment& line, MyPoint to) {
    if (!isClose(line.vertex2(), to) || to == line.vertex1()) return false;
    setEnd(line, to);
    return true;
}

// In each pair only the later mirror moves, so a mirror that others have snapped to is not pulled
// away by them.
void snapMirrors(std::span<Segment> lines) {
    for (std::size_t i = 0; i < lines.size(); ++i) {
        for (Segment& later : lines.subspan(i + 1)) {
            snapStart(later, lines[i].vertex2());
            snapEnd(later, lines[i].vertex1());
            snapStart(later, lines[i].vertex1());
            snapEnd(later, lines[i].vertex2());
        }
    }
}

// Needs at least two segments, since the one before the last is read. A start that is already
// joined to it stays put.
void snapLastSegment(std::span<Segment> layer) {
    Segment& last = layer.back();
    const auto others = layer.first(layer.size() - 1);
    const bool startStays = isJoined(others.back(), last);
    bool isStartSnapped = startStays;
    bool isEndSnapped = false;
    for (const Segment& other : others) {
        // The start of another segment can take an end that has already snapped, but the end of
        // another only one that is still free. The search stops once both are settled.
        if (!startStays && snapStart(last, other.vertex1())) isStartSnapped = true;
        if (!isStartSnapped) isStartSnapped = snapStart(last, other.vertex2());
        if (snapEnd(last, other.vertex1())) isEndSnapped = true;
        if (!isEndSnapped) isEndSnapped = snapEnd(last, other.vertex2());
        if (isStartSnapped && isEndSnapped) return;
    }
}

}  // namespace

bool addSketchSegment(MyPoint from, editing::Place to) {
    if (from == to.point() || !editing::hasRoomFor(state.segmentCount + 1)) return false;
    activeBuffer()[state.segmentCount] = editing::makeLine(from, to.point(), editing::state.drawLineType);
    addSegmentCount(1);
    return true;
}

void dropShortEnd() {
    // A lone segment is kept however short it is.
    if (editing::state.pointSnapOn && state.segmentCount > 1 && topLayer().back().segLength() < snapWindow)
        addSegmentCount(-1);
}

void pointSnap() {
    if (!editing::state.pointSnapOn) return;
    const auto layer = topLayer();
    snapMirrors(mirrors());
    if (layer.size() > 1) snapLastSegment(layer);
    if (layer.empty() || mirrors().empty()) return;
    snapStart(layer.front(), mirrors().front().vertex1());
    snapEnd(layer.back(), mirrors().front().vertex2());
}

}  // namespace ArrayHandler
