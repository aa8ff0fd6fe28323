/*
 * Keeps the cuts through a quilt as two rising lists of boundaries, and cuts a design along them.
 * The lists are filled from the take-up roll, from a number of splits or from a saved text, and
 * are changed by dragging: startDrag notes the boundary that was hit, dragTo moves it, endDrag
 * forgets it. Dragging a row, and laying rows in the roll's best mode, end in adjustLastRow, which
 * puts the lower edge of the quilt back. sliceDesign finally clips the design to each cell and
 * hands the parts to the sliced quilt.
 */
#include "sewing/longarm/SliceGrid.h"

#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "geometry/lines/clippingBox.h"
#include "pattern/slices/SlicedQuilt.h"
#include "sewing/longarm/clsVirtualLongarm.h"
#include "sewing/longarm/TakeUpRoll.h"

#include <algorithm>
#include <cmath>
#include <functional>

namespace {

constexpr double leastSide = 1;  // of a cell whose boundary is dragged

/// The same line twice counts once, and what rounding has torn apart meets again.
void joinWithPrevious(std::vector<PlotLine>& lines, PlotLine line) {
    if (!lines.empty()) {
        PlotLine& last = lines.back();
        if (last == line) return;
        // Ends lie on thousandths: a gap of a hundredth stays.
        if (MyMath::distancePoints(last.end(), line.start()) < 0.00999) {
            // Both ends move to the point half way between them, so the gap closes without
            // favouring either line.
            last.x2 = line.x1 = (last.x2 + line.x1) / 2;
            last.y2 = line.y1 = (last.y2 + line.y1) / 2;
        }
    }
    lines.push_back(line);
}

PlotLine rounded(const PlotLine& line) {
    const auto thousandths = [](float value) { return numbers::roundTo(value, 3); };
    return {thousandths(line.x1), thousandths(line.y1), thousandths(line.x2), thousandths(line.y2)};
}

/// What runs along the upper or the left side is left to the neighbour there.
std::vector<PlotLine> clipCellSegments(std::span<const PlotLine> design, const SliceBox& cell) {
    const MyPoint corner = MyMath::toPoint(cell.x1, cell.y1);
    clippingBox cellClipper;
    cellClipper.setRegion(corner.x, corner.y, MyMath::toSingle(cell.x2), MyMath::toSingle(cell.y2));
    std::vector<PlotLine> lines;
    for (const PlotLine& line : design) {
        // The exact comparison can work because sliceDesign has rounded both the lines and the
        // cells to thousandths. Without this test a line along a cut could be sewn twice, once on
        // each side of it.
        const bool isNeighbours =
            (line.x1 == corner.x && line.x2 == corner.x) || (line.y1 == corner.y && line.y2 == corner.y);
        PlotLine part;
        if (!isNeighbours && cellClipper.clipSegment(line.x1, line.y1, line.x2, line.y2) &&
            cellClipper.getClippedSegment(part.x1, part.y1, part.x2, part.y2))
            joinWithPrevious(lines, rounded(part));
    }
    return lines;
}

}  // namespace

SliceGrid::SliceGrid(const SliceBox& quiltLimits)
    : quilt(quiltLimits),
      rows{quilt.y1, quilt.y2},
      columns{quilt.x1, quilt.x2},
      maxRowHeight(quilt.height()) {}

std::vector<SliceBox> SliceGrid::cells(const SliceBox& outer) const {
    std::vector<double> ys = rows, xs = columns;
    ys.front() = outer.y1;
    ys.back() = outer.y2;
    xs.front() = outer.x1;
    xs.back() = outer.x2;
    std::vector<SliceBox> all;
    for (std::size_t row = 1; row < ys.size(); ++row)
        for (std::size_t column = 1; column < xs.size(); ++column)
            all.push_back({xs[column - 1], ys[row - 1], xs[column], ys[row]});
    return all;
}

// Laying

void SliceGrid::layRows(const TakeUpRoll& roll) {
    // Without the digits that a float has and the quilter has not typed.
    const auto inches = [](double length) { return numbers::roundTo(length, 4); };
    const std::vector<float> slices = roll.getSlices();
    if (slices.empty()) return;
    // The other two modes give a single height, not places of cuts.
    if (roll.modeType != TakeUpRoll::best) return layUniformRows(inches(slices.front()));
    maxRowHeight = inches(roll.safeHeightInit);
    rows = {quilt.y1};
    // Places are measured from the start of the quilt, so its top is added. One at or below the
    // lower edge is left out, as that edge is appended as the last boundary.
    for (const float position : slices)
        if (inches(position) < inches(quilt.height())) rows.push_back(quilt.y1 + inches(position));
    rows.push_back(quilt.y2);
    adjustLastRow();
}

void SliceGrid::layUniformRows(double height) {
    if (!(height > 0)) return;
    maxRowHeight = height;
    rows = {quilt.y1};
    // A cut less than half an inch above the lower edge is not made. With rows of 8 on a quilt
    // 48.3 high the last cut is at 40, because 48 is more than 47.8, and the last row becomes 8.3
    // high.
    for (int row = 1; quilt.y1 + row * height <= quilt.y2 - 0.5; ++row)
        rows.push_back(quilt.y1 + row * height);
    rows.push_back(quilt.y2);
}

int SliceGrid::maxSplits() const {
    // Keeps columns at least 2 inches wide: a width of 10 allows 4 splits. A quilt from 2 to just
    // under 4 inches would get none by this count but may still be split once; a narrower one may
    // not.
    const int most = static_cast<int>(quilt.width() / 2) - 1;
    return most == 0 ? 1 : std::max(most, 0);
}

// Replaces all columns, also those that were dragged. A count of 3 on a width of 40 cuts at 10, 20
// and 30.
void SliceGrid::setVerticalSplits(int count) {
    const int columnCount = std::clamp(count, 0, maxSplits()) + 1;
    columns.clear();
    for (int i = 0; i < columnCount; ++i)
        columns.push_back(quilt.x1 + quilt.width() * i / columnCount);
    columns.push_back(quilt.x2);
}

std::string SliceGrid::cutsText() const {
    // The outer boundaries are left out, since readCuts takes them from its own quilt: 0, 8, 16,
    // 20 keeps just 8 and 16.
    const auto list = [](const std::vector<double>& bounds) {
        std::vector<std::string> cuts;
        for (std::size_t i = 1; i + 1 < bounds.size(); ++i)
            cuts.push_back(numbers::toText(bounds[i]));
        return text::join(cuts, ",");
    };
    return xmiUtils::makeTag(list(rows), "ROWS") + xmiUtils::makeTag(list(columns), "COLUMNS") +
           xmiUtils::makeTag(numbers::toText(maxRowHeight), "ROWHEIGHT");
}

bool SliceGrid::readCuts(std::string_view text) {
    const auto read = [text](const char* tag, double first, double last) {
        std::vector<double> bounds{first};
        text::forEachPiece(xmiUtils::viewTag(text, tag), ",",
                           [&](std::string_view cut) { bounds.push_back(numbers::toDouble(cut)); });
        bounds.push_back(last);
        return bounds;
    };
    const auto isSound = [](const std::vector<double>& bounds) {
        // Boundaries have to rise strictly. As the edges of the quilt are in the list, this also
        // refuses a cut that lies on or outside them, and one that is given twice.
        return std::ranges::adjacent_find(bounds, std::greater_equal()) == bounds.end();
    };
    std::vector<double> newRows = read("ROWS", quilt.y1, quilt.y2);
    std::vector<double> newColumns = read("COLUMNS", quilt.x1, quilt.x2);
    const double height = numbers::toDouble(xmiUtils::viewTag(text, "ROWHEIGHT"));
    if (!isSound(newRows) || !isSound(newColumns) || !(height > 0)) return false;
    rows = std::move(newRows);
    columns = std::move(newColumns);
    maxRowHeight = height;
    return true;
}

// Dragging

MyPoint SliceGrid::rowHandle(int index, double handleUnit) const {
    return MyMath::toPoint(quilt.x2 + 2 * handleUnit, rows.at(index));
}

MyPoint SliceGrid::splitHandle(int index, double handleUnit) const {
    return MyMath::toPoint(columns.at(index), quilt.y1 - 2 * handleUnit);
}

// The loops leave out the first and the last boundary, so the edges of the quilt cannot be taken
// hold of, and index 0 is free to mean none. The first handle within two units wins, rows before
// splits.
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
    // The upper limit is applied last and so wins if maxRowHeight is below leastSide, a case in
    // which std::clamp would be undefined. With boundaries 0, 8, 16, 20 and a greatest height of
    // 8, dragging the first cut to 3 shifts the cuts to 3 and 11; adjustLastRow then adds one at
    // 19, since 9 inches would be left.
    const double shift = std::min(std::max(y, above + leastSide), above + maxRowHeight) - rows[index];
    std::for_each(rows.begin() + index, rows.end() - 1, [shift](double& boundary) { boundary += shift; });
    adjustLastRow();
    // The dragged cut may have been dropped as too close to the lower edge. Its index would then
    // stand for that edge or for nothing, so the drag has to end.
    if (index >= std::ssize(rows) - 1) endDrag();
}

// Expects the lower edge as the last entry and takes it off while it works. Cuts closer than the
// sliver to that edge, or beyond it, go; the top boundary stays. Then cuts are added until the
// rest fits, which needs a maxRowHeight above 0 to come to an end.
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
    // Just this split moves, so it has to keep its distance from both neighbours, unlike a row
    // boundary, which pushes those below it along.
    columns[index] = std::min(std::max(x, columns[index - 1] + leastSide), columns[index + 1] - leastSide);
}

// Slicing

void SliceGrid::sliceDesign(std::span<const PlotLine> design, SlicedQuilt& sliced) const {
    clsVirtualLongarm::shared().setBlockParms(quilt.x1, quilt.y1, quilt.width(), quilt.height());
    sliced.init(quilt);
    // Rounded before they are cut, or a hair decides on which side of a cut a line lies.
    std::vector<PlotLine> lines;
    std::ranges::transform(design, std::back_inserter(lines), rounded);
    // The design is cut between slices only. What reaches beyond the quilt belongs to the outer ones, whose
    // corners stay where they can be touched.
    constexpr double beyondAnyDesign = 1000;
    // Both lists come from the same rows and columns in the same order, so one index names the
    // same cell in each. The lines are clipped to the wide one, while the slice is given the true
    // border.
    const std::vector<SliceBox> borders = cells(), reaches = cells(quilt.grown(beyondAnyDesign));
    for (std::size_t i = 0; i < borders.size(); ++i)
        sliced.addSlice(clipCellSegments(lines, reaches[i].rounded(3)), borders[i]);
    sliced.Optimize(true, true, true, true);
}
