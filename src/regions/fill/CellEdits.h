// Selects cells of a fill, and flips, turns and sizes their patterns. An edit with no cell selected is for
// all of them.
#pragma once

#include "regions/fill/FillGrid.h"

#include <functional>

namespace fill {

/// Two ends between 0.3 and 1.7, of which the one pushes the other along. 1 changes nothing.
struct EditRange {
    static constexpr float least = 0.3F;
    static constexpr float most = 1.7F;

    float low = 1;
    float high = 1;

    void setLow(float value);
    void setHigh(float value);
    void moveNearerEnd(float value);
    float pick() const;
};

class CellEdits {
  public:
    explicit CellEdits(FillGrid& cells) : grid(cells) {}

    // Selecting

    /// The last five give the other half of the cells when they are used again.
    enum class Selection { all, none, opposite, checkers, rows, cols, hHalf, vHalf };
    void selectCells(Selection selection);

    enum class PickMode { single, row, column };
    PickMode pickMode = PickMode::single;
    /// The cells from one place to another take the opposite of the top left one's mark. Nothing when a place
    /// lies in no cell.
    void pickCells(MyPoint pressed, MyPoint released);

    // Edits after which the pattern still fills its cell

    enum class EzEdit { flipH, flipV, rotateLeft, rotateRight, resetFlips, resetRotate, random };
    void apply(EzEdit edit);

    // Edits by chance

    struct Chances {
        EditRange rotateRange;  // from half a turn one way to half a turn the other
        EditRange sizeRange;
        bool randomHflip = false;
        bool randomVflip = false;
    } chances;
    void randomizeAll();

    /// The chances, and the edits of the selected cells.
    void reset();
    /// The edits of all cells, and the selection.
    void clearAllEdits();

  private:
    void editSelected(const std::function<void(TextureBox&)>& edit);

    FillGrid& grid;
};

}  // namespace fill
