/*
 * Turns taps, drags and selection modes into the selected flags of the cells. A drag runs through
 * startRectSelect, dragRectSelect and selectByClick; if it began outside the quilt there is no
 * rubber band, and selectByClick takes the point as a tap in the margin, for a whole row or
 * column. Both ways end in selectBlockRange, which records the mode and lets apply compare each
 * cell with isWanted. The cells of a region share one flag, while selectedCells names a region
 * once.
 */
#include "quilt/blocks/blockSelection.h"

#include <cmath>

namespace QuiltCtl {

namespace {

bool isWanted(Selecting mode, Cell cell, bool isSelected) {
    // Columns and rows count from 1 here, so index 0 is odd.
    const bool inOddColumn = cell.col % 2 == 0, inOddRow = cell.row % 2 == 0;
    // A region counts by its far cell too: one whose head stands inside the quilt is still at the
    // border if it reaches the last column or row.
    const Cell corner = wholeQuilt().last, end = regionOf(cell).last;
    const bool atSide = cell.col == 0 || end.col == corner.col;
    const bool atEnd = cell.row == 0 || end.row == corner.row;
    switch (mode) {
        case Selecting::select:
            return true;
        case Selecting::unselect:
            return false;
        case Selecting::checkerBoard:
            return inOddColumn == inOddRow;
        case Selecting::opposite:
            return !isSelected;
        case Selecting::alternatingRows:
            return inOddRow;
        case Selecting::alternatingColumns:
            return inOddColumn;
        case Selecting::oddOnOddRows:
            return inOddColumn && inOddRow;
        case Selecting::evenOnOddRows:
            return !inOddColumn && inOddRow;
        case Selecting::oddOnEvenRows:
            return inOddColumn && !inOddRow;
        case Selecting::evenOnEvenRows:
            return !inOddColumn && !inOddRow;
        case Selecting::corners:
            return atSide && atEnd;
        case Selecting::borderWithoutCorners:
            return atSide != atEnd;
        default:
            return atSide || atEnd;
    }
}

/// Whether it changed anything.
bool apply(Selecting mode, const CellRange& range) {
    // The other modes judge a region by its head alone, or its covered cells could switch it back
    // again. Select and unselect have to reach covered cells, as the range may touch a region
    // without its head.
    const bool reachesCovered = mode == Selecting::select || mode == Selecting::unselect;
    bool hasChanged = false;
    for (const Cell cell : range.byColumns()) {
        if (!reachesCovered && Blocks(cell).Merged == Block::covered) continue;
        const bool isSelected = Blocks(headOf(cell)).selected;
        if (isWanted(mode, cell, isSelected) == isSelected) continue;
        setBlockSelected(cell, !isSelected);
        hasChanged = true;
    }
    return hasChanged;
}

Selecting nextBorderMode() {
    // Relies on selectBlockRange recording the mode chosen here and not nextBorder itself.
    if (selection.lastSelectionMode == Selecting::border) return Selecting::corners;
    return selection.lastSelectionMode == Selecting::corners ? Selecting::borderWithoutCorners
                                                             : Selecting::border;
}

/// The nearest one.
Cell findBlockAtPoint(MyPoint point) {
    const auto index = [](double place, double size, int count) {
        // With cells of 10 and 5 columns, 57 gives 5 and is held at 4, while -3 gives -1 and
        // becomes 0.
        return static_cast<int>(std::clamp(std::floor(place / size), 0.0, count - 1.0));
    };
    const Quilt& quilt = state.quilt;
    return {index(point.x, quilt.BlockWidth, quilt.Columns), index(point.y, quilt.BlockHeight, quilt.rows)};
}

void selectFromMargin(MyPoint point) {
    const Cell cell = findBlockAtPoint(point), last = wholeQuilt().last;
    const bool isBesideRow = point.y >= 0 && point.y <= state.quilt.height;
    const bool isBesideColumn = point.x >= 0 && point.x <= state.quilt.width;
    // Both are true inside the quilt and both false beyond a corner; neither names a single row or
    // column.
    if (isBesideRow == isBesideColumn) return;
    const Selecting mode = point.x < 0 || point.y < 0 ? Selecting::select : Selecting::unselect;
    selectBlockRange(mode, isBesideRow ? CellRange{{0, cell.row}, {last.col, cell.row}}
                                       : CellRange{{cell.col, 0}, {cell.col, last.row}});
}

}  // namespace

void selectBlockRange(Selecting mode, const CellRange& range) {
    if (mode == Selecting::nextBorder) mode = nextBorderMode();
    // What selects all over the quilt leaves the block that was tapped.
    if (range != wholeQuilt()) state.current = range.first;
    selection.lastSelectionMode = mode;
    selection.lastDrag.reset();
    // A mode that finds everything in place is reversed: a tap on a selected block changes nothing
    // as select, so it unselects, and a finished checkerboard turns into its opposite.
    if (apply(mode, range)) return;
    if (mode == Selecting::select) apply(Selecting::unselect, range);
    if (mode == Selecting::unselect) apply(Selecting::select, range);
    if (mode == Selecting::checkerBoard) apply(Selecting::opposite, range);
}

// Any cell of a region will do. Its covered cells carry the flag too, which getSelectionBounds
// needs to take in the whole region.
void setBlockSelected(Cell cell, bool isSelected) {
    Blocks(cell).selected = isSelected;
    for (const Cell member : regionOf(headOf(cell)).byRows())
        Blocks(member).selected = isSelected;
}

void unselectAll() {
    for (Block& block : state.cells)
        block.selected = false;
    selection.lastSelectionMode = Selecting::unselect;
    selection.lastDrag.reset();
}

void startRectSelect(MyPoint point) {
    selection.rubberBand.reset();
    if (DesignBox{0, 0, state.quilt.width, state.quilt.height}.contains(point))
        selection.rubberBand = {point, point};
}

void dragRectSelect(MyPoint point) {
    if (!selection.rubberBand) return;
    selection.rubberBand->end = {std::clamp(point.x, 0.0F, state.quilt.width),
                                 std::clamp(point.y, 0.0F, state.quilt.height)};
}

void selectByClick(MyPoint point) {
    if (!selection.rubberBand) return selectFromMargin(point);
    dragRectSelect(point);
    const CellRange range = rangeOf(*std::exchange(selection.rubberBand, std::nullopt));
    selectBlockRange(Selecting::select, range);
    // Has to follow selectBlockRange, which clears it; mergeSelectedBlocks starts from it.
    selection.lastDrag = range;
}

CellRange rangeOf(const RubberBand& band) {
    const Cell a = findBlockAtPoint(band.start), b = findBlockAtPoint(band.end);
    // Columns and rows are sorted apart, since a drag may go any way: from column 1, row 4 to
    // column 3, row 2 it gives column 1, row 2 to column 3, row 4.
    return {{std::min(a.col, b.col), std::min(a.row, b.row)},
            {std::max(a.col, b.col), std::max(a.row, b.row)}};
}

std::vector<Cell> selectedCells() {
    std::vector<Cell> cells = wholeQuilt().byRows();
    // The head stands for its region, so an operation on the selection strikes a region once.
    std::erase_if(cells,
                  [](Cell cell) { return !Blocks(cell).selected || Blocks(cell).Merged == Block::covered; });
    return cells;
}

const Block* getFirstSelected() {
    const auto cells = selectedCells();
    return cells.empty() ? nullptr : &Blocks(cells.front());
}

std::optional<CellRange> getSelectionBounds() {
    std::optional<CellRange> bounds;
    for (const Cell cell : wholeQuilt().byRows()) {
        if (!Blocks(cell).selected) continue;
        if (!bounds) bounds = {cell, cell};
        bounds->first.col = std::min(bounds->first.col, cell.col);
        // Rows come in rising order, so the first hit has fixed the top row and the current one is
        // the lowest so far.
        bounds->last = {std::max(bounds->last.col, cell.col), cell.row};
    }
    return bounds;
}

bool anyBlockSelected() {
    return getFirstSelected() != nullptr;
}

bool allBlocksEmpty() {
    return std::ranges::none_of(wholeQuilt().byRows(),
                                [](Cell cell) { return Blocks(cell).Pattern != nullptr; });
}

}  // namespace QuiltCtl
