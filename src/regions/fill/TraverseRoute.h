// The way along which one line sews all four sections of every cell of a fill. The sections of a cell form a
// diamond through the middles of its sides, and all diamonds a lattice: the route runs along its diagonals,
// rebounds at the frame and ends where it began.
#pragma once

#include <vector>

namespace fill {

class TraverseRoute {
  public:
    /// Section 0 runs from the left of its cell to the top, 1 on to the right, 2 to the bottom, 3 back.
    struct Step {
        int row, col, segment;
        bool reversed;
        bool operator==(const Step&) const = default;
    };

    /// Four steps for each cell, from the left side of the top left one.
    static std::vector<Step> TraverseDiagonally(int rows, int columns);

  private:
    enum Position { atLeft, atTop, atRight, atBottom };
    /// In the order of the sections that run that way.
    enum Heading { upRight, downRight, downLeft, upLeft };

    TraverseRoute(int rowCount, int columnCount);
    Step recordStep();
    void stepUpRight();
    void stepDownRight();
    void stepDownLeft();
    void stepUpLeft();
    void goOn(int down, int across, Position from, Heading towards);
    bool isFreeOnTheLeft() const;
    bool isFreeBelow() const;
    int indexOf(int cellRow, int cellColumn, int segment) const;

    int rows, columns;
    int row = 0, col = 0;
    Position position = atLeft;
    Heading heading = upRight;
    std::vector<bool> visitedSegments;
};

}  // namespace fill
