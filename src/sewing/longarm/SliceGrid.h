// The rows and columns by which a quilt is cut for a short arm, and the cutting. Whatever is dragged, the
// first and the last boundary stay on the edges of the quilt. Lengths are inches.
#pragma once

#include "pattern/PlotLine.h"
#include "pattern/slices/SliceBox.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

class SlicedQuilt;
class TakeUpRoll;

class SliceGrid {
  public:
    /// One cell.
    explicit SliceGrid(const SliceBox& quiltLimits);

    const SliceBox& getBounds() const { return quilt; }
    const std::vector<double>& rowBounds() const { return rows; }
    const std::vector<double>& colBounds() const { return columns; }
    /// Row by row from the top, each from the left.
    std::vector<SliceBox> cells() const { return cells(quilt); }
    /// The same, where the outer ones reach to the edges of another box.
    std::vector<SliceBox> cells(const SliceBox& outer) const;

    /// By the roll's mode.
    void layRows(const TakeUpRoll& roll);
    /// The last one takes what is left, up to half an inch more than the others.
    void layUniformRows(double height);

    int splitCount() const { return static_cast<int>(columns.size()) - 2; }
    int maxSplits() const;
    /// Columns of one width.
    void setVerticalSplits(int count);

    /// All cuts, to be laid through the same quilt again.
    std::string cutsText() const;
    /// False, with the cuts as they were, for a damaged text.
    bool readCuts(std::string_view text);

    // Dragging. The handles of rows stand two units to the right of the quilt, those of splits two above it.

    MyPoint rowHandle(int index, double handleUnit) const;
    MyPoint splitHandle(int index, double handleUnit) const;
    void startDrag(MyPoint press, double handleUnit);
    void dragTo(MyPoint place);
    void endDrag() { hitRow = hitCol = 0; }
    int hitRow = 0, hitCol = 0;  // the boundary that is being dragged; 0 for none

    /// One slice for each cell, in sewing order.
    void sliceDesign(std::span<const PlotLine> design, SlicedQuilt& sliced) const;

  private:
    void moveRowBoundary(int index, double y);
    void adjustLastRow();
    void moveColumnSplit(int index, double x);

    SliceBox quilt;
    std::vector<double> rows, columns;
    double maxRowHeight;
};
