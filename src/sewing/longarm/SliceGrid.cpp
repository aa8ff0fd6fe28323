#include "sewing/longarm/SliceGrid.h"

#include "geometry/lines/clippingBox.h"
#include "pattern/slices/SlicedQuilt.h"
#include "sewing/longarm/clsVirtualLongarm.h"
#include "sewing/longarm/TakeUpRoll.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double leastSide = 1;  // of a cell whose boundary is dragged

/// The same line twice counts once, and what rounding has torn apart meets again.
void joinWithPrevious(std::vector<PlotLine>& lines, PlotLine line) {
    if (!lines.empty()) {
        PlotLine& last = lines.back();
        if (last == line) return;
        // Ends lie on thousandths: a gap of a hundredth stays.
        if (MyMath::distancePoints(last.end(), line.start()) < 0.00999) {
            last.x2 = line.x1 = (last.x2 + line.x1) / 2;
            last.y2 = line.y1 = (last.y2 + line.y1) / 2;
        }
    }
    lines.push_back(line);
}

std::vector<PlotLine> clipCellSegments(std::span<const PlotLine> design, const SliceBox& cell) {
    using MyMath::toSingle;
    clippingBox cellClipper;
    cellClipper.setRegion(toSingle(cell.x1), toSingle(cell.y1), toSingle(cell.x2), toSingle(cell.y2));
    std::vector<PlotLine> lines;
    for (const PlotLine& line : design) {
        PlotLine part;
        if (!cellClipper.clipSegment(line.x1, line.y1, line.x2, line.y2) ||
            !cellClipper.getClippedSegment(part.x1, part.y1, part.x2, part.y2))
            continue;
        for (float* coordinate : {&part.x1, &part.y1, &part.x2, &part.y2})
            *coordinate = numbers::roundTo(*coordinate, 3);
        joinWithPrevious(lines, part);
    }
    return lines;
}

}  // namespace

SliceGrid::SliceGrid(const SliceBox& quiltLimits)
    : quilt(quiltLimits),
      rows{quilt.y1, quilt.y2},
      columns{quilt.x1, quilt.x2},
      maxRowHeight(quilt.height()) {}

std::vector<SliceBox> SliceGrid::cells() const {
    std::vector<SliceBox> all;
    for (std::size_t row = 1; row < rows.size(); ++row)
        for (std::size_t column = 1; column < columns.size(); ++column)
            all.push_back({columns[column - 1], rows[row - 1], columns[column], rows[row]});
    return all;
}

// Laying

void SliceGrid::layRows(const TakeUpRoll& roll) {
    // Without the digits that a float has and the quilter has not typed.
    const auto inches = [](double length) { return numbers::roundTo(length, 4); };
    const std::vector<float> slices = roll.getSlices();
    if (slices.empty()) return;
    if (roll.modeType != TakeUpRoll::best) return layUniformRows(inches(slices.front()));
    maxRowHeight = inches(roll.safeHeightInit);
    rows = {quilt.y1};
    for (const float position : slices)
        if (inches(position) < inches(quilt.height())) rows.push_back(quilt.y1 + inches(position));
    rows.push_back(quilt.y2);
}

void SliceGrid::layUniformRows(double height) {
    if (!(height > 0)) return;
    maxRowHeight = height;
    rows = {quilt.y1};
    for (int row = 1; quilt.y1 + row * height <= quilt.y2 - 0.5; ++row)
        rows.push_back(quilt.y1 + row * height);
    rows.push_back(quilt.y2);
}

int SliceGrid::maxSplits() const {
    const int most = static_cast<int>(quilt.width() / 2) - 1;
    return most == 0 ? 1 : std::max(most, 0);
}

void SliceGrid::setVerticalSplits(int count) {
    const int columnCount = std::clamp(count, 0, maxSplits()) + 1;
    columns.clear();
    for (int i = 0; i < columnCount; ++i)
        columns.push_back(quilt.x1 + quilt.width() * i / columnCount);
    columns.push_back(quilt.x2);
}

// Dragging

MyPoint SliceGrid::rowHandle(int index, double handleUnit) const {
    return MyMath::toPoint(quilt.x2 + 2 * handleUnit, rows.at(index));
}

MyPoint SliceGrid::splitHandle(int index, double handleUnit) const {
    return MyMath::toPoint(columns.at(index), quilt.y1 - 2 * handleUnit);
}

void SliceGrid::startDrag(MyPoint press, double handleUnit) {
    endDrag();
    const auto isHit = [&](MyPoint handle) { return MyMath::distancePoints(press, handle) < 2 * handleUnit; };
    for (int i = 1; hitRow == 0 && i < std::ssize(rows) - 1; ++i)
        if (isHit(rowHandle(i, handleUnit))) hitRow = i;
    for (int i = 1; hitRow == 0 && hitCol == 0 && i <= splitCount(); ++i)
        if (isHit(splitHandle(i, handleUnit))) hitCol = i;
}

void SliceGrid::dragTo(MyPoint place) {
    if (hitRow > 0) moveRowBoundary(hitRow, place.y);
    if (hitCol > 0) moveColumnSplit(hitCol, place.x);
}

// The rows below keep their heights.
void SliceGrid::moveRowBoundary(int index, double y) {
    const double above = rows[index - 1];
    const double shift = std::min(std::max(y, above + leastSide), above + maxRowHeight) - rows[index];
    std::for_each(rows.begin() + index, rows.end() - 1, [shift](double& boundary) { boundary += shift; });
    adjustLastRow();
    if (index >= std::ssize(rows) - 1) endDrag();
}

void SliceGrid::adjustLastRow() {
    constexpr double sliver = 0.1;
    rows.pop_back();
    while (rows.size() > 1 && quilt.y2 - rows.back() < sliver)
        rows.pop_back();
    while (quilt.y2 - rows.back() > maxRowHeight + sliver)
        rows.push_back(rows.back() + maxRowHeight);
    rows.push_back(quilt.y2);
}

void SliceGrid::moveColumnSplit(int index, double x) {
    columns[index] = std::min(std::max(x, columns[index - 1] + leastSide), columns[index + 1] - leastSide);
}

// Slicing

void SliceGrid::sliceDesign(std::span<const PlotLine> design, SlicedQuilt& sliced) const {
    clsVirtualLongarm::shared().setBlockParms(quilt.x1, quilt.y1, quilt.width(), quilt.height());
    sliced.init(quilt);
    for (const SliceBox& cell : cells())
        sliced.addSlice(clipCellSegments(design, cell), cell);
    sliced.Optimize(true, true, true, true);
}
