/*
 * Collects a design row by row, fits it into the area of the quilt and lists its patterns in the
 * order of sewing. Only source rows hold points; a duplicate has the index of its source and an
 * offset, and sourceOf leads back to the source on reading. The wraps and the final clip therefore
 * rebuild source rows and skip duplicates. finishQuilt sorts indices, not the rows, so dupIdx and
 * wrappedFrom stay valid, and loadQHpats turns that order into the records.
 */
#include "zones/holder/QuiltInterfaceHolder.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/paths/pointListChains.h"
#include "geometry/points/sewingValues.h"

#include <cmath>
#include <numeric>
#include <utility>

namespace {

/// Where the bands beyond the edges of the area end.
constexpr float farOut = 10000000;
/// A row that sticks out by no more than this is only clipped.
constexpr double wrapTolerance = 0.01;

/// Appends a point to the design as one path. A break never comes first or twice.
void copyPoint(std::vector<MyPoint>& path, MyPoint point, float dupOffset) {
    if (isPenUp(point) && !path.empty() && !isPenUp(path.back())) path.push_back(breakPoint);
    if (isPlace(point)) path.push_back({point.x, point.y + dupOffset});
}

// wrappedFrom has to survive the rebuilding, since horizontallyWrapRows finds the mode of a
// wrapped row by it. Only source rows come here, so no duplicate's offset is lost.
void replaceRow(RowData& row, RowData rebuilt) {
    rebuilt.envelope = rebuilt.dims.rounded(4);
    rebuilt.wrappedFrom = row.wrappedFrom;
    row = std::move(rebuilt);
}

void wrapRowSides(RowData& row, const DesignBox& area) {
    // The cast matters because the edges are floats: 0.1 as a double is less than 0.1 as a float,
    // and a row right on the edge would seem to leave it. With the tolerance, a right side at
    // 100.008 counts as 99.998 and stays within 100.
    const bool leavesLeft = static_cast<float>(numbers::roundTo(row.dims.lft + wrapTolerance, 3)) < area.lft;
    const bool leavesRight = static_cast<float>(numbers::roundTo(row.dims.rgt - wrapTolerance, 3)) > area.rgt;
    if (!leavesLeft && !leavesRight) return;
    // The pieces are added from left to right as they come to lie. With an area from 0 to 100, a
    // row from 40 to 130 gives first 0 to 30, which was the overflow, and then 40 to 100.
    RowData wrapped;
    if (leavesRight)
        wrapped.copyPatternsThroughClip(row, {area.rgt, area.top, farOut, area.btm}, {-area.wid(), 0});
    wrapped.copyPatternsThroughClip(row, area);
    if (leavesLeft)
        wrapped.copyPatternsThroughClip(row, {-farOut, area.top, area.lft, area.btm}, {area.wid(), 0});
    replaceRow(row, std::move(wrapped));
}

}  // namespace

QuiltInterfaceHolder& QuiltInterfaceHolder::shared() {
    static QuiltInterfaceHolder instance;
    return instance;
}

void QuiltInterfaceHolder::init() {
    rows.clear();
    mSortedRows.clear();
    records.clear();
    rowDimList.clear();
}

int QuiltInterfaceHolder::addRow(std::optional<DesignBox> envelope) {
    rows.emplace_back().envelope = envelope;
    return getTopRow();
}

void QuiltInterfaceHolder::makeRowEnvelope() {
    rows.back().envelope = getRowDims(getTopRow());
}

void QuiltInterfaceHolder::dupRow(int sourceRow, float dupOffset, bool addNewRow) {
    // Comes before the reference to the source is taken, because adding a row may move all rows in
    // memory.
    if (addNewRow) addRow();
    const RowData& source = rowAt(sourceRow);
    rows.back().dupOffset = source.dupOffset + dupOffset;
    // sourceOf follows one step only, so a duplicate must name a row with points. If row 1 repeats
    // row 0 at 10, repeating row 1 by another 10 stores row 0 and 20.
    rows.back().dupIdx = source.isDupRow() ? source.dupIdx : sourceRow;
}

DesignBox QuiltInterfaceHolder::getRowDims(int row) const {
    return sourceOf(row).dims.rounded(4).moved(0, rowAt(row).dupOffset);
}

DesignBox QuiltInterfaceHolder::measurePatterns() const {
    DesignBox extents = RowData::noBox;
    for (int row = 0; row < getNumRows(); ++row)
        extents.widen(getRowDims(row));
    return extents;
}

void QuiltInterfaceHolder::setOverallDims(float calX, float calY) {
    overallDims = RowData::noBox;
    for (const RowData& row : rows)
        overallDims.widen(row.envelope.value_or(RowData::noBox));
    // Each direction is decided by itself: envelopes from 2 to 30 with a calX of 42 give 0 to 42,
    // but with a calX of 20 they stay 2 to 30.
    if (calX > overallDims.wid()) {
        overallDims.lft = 0;
        overallDims.rgt = calX;
    }
    if (calY > overallDims.hgt()) {
        overallDims.top = 0;
        overallDims.btm = calY;
    }
}

// Compares the grid with the area before using it: "4,10,90" means a height of 40, so an area that
// ends at 40.03 matches, and a right edge at 60 moves out to 90. Without three values or a match
// the area is returned as it is.
DesignBox QuiltInterfaceHolder::quiltEdges() const {
    const auto grid = text::split(rowDimList, ",");
    if (grid.size() != 3) return overallDims;
    // Older projects may hold the grid of another design.
    const float height = numbers::toFloat(grid[0]) * numbers::toFloat(grid[1]);
    if (std::fabs(height - overallDims.btm) > 0.05F) return overallDims;
    DesignBox edges = overallDims;
    edges.lft = std::min(edges.lft, 0.0F);
    if (const float width = numbers::toFloat(grid[2]); width > edges.rgt + 0.01F) edges.rgt = width;
    return edges;
}

bool QuiltInterfaceHolder::centerALL(const DesignBox& box, float scaPerc) {
    const float width = patternDims.wid();
    const float height = patternDims.hgt();
    if (width <= 0 && height <= 0) {
        TsUtilities::tsMessageBox("", "This pattern has no dimensions.", "OK");
        return false;
    }
    float scale = 1;
    // A design exactly as large as the safe area is scaled too.
    if (height >= sewingValues::state.safeAreaHeight || width >= sewingValues::state.safeAreaWidth) {
        // Height is tried first and width corrects it. For 40 by 10 in a box of 20 by 10 at 0.9,
        // the height gives 0.9, which is 36 wide and too much, so the width gives 0.45.
        if (height > 0) scale = box.hgt() * scaPerc / height;
        if (width > 0 && (height <= 0 || width * scale > box.wid())) scale = box.wid() * scaPerc / width;
    }
    // The offset applies to the scaled design: in a box from 0 to 20, a design from 4 to 12 at
    // scale 1 gets 10 - 4 - 4 = 2 and lies from 6 to 14.
    const float dx = (box.lft + box.rgt) / 2 - width * scale / 2 - scale * patternDims.lft;
    const float dy = (box.top + box.btm) / 2 - height * scale / 2 - scale * patternDims.top;
    for (RowData& row : rows)
        row.scaleAndShift(scale, dx, dy);
    return true;
}

void QuiltInterfaceHolder::shiftAll(float dx, float dy) {
    for (RowData& row : rows)
        row.scaleAndShift(1, dx, dy);
    patternDims = patternDims.moved(dx, dy);
}

void QuiltInterfaceHolder::verticallyWrapRows(bool vWrap) {
    if (!vWrap) return;
    // The overflow is built apart and moved in afterwards, since push_back may move the row it is
    // copied from.
    const auto appendOverflow = [this](int row, const DesignBox& band, float dy) {
        RowData overflow;
        overflow.copyPatternsThroughClip(rowAt(row), band, {0, dy});
        overflow.wrappedFrom = row;
        rows.push_back(std::move(overflow));
        makeRowEnvelope();
    };
    const DesignBox& area = overallDims;
    // The count is fixed beforehand, so that the rows appended here are not wrapped again. With an
    // area from 0 to 60, a row from 50 to 70 gets a new row from 0 to 10 and keeps its own points.
    for (int row = 0, count = getNumRows(); row < count; ++row) {
        if (rowAt(row).isDupRow()) continue;
        const DesignBox dims = getRowDims(row);
        if (numbers::roundTo(dims.top - area.top + wrapTolerance, 4) < 0)
            appendOverflow(row, {-farOut, -farOut, farOut, area.top}, area.hgt());
        if (numbers::roundTo(dims.btm - area.btm - wrapTolerance, 4) > 0)
            appendOverflow(row, {-farOut, area.btm, farOut, farOut}, -area.hgt());
    }
}

void QuiltInterfaceHolder::horizontallyWrapRows(std::span<const int> hWrapOfRows) {
    for (int index = 0; index < getNumRows(); ++index) {
        RowData& row = rowAt(index);
        // A negative wrappedFrom marks a row that was added. If row 3 holds the overflow of row 1,
        // it goes by the mode at 1; rows beyond the end of the modes are left alone.
        const auto added = static_cast<std::size_t>(row.wrappedFrom >= 0 ? row.wrappedFrom : index);
        if (!row.isDupRow() && added < hWrapOfRows.size() && hWrapOfRows[added] == 1)
            wrapRowSides(row, overallDims);
    }
}

void QuiltInterfaceHolder::doFinalClip() {
    for (RowData& row : rows) {
        // Rounding keeps noise in the last digits from having a row rebuilt that already lies
        // within the area.
        if (row.isDupRow() || overallDims.contains(row.dims.rounded(4))) continue;
        RowData clipped;
        clipped.copyPatternsThroughClip(row, overallDims);
        replaceRow(row, std::move(clipped));
    }
}

void QuiltInterfaceHolder::finishQuilt(float qHgt, bool sortsRows) {
    // Taken with the offsets of duplicates, and before loadQHpats shortens any row. Rows compare
    // by top, then by bottom; equal ones keep the order in which they were added.
    std::vector<std::pair<float, float>> heights;
    for (int row = 0; row < getNumRows(); ++row) {
        const DesignBox dims = getRowDims(row);
        heights.emplace_back(dims.top, dims.btm);
    }
    mSortedRows.resize(rows.size());
    std::iota(mSortedRows.begin(), mSortedRows.end(), 0);
    if (sortsRows)
        std::ranges::stable_sort(mSortedRows, {},
                                 [&](int row) { return heights[static_cast<std::size_t>(row)]; });
    wholeSize = {sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight};
    // Consent to splitting does not carry over from an earlier design.
    maySplit = false;
    loadQHpats(qHgt);
}

void QuiltInterfaceHolder::setLargestWhole(MyPoint size) {
    wholeSize = size;
    // The earlier cut is read before loadQHpats resets it; -1 means that nothing was cut.
    loadQHpats(cutHeight.value_or(-1));
}

// Builds the records from scratch, so it can run again for another safe area. It reads wholeSize
// and mSortedRows, which must be set by then.
void QuiltInterfaceHolder::loadQHpats(float qHgt) {
    const float widest = wholeSize.x + 0.05F;
    const float tallest = wholeSize.y + 0.05F;
    records.clear();
    cutHeight.reset();
    for (const int index : mSortedRows) {
        RowData& row = rowAt(index);
        DesignBox standard = RowData::noBox;
        for (int col = 0; const RowData::Pattern& pattern : sourceOf(index).patterns) {
            DesignBox box = pattern.box.moved(0, row.dupOffset);
            if (qHgt > 0 && box.btm > qHgt) cutHeight = box.btm = qHgt;
            // Judged after the cut: a pattern from 50 to 75 that is cut at 60 is 10 tall and fits
            // a safe area of 20. The margin of 0.05 lets one of 20.04 pass as well.
            const bool isVL = box.wid() > widest || box.hgt() > tallest;
            if (!isVL) standard.widen(box);
            records.push_back({index, col++, box.rounded(3), isVL});
        }
        // A row goes into the zones by its bottom, and the VL patterns are cut to them in any case.
        if (!row.isDupRow() && !standard.isEmpty()) row.dims.btm = standard.btm;
    }
}

bool QuiltInterfaceHolder::isPantograph() const {
    return !rowDimList.empty() && std::ranges::any_of(rows, [](const RowData& row) {
        return row.isDupRow() || row.patterns.size() > 1;
    });
}

// The path is a view into the points of the source row and is valid only as long as these stay
// unchanged.
QuiltInterfaceHolder::Occurrence QuiltInterfaceHolder::occurrence(int index) const {
    // The zones may still be those of the design before.
    if (index < 0 || index >= static_cast<int>(records.size())) return {};
    const QIholderPattern& record = records[static_cast<std::size_t>(index)];
    return {sourceOf(record.row).patternPoints(static_cast<std::size_t>(record.col)),
            rowAt(record.row).dupOffset};
}

std::vector<MyPoint> QuiltInterfaceHolder::getAllData() const {
    std::vector<MyPoint> path;
    bool isReversed = false;
    for (const int row : mSortedRows) {
        const RowData& source = sourceOf(row);
        const float dupOffset = rowAt(row).dupOffset;
        const std::size_t count = source.patterns.size();
        for (std::size_t i = 0; i < count; ++i) {
            // In a reversed row both the patterns and their points run backward: A, B is sewn as B
            // from its end, then A from its end. A row without patterns still turns the direction.
            const auto points = source.patternPoints(isReversed ? count - 1 - i : i);
            for (std::size_t j = 0; j < points.size(); ++j)
                copyPoint(path, points[isReversed ? points.size() - 1 - j : j], dupOffset);
            copyPoint(path, breakPoint, 0);
        }
        isReversed = !isReversed;
    }
    if (!path.empty() && isPenUp(path.back())) path.pop_back();
    // Runs last, because a gap can be measured only once the next pattern's start follows the
    // break.
    PointListUtils::closeSmallBreaks(path, sewingValues::state.GAPTOL);
    return path;
}
