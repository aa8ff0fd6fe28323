#include "quilt/blocks/quiltOutput.h"

#include "core/asking/messageBox.h"
#include "core/files/fileNames.h"
#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "machines/quiltingFrame.h"
#include "online/analytics/Analytics.h"
#include "pattern/files/Import.h"
#include "pattern/Flatten.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/plot/preferences.h"
#include "platform/clock.h"
#include "quilt/blocks/BlockPattern.h"
#include "quilt/blocks/blockPlot.h"
#include "quilt/blocks/blockSelection.h"
#include "zones/holder/designTransfer.h"
#include "zones/holder/QuiltInterfaceHolder.h"

#include <unordered_map>

using QuiltCtl::Blocks;
using TsUtilities::tsMessageBox;

namespace {

std::vector<Cell> withPatterns(std::vector<Cell> cells) {
    std::erase_if(cells, [](Cell cell) { return !Blocks(cell).Pattern; });
    return cells;
}

std::vector<Cell> cellsToSew() {
    return withPatterns(QuiltCtl::selectedCells());
}

std::vector<Cell> cellsToPutOut() {
    // Selected blocks without a pattern do not count, so a selection of empty blocks alone still
    // puts out the whole quilt.
    const auto selected = cellsToSew();
    return selected.empty() ? withPatterns(QuiltCtl::wholeQuilt().byRows()) : selected;
}

/// A row whose patterns run to the left is sewn from the right.
std::vector<Cell> inSewingOrder(std::vector<Cell> cells) {
    // Expects the cells grouped by row, as the selection gives them. The first cell always matches
    // its own row, so next lies beyond it and the loop moves on.
    for (auto row = cells.begin(); row != cells.end();) {
        const auto next = std::find_if(row, cells.end(), [&](Cell cell) { return cell.row != row->row; });
        // Adds up the signed way from first to last end. Two patterns that run from 5 to 1 and
        // from 9 to 6 give -7, and the row is reversed. Only the order of the blocks changes, not
        // the patterns.
        float run = 0;
        for (const Cell cell : std::span(row, next))
            if (const auto ends = PatternCtl::openEnds(Blocks(cell))) run += ends->last.x - ends->first.x;
        if (run < -0.01F) std::reverse(row, next);  // upright patterns leave a trace
        row = next;
    }
    return cells;
}

void tellTooLarge() {
    tsMessageBox("",
                 "This quilt is too large to be handled in one piece.\r\nSelect fewer blocks and try again.",
                 "OK");
}

/// From the first column and row that are put out.
void noteBlockCenter(const std::vector<Cell>& cells) {
    const ExtentsTracker extents = Flatten::computeFlatExtents();
    const Quilt& quilt = QuiltCtl::state.quilt;
    // Needs at least one cell. The cells go row by row, so the front one has the lowest row, but
    // the lowest column may be in any of them.
    const auto firstCol = static_cast<float>(std::ranges::min(cells, {}, &Cell::col).col);
    const auto firstRow = static_cast<float>(cells.front().row);
    // Whole blocks before the first are taken off the middle. With blocks 10 wide, output over
    // columns 2 to 4 has its middle at 35, which leaves 15.
    Import::state.outputBox.xOffset = (extents.minX() + extents.maxX()) / 2 - quilt.BlockWidth * firstCol;
    Import::state.outputBox.yOffset = (extents.minY() + extents.maxY()) / 2 - quilt.BlockHeight * firstRow;
}

void addRow(QuiltInterfaceHolder& holder, const Block& block) {
    // The row is made with the first stroke, so a block that draws nothing leaves no empty row in
    // the holder.
    int row = -1;
    PatternCtl::plotCell(block, [&](const PatternCtl::Stroke& stroke) {
        if (row < 0)
            holder.startNewPattern(row = holder.addRow());
        else if (stroke.followsPenUp)
            holder.addRowPoint(row, breakPoint);
        // Starts each stroke with no known end, so its first line goes in as a full segment. After
        // that a line that begins exactly where the last one ended adds only its far point, and
        // any gap starts a new segment.
        MyPoint end = breakPoint;
        for (const platform::Line& line : stroke.lines) {
            const MyPoint from{line.x1, line.y1}, to{line.x2, line.y2};
            if (std::exchange(end, to) == from)
                holder.addRowPoint(row, to);
            else
                holder.addRowSegment(row, from, to);
        }
    });
    if (row >= 0) holder.closePattern(row);
}

/// What the zones are cut from. On rails they are placed by their middle, which has to be that of the quilt.
/// Of one that is wider than the safe area, only the part that is selected can be sewn.
DesignBox areaToSew(const DesignBox& patterns) {
    const Quilt& quilt = QuiltCtl::state.quilt;
    if (Utils::getFrameType() == "HOOP") return {0, 0, patterns.rgt, quilt.height};
    // The small allowance keeps a quilt that is wider by a rounding error from being cut down to
    // its patterns.
    if (quilt.width <= sewingValues::state.safeAreaWidth + 0.05F) return {0, 0, quilt.width, quilt.height};
    // Patterns may reach over the edge, so the area is held to the quilt: from -1 to 130 on a
    // quilt 120 wide becomes 0 to 120.
    return {std::max(patterns.lft, 0.0F), 0, std::min(patterns.rgt, quilt.width), quilt.height};
}

}  // namespace

bool QuiltCtl::hasPatternsToSew() {
    return !allBlocksEmpty();
}

bool QuiltCtl::checkAllPatternsSelected() {
    const auto patterned = withPatterns(wholeQuilt().byRows());
    // Comparing the counts is enough, because the cells to sew are a part of the patterned ones.
    if (patterned.size() == cellsToSew().size()) return true;
    const std::string answer = tsMessageBox("FILE:Not all Morvane patterns selected", "", "OK");
    if (answer == "Yes") {
        for (const Cell cell : patterned)
            setBlockSelected(cell, true);
        // Redrawn before the pause, so that the wider selection can be seen before the caller goes
        // on.
        redrawAllBlocks();
        platform::pause(250);
    }
    // Any answer but Cancel lets the export go on, with the selection as it then stands.
    return answer != "Cancel";
}

std::string QuiltCtl::getUsageSummary() {
    const auto cells = withPatterns(wholeQuilt().byColumns());
    // The check for no cells also guards the front cell that is read for the pattern's name below.
    if (!Analytics::state.analyticsOn || cells.empty()) return {};
    const auto any = [&](const char* name, const std::function<bool(const Block&)>& has) {
        const bool isUsed = std::ranges::any_of(cells, [&](Cell cell) { return has(Blocks(cell)); });
        return Analytics::parameter(name, isUsed ? "TRUE" : "FALSE");
    };
    // The value of the last block, column by column, in which the field is not zero: turns of 90,
    // 0, 180 and 0 are told as 180. Zero means that no block has one.
    const auto last = [&](const char* name, int Block::*field) {
        int value = 0;
        for (const Cell cell : cells)
            if (Blocks(cell).*field != 0) value = Blocks(cell).*field;
        return Analytics::parameter(name, numbers::toText(value));
    };
    return Analytics::parameter("PATTERN", fileManager::getFileName(Blocks(cells.front()).Pattern->path)) +
           any("MERGED", &Block::Merged) + any("RIPPLETOP", &Block::ENVT) + any("RIPPLEBTM", &Block::ENVB) +
           any("FLIPH", [](const Block& block) { return block.FlipH == -1; }) +
           any("FLIPV", [](const Block& block) { return block.FlipV == -1; }) +
           any("TRIANGLEMODE", &Block::TriangleMode) + last("ROTATE", &Block::rotate) +
           any("VL", [](const Block& block) { return block.height > sewingValues::state.safeAreaHeight; }) +
           last("REPS", &Block::Qty);
}

void PatternCtl::plotQuiltForOutput() {
    Flatten::clearFlatLines();
    const auto cells = cellsToPutOut();
    // Kept across blocks, so the first line of a block is also compared with the last line of the
    // block before.
    float lastStartX = penUp;
    for (const Cell cell : cells) {
        plotCell(Blocks(cell), [&](const Stroke& stroke) {
            bool followsPenUp = stroke.followsPenUp;
            for (platform::Line line : stroke.lines) {
                // Only the first line after a pen up is shifted, and only when it starts at the
                // same x as the line added before it: 4 becomes 4.001. The exchange clears the
                // mark for the rest of the stroke.
                if (std::exchange(followsPenUp, false) && line.x1 == lastStartX) line.x1 += 0.001F;
                Flatten::addFlatLine(
                    {line.x1, line.y1, line.x2, line.y2, preferences::state.patternLineColor}, 0);
                lastStartX = line.x1;
            }
        });
        // Tested after each block. At the limit everything is dropped, so that no part of a quilt
        // passes for the whole, and no centre is noted.
        if (Flatten::state.flatLines.size() < Flatten::mostLines) continue;
        Flatten::clearFlatLines();
        return tellTooLarge();
    }
    // With lines there is at least one cell, which noting the centre relies on.
    if (Flatten::state.flatLineCount > 0) noteBlockCenter(cells);
}

std::vector<PatternCtl::BlockExtents> PatternCtl::makeBlockStitchList() {
    if (!QuiltCtl::hasPatternsToSew()) {
        tsMessageBox("", "There are no patterns to sew.", "OK");
        return {};
    }
    // More than 50 x 50 blocks of the finest pattern that ships. Only repeats beyond all sense get there, and
    // would fill the memory.
    constexpr std::size_t mostLines = 30'000'000;
    // Counts over all blocks together, since the limit is for the whole quilt.
    std::size_t lineCount = 0;
    std::vector<BlockExtents> list;
    for (const Cell cell : cellsToSew()) {
        DesignBox box = DesignBox::none();
        plotCell(Blocks(cell), [&](const Stroke& stroke) {
            lineCount += stroke.lines.size();
            for (const platform::Line& line : stroke.lines) {
                box.widen(MyPoint{line.x1, line.y1});
                box.widen(MyPoint{line.x2, line.y2});
            }
        });
        if (lineCount > mostLines) {
            tellTooLarge();
            return {};
        }
        // A block whose pattern draws no line has no extents and is left out. If that leaves
        // nothing, the message below tells so.
        if (!box.isEmpty()) list.push_back({cell, box});
    }
    if (list.empty()) tsMessageBox("", "You must select at least one pattern to stitch.", "OK");
    return list;
}

void PatternCtl::loadQuiltIntoHolder() {
    QuiltInterfaceHolder& holder = QuiltInterfaceHolder::shared();
    const Quilt& quilt = QuiltCtl::state.quilt;
    holder.init();
    for (const Cell cell : inSewingOrder(cellsToSew())) {
        // The cast keeps the fraction: row 1 of 4 gives 0.25, where whole numbers would give 0.
        designTransfer::updateRowStatus(static_cast<double>(cell.row) / quilt.rows);
        designTransfer::updatePatternStatus(static_cast<double>(cell.col) / quilt.Columns);
        addRow(holder, Blocks(cell));
    }
    // The dimensions read in the next line come from these extents, and the final clip needs the
    // area that is forced there.
    holder.setPatternExtents();
    holder.forceOverAllDims(areaToSew(holder.getPatternDims()));
    holder.rowDimList = numbers::toText(quilt.rows) + ',' + numbers::toText(quilt.BlockHeight) + ',' +
                        numbers::toText(quilt.width);
    holder.doFinalClip();
    holder.finishQuilt(-1, false);
}

void copyrighthandler::listQuiltCopyrights() {
    // Goes by the address of the pattern, so a text shared by many blocks is searched once. The
    // quilt holds the patterns meanwhile, so the addresses stay good.
    std::unordered_map<const BlockPattern*, std::string> known;
    std::vector<std::string> notices;
    for (const Cell cell : cellsToPutOut()) {
        const BlockPattern* const pattern = Blocks(cell).Pattern.get();
        const auto [notice, isNew] = known.try_emplace(pattern);
        if (isNew) notice->second = noticeIn(pattern->text);
        // One notice for each block, repeats included.
        notices.emplace_back(notice->second);
    }
    state.currentCopyright = notices.empty() ? std::string(noCopyrights) : listCopyrights(notices);
}
