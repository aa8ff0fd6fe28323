/*
 * Collects the points of a row's patterns one behind another and keeps a box round each pattern
 * and round the row. A pattern records only where it starts, so new points can go to the newest
 * one alone: startNewPattern() opens it, points or segments follow, and closePattern() measures
 * it. Segments are broken into points by addPatternSegment(), addPatternPoint() weeds out surplus
 * marks, and store() does the appending.
 */
#include "zones/holder/RowData.h"

#include "core/text/numbers.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"
#include "zones/holder/ClipUtil.h"

#include <cmath>
#include <utility>

using PointListUtils::cutMark;

namespace {

MyPoint moved(MyPoint point, MyPoint shift) {
    // Marks stay unshifted, since a moved one would no longer equal breakPoint or cutMark.
    return isPlace(point) ? MyPoint{point.x + shift.x, point.y + shift.y} : point;
}

void copyPatternWhole(RowData& target, std::span<const MyPoint> path, MyPoint shift) {
    target.startNewPattern();
    for (const MyPoint& point : path)
        target.addPatternPoint(moved(point, shift));
    target.closePattern();
}

void copyPatternClipped(RowData& target, std::span<const MyPoint> path, const ClipUtil& clipper,
                        MyPoint shift) {
    bool isStarted = false;
    MyPoint gap = cutMark;
    for (std::size_t i = 1; i < path.size(); ++i) {
        MyPoint from = path[i - 1];
        MyPoint to = path[i];
        // The break is held until a segment is kept: in A, B, break, C, D the pair C-D takes it,
        // or a later pair if C-D is clipped away.
        if (from == breakPoint) gap = breakPoint;
        if (!isPlace(from) || !isPlace(to)) continue;
        if (!clipper.clipLineSegment(from, to)) {
            if (isStarted) target.addPatternPoint(cutMark);
        } else if (from != to) {
            // Opened at the first kept segment, so a pattern whose box crosses the region but
            // whose lines miss it leaves no empty entry.
            if (!isStarted) target.startNewPattern();
            isStarted = true;
            target.addPatternSegment(moved(from, shift), moved(to, shift), std::exchange(gap, cutMark));
        }
    }
    if (isStarted) target.closePattern();
}

}  // namespace

std::span<const MyPoint> RowData::patternPoints(std::size_t index) const {
    const std::size_t end = index + 1 < patterns.size() ? patterns[index + 1].start : points.size();
    return std::span(points).subspan(patterns[index].start, end - patterns[index].start);
}

DesignBox RowData::boxAround(std::span<const MyPoint> path) {
    DesignBox box = noBox;
    for (const MyPoint& point : path) {
        if (isPlace(point)) box.widen(point);
    }
    return box.rounded(3);
}

void RowData::store(MyPoint point) {
    if (!std::isfinite(point.x) || !std::isfinite(point.y)) point = breakPoint;
    if (patterns.empty()) startNewPattern();
    // What misses by less than a stitch is meant to go on.
    if (isPlace(point) && points.size() > 1 && points.back() == breakPoint &&
        MyMath::distancePoints(points.end()[-2], point) < sewingValues::state.stitchLength())
        points.back() = cutMark;
    points.push_back(isPenUp(point) && point != cutMark ? breakPoint : point);
}

void RowData::addPattern(std::span<const MyPoint> path) {
    startNewPattern();
    for (const MyPoint& point : path)
        store(point);
    closePattern();
}

void RowData::startNewPattern() {
    patterns.push_back({points.size(), noBox});
}

void RowData::addPatternPoint(MyPoint point) {
    if (!isPenUp(point) && point.x != breakRequest) {
        store(point);
    } else if (points.size() > 1 && !isPenUp(points.back())) {
        store(point == cutMark ? cutMark : breakPoint);
    } else if (!points.empty() && isPenUp(points.back()) && point != cutMark) {
        // A real break replaces a cut mark already stored, but a cut mark does not replace a
        // break.
        points.back() = breakPoint;
    }
}

void RowData::addPatternSegment(MyPoint from, MyPoint to, MyPoint gap) {
    const bool isFirst = patterns.empty() || patterns.back().start == points.size();
    // B to C after A to B stores only C; C to D after B stores the gap, C and D.
    if (isFirst || !points.back().isEqualTo(from, 3)) {
        if (!isFirst) addPatternPoint(gap);
        addPatternPoint(from);
    }
    addPatternPoint(to);
}

void RowData::closePattern() {
    if (patterns.empty()) return;
    // The size check keeps an empty pattern from taking away the last point of the one before it.
    if (points.size() > patterns.back().start && isPenUp(points.back())) points.pop_back();
    patterns.back().box = boxAround(patternPoints(patterns.size() - 1));
    dims.widen(patterns.back().box);
}

// The region is in the source's own frame, as the shift is applied after clipping. The source must
// be another row, because appending here can move the points that its spans refer to.
void RowData::copyPatternsThroughClip(const RowData& source, const DesignBox& region, MyPoint shift) {
    const ClipUtil clipper(region);
    for (std::size_t i = 0; i < source.patterns.size(); ++i) {
        switch (clipper.clipType(source.patterns[i].box)) {
            case ClipUtil::inside:
                copyPatternWhole(*this, source.patternPoints(i), shift);
                break;
            case ClipUtil::crossing:
                copyPatternClipped(*this, source.patternPoints(i), clipper, shift);
                break;
            case ClipUtil::outside:
                break;
        }
    }
}

void RowData::scaleAndShift(float scale, float dx, float dy) {
    const auto mapped = [=](const DesignBox& box) {
        if (box.isEmpty()) return box;
        return DesignBox{box.lft * scale, box.top * scale, box.rgt * scale, box.btm * scale}.moved(dx, dy);
    };
    for (MyPoint& point : points) {
        if (isPlace(point)) point = {point.x * scale + dx, point.y * scale + dy};
    }
    for (Pattern& pattern : patterns)
        pattern.box = mapped(pattern.box);
    dims = mapped(dims);
    // A distance takes the scale but not the shift: (y + offset) * scale + dy is y * scale + dy +
    // offset * scale.
    dupOffset *= scale;
}
