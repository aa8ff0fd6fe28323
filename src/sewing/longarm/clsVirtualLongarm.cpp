/*
 * Divides a block into a grid of cells, finds cells by position, marks a run of them as the clip
 * region, and moves the start of a stitched path. The block's measures come from setBlockParms,
 * and drawSplits fills in column width, reach and row height where they are too small to use.
 * makeSplitCollection builds the cells from these, and has to run again after a change of measures
 * before getRow, getCol and highlightBlock can answer by them.
 */
#include "sewing/longarm/clsVirtualLongarm.h"

#include "core/text/text.h"
#include "pattern/plot/moveTable.h"
#include "pattern/plot/plotDisplay.h"
#include "sewing/longarm/SingleBox.h"

#include <algorithm>

namespace {

/// From the first edge to the last.
std::vector<double> edgesOf(double first, double length, double step, double sliver) {
    std::vector<double> edges;
    // An edge closer than the sliver to the far end is left out, so that no hair-thin cell arises
    // there. A length of 10 in steps of 4 gives 0, 4, 8, 10; a step of 0 or less gives the far end
    // alone.
    for (int i = 0; step > 0 && i * step <= length - sliver; ++i)
        edges.push_back(first + i * step);
    edges.push_back(first + length);
    return edges;
}

void drawBox(platform::Picture& picture, const SliceBox& dims, int colour) {
    SingleBox box;
    box.setDims(dims);
    box.drawBox(picture, colour);
}

template <typename Range, typename Test>
int indexOf(const Range& range, Test&& test) {
    const auto found = std::ranges::find_if(range, test);
    return found != range.end() ? static_cast<int>(found - range.begin()) : -1;
}

}  // namespace

clsVirtualLongarm& clsVirtualLongarm::shared() {
    static clsVirtualLongarm block;
    return block;
}

void clsVirtualLongarm::setBlockParms(double left, double top, double width, double height) {
    BlockLeft = left;
    BlockTop = top;
    BlockWidth = width;
    BlockHeight = height;
}

// A step of -1 enlarges and 1 reduces, by one inch each. Any other step just clears the status. At
// a limit the size stays there and the status says so: 8 with a most of 8 goes to 9 and back to 8.
double clsVirtualLongarm::stepSize(double& size, int step, double most, const std::string& name) {
    constexpr double least = 2;
    status.clear();
    if (step == -1 && ++size > most) {
        size = most;
        status = name + " is at maximum";
    }
    if (step == 1 && --size < least) {
        size = least;
        status = name + " is at minimum";
    }
    return size;
}

double clsVirtualLongarm::incrRowHeight(int step) {
    return stepSize(rowHeight, step, reach, "Row height");
}

double clsVirtualLongarm::incrColWidth(int step) {
    return stepSize(ColumnWidth, step, BlockWidth, "Column width");
}

// The grid

void clsVirtualLongarm::drawSplits(platform::Picture& picture) {
    using MyMath::toSingle;
    // These defaults are stored, not just drawn with. The reach has to be settled before the row
    // height, which may take its value.
    if (ColumnWidth == 0) ColumnWidth = BlockWidth;
    if (reach < 1) reach = 4;
    if (rowHeight < 1) rowHeight = reach;
    for (const double x : edgesOf(BlockLeft, BlockWidth, ColumnWidth, 0.01))
        picture.drawLine(toSingle(x), toSingle(BlockTop), toSingle(x), toSingle(BlockTop + BlockHeight),
                         plotColours::grey);
    for (const double y : edgesOf(BlockTop, BlockHeight, rowHeight, 0.01))
        picture.drawLine(toSingle(BlockLeft), toSingle(y), toSingle(BlockLeft + BlockWidth), toSingle(y),
                         plotColours::grey);
}

void clsVirtualLongarm::makeSplitCollection() {
    const auto xs = edgesOf(BlockLeft, BlockWidth, ColumnWidth, 0.001);
    const auto ys = edgesOf(BlockTop, BlockHeight, rowHeight, 0.001);
    // A single x edge means that there are no columns. Then no rows are made either, since getRow
    // reads the first cell of each row.
    cells.assign(xs.size() > 1 ? ys.size() - 1 : 0, {});
    for (std::size_t row = 0; row < cells.size(); ++row)
        for (std::size_t column = 0; column + 1 < xs.size(); ++column)
            cells[row].push_back({xs[column], ys[row], xs[column + 1], ys[row + 1]});
}

std::string clsVirtualLongarm::splitCollection() const {
    using numbers::toText;
    std::vector<std::string> rows;
    for (const auto& row : cells) {
        std::vector<std::string> boxes;
        boxes.reserve(row.size());
        for (const auto& [x1, y1, x2, y2] : row)
            boxes.push_back(toText(x1) + ',' + toText(y1) + ',' + toText(x2) + ',' + toText(y2));
        rows.push_back(text::join(boxes, ":"));
    }
    // Commas part the sides of a box, colons the boxes of a row, dashes the rows.
    return text::join(rows, "-");
}

int clsVirtualLongarm::getRow(double y) const {
    // The first cell can speak for its row, as all its cells share top and bottom. A place exactly
    // on a grid line is in no row and gives -1; getCol does the same for columns and passes on a
    // row of -1.
    return indexOf(cells, [y](const auto& row) { return row.front().y1 < y && y < row.front().y2; });
}

int clsVirtualLongarm::getCol(double x, int row) const {
    if (row < 0 || row >= std::ssize(cells)) return -1;
    return indexOf(cells[row], [x](const SliceBox& cell) { return cell.x1 < x && x < cell.x2; });
}

// The region

void clsVirtualLongarm::highlightBlock(platform::Picture& picture, int row1, int row2, int& col1, int& col2) {
    // A run lies within one row. For two different rows, or none, nothing is drawn and the clip
    // region stays as it was.
    if (row1 != row2 || row1 < 0 || row1 >= std::ssize(cells)) return;
    const std::vector<SliceBox>& row = cells[row1];
    // The columns are references, so the caller also gets them back in order, or widened to the
    // whole row if one lies outside.
    if (col1 > col2) std::swap(col1, col2);
    if (col1 < 0 || col2 >= std::ssize(row)) {
        col1 = 0;
        col2 = static_cast<int>(row.size()) - 1;
    }
    const SliceBox run = row[col1].joined(row[col2]);
    picture.drawWidth = 3;
    drawBox(picture, run, plotColours::red);
    picture.drawWidth = 1;
    setClipRegion(run);
}

// The block's own right and bottom edge count as inside.
void clsVirtualLongarm::setClipRegion(const SliceBox& box) {
    region = box;
    // clipPointPos counts a point on the far side of the region as outside, which would lose what
    // lies on the block's edge. The equality is exact because edgesOf computes its last edge by
    // the same sum.
    if (box.x2 == BlockLeft + BlockWidth) region.x2 += 1;
    if (box.y2 == BlockTop + BlockHeight) region.y2 += 1;
}

int clsVirtualLongarm::clipPointPos(double x, double y) const {
    const auto code = [](double at, double low, double high) { return at >= high ? 2 : at < low ? 0 : 1; };
    // The middle field, 5, is inside; 0 to 2 lie above, 8 to 10 below, 4 and 6 to the left and
    // right. The near sides belong to the region and the far ones do not, so a point on a cut
    // falls to one cell.
    return 4 * code(y, region.y1, region.y2) + code(x, region.x1, region.x2);
}

// The table of moves

int clsVirtualLongarm::getSectionEndPoint(const MoveTable& table, int start) {
    // Moves are counted from 1. The result is the first move from the start on with a negative
    // carriage speed, or the start itself if there is none.
    for (int stitch = std::max(start, 1); stitch <= table.count(); ++stitch)
        if (table[stitch].carriageSpeed < 0) return stitch;
    return start;
}

// Drags the start to a new place and stretches the path from there to the end of the table along
// with it, while the edges of the pattern stay where they are.
void clsVirtualLongarm::adjustStartPoint(MoveTable& table, double newX, double newY, int start) const {
    if (start < 1 || start > table.count()) return;
    // Copied first, because the loop overwrites this very record and goes on measuring from the
    // old place.
    const int oldX = table[start].x1, oldY = table[start].y1;
    const auto stretch = [](int& value, double edge, double from, double to) {
        // With the start moved from 20 to 40 and the right edge at 100, 60 becomes 100 - 40 * 60 /
        // 80 = 70. If the old start lies on the edge this would divide by 0, and if the new one
        // does, all would collapse onto it; in both cases the value stays.
        if (edge != from && edge != to)
            value = numbers::toInt32(edge + (value - edge) * (to - edge) / (from - edge));
    };
    for (int stitch = start; stitch <= table.count(); ++stitch) {
        MoveRecord& move = table[stitch];
        for (int* x : {&move.x1, &move.x2})
            stretch(*x, *x <= oldX ? pattern.x1 : pattern.x2, oldX, newX);
        for (int* y : {&move.y1, &move.y2})
            stretch(*y, pattern.y2, oldY, newY);
    }
    // Set outright, since the stretch may have been skipped for the start as well.
    table[start].x1 = numbers::toInt32(newX);
    table[start].y1 = numbers::toInt32(newY);
}
