/*
 * Keeps a rectangular area and divides it into rows * cols boxes, stored row by row. A change of
 * the area goes through setRowCount, and both count setters end in buildCells, so the boxes always
 * follow the current area and counts. cellAt and setGridMidPoints then work on the corners as the
 * effects have left them.
 */
#include "regions/fill/FillGrid.h"

#include "core/text/numbers.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"

namespace fill {

namespace {

constexpr float leastSize = 2;
constexpr float mostCellsToTheInch = 4;

int squareCount(float length, float otherLength, int otherCount) {
    // On an area 10 wide and 5 high, 5 rows make cells of 1 inch, which gives 10 columns. A long
    // narrow area still gets one.
    return std::max(1, numbers::toInt32(length / (otherLength / static_cast<float>(otherCount))));
}

void shareMiddle(MyPoint& one, MyPoint& other) {
    one = other = MyMath::averagePoints(one, other);
}

}  // namespace

FillGrid::FillGrid() {
    setFillToSafeArea();
}

void FillGrid::setFillToSafeArea() {
    // The safe area is read at this moment; a later change of it does not move the fill by itself.
    setArea({0, 0}, {sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight});
}

void FillGrid::setArea(MyPoint corner, MyPoint opposite) {
    topLeft = {std::min(corner.x, opposite.x), std::min(corner.y, opposite.y)};
    // The top left corner stays and a small area grows right and down: (3, 3) and (3.5, 8) end at
    // (5, 8).
    bottomRight = {std::max({corner.x, opposite.x, topLeft.x + leastSize}),
                   std::max({corner.y, opposite.y, topLeft.y + leastSize})};
    // Fits the row count to the new height and replaces the cells.
    setRowCount(rows);
}

int FillGrid::mostRows() const {
    return numbers::toInt32(mostCellsToTheInch * fillHeight());
}

int FillGrid::mostCols() const {
    return numbers::toInt32(mostCellsToTheInch * fillWidth());
}

void FillGrid::setRowCount(int count) {
    // The least height of 2 inches allows 8 rows, so the upper limit cannot fall below the lower
    // one.
    rows = std::clamp(count, 1, mostRows());
    if (autoFill) cols = squareCount(fillWidth(), fillHeight(), rows);
    buildCells();
}

void FillGrid::setColCount(int count) {
    cols = std::clamp(count, 1, mostCols());
    if (autoFill) rows = squareCount(fillHeight(), fillWidth(), cols);
    buildCells();
}

void FillGrid::buildCells() {
    const MyPoint size{fillWidth() / static_cast<float>(cols), fillHeight() / static_cast<float>(rows)};
    // Replaces every box, so references and spans taken from the old cells must not be used
    // afterwards.
    boxes.assign(static_cast<std::size_t>(rows) * cols, {});
    for (int row = 0; row < rows; ++row)
        for (int col = 0; col < cols; ++col)
            cell(row, col).setBase(MyMath::addPoints(topLeft, size.scaled(col, row)), size, Axis::both);
}

std::optional<FillGrid::Address> FillGrid::cellAt(MyPoint place) const {
    const auto found =
        std::ranges::find_if(boxes, [place](const TextureBox& box) { return box.isItMe(place); });
    if (found == boxes.end()) return {};
    const auto index = static_cast<int>(found - boxes.begin());
    // With 5 columns, index 7 is row 1, column 2.
    return Address{index / cols, index % cols};
}

void FillGrid::setGridMidPoints() {
    for (int row = 0; row < rows; ++row) {
        for (int col = 0; col < cols; ++col) {
            FourPoints& middles = cell(row, col).midPoints;
            middles = PointListUtils::getQuadFrame(cell(row, col).skewCorners).sides;
            // The neighbours to the left and above already have their own middles by now, so each
            // shared side is averaged once. Sides on the frame keep their own.
            if (col > 0) shareMiddle(cell(row, col - 1).midPoints[right], middles[left]);
            if (row > 0) shareMiddle(cell(row - 1, col).midPoints[bottom], middles[top]);
        }
    }
}

}  // namespace fill
