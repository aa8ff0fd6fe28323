// Where the copies of a matrix design lie. Rows and columns count from 0 at the top left; lengths are inches.
// The cells are worked out when they are asked for, so a layout costs nothing however many there are.
#pragma once

#include "zones/model/DesignBox.h"

#include <string>

/// What the quilter chooses.
struct MatrixSettings {
    float quiltWidth = 0, quiltHeight = 0;
    float patternHeight = 0;
    float vMargin = 0, hMargin = 0;
    /// "NONE", "ALL", "ALTROW0" (the even rows), "ALTROW1"; across also "ALTCOL0", "ALTCOL1", "CHECK0",
    /// "CHECK1".
    std::string hFlips = "NONE", vFlips = "NONE";
    /// The rows that are moved to the right: "NONE", "ODD" or "EVEN". The others move as far to the left.
    std::string stagger = "NONE";
    /// A whole number of rows, or of columns, fills the quilt.
    bool rowSnap = false, colSnap = false;
};

/// What has been found out about the pattern.
struct MatrixPatternShape {
    MyPoint patternSizeInit{1, 1};
    float startXratio = 0, endXratio = 0;  // where its ends lie across it, from 0 to 1
    float patternThickness = 1;            // the share of its height that a row needs for itself
};

class MatrixLayout {
  public:
    /// Rows are never nearer to each other than this by way of their margin.
    static constexpr float leastRowPitch = 0.25F;

    MatrixLayout() = default;
    /// Raises margins that would leave no pitch: see settings().
    MatrixLayout(MatrixSettings wanted, const MatrixPatternShape& shape);
    const MatrixSettings& settings() const { return chosen; }

    float placeScale = 1;
    MyPoint patternPlacedSize;
    float startPointX = 0, endPointX = 0;  // of a copy in the middle of the quilt
    float startOffset = 0, endOffset = 0;  // from the left and the right side of a copy
    float startEndSpan = 0;
    float verticalSpacing = 0;  // from row to row without the margin
    bool joinsEnds = false;     // else the copies of a row stand side by side
    float colPitch = 0;
    float firstRowTop = 0, firstColLeft = 0;  // before the matrix is centred
    int numRows = 0, numCols = 0;

    /// To be added up: 0 to 3.
    enum Flip { flipH = 1, flipV = 2 };
    int getCellFlip(int row, int column) const;
    /// -1, 0 or 1: the direction in which the row is staggered.
    int staggerOf(int row) const;
    DesignBox getCellBox(int row, int column) const;

    DesignBox getQuiltRect() const { return {0, 0, chosen.quiltWidth, chosen.quiltHeight}; }
    /// Only what reaches more than a tenth of an inch into the quilt is drawn and sewn.
    bool cellInQuilt(int row, int column) const;
    bool rowInQuilt(int row) const;
    DesignBox getRowExtents(int row) const;

  private:
    void layoutRows();
    void layoutColumns();
    void centerMatrix();

    MatrixSettings chosen;
    double centringX = 0, centringY = 0;
};
