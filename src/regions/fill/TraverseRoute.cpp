/*
 * Walks a grid of cells as a line that rebounds at the frame, and lists the section sewn at each
 * step. A step is recorded from the present position and heading; the method for that heading then
 * moves to the next cell, or turns round within the same one. The marks of visited sections steer
 * the turns to the left. In a grid of one cell the steps are sections 0, 1, 2 and 3, none
 * reversed.
 */
#include "regions/fill/TraverseRoute.h"

namespace fill {

std::vector<TraverseRoute::Step> TraverseRoute::TraverseDiagonally(int rows, int columns) {
    if (rows < 1 || columns < 1) return {};
    TraverseRoute route(rows, columns);
    std::vector<Step> steps;
    steps.reserve(route.visitedSegments.size());
    while (steps.size() + 1 < route.visitedSegments.size()) {
        steps.push_back(route.recordStep());
        switch (route.heading) {
            case upRight:
                route.stepUpRight();
                break;
            case downRight:
                route.stepDownRight();
                break;
            case downLeft:
                route.stepDownLeft();
                break;
            case upLeft:
                route.stepUpLeft();
                break;
        }
    }
    // The loop stops one step short, and this one closes the route: from the bottom of the first
    // cell back to its left side.
    steps.push_back({0, 0, 3, false});
    return steps;
}

TraverseRoute::TraverseRoute(int rowCount, int columnCount)
    : rows(rowCount), columns(columnCount), visitedSegments(static_cast<std::size_t>(rows) * columns * 4) {}

int TraverseRoute::indexOf(int cellRow, int cellColumn, int segment) const {
    return (cellRow * columns + cellColumn) * 4 + segment;
}

TraverseRoute::Step TraverseRoute::recordStep() {
    // Position and heading have the same number when a section is sewn forwards from its start.
    // Otherwise it is the section that ends here, one number lower: from atLeft towards downRight
    // it is (0 + 3) % 4 = 3, reversed.
    const bool reversed = int{heading} != int{position};
    const int segment = reversed ? (position + 3) % 4 : position;
    visitedSegments[indexOf(row, col, segment)] = true;
    return {row, col, segment, reversed};
}

void TraverseRoute::goOn(int down, int across, Position from, Heading towards) {
    row += down;
    col += across;
    position = from;
    heading = towards;
}

bool TraverseRoute::isFreeOnTheLeft() const {
    // Section 2 of the left neighbour is the one that the route would sew next if it went on down
    // and left.
    return col > 0 && !visitedSegments[indexOf(row, col - 1, 2)];
}

bool TraverseRoute::isFreeBelow() const {
    return row < rows - 1 && !visitedSegments[indexOf(row + 1, col, 0)];
}

void TraverseRoute::stepUpRight() {
    // From the left side this heading ends at the top, from the bottom at the right side.
    if (position == atLeft) return row == 0 ? goOn(0, 0, atTop, downRight) : goOn(-1, 0, atBottom, upRight);
    col == columns - 1 ? goOn(0, 0, atRight, upLeft) : goOn(0, 1, atLeft, upRight);
}

void TraverseRoute::stepDownRight() {
    if (position == atLeft)
        return row == rows - 1 ? goOn(0, 0, atBottom, upRight) : goOn(1, 0, atTop, downRight);
    col == columns - 1 ? goOn(0, 0, atRight, downLeft) : goOn(0, 1, atLeft, downRight);
}

// It turns off on the diagonal of the grid, into the loops that would be left out otherwise.
void TraverseRoute::stepUpLeft() {
    if (position == atRight) return row == 0 ? goOn(0, 0, atTop, downLeft) : goOn(-1, 0, atBottom, upLeft);
    if (col == 0) return goOn(0, 0, atLeft, upRight);
    goOn(0, -1, atRight, row == col && isFreeOnTheLeft() ? downLeft : upLeft);
}

void TraverseRoute::stepDownLeft() {
    if (position == atRight)
        return isFreeBelow() ? goOn(1, 0, atTop, downLeft) : goOn(0, 0, atBottom, upLeft);
    if (col == 0) return goOn(0, 0, atLeft, downRight);
    goOn(0, -1, atRight, isFreeOnTheLeft() ? downLeft : upLeft);
}

}  // namespace fill
