/*
 * Marks cells of the grid and changes the pattern edits of the marked ones. selectCells and
 * pickCells write only the marks; the edits reach the boxes through editSelected, which turns to
 * the whole grid when nothing is marked. EditRange holds the limits between which randomizeAll
 * draws sizes and turns.
 */
#include "regions/fill/CellEdits.h"

#include "core/text/numbers.h"
#include "regions/fill/fillRandom.h"

#include <algorithm>

namespace fill {

namespace {

using fillRandom::nextRandom;

// Three cells in four are left unturned, and as many unflipped.
void randomizeQuarterTurns(TextureBox::Edits& edits) {
    const auto oneOfTwelve = [] { return static_cast<int>(12 * nextRandom()) + 1; };
    const int quarters = oneOfTwelve();
    // A draw of 1, 2 or 3 adds that many quarter turns to the present angle, so 90 degrees and a
    // draw of 2 give 270. The other draws put the angle back to 0.
    edits.rotate = quarters <= 3 ? edits.rotate + 90.0F * static_cast<float>(quarters) : 0;
    const int flips = oneOfTwelve();
    edits.hFlip = flips == 1 || flips == 3;
    edits.vFlip = flips == 2 || flips == 3;
}

// The middle row or column of an odd count is marked whichever half is chosen. With 5 rows and the
// first cell unmarked, rows 0, 1 and 2 are marked; used again, it marks rows 2, 3 and 4.
bool halfMark(int index, int count, bool first) {
    const bool isMiddle = count % 2 == 1 && index == count / 2;
    return isMiddle || (index < count / 2) != first;
}

}  // namespace

void EditRange::setLow(float value) {
    low = std::clamp(value, least, most);
    // Keeps low <= high: from 1 and 1, a low end of 1.4 takes the high end to 1.4 too.
    high = std::max(high, low);
}

void EditRange::setHigh(float value) {
    high = std::clamp(value, least, most);
    low = std::min(low, high);
}

void EditRange::moveNearerEnd(float value) {
    // A value right in the middle moves the high end, so two equal ends can still be drawn apart
    // either way.
    value < (low + high) / 2 ? setLow(value) : setHigh(value);
}

float EditRange::pick() const {
    return low + (high - low) * nextRandom();
}

void CellEdits::selectCells(Selection selection) {
    // Read before the loop, which overwrites this cell first. As the patterns are compared with
    // it, the first cell changes its mark each time, and the other half follows on the next use.
    const bool first = grid.cell(0, 0).selected;
    const auto mark = [&](int row, int col) {
        switch (selection) {
            case Selection::all:
                return true;
            case Selection::none:
                break;
            case Selection::opposite:
                return !grid.cell(row, col).selected;
            case Selection::checkers:
                return ((row + col) % 2 == 0) != first;
            case Selection::rows:
                return (row % 2 == 0) != first;
            case Selection::cols:
                return (col % 2 == 0) != first;
            case Selection::hHalf:
                return halfMark(row, grid.rowCount(), first);
            case Selection::vHalf:
                return halfMark(col, grid.colCount(), first);
        }
        return false;
    };
    for (int row = 0; row < grid.rowCount(); ++row)
        for (int col = 0; col < grid.colCount(); ++col)
            grid.cell(row, col).selected = mark(row, col);
}

void CellEdits::pickCells(MyPoint pressed, MyPoint released) {
    auto from = grid.cellAt(pressed);
    auto to = grid.cellAt(released);
    if (!from || !to) return;
    if (from->row > to->row) std::swap(from->row, to->row);
    if (from->col > to->col) std::swap(from->col, to->col);
    // Taken before a row or column is widened, so the top left cell of the drag decides, not the
    // first cell of the row.
    const bool mark = !grid.cell(from->row, from->col).selected;
    if (pickMode == PickMode::row) {
        from->col = 0;
        to = {from->row, grid.colCount() - 1};
    } else if (pickMode == PickMode::column) {
        from->row = 0;
        to = {grid.rowCount() - 1, from->col};
    }
    for (int row = from->row; row <= to->row; ++row)
        for (int col = from->col; col <= to->col; ++col)
            grid.cell(row, col).selected = mark;
}

void CellEdits::editSelected(const std::function<void(TextureBox&)>& edit) {
    // Settled once, before the first edit runs.
    const bool isForAll = std::ranges::none_of(grid.cells(), &TextureBox::selected);
    for (TextureBox& box : grid.cells())
        if (isForAll || box.selected) edit(box);
}

void CellEdits::apply(EzEdit edit) {
    editSelected([edit](TextureBox& box) {
        TextureBox::Edits& edits = box.edits;
        switch (edit) {
            case EzEdit::flipH:
                edits.hFlip = !edits.hFlip;
                break;
            case EzEdit::flipV:
                edits.vFlip = !edits.vFlip;
                break;
            case EzEdit::rotateLeft:
                edits.rotate -= 90;
                break;
            case EzEdit::rotateRight:
                edits.rotate += 90;
                break;
            case EzEdit::resetFlips:
                edits.hFlip = edits.vFlip = false;
                break;
            case EzEdit::resetRotate:
                edits.rotate = 0;
                break;
            case EzEdit::random:
                randomizeQuarterTurns(edits);
                break;
        }
        box.forceFitToSkew();
    });
}

// Moves add up from one time to the next; all else is set anew.
void CellEdits::randomizeAll() {
    editSelected([this](TextureBox& box) {
        TextureBox::Edits& edits = box.edits;
        edits.scaleFactor = chances.sizeRange.pick();
        // The room between the two boxes limits one move: 5 inches against 4 gives at most 1 inch.
        edits.moveOffset.x += (box.getSkewBoxWidth() - box.getWidth()) * nextRandom();
        edits.moveOffset.y += (box.getSkewBoxHeight() - box.getHeight()) * nextRandom();
        edits.hFlip = chances.randomHflip && nextRandom() > 0.5F;
        edits.vFlip = chances.randomVflip && nextRandom() > 0.5F;
        // Maps 0.3 to 1.7 onto -180 to 180 degrees: a pick of 1.35 gives 0.35 * 180 / 0.7 = 90,
        // and 1 gives no turn.
        edits.rotate = numbers::roundTo((chances.rotateRange.pick() - 1) * 180 / (EditRange::most - 1), 3);
        box.transformEditBox();
    });
}

void CellEdits::reset() {
    chances = {};
    editSelected(&TextureBox::resetEdits);
}

void CellEdits::clearAllEdits() {
    // Must come first: with no cell marked, editSelected reaches all of them.
    selectCells(Selection::none);
    editSelected(&TextureBox::resetEdits);
}

}  // namespace fill
