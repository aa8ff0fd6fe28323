/*
 * Keeps the blocks in one fixed grid, gives them size and place, ties them into merged regions and
 * refits their patterns. Block sizes come from the shared state.quilt, so that has to be set
 * before blocks are spanned. A resize runs in a fixed order: spanBlock sets the new sides,
 * fitPatternToCell derives the base scale from them, and keepFilled compares the result with a
 * copy of the block from before. Merges are links between cells, which headOf and regionOf follow.
 */
#include "quilt/blocks/Quilt.h"

#include "quilt/blocks/BlockPattern.h"

#include <cmath>
#include <limits>

std::vector<Cell> CellRange::byColumns() const {
    std::vector<Cell> cells;
    for (int col = first.col; col <= last.col; ++col)
        for (int row = first.row; row <= last.row; ++row)
            cells.push_back({col, row});
    return cells;
}

std::vector<Cell> CellRange::byRows() const {
    std::vector<Cell> cells;
    for (int row = first.row; row <= last.row; ++row)
        for (int col = first.col; col <= last.col; ++col)
            cells.push_back({col, row});
    return cells;
}

void Block::setRotate(int degrees) {
    // 450 becomes 90 and -360 becomes 0. The result lies within a turn only for input between -720
    // and 720, both excluded.
    rotate = degrees >= 360 ? degrees - 360 : degrees <= -360 ? degrees + 360 : degrees;
}

void Block::resetRipples() {
    ENVT = ENVB = 0;
    RepT = RepB = 1;
    InvT = InvB = 1;
}

void Block::resetPlacing() {
    ScootH = ScootV = 0;
    ScaleH = ScaleV = 1;
    FlipH = FlipV = 1;
    rotate = 0;
    Qty = 1;
    if (!isTriangles()) NestMode = centered;
    resetRipples();
}

void PatternCtl::fitPatternToCell(Block& block) {
    // The pattern's box has a diagonal of 1, so no turn can push it over the shorter side: a block
    // of 8 by 12 gives 7.6.
    block.PermaScaleH = block.PermaScaleV = 0.95F * std::min(block.width, block.height);
}

void PatternCtl::keepFilled(Block& block, const Block& before) {
    constexpr float didNotFill = std::numeric_limits<float>::infinity();
    // Never for the measures of 0 that a file can have.
    const auto areNear = [](float a, float b) { return std::fabs(a - b) < 0.002F * b; };
    using Length = float (Block::*)() const;
    // A side counts as filled when the scaled length came within 0.2 % of it. The factor is the
    // growth of the side times old length over new length.
    const auto growth = [&](float scale, Length length, Length side) {
        if (!areNear(scale * (before.*length)(), (before.*side)())) return didNotFill;
        return (block.*side)() / (before.*side)() * ((before.*length)() / (block.*length)());
    };
    float across = growth(before.ScaleH, &Block::fullWidth, &Block::sideOfWidth);
    // The width did not fill the side, but the distance between the ends may have.
    if (across == didNotFill) across = growth(before.ScaleH, &Block::fullSpan, &Block::sideOfWidth);
    float down = growth(before.ScaleV, &Block::fullHeight, &Block::sideOfHeight);
    if (areNear(before.ScaleH, before.ScaleV)) {
        // One that is in proportion stays so, and one that just fitted into its block still does.
        const auto largest = [](const Block& in) {
            return std::min(in.sideOfWidth() / in.fullWidth(), in.sideOfHeight() / in.fullHeight());
        };
        const bool justFitted = areNear(before.ScaleH, largest(before));
        // From 8 by 8 to 16 by 8, with pattern measures of 0.8 and 0.6, the largest scale goes
        // from 1.316 to 1.754, a factor of 1.333 for both. Otherwise the smaller growth counts;
        // infinity marks an unfilled side, so it loses to a real factor, and two of them leave the
        // scales alone.
        across = down = justFitted ? largest(block) / largest(before) : std::min(across, down);
    }
    if (across != didNotFill) block.ScaleH *= across;
    if (down != didNotFill) block.ScaleV *= down;
    block.ScootH *= block.width / before.width;
    block.ScootV *= block.height / before.height;
}

namespace QuiltCtl {

namespace {

constexpr CellRange largestQuilt{{0, 0}, {Quilt::mostBlocks - 1, Quilt::mostBlocks - 1}};

void unmerge(Cell cell) {
    Block& block = Blocks(cell);
    block.Merged = Block::plain;
    block.MergeCol = cell.col;
    block.MergeRow = cell.row;
}

}  // namespace

Block& Blocks(Cell cell) {
    // A row takes mostBlocks places whatever the quilt has now, so cells stay put when Columns
    // changes. The column must be below mostBlocks, or the index falls into another row.
    const int index = cell.row * Quilt::mostBlocks + cell.col;
    return state.cells.at(static_cast<std::size_t>(index));
}

CellRange wholeQuilt() {
    return {{0, 0}, {state.quilt.Columns - 1, state.quilt.rows - 1}};
}

Cell headOf(Cell cell) {
    return Blocks(cell).Merged == Block::covered ? Blocks(cell).link() : cell;
}

CellRange regionOf(Cell head) {
    // A covered cell gives only itself; go through headOf first to get its region.
    return {head, Blocks(head).Merged == Block::headsRegion ? Blocks(head).link() : head};
}

void spanBlock(Block& block, const CellRange& range) {
    const auto across = [](double blocks) { return static_cast<float>(blocks * state.quilt.BlockWidth); };
    const auto down = [](double blocks) { return static_cast<float>(blocks * state.quilt.BlockHeight); };
    const auto [first, last] = range;
    block.width = across(last.col + 1 - first.col);
    block.height = down(last.row + 1 - first.row);
    // Halved as a double to keep half cells: at 8 inches, column 1 alone has its centre at 12,
    // columns 1 to 2 at 16.
    block.xOffset = across((first.col + last.col + 1) / 2.0);
    block.yOffset = down((first.row + last.row + 1) / 2.0);
    block.left = across(first.col);
    block.top = down(first.row);
    block.Right = across(last.col + 1);
    block.Bottom = down(last.row + 1);
}

void resetBlock(Cell cell) {
    Block& block = Blocks(cell);
    spanBlock(block, {cell, cell});
    unmerge(cell);
    block.Pattern = nullptr;
    block.resetPlacing();
    block.NestMode = Block::centered;
    block.TriangleMode = 0;
    block.selected = false;
}

void copyBlock(const Block& source, Block& destination) {
    destination.Pattern = source.Pattern;
    for (float Block::*field : {&Block::ScootH, &Block::ScootV, &Block::ScaleH, &Block::ScaleV, &Block::RepT,
                                &Block::RepB, &Block::PatWidth, &Block::PatHeight, &Block::EndToEnd})
        destination.*field = source.*field;
    for (int Block::*field : {&Block::FlipH, &Block::FlipV, &Block::rotate, &Block::Qty, &Block::NestMode,
                              &Block::ENVT, &Block::ENVB, &Block::InvT, &Block::InvB, &Block::TriangleMode})
        destination.*field = source.*field;
    PatternCtl::fitPatternToCell(destination);
    // Needs rotate copied already, as it decides which side the width lies along.
    PatternCtl::keepFilled(destination, source);
}

void buildQuiltGrid() {
    for (const Cell cell : largestQuilt.byRows())
        resetBlock(cell);
    state.current = {};
}

void merge(const CellRange& range) {
    for (const Cell cell : range.byRows()) {
        const bool isHead = cell == range.first;
        const Cell link = isHead ? range.last : range.first;
        Block& block = Blocks(cell);
        block.Merged = isHead ? Block::headsRegion : Block::covered;
        block.MergeCol = link.col;
        block.MergeRow = link.row;
    }
}

void setupQuilt(const Quilt& sizes) {
    state.quilt = sizes;
    std::vector<CellRange> kept;
    const Cell corner = wholeQuilt().last;
    // Regions are gathered before unmerge wipes their links. Shrinking to 4 columns drops one that
    // spans columns 3 to 4, as its far corner lies past column 3.
    for (const Cell cell : wholeQuilt().byRows()) {
        const CellRange region = regionOf(cell);
        if (region.last != cell && region.last.col <= corner.col && region.last.row <= corner.row)
            kept.push_back(region);
    }
    std::ranges::for_each(largestQuilt.byRows(), unmerge);
    std::ranges::for_each(kept, merge);
    for (const Cell cell : wholeQuilt().byRows()) {
        Block& block = Blocks(cell);
        // The next calls overwrite the old sides and base scale, which keepFilled needs. A cell
        // that was left out for a while still has those from when it was last spanned.
        const Block before = block;
        spanBlock(block, regionOf(cell));
        block.selected = false;
        if (!block.Pattern) continue;
        PatternCtl::fitPatternToCell(block);
        PatternCtl::keepFilled(block, before);
    }
    state.current = {};
    replotQuilt();
}

void replotQuilt() {
    PatternCtl::rereadChangedPatterns();
    if (state.view) state.view->showQuilt();
}

void redrawAllBlocks() {
    if (state.view) state.view->showSelection();
}

}  // namespace QuiltCtl
