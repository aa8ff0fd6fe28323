// Which blocks the tools act on. A merged region is selected as a whole. The caller has the change shown.
#pragma once

#include "quilt/blocks/Quilt.h"

#include <optional>

namespace QuiltCtl {

/// Odd and even count from 1, as people do.
enum class Selecting {
    select,  // where these four change nothing, they do what their partner does
    unselect,
    checkerBoard,
    opposite,
    alternatingRows,
    alternatingColumns,
    oddOnOddRows,
    evenOnOddRows,
    oddOnEvenRows,
    evenOnEvenRows,
    border,
    corners,
    borderWithoutCorners,
    nextBorder  // the three before, in turn
};

struct RubberBand {
    MyPoint start, end;
};

struct SelectionState {
    Selecting lastSelectionMode = Selecting::select;
    std::optional<RubberBand> rubberBand;
    std::optional<CellRange> lastDrag;  // what a merge joins; every other way of selecting ends it
};
inline SelectionState selection;

/// The first cell of the range becomes the current one.
void selectBlockRange(Selecting mode, const CellRange& range = wholeQuilt());
void setBlockSelected(Cell cell, bool isSelected);
void unselectAll();

// A finger on the quilt. One that comes down beside it selects the row or the column there, if that is on the
// left or above, and unselects it on the right or below.

void startRectSelect(MyPoint point);
void dragRectSelect(MyPoint point);
void selectByClick(MyPoint point);
CellRange rangeOf(const RubberBand& band);

/// Row by row, without those that are covered.
std::vector<Cell> selectedCells();
/// Null when nothing is selected.
const Block* getFirstSelected();
std::optional<CellRange> getSelectionBounds();
bool anyBlockSelected();
bool allBlocksEmpty();

}  // namespace QuiltCtl
