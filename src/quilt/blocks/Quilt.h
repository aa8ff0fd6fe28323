// The quilt that is being laid out: a grid of blocks, each with a pattern and the settings that place it.
// Lengths are inches from the top left corner, and y grows downward.
#pragma once

#include "zones/model/DesignBox.h"

#include <memory>
#include <vector>

struct BlockPattern;

struct Quilt {
    /// Across, and down.
    static constexpr int mostBlocks = 50;

    float width = 40, height = 40;
    int Columns = 5, rows = 5;
    float BlockWidth = 8, BlockHeight = 8;
    float MaxRowHeight = 8;  // only travels with the file

    bool operator==(const Quilt&) const = default;
};

struct Cell {
    int col = 0, row = 0;

    bool operator==(const Cell&) const = default;
};

/// Both corners belong to it.
struct CellRange {
    Cell first, last;

    std::vector<Cell> byColumns() const;
    std::vector<Cell> byRows() const;
    bool operator==(const CellRange&) const = default;
};

struct Block {
    // What NestMode holds: how the repeats share the block, or how it is cut into triangles.
    static constexpr int centered = 0, toEdges = 1, nestedByEnds = 2, nested = 10;
    static constexpr int noTriangles = 4, diagonal1 = 5, diagonal2 = 6, crissCross = 7;
    // What Merged holds. The top left cell of a region stands for all of it.
    static constexpr int plain = 0, headsRegion = 1, covered = 2;

    float width = 0, height = 0;
    float xOffset = 0, yOffset = 0;  // the centre
    float left = 0, top = 0, Right = 0, Bottom = 0;

    /// Shared by the blocks that show the same file, and kept when that file has gone.
    std::shared_ptr<BlockPattern> Pattern;
    float PatWidth = 0, PatHeight = 0, EndToEnd = 0;  // its measures when it was placed
    float PermaScaleH = 0, PermaScaleV = 0;           // the length of its diagonal at scales of 1

    float ScootH = 0, ScootV = 0;
    float ScaleH = 1, ScaleV = 1;
    int FlipH = 1, FlipV = 1;
    int rotate = 0;  // degrees, counter-clockwise
    int Qty = 1;
    int NestMode = centered;
    int TriangleMode = 0;  // a bit for each triangle that has the pattern

    // The ripples of top and bottom: shape, waves across the whole quilt, and -1 for upside down.
    int ENVT = 0, ENVB = 0;
    float RepT = 1, RepB = 1;
    int InvT = 1, InvB = 1;

    bool selected = false;
    int Merged = plain;
    int MergeCol = 0, MergeRow = 0;  // of a head the far corner, of a covered cell its head

    // These only travel with the file.
    float LengthH = 0, LengthV = 0, StitchLength = 0;
    int numPoints = 0, TrimMode = 0, Future = 0;

    /// Takes one full turn off.
    void setRotate(int degrees);
    void setRepT(float waves) { RepT = std::max(waves, 0.5F); }
    void setRepB(float waves) { RepB = std::max(waves, 0.5F); }
    void resetRipples();
    /// The pattern as it comes: once, upright, in the middle.
    void resetPlacing();

    bool isQuarterTurned() const { return std::abs(rotate) % 180 == 90; }
    /// Ends that nearly meet, as those of a ring, are none to go by.
    bool hasEnds() const { return EndToEnd > PatWidth / 4; }
    // The pattern's measures at scales of 1, and the sides of the block along which they lie.
    float fullWidth() const { return PatWidth * PermaScaleH; }
    float fullHeight() const { return PatHeight * PermaScaleV; }
    float fullSpan() const { return hasEnds() ? EndToEnd * PermaScaleH : fullWidth(); }
    float sideOfWidth() const { return isQuarterTurned() ? height : width; }
    float sideOfHeight() const { return isQuarterTurned() ? width : height; }
    bool isTriangles() const { return NestMode > noTriangles && NestMode < nested; }
    Cell link() const { return {MergeCol, MergeRow}; }
    DesignBox box() const { return {left, top, Right, Bottom}; }
};

namespace QuiltCtl {

/// The screen, while it is open.
class View {
  public:
    /// Blocks or sizes have changed.
    virtual void showQuilt() = 0;
    virtual void showSelection() = 0;
    /// Other steps can be taken back, or done again.
    virtual void showSteps() = 0;

  protected:
    ~View() = default;
};

struct State {
    Quilt quilt;
    /// As many as the largest quilt has. Those that a smaller set-up leaves out come back when it grows.
    std::vector<Block> cells = std::vector<Block>(std::size_t{Quilt::mostBlocks} * Quilt::mostBlocks);
    std::shared_ptr<BlockPattern> preview;  // the pattern that "Place" puts into blocks
    Block copyBuffer;
    Cell current;
    View* view = nullptr;
};
inline State state;

Block& Blocks(Cell cell);
CellRange wholeQuilt();
/// The head of the cell's region; the cell itself unless it is covered.
Cell headOf(Cell cell);
/// The cell alone, or the region that it heads.
CellRange regionOf(Cell head);

/// Makes a block as large as a range of cells, and puts it there.
void spanBlock(Block& block, const CellRange& range);
/// Empty, unselected and on its own.
void resetBlock(Cell cell);
/// The pattern and its settings, fitted to the destination, which keeps its size and place.
void copyBlock(const Block& source, Block& destination);
/// Resets every cell, also those beyond the quilt.
void buildQuiltGrid();
/// Ties the cells together; the caller makes the first one as large as the range.
void merge(const CellRange& range);

/// Gives the quilt other sizes. Blocks keep their patterns, which are fitted anew. The selection goes, and so
/// do merges that reach beyond the quilt or join nothing.
void setupQuilt(const Quilt& sizes);

/// Shows the quilt as it is now, with the patterns as their files are now.
void replotQuilt();
void redrawAllBlocks();

}  // namespace QuiltCtl

namespace PatternCtl {

/// So that the pattern fits however it is turned.
void fitPatternToCell(Block& block);
/// After a change of the block's size or of its pattern: what filled a side fills it again, and a move is the
/// same share of the block.
void keepFilled(Block& block, const Block& before);

}  // namespace PatternCtl
