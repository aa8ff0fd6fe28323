/*
 * Turns a drawing into straight lines in the shared table, measures them and moves them in place.
 * Flattening empties the table, breaks each segment into points and hands the pairs to
 * addFlatLine, which joins nearly straight runs. The records come from a separate call,
 * makePrimitiveExtents, and do not follow later moves. Mirroring and scaling about the centre read
 * the box in the first record, so they need records that fit the lines as they stand.
 */
#include "pattern/Flatten.h"

#include "core/text/numberHelpers.h"
#include "geometry/curves/arcFlattener.h"
#include "pattern/placeOnPath.h"
#include "pattern/PlotCtl.h"

#include <algorithm>
#include <cmath>

namespace Flatten {

namespace {

constexpr int curveSteps = 50;

/// Between the points of a spline, in units of the designer: a small drawing needs shorter steps to look
/// round when it is printed larger.
float shortestStep(std::span<const Segment> drawing) {
    // One hundredth of the longer side, but at most 10: a drawing of 300 by 200 gets steps of 3,
    // and from a side of 1000 on the step stays 10. The box is taken from the vertices alone,
    // without the handles.
    constexpr float longest = 10, share = 0.01F;
    if (drawing.empty()) return longest;
    ExtentsTracker extents;
    extents.init();
    for (const Segment& segment : drawing) {
        extents.updateExtents(segment.Vx1, segment.Vy1);
        extents.updateExtents(segment.Vx2, segment.Vy2);
    }
    const auto [width, height] = extents.getSides();
    return std::min(longest, share * std::max(width, height));
}

// The gap is checked first and on each axis by itself; the angles, in degrees, count only for
// lines that touch. The last line may already be a joined one, so its angle is that of the whole
// chord and not of the piece added last.
bool runsOn(const PlotLine& last, const PlotLine& line) {
    constexpr double gap = 0.01;
    constexpr double bend = 2;
    if (std::fabs(double{line.x1} - last.x2) >= gap || std::fabs(double{line.y1} - last.y2) >= gap)
        return false;
    const float lastAngle = PlotCtl::vectorAngle(last.x1, last.y1, last.x2, last.y2);
    const float angle = PlotCtl::vectorAngle(line.x1, line.y1, line.x2, line.y2);
    return Utils::angleDifference(lastAngle, angle) < bend;
}

// The path must not be empty, as its first and last lines are read unchecked. Position, number and
// label of the record are left to the caller.
void describe(patternExtents& record, std::span<const FlatLine> path) {
    record.xFirst = path.front().x1;
    record.yFirst = path.front().y1;
    record.xLast = path.back().x2;
    record.yLast = path.back().y2;
    record.resetMinMax();
    for (const FlatLine& line : path) {
        record.setMinMaxX(line.x1);
        record.setMinMaxX(line.x2);
        record.setMinMaxY(line.y1);
        record.setMinMaxY(line.y2);
    }
    record.ceX = (record.minX + record.maxX) / 2;
    record.ceY = (record.minY + record.maxY) / 2;
}

// Calls `move` with the coordinates of every end.
template <typename Move>
void forEachEnd(Move move) {
    for (FlatLine& line : state.flatLines) {
        move(line.x1, line.y1);
        move(line.x2, line.y2);
    }
}

// Copies coordinates only; colour and segment number stay at their place in the table.
void setEnds(FlatLine& line, const PlotLine& ends) {
    line.x1 = ends.x1;
    line.y1 = ends.y1;
    line.x2 = ends.x2;
    line.y2 = ends.y2;
}

}  // namespace

// The records are not cleared here and still tell of the former pattern until makePrimitiveExtents
// runs on new lines.
void clearFlatLines() {
    state.flatLines.clear();
    state.flatLineCount = 0;
}

void flattenSegments(std::span<const Segment> drawing) {
    clearFlatLines();
    const float step = shortestStep(drawing);
    std::vector<MyPoint> points;
    for (std::size_t i = 0; i < drawing.size(); ++i) {
        arcFlattener::getLineTypesPoints(points, drawing[i], curveSteps, step);
        // Starts at the second point, so a segment that gives fewer than two points adds no line.
        for (std::size_t j = 1; j < points.size(); ++j)
            addFlatLine({points[j - 1].x, points[j - 1].y, points[j].x, points[j].y, drawing[i].getColor(0)},
                        static_cast<int>(i));
    }
}

void addFlatLine(const PlotLine& line, int segment) {
    auto& lines = state.flatLines;
    // The first line stays as it was drawn.
    if (lines.size() > 1 && runsOn(lines.back(), line)) {
        // The chord turns as it grows, which limits how much of a curve is swallowed. With equal
        // pieces at 0, 1.5 and 3 degrees the first two join into a chord at 0.75; the third is
        // 2.25 off and starts a new line.
        lines.back().x2 = line.x2;
        lines.back().y2 = line.y2;
    } else if (lines.size() < mostLines) {
        // Beyond the limit a new line is dropped without notice, though the last one can still be
        // made longer.
        lines.push_back({line, segment});
    }
    state.flatLineCount = static_cast<int>(lines.size());
}

void makePrimitiveExtents() {
    const std::span<const FlatLine> lines = state.flatLines;
    if (lines.empty()) return;
    // Drops the pieces of the former pattern but keeps the first record, which is filled at the
    // end.
    state.extentsRecords.resize(1);
    for (std::size_t first = 0; first < lines.size();) {
        std::size_t end = first + 1;
        // The comparison is exact, without the tolerance of runsOn. Lines A-B, B-C and D-E give
        // two pieces, at positions 0 to 1 and 2 to 2.
        while (end < lines.size() && lines[end].start() == lines[end - 1].end())
            ++end;
        const auto path = lines.subspan(first, end - first);
        patternExtents record;
        describe(record, path);
        record.firstPos = static_cast<int>(first);
        record.lastPos = static_cast<int>(end) - 1;
        // Taken before the record is added, so the pieces count from 1, matching their index.
        record.SequenceNum = static_cast<int>(state.extentsRecords.size());
        const MyPoint label = placeOnPath(path, state.labelPositionFraction);
        record.cX = label.x;
        record.cY = label.y;
        state.extentsRecords.push_back(record);
        first = end;
    }
    describe(state.extentsRecords.front(), lines);
}

// Measures the lines themselves, so it is right after a move too, when the records are out of
// date.
ExtentsTracker computeFlatExtents() {
    ExtentsTracker extents;
    extents.init();
    for (const FlatLine& line : state.flatLines) {
        extents.updateExtents(line.x1, line.y1);
        extents.updateExtents(line.x2, line.y2);
    }
    return extents;
}

void mirrorFlatHorizontal() {
    auto& lines = state.flatLines;
    // Taking x from this sum swaps the two sides of the box: from 2 to 10 it is 12, and 3 goes to
    // 9.
    const double sum = double{state.extentsRecords.front().minX} + state.extentsRecords.front().maxX;
    const auto mirrored = [sum](const PlotLine& line) {
        return PlotLine{MyMath::toSingle(sum - line.x2), line.y2, MyMath::toSingle(sum - line.x1), line.y1};
    };
    // Works from both ends inwards. With an odd number the middle line meets itself and is
    // mirrored once, because its mirrored form is computed before anything is overwritten.
    for (std::size_t i = 0; i < (lines.size() + 1) / 2; ++i) {
        FlatLine& first = lines[i];
        FlatLine& last = lines[lines.size() - 1 - i];
        const PlotLine mirroredFirst = mirrored(first);
        setEnds(first, mirrored(last));
        setEnds(last, mirroredFirst);
    }
}

void mirrorFlatVertical() {
    const double sum = double{state.extentsRecords.front().minY} + state.extentsRecords.front().maxY;
    forEachEnd([sum](float&, float& y) { y = MyMath::toSingle(sum - y); });
}

void scaleFlatAboutCenter(float factor, float x, float y) {
    // Stays valid during the loop, which changes lines and no records. With a box from 0 to 10,
    // factor 2 and x 50, an end at 10 goes to 60.
    const patternExtents& whole = state.extentsRecords.front();
    const double centreX = (double{whole.minX} + whole.maxX) / 2;
    const double centreY = (double{whole.minY} + whole.maxY) / 2;
    forEachEnd([&](float& endX, float& endY) {
        endX = MyMath::toSingle(factor * (endX - centreX) + x);
        endY = MyMath::toSingle(factor * (endY - centreY) + y);
    });
}

void scaleFlatLines(float factor) {
    forEachEnd([factor](float& x, float& y) {
        x = MyMath::toSingle(double{x} * factor);
        y = MyMath::toSingle(double{y} * factor);
    });
}

void offsetFlatLines(float dx, float dy) {
    forEachEnd([=](float& x, float& y) {
        x = MyMath::toSingle(double{x} + dx);
        y = MyMath::toSingle(double{y} + dy);
    });
}

}  // namespace Flatten
