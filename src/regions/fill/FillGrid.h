// The area of a textured fill, and the rows and columns of cells that cover it. Inches from the top left
// corner of the safe area. Every change of the area or of a count makes new cells.
#pragma once

#include "regions/fill/TextureBox.h"

#include <optional>
#include <span>

namespace fill {

class FillGrid {
  public:
    /// Five rows over the whole safe area.
    FillGrid();

    /// Setting one count sets the other, so that the cells stay nearly square.
    bool autoFill = true;

    // The area: at least 2 inches each way. Its corners may be given in any order.

    void setFillToSafeArea();
    void setArea(MyPoint corner, MyPoint opposite);
    MyPoint fillTopLeft() const { return topLeft; }
    MyPoint fillBottomRight() const { return bottomRight; }
    float fillWidth() const { return bottomRight.x - topLeft.x; }
    float fillHeight() const { return bottomRight.y - topLeft.y; }

    // The counts: from 1 to four to the inch

    int rowCount() const { return rows; }
    int colCount() const { return cols; }
    int mostRows() const;
    int mostCols() const;
    void setRowCount(int count);
    void setColCount(int count);

    // The cells

    /// Equal ones, without effects, edits and patterns.
    void buildCells();
    TextureBox& cell(int row, int col) { return boxes[row * cols + col]; }
    const TextureBox& cell(int row, int col) const { return boxes[row * cols + col]; }
    /// Row by row.
    std::span<TextureBox> cells() { return boxes; }
    std::span<const TextureBox> cells() const { return boxes; }

    struct Address {
        int row, col;
    };
    /// The first cell that holds a place.
    std::optional<Address> cellAt(MyPoint place) const;

    /// Neighbours get the same middle for the side that they share, also where their corners differ.
    void setGridMidPoints();

  private:
    MyPoint topLeft, bottomRight;
    int rows = 5;
    int cols = 1;
    std::vector<TextureBox> boxes;
};

}  // namespace fill
