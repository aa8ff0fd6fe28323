// A block that is too large for the arm, with an even grid of cells over it, a run of which is the region
// that is sewn. Lengths are inches, unless they stand in a table of moves.
#pragma once

#include "geometry/points/MyPoint.h"
#include "pattern/slices/SliceBox.h"

#include <cmath>
#include <string>
#include <vector>

struct MoveTable;

namespace platform {
class Picture;
}

class clsVirtualLongarm {
  public:
    static clsVirtualLongarm& shared();

    std::string status;  // names the limit at which the last step has stopped
    double battingThickness = 0;
    double rowHeight = 0, ColumnWidth = 0;
    double BlockLeft = 0, BlockTop = 0, BlockWidth = 0, BlockHeight = 0;

    double armLength() const { return reach; }
    void setArmLength(double length) { reach = std::floor(length); }
    void setBlockParms(double left, double top, double width, double height);
    void setPatternExtents(const SliceBox& extents) { pattern = extents; }

    // -1 makes it an inch larger, 1 smaller.
    double incrRowHeight(int step);
    double incrColWidth(int step);

    /// Sizes that were never set get their defaults here.
    void drawSplits(platform::Picture& picture);
    /// For what follows. There are no cells while a size is not set.
    void makeSplitCollection();
    /// "0,0,6,5:6,0,10,5-0,5,6,10:…"
    std::string splitCollection() const;
    // From 0; -1 outside, and on a split.
    int getRow(double y) const;
    int getCol(double x, int row) const;

    /// Frames cells of one row, all of them for a column of -1, and makes them the region. The columns come
    /// back in order.
    void highlightBlock(platform::Picture& picture, int row1, int row2, int& col1, int& col2);
    void setClipRegion(const SliceBox& box);
    /// 1 for a segment that starts in the region, else -1.
    int clipSegment(MyPoint start) const { return region.contains(start.x, start.y) ? 1 : -1; }
    /// 0, 1, 2 above the region, 4, 5, 6 level with it, 8, 9, 10 below it.
    int clipPointPos(double x, double y) const;

    /// The next stitch that ends a section; `start` when there is none.
    static int getSectionEndPoint(const MoveTable& table, int start);
    /// Moves the start of a stitch. Those from there on follow, less and less towards the pattern's sides and
    /// its bottom.
    void adjustStartPoint(MoveTable& table, double newX, double newY, int start) const;

  private:
    double stepSize(double& size, int step, double most, const std::string& name);

    double reach = 0;
    std::vector<std::vector<SliceBox>> cells;  // by rows
    SliceBox region, pattern;
};
