#include "placement/shaped/ends/EndPointAdjust.h"

#include "core/text/numbers.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/sewingValues.h"
#include "geometry/points/Vector.h"
#include "ui/launchers.h"

#include <algorithm>
#include <array>
#include <cmath>

using End = EndPointEntry::End;
using Edge = EndPointEntry::Edge;

namespace {

bool isBreak(MyPoint end, MyPoint nextStart) {
    constexpr float widestJoint = 0.01F;
    return std::fabs(nextStart.x - end.x) > widestJoint || std::fabs(nextStart.y - end.y) > widestJoint;
}

Edge getEdgeCode(MyPoint point, std::span<const MyPoint> corners) {
    constexpr std::array edges{Edge::top, Edge::right, Edge::bottom, Edge::left};
    if (corners.size() < edges.size()) return Edge::noZone;
    Edge edge = Edge::inside;
    double nearest = 0.01;
    for (std::size_t i = 0; i < edges.size(); ++i) {
        const MyPoint from = corners[i];
        const MyPoint to = corners[(i + 1) % edges.size()];
        const double distance =
            MyMath::distancePointToLineSegment(from.x, from.y, to.x, to.y, point.x, point.y);
        if (distance < 0 || distance >= nearest) continue;
        nearest = distance;
        edge = edges[i];
    }
    return edge;
}

// Nudges come after the stitches were clipped, so they have to stop at the safe area themselves. What lies
// just outside it already gets no farther out.
MyPoint shiftedWithinSafeArea(MyPoint point, double dx, double dy) {
    const auto shifted = [](double value, double shift, double limit) {
        return std::clamp(value + shift, std::min(value, 0.0), std::max(value, limit));
    };
    const auto& area = sewingValues::state;
    return MyMath::toPoint(shifted(point.x, dx, area.safeAreaWidth),
                           shifted(point.y, dy, area.safeAreaHeight));
}

// Over how many stitches a nudge fades out: never so many that those of both ends of a piece meet.
int getNudgeSpread(const EndPointEntry& entry) {
    constexpr double shiftPerStitch = 0.015;
    const float length = MyMath::toSingle(MyMath::distancePoints(entry.found, entry.nudged));
    return std::max(1, std::min(numbers::toInt32(std::floor(length / shiftPerStitch)), entry.totalSegs / 2));
}

}  // namespace

void EndPointAdjust::init(std::span<const PlotLine> stitches, std::span<const MyPoint> zoneCorners) {
    *this = {};
    zone.assign(zoneCorners.begin(), zoneCorners.end());
    const int count = static_cast<int>(stitches.size());
    int first = 0;
    for (int last = 0; last < count; ++last) {
        const MyPoint end = stitches[last].end();
        if (last + 1 < count && !isBreak(end, stitches[last + 1].start())) continue;
        const MyPoint start = stitches[first].start();
        entries.push_back({first + 1, End::start, last - first, start, start, getEdgeCode(start, zone)});
        entries.push_back({last + 1, End::end, last - first, end, end, getEdgeCode(end, zone)});
        first = last + 1;
    }
}

int EndPointAdjust::findCurrentIDX(int stitch) const {
    const auto entry = std::ranges::find(entries, stitch, &EndPointEntry::idx);
    return entry == entries.end() ? -1 : static_cast<int>(entry - entries.begin());
}

void EndPointAdjust::setIdx(int position) {
    selection = std::max(0, std::min(position, getLastEndPoint() - 1));
}

EndPointEntry EndPointAdjust::selected() const {
    return entries.empty() ? EndPointEntry{} : entries[selection];
}

void EndPointAdjust::whichpoint(MyPoint place) {
    double nearest = 1;
    for (int position = 0; position < getLastEndPoint(); ++position) {
        const double distance = MyMath::distancePoints(place, entries[position].nudged);
        if (distance >= nearest) continue;
        nearest = distance;
        selection = position;
    }
}

bool EndPointAdjust::isStartIdx(bool vlCheck) const {
    const EndPointEntry entry = selected();
    if (vlCheck && entry.whichEdge == Edge::top) return true;
    return entry.whichEnd == End::start && (entry.whichEdge == Edge::left || entry.whichEdge == Edge::right);
}

std::optional<int> EndPointAdjust::selectSewStart() {
    if (entries.size() <= 2) return {};
    std::string starts;
    for (int number = 1; number <= getLastEndPoint(); number += 2) {
        if (!starts.empty()) starts += ',';
        numbers::append(starts, number);
    }
    const std::string answer = Utils::showChoiceDialog(starts, "Select the Sewing Start Point");
    if (!numbers::isNumber(answer)) return {};
    setIdx(numbers::toInt(answer) - 1);
    return endpointIDX();
}

void EndPointAdjust::setNudgeStatus() {
    isActive = std::ranges::any_of(entries, &EndPointEntry::pointNudged);
}

void EndPointAdjust::nudgePoint(float dx, float dy) {
    if (entries.empty()) return;
    MyPoint& point = entries[selection].nudged;
    point = shiftedWithinSafeArea(point, dx, dy);
}

void EndPointAdjust::nudgeByNothing() {
    constexpr float unseen = 0.0001F;
    nudgePoint(-unseen, 0);
    if (!selected().pointNudged()) nudgePoint(unseen, 0);  // on the left edge
}

void EndPointAdjust::clearCurrentNudge() {
    if (!entries.empty()) entries[selection].nudged = entries[selection].found;
}

void EndPointAdjust::clearNudges() {
    for (EndPointEntry& entry : entries)
        entry.nudged = entry.found;
    isActive = false;
}

EndPointAdjust::Run EndPointAdjust::reshapedRun(const EndPointEntry& entry,
                                                std::span<const PlotLine> stitches) {
    if (!entry.pointNudged()) return {};
    const int count = getNudgeSpread(entry);
    const bool isStart = entry.whichEnd == End::start;
    Run run{isStart ? entry.idx - 1 : entry.idx - count, {}};
    if (run.first + count > std::ssize(stitches)) return {};

    const auto nudge = MyMath::between(entry.found, entry.nudged);
    const auto shifted = [&](MyPoint point, int joint) {
        const double share = static_cast<double>(isStart ? count - joint : joint) / count;
        return shiftedWithinSafeArea(point, nudge.x * share, nudge.y * share);
    };
    for (int i = 0; i < count; ++i) {
        const PlotLine& stitch = stitches[run.first + i];
        const MyPoint start = shifted(stitch.start(), i);
        const MyPoint end = shifted(stitch.end(), i + 1);
        run.stitches.push_back({start.x, start.y, end.x, end.y, stitch.colour});
    }
    return run;
}

void EndPointAdjust::applyNudges(std::span<PlotLine> stitches) const {
    if (!isActive) return;
    for (const EndPointEntry& entry : entries) {
        const Run run = reshapedRun(entry, stitches);
        std::ranges::copy(run.stitches, stitches.begin() + run.first);
    }
}
