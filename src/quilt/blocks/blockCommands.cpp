/*
 * Carries out the tools' operations on blocks. doBlockCommand handles a block as a whole and hands
 * finer settings to adjustPattern, for blocks that have a pattern. applyToSelectedBlocks runs one
 * operation over the selected cells and then calls finishStep once, so a single undo step covers
 * them all; whoever calls doBlockCommand directly has to do the same. Merging takes its cells from
 * the last drag and needs its steps in order: check, split, reset, merge, select.
 */
#include "quilt/blocks/blockCommands.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "quilt/blocks/BlockPattern.h"
#include "quilt/blocks/blockPlot.h"
#include "quilt/blocks/blockSelection.h"
#include "quilt/blocks/QuiltFiler.h"

#include <array>
#include <cmath>

using TsUtilities::tsMessageBox;

namespace QuiltCtl {

namespace {

// Blocks share one pattern object, none gets a copy. When reload passes in the block's own
// pattern, the assignment changes nothing and the rest renews measures, fit and placing.
void place(Block& block, const std::shared_ptr<BlockPattern>& pattern) {
    if (!pattern || block.Merged == Block::covered) return;
    block.Pattern = pattern;
    block.Pattern->giveMeasuresTo(block);
    PatternCtl::fitPatternToCell(block);
    block.resetPlacing();
}

void copyCurrent() {
    if (Blocks(state.current).Merged == Block::plain)
        state.copyBuffer = Blocks(state.current);
    else
        tsMessageBox("Cannot Copy", "Cannot copy from merged cells.", "OK");
}

void paste(Block& block) {
    if (!state.copyBuffer.Pattern) return;
    if (block.Merged == Block::plain)
        copyBlock(state.copyBuffer, block);
    else
        tsMessageBox("Cannot Paste", "Cannot paste into merged cells.", "OK");
}

void resetRegion(Cell head) {
    std::ranges::for_each(regionOf(head).byRows(), resetBlock);
}

void reload(Block& block) {
    block.NestMode = Block::centered;
    block.TriangleMode = 0;
    block.resetPlacing();
    // Has to come before place, which takes the measures from the pattern.
    if (block.Pattern) PatternCtl::rereadIfChanged(*block.Pattern);
    place(block, block.Pattern);
}

void cutIntoTriangles(Block& block, int layout) {
    block.NestMode = layout;
    // The bits are those that trianglesOf gives the triangles: 1 | 4 is 5 for diagonal1, 2 | 8 is
    // 10 for diagonal2, and crissCross has all four, 15.
    block.TriangleMode = layout == Block::diagonal1 ? 1 | 4 : layout == Block::diagonal2 ? 2 | 8 : 15;
}

void setScale(Block& block, float Block::*scale, float value) {
    // A stretch divides by a size of the pattern; should that be 0, the quotient ends here and the
    // scale stays.
    if (!std::isfinite(value)) return;
    const float before = std::exchange(block.*scale, value);
    if (!tools.aspectLock) return;
    float& other = scale == &Block::ScaleH ? block.ScaleV : block.ScaleH;
    // Both scales change by the same factor: going from 1 to 1.5 takes an other of 2 to 3. From 0
    // there is no factor, so both become equal.
    other = before == 0 ? value : other * (value / before);
}

/// As the pattern lies in the block: turned by a quarter it grows across by its height.
void resize(Operation operation, Block& block, float step) {
    const bool isAcross = operation == Operation::scaleAcrossBy || operation == Operation::stretchAcross;
    // Across means the width, unless a quarter turn swaps them: across and turned is the height,
    // down and turned the width.
    const bool isByWidth = isAcross != block.isQuarterTurned();
    float Block::*const scale = isByWidth ? &Block::ScaleH : &Block::ScaleV;
    // A stretch replaces the scale, a step is added to it. A step of -0.05 needs a scale above
    // 0.0625, which leaves more than a quarter of the step.
    if (operation == Operation::stretchAcross || operation == Operation::stretchDown)
        setScale(
            block, scale,
            isByWidth ? block.sideOfWidth() / block.fullWidth() : block.sideOfHeight() / block.fullHeight());
    else if (step > 0 || block.*scale > -1.25F * step)  // not down to a line, and on to a mirror image
        setScale(block, scale, block.*scale + step);
}

void alignEnds(Operation operation, Block& block) {
    const auto ends = PatternCtl::openEnds(block);
    if (!ends || !block.hasEnds()) return;
    const auto [first, last] = *ends;
    // The start goes to the side that lets the pattern run into the block, not out of it. Not
    // nudged, with the left side at 10, a start at 12 and an end at 18, ScootH becomes -2.
    if (operation == Operation::alignEndsAcross)
        block.ScootH = (first.x < last.x ? block.left : block.Right) - first.x;
    else
        block.ScootV = (first.y < last.y ? block.top : block.Bottom) - first.y;
}

void setTopWaves(Block& block, float waves) {
    block.setRepT(waves);
    if (tools.bottomFollowsTop) block.RepB = block.RepT;
}

void adjustPattern(Operation operation, Block& block, float value) {
    const int whole = numbers::toInt16(value);
    // clang-format off
    switch (operation) {
        case Operation::flipAcross: block.FlipH = -block.FlipH; break;
        case Operation::flipDown: block.FlipV = -block.FlipV; break;
        case Operation::resetFlips: block.FlipH = block.FlipV = 1; break;
        // A pattern is flipped after it is turned, which turns the turn round.
        case Operation::rotateBy: block.setRotate(block.rotate + (block.FlipH * block.FlipV < 0 ? -whole : whole)); break;
        case Operation::resetRotation: block.rotate = 0; break;
        case Operation::scaleAcrossBy:
        case Operation::scaleDownBy:
        case Operation::stretchAcross:
        case Operation::stretchDown: resize(operation, block, value); break;
        case Operation::stretchEndToEnd: setScale(block, &Block::ScaleH, block.sideOfWidth() / block.fullSpan()); break;
        // Written directly, because under the aspect lock setScale would move the other scale as
        // well: from 2 and 3, setting ScaleH to 1 makes ScaleV 1.5, and setting that to 1 then
        // takes ScaleH down to 0.67.
        case Operation::resetScales: block.ScaleH = block.ScaleV = 1; break;
        case Operation::nudgeAcrossBy: block.ScootH += value; break;
        case Operation::nudgeDownBy: block.ScootV += value; break;
        case Operation::resetNudges: block.ScootH = block.ScootV = 0; break;
        case Operation::alignEndsAcross:
        case Operation::alignEndsDown: alignEnds(operation, block); break;
        case Operation::topEnvelope: block.ENVT = whole; break;
        case Operation::bottomEnvelope: block.ENVB = whole; break;
        case Operation::topWaves: setTopWaves(block, value); break;
        case Operation::bottomWaves: block.setRepB(value); break;
        case Operation::topWavesBy: setTopWaves(block, block.RepT + value); break;
        case Operation::bottomWavesBy: block.setRepB(block.RepB + value); break;
        case Operation::invertTop: block.InvT = 1 - 2 * whole; break;
        case Operation::invertBottom: block.InvB = 1 - 2 * whole; break;
        case Operation::repeatCount: block.Qty = whole; break;
        // Without a distance between its ends, all repeats would lie on top of each other.
        case Operation::fillMode: block.NestMode = whole == Block::nestedByEnds && !block.hasEnds() ? Block::nested : whole; break;
        default: break;
    }
    // clang-format on
}

/// The quilt may have shrunk since the drag.
std::optional<CellRange> dragRectToBlockRange() {
    if (!selection.lastDrag) return {};
    const Cell corner = wholeQuilt().last;
    const auto [first, last] = *selection.lastDrag;
    if (first.col > corner.col || first.row > corner.row) return {};
    // A drag over columns 2 to 6 becomes 2 to 4 when the last column is now 4.
    return CellRange{first, {std::min(last.col, corner.col), std::min(last.row, corner.row)}};
}

bool mayMerge(const CellRange& range) {
    if (!Blocks(state.current).selected) return false;
    bool isAllSelected = true;
    for (const Cell cell : range.byColumns()) {
        if (Blocks(headOf(cell)).selected) continue;
        isAllSelected = false;
        // An unselected plain cell rules the merge out silently, but the search goes on: an
        // unselected region further on still calls for the message. The break keeps it to one.
        if (Blocks(cell).Merged == Block::plain) continue;
        tsMessageBox("Cannot Merge", "Cannot merge already merged blocks.", "OK");
        break;
    }
    return isAllSelected;
}

/// Those that reach into it.
void splitRegions(const CellRange& range) {
    for (const Cell inRange : range.byRows()) {
        const Cell head = headOf(inRange);
        if (Blocks(head).Merged != Block::headsRegion) continue;
        for (const Cell cell : regionOf(head).byRows()) {
            resetBlock(cell);
            Blocks(cell).selected = true;
        }
    }
}

}  // namespace

void finishStep() {
    replotQuilt();
    QuiltFiler::pushQuiltUndo();
}

void doBlockCommand(Operation operation, Cell cell, float value) {
    Block& block = Blocks(cell);
    switch (operation) {
        case Operation::place:
            return place(block, state.preview);
        case Operation::copy:
            return copyCurrent();
        case Operation::paste:
            return paste(block);
        case Operation::remove:
            return resetRegion(cell);
        case Operation::reload:
            return reload(block);
        case Operation::triangles:
            return cutIntoTriangles(block, numbers::toInt32(value));
        case Operation::allTriangles:
            if (block.isTriangles()) cutIntoTriangles(block, block.NestMode);
            return;
        case Operation::resetRipples:
            return block.resetRipples();
        // fillMode gets through for triangles because NestMode holds the layout as well as the
        // fill: setting it is what makes the block whole again.
        default:
            // Triangles show nothing of the other settings, which would strike when the block is whole again.
            if (block.Pattern && (!block.isTriangles() || operation == Operation::fillMode))
                adjustPattern(operation, block, value);
    }
}

void applyToSelectedBlocks(Operation operation, float value) {
    // The list is complete before the first command runs, so cells that a removed region sets free
    // are not visited in turn.
    for (const Cell cell : selectedCells())
        doBlockCommand(operation, cell, value);
    finishStep();
}

void switchTriangle(int bit, bool isOn) {
    const Block* const first = getFirstSelected();
    const int layout = first ? first->NestMode : Block::noTriangles;
    // A bit means another triangle in another layout, so blocks cut differently are passed over.
    // Switching off 4 in a diagonal1 block turns 5 into 1.
    for (const Cell cell : selectedCells())
        if (Block& block = Blocks(cell); block.NestMode == layout)
            block.TriangleMode = isOn ? block.TriangleMode | bit : block.TriangleMode & ~bit;
    finishStep();
}

void clearAll() {
    buildQuiltGrid();
    finishStep();
}

bool mergeSelectedBlocks() {
    const auto range = dragRectToBlockRange();
    if (!range || range->first == range->last || !mayMerge(*range)) return false;
    // Comes before the reset of the range, which would take away heads and leave cells outside it
    // covered.
    splitRegions(*range);
    std::ranges::for_each(range->byRows(), resetBlock);
    merge(*range);
    spanBlock(Blocks(range->first), *range);
    setBlockSelected(range->first, true);
    state.current = range->first;
    finishStep();
    return true;
}

bool overLayWarningCheck() {
    return std::ranges::any_of(selectedCells(), [](Cell cell) {
        const Block& block = Blocks(cell);
        // In these modes Repeats::spread sets the distance between repeats. For a pattern as wide
        // as the block it is (block.width - width) / (count - 1), so 0, and the repeats coincide.
        const bool isSpread = block.NestMode == Block::centered || block.NestMode == Block::toEdges;
        return block.Pattern && isSpread && block.Qty >= 2 &&
               std::fabs(block.ScaleH * block.PatWidth * block.PermaScaleV - block.width) < 0.05F;
    });
}

}  // namespace QuiltCtl

void Defines::setQuiltStepSize(int level) {
    constexpr std::array moves{0.0025, 0.01, 0.025, 0.05, 0.1};
    constexpr std::array scales{0.0125F, 0.05F, 0.1F, 0.25F, 0.5F};
    auto& tools = QuiltCtl::tools;
    const Quilt& quilt = QuiltCtl::state.quilt;
    tools.stepLevel = level > std::ssize(moves) ? 1 : level;
    // Level 3 reads index 2: on a quilt of 80 by 100 the move is 80 * 0.025 = 2 and the scale step
    // 0.1. Levels below 1 are not wrapped, and at throws for them.
    const auto index = static_cast<std::size_t>(tools.stepLevel - 1);
    tools.moveStep = static_cast<float>(std::min(quilt.width, quilt.height) * moves.at(index));
    tools.scaleStep = scales.at(index);
}
