/*
 * Lays out whole rows and rings of blocks by driving the block commands. The pantograph prepares
 * one block and pastes it along its row. A border goes by a strict order: the patterns on the
 * sides are turned, stretched and aligned, and only then is each corner fitted to the ends that
 * its two neighbours have by that time. The quick border first fills the ring from one corner and
 * one edge block, while the other entry point takes its ring from the bounds of the selection.
 */
#include "quilt/blocks/quickLayouts.h"

#include "core/asking/messageBox.h"
#include "quilt/blocks/blockCommands.h"
#include "quilt/blocks/blockPlot.h"
#include "quilt/blocks/blockSelection.h"

#include <array>
#include <cmath>

namespace QuiltCtl {

namespace {

using PatternCtl::openEnds;

/// Clockwise from the top left one.
std::array<Cell, 4> cornersOf(const CellRange& ring) {
    return {ring.first, {ring.last.col, ring.first.row}, ring.last, {ring.first.col, ring.last.row}};
}

/// Clockwise from the top one, without the corners.
std::array<CellRange, 4> sidesOf(const CellRange& ring) {
    // A ring from {0, 0} to {3, 2} has columns 1 to 2 as its top side and row 1 alone as its right
    // side. With fewer than three cells each way the ranges would run backwards, hence the size
    // check in the callers.
    const auto [left, top] = ring.first;
    const auto [right, bottom] = ring.last;
    return {CellRange{{left + 1, top}, {right - 1, top}}, CellRange{{right, top + 1}, {right, bottom - 1}},
            CellRange{{left + 1, bottom}, {right - 1, bottom}},
            CellRange{{left, top + 1}, {left, bottom - 1}}};
}

bool takesPart(Cell cell) {
    return Blocks(cell).selected && Blocks(cell).Merged != Block::covered;
}

/// Of the side with that number, and of the corner into which it runs.
void turnToSide(Cell cell, std::size_t side, Direction direction) {
    constexpr std::array clockwise{0, -90, 180, 90}, mirrored{0, 90, 180, -90};
    doBlockCommand(Operation::reload, cell);
    const bool isClockwise = direction == Direction::clockwise;
    // Flip and turn are set after the reload, so that they hold whatever the reload puts into the
    // block.
    Blocks(cell).FlipH = isClockwise ? 1 : -1;
    Blocks(cell).rotate = (isClockwise ? clockwise : mirrored).at(side);
}

void layOutSides(const CellRange& ring, Direction direction) {
    const auto corners = cornersOf(ring);
    const auto sides = sidesOf(ring);
    for (std::size_t side = 0; side < 4; ++side) {
        // Side 0, the top, runs into corner 1 at the top right when clockwise, and into corner 0
        // at the top left otherwise. The corner is turned like its side but not stretched, as its
        // size depends on both neighbours.
        const Cell corner = corners.at(direction == Direction::clockwise ? (side + 1) % 4 : side);
        if (takesPart(corner)) turnToSide(corner, side, direction);
        for (const Cell cell : sides.at(side).byRows()) {
            if (!takesPart(cell)) continue;
            turnToSide(cell, side, direction);
            doBlockCommand(Operation::stretchEndToEnd, cell);
        }
    }
    // A second pass, after every side is stretched. Here the corner goes with the side before it
    // in clockwise order for both directions, so each corner is aligned once: 1 and 3 across, 2
    // and 0 down.
    for (std::size_t side = 0; side < 4; ++side) {
        std::vector<Cell> cells = sides.at(side).byRows();
        cells.push_back(corners.at((side + 1) % 4));
        for (const Cell cell : cells)
            if (takesPart(cell))
                doBlockCommand(side % 2 == 0 ? Operation::alignEndsAcross : Operation::alignEndsDown, cell);
    }
}

/// The end of a block's pattern that lies farther in a direction; the last one where they are level.
std::optional<MyPoint> getEdgeEndPoint(Cell cell, Cell toward) {
    const auto ends = openEnds(Blocks(headOf(cell)));
    if (!ends) return {};
    // Measures how far a point lies in the wanted direction. Toward {-1, 0} the points x = 2 and x
    // = 7 give -2 and -7, so the left one wins.
    const auto reach = [&](MyPoint point) {
        return point.x * static_cast<float>(toward.col) + point.y * static_cast<float>(toward.row);
    };
    return reach(ends->first) > reach(ends->last) ? ends->first : ends->last;
}

bool isLargeEnough(const std::optional<CellRange>& ring) {
    if (ring && ring->last.col - ring->first.col >= 2 && ring->last.row - ring->first.row >= 2) return true;
    TsUtilities::tsMessageBox("", "You must select a minimum of 3x3 blocks to make a border.", "OK");
    return false;
}

struct Corner {
    // Reads the neighbours when it is built, so the sides must be finished by then. For the top
    // left corner inward is {1, 1}: the neighbour in its row is one column to the right, and its
    // end farthest to the left is taken.
    Corner(const CellRange& ring, std::size_t number)
        : cell(cornersOf(ring).at(number)),
          inward{cell.col == ring.first.col ? 1 : -1, cell.row == ring.first.row ? 1 : -1},
          endInRow(getEdgeEndPoint({cell.col + inward.col, cell.row}, {-inward.col, 0})),
          endInColumn(getEdgeEndPoint({cell.col, cell.row + inward.row}, {0, -inward.row})) {}

    // These have to stay declared before the two ends, whose initialisers use them.
    Cell cell, inward;
    /// Of its two neighbours, those that face it.
    std::optional<MyPoint> endInRow, endInColumn;
};

void refuseCorner(Cell cell) {
    state.current = cell;
    replotQuilt();
    TsUtilities::tsMessageBox("Corner Pattern",
                              "The pattern in the highlighted corner is not valid corner pattern,\r\n"
                              "so it cannot be properly set in the border.",
                              "OK");
}

void fitCornerPattern(const Corner& corner, bool isQuarterTurned) {
    Block& block = Blocks(corner.cell);
    const auto ends = openEnds(block);
    if (!ends) return;
    const float across = std::fabs(ends->first.x - ends->last.x);
    const float down = std::fabs(ends->first.y - ends->last.y);
    const auto &inRow = corner.endInRow, &inColumn = corner.endInColumn;
    // A pattern whose ends are level or upright has no span to divide by, and neighbours whose
    // ends are level would scale the corner to nothing.
    if (across <= 0.1F || down <= 0.1F || !inRow || !inColumn || inRow->y == inColumn->y || inRow->y < 0 ||
        inColumn->y < 0)
        return refuseCorner(corner.cell);
    // The span between the neighbours' ends over the span of the pattern's own: 6 to be bridged by
    // a pattern of 4 gives 1.5. A quarter turn lays the pattern's width down the quilt, so the two
    // scales then change places.
    block.ScaleH = std::fabs(inColumn->x - inRow->x) / across;
    block.ScaleV = std::fabs(inColumn->y - inRow->y) / down;
    if (isQuarterTurned) std::swap(block.ScaleH, block.ScaleV);
}

void closeCornerGaps(const Corner& corner) {
    // Both ends are read before the first nudge. A neighbour's end at x = 10 and a corner's at
    // 10.5 give a nudge of -0.5.
    const auto towardRow = getEdgeEndPoint(corner.cell, {corner.inward.col, 0});
    const auto towardColumn = getEdgeEndPoint(corner.cell, {0, corner.inward.row});
    if (towardRow && corner.endInRow)
        doBlockCommand(Operation::nudgeAcrossBy, corner.cell, corner.endInRow->x - towardRow->x);
    if (towardColumn && corner.endInColumn)
        doBlockCommand(Operation::nudgeDownBy, corner.cell, corner.endInColumn->y - towardColumn->y);
}

void layOutBorder(const CellRange& ring, Direction direction) {
    layOutSides(ring, direction);
    for (std::size_t number = 0; number < 4; ++number) {
        const Corner corner(ring, number);
        // Clockwise, corners 0 and 2 belong to the left and right sides, which are turned by 90
        // and -90. Counterclockwise it is corners 1 and 3.
        fitCornerPattern(corner, (number % 2 == 0) == (direction == Direction::clockwise));
        closeCornerGaps(corner);
    }
}

/// Alone, since merged blocks cannot be copied.
void reloadAlone(Cell cell) {
    // The copy also keeps the pattern alive while the block is emptied.
    const Block before = Blocks(cell);
    doBlockCommand(Operation::remove, cell);
    Blocks(cell).Pattern = before.Pattern;
    Blocks(cell).selected = before.selected;
    doBlockCommand(Operation::reload, cell);
}

void copyAfresh(Cell cell) {
    state.current = cell;
    reloadAlone(cell);
    doBlockCommand(Operation::copy, cell);
}

bool hasPattern(Cell cell) {
    return Blocks(cell).Pattern != nullptr;
}

void fillCornersAndSides() {
    const auto corners = cornersOf(wholeQuilt());
    const auto source = std::ranges::find_if(corners, hasPattern);
    if (source == corners.end()) return;
    copyAfresh(*source);
    for (const Cell corner : corners)
        doBlockCommand(Operation::paste, corner);

    const auto sides = sidesOf(wholeQuilt());
    std::optional<Cell> edge;
    // The search ends with the first side that has a pattern, but runs through that side, so the
    // last patterned cell there is taken: on the top side the rightmost.
    for (std::size_t side = 0; side < 4 && !edge; ++side)
        for (const Cell cell : sides.at(side).byRows())
            if (hasPattern(cell)) edge = cell;
    if (!edge) return;
    copyAfresh(*edge);
    for (const CellRange& side : sides)
        for (const Cell cell : side.byRows())
            doBlockCommand(Operation::paste, cell);
}

}  // namespace

void quickPantograph() {
    const Cell source = state.current = headOf(state.current);
    if (hasPattern(source)) {
        // Everything is settled on the source before it is copied, so the pasted blocks need no
        // work of their own. With a pattern 10 wide, ends 5 apart are stretched end to end, while
        // ends 3 apart go by the full width.
        reloadAlone(source);
        // Ends that lie nearer to each other, as those of a horseshoe, would stretch it over its neighbours.
        const bool goesByEnds = Blocks(source).EndToEnd >= 0.4F * Blocks(source).PatWidth;
        doBlockCommand(goesByEnds ? Operation::stretchEndToEnd : Operation::stretchAcross, source);
        if (goesByEnds) doBlockCommand(Operation::alignEndsAcross, source);
        doBlockCommand(Operation::copy, source);
        for (int col = 0; col < state.quilt.Columns; ++col)
            if (col != source.col) doBlockCommand(Operation::paste, {col, source.row});
    }
    finishStep();
}

void quickBorder() {
    if (!isLargeEnough(wholeQuilt())) return;
    // Only selected cells take part in the layout, so the ring is selected just for it and cleared
    // again afterwards.
    unselectAll();
    fillCornersAndSides();
    selectBlockRange(Selecting::border);
    layOutBorder(wholeQuilt(), Direction::clockwise);
    unselectAll();
    state.current = {};
    finishStep();
}

void makeBorderFromSelection(Direction direction) {
    const auto ring = getSelectionBounds();
    if (!isLargeEnough(ring)) return;
    layOutBorder(*ring, direction);
    finishStep();
}

}  // namespace QuiltCtl
