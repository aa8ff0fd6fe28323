/*
 * Strings the cells of a grid into one path, in which breakPoint marks a cut of the thread.
 * buildFillPath chooses by the tile's continuity how cells are joined, and a helper then appends
 * one row at a time; for QUAD the order comes from TraverseRoute instead. buildGridLinesPath
 * follows the corners of the cells. In both, addBoundingBox has to come last, because it sets out
 * from the path's end.
 */
#include "regions/fill/fillPath.h"

#include "regions/fill/TraverseRoute.h"

#include <algorithm>
#include <cmath>

namespace fill {

namespace {

// Rows alternate, so that one ends on the side where the next begins.
Direction directionOf(int row) {
    return row % 2 == 0 ? Direction::leftToRight : Direction::rightToLeft;
}

/// The cell that comes so many steps along a row.
const TextureBox& cellOnTheWay(const FillGrid& grid, int row, int step, Direction direction) {
    return grid.cell(row, direction == Direction::leftToRight ? step : grid.colCount() - 1 - step);
}

void addSeparateRow(const FillGrid& grid, int row, Path& path) {
    for (int step = 0; step < grid.colCount(); ++step) {
        if (step > 0) path.push_back(breakPoint);
        cellOnTheWay(grid, row, step, directionOf(row)).getSkewedPatList(directionOf(row), path);
    }
}

void addEndToEndRow(const FillGrid& grid, int row, Path& path) {
    const Direction direction = directionOf(row);
    cellOnTheWay(grid, row, 0, direction).getSkewedPatList(direction, path);
    for (int step = 1; step < grid.colCount(); ++step)
        cellOnTheWay(grid, row, step, direction).getSkewPatList(direction, path);
}

// There and back, with the halves in turns: so every cell gives its other half the second time.
void addSplitRow(const FillGrid& grid, int row, Path& path) {
    // The half runs on through both passes: 3 columns give halves 0, 1, 0 going and, from the
    // right, 1, 0, 1 coming back. Each row thus starts and ends on the left, and directionOf is
    // not needed.
    int half = 0;
    for (const Direction direction : {Direction::leftToRight, Direction::rightToLeft}) {
        for (int step = 0; step < grid.colCount(); ++step, half = 1 - half)
            cellOnTheWay(grid, row, step, direction).getHalf(half, direction, path);
    }
}

// From the path's end straight to the nearest side, and once round.
void addBoundingBox(const FillGrid& grid, const Joins& joins, Path& path) {
    if (!joins.boundingBox || path.empty()) return;
    const MyPoint low = grid.fillTopLeft();
    const MyPoint high = grid.fillBottomRight();
    const MyPoint end = path.back();
    // Clockwise from the left top, because Entry::next is used as an index into it.
    const FourPoints corners{{low, {high.x, low.y}, high, {low.x, high.y}}};
    struct Entry {
        MyPoint foot;
        Corner next;
    };
    // Each foot is paired with the corner that follows it clockwise. One of the two differences is
    // zero, so their sum is the distance. In an area from 0,0 to 10,8 an end at 9,3 is nearest to
    // the right side: the box runs 10,3, then 10,8, 0,8, 0,0, 10,0 and back to 10,3.
    const Entry entry = std::ranges::min(
        {Entry{{low.x, end.y}, LT}, Entry{{high.x, end.y}, RB}, Entry{{end.x, low.y}, RT},
         Entry{{end.x, high.y}, LB}},
        {}, [end](const Entry& way) { return std::abs(way.foot.x - end.x) + std::abs(way.foot.y - end.y); });

    if (!joins.connectPatterns) path.push_back(breakPoint);
    // A foot that lies on a corner comes up in the round anyway, so it is left out here or at the
    // end.
    if (entry.foot != corners[entry.next]) path.push_back(entry.foot);
    for (int i = 0; i < 4; ++i)
        path.push_back(corners[(entry.next + i) % 4]);
    if (path.back() != entry.foot) path.push_back(entry.foot);
}

/// The sides of cells that follow each other, from their left top corners to the corners named.
template <typename CellAt>
void addLine(int count, CellAt cellAt, Corner end, bool reversed, Path& path) {
    Path line;
    for (int i = 0; i < count; ++i) {
        const FourPoints& corners = cellAt(i).skewCorners;
        // Neighbours that share a corner give it once.
        if (line.empty() || line.back() != corners[LT]) line.push_back(corners[LT]);
        line.push_back(corners[end]);
    }
    if (reversed) std::ranges::reverse(line);
    path.insert(path.end(), line.begin(), line.end());
}

}  // namespace

Path buildFillPath(const FillGrid& grid, std::string_view tileContinuity, const Joins& joins) {
    std::size_t pointsInCell = 1;
    for (const Path& section : grid.cell(0, 0).sections())
        pointsInCell += section.size();
    Path path;
    path.reserve(pointsInCell * grid.cells().size() + 8);

    // Without connected patterns no kind matches, so every tile falls to addSeparateRow.
    const std::string_view kind = joins.connectPatterns ? tileContinuity : "";
    if (kind == "QUAD") {
        for (const auto& step : TraverseRoute::TraverseDiagonally(grid.rowCount(), grid.colCount()))
            grid.cell(step.row, step.col).getSkewSegment(step.segment, step.reversed, path);
    } else {
        const auto addRow = kind == "SPLIT"      ? addSplitRow
                            : kind == "ENDTOEND" ? addEndToEndRow
                                                 : addSeparateRow;
        for (int row = 0; row < grid.rowCount(); ++row) {
            if (row > 0 && !joins.connectRows) path.push_back(breakPoint);
            addRow(grid, row, path);
        }
    }
    addBoundingBox(grid, joins, path);
    return path;
}

Path buildGridLinesPath(const FillGrid& grid, const Joins& joins) {
    const int rows = grid.rowCount();
    const int cols = grid.colCount();
    Path path;
    for (int row = 1; row < rows; ++row)
        addLine(
            cols, [&](int col) -> auto& { return grid.cell(row, col); }, RT, row % 2 == 0, path);

    // The rows have rows - 1 lines between them, the first to the right: 4 rows give 3 lines,
    // which end on the right. From there the path goes down to the bottom corner, so the first
    // column line runs upwards.
    const bool isOnTheRight = rows % 2 == 0;
    path.push_back(isOnTheRight ? grid.cell(rows - 1, cols - 1).skewCorners[RB]
                                : grid.cell(rows - 1, 0).skewCorners[LB]);
    for (int line = 1; line < cols; ++line) {
        const int col = isOnTheRight ? cols - line : line;
        addLine(
            rows, [&](int row) -> auto& { return grid.cell(row, col); }, LB, line % 2 == 1, path);
    }
    addBoundingBox(grid, joins, path);
    return path;
}

}  // namespace fill
