// The one place through which every designer hands its design to sewing, and from which the zones get their
// stitches. Coordinates are inches, with y growing downward; rows and patterns count from 0.
//
// A designer calls, in this order:
//   init
//   for each row: addRow and its patterns, whole or bit by bit; or dupRow
//   setPatternExtents or loadPatternExtents, then perhaps centerALL or shiftAll
//   forceOverAllDims or setOverallDims, then perhaps the wraps and doFinalClip
//   finishQuilt
// After that the design can be zoned, drawn and saved.
#pragma once

#include "zones/holder/RowData.h"
#include "zones/model/Zone.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {
class Picture;
}

/// One occurrence of a pattern in the finished design. Those of a duplicate row have their own.
struct QIholderPattern {
    int row = 0;
    int col = 0;        // its place in that row
    DesignBox box;      // where it occurs, to three decimals
    bool isVL = false;  // it is larger than the safe area
};

class QuiltInterfaceHolder {
  public:
    static QuiltInterfaceHolder& shared();

    /// What the design was laid out in: the number of rows, their height and the width.
    std::string rowDimList;
    bool multiRow = false;  // kept and saved for the senders
    /// Whether the quilter has agreed that patterns are split where no zone can hold them.
    bool maySplit = false;

    // Filling

    /// Drops the rows. The extents and the area stay until they are set again.
    void init();
    /// Opens the next row and returns its index.
    int addRow(std::optional<DesignBox> envelope = std::nullopt);
    /// Records the extents of the last row as its envelope.
    void makeRowEnvelope();
    /// Makes a new row, or else the last one, repeat an earlier row further down. It is neither wrapped nor
    /// clipped, and shows whatever that does to its source.
    void dupRow(int sourceRow, float dupOffset, bool addNewRow = true);

    /// A whole pattern for the last row, with pen-up points for its breaks.
    void addPattern(std::span<const MyPoint> path) { rows.back().addPattern(path); }

    // A pattern bit by bit. An x of penUp or RowData::breakRequest is a break.
    void startNewPattern(int row) { rowAt(row).startNewPattern(); }
    void addRowPoint(int row, MyPoint point) { rowAt(row).addPatternPoint(point); }
    void addRowSegment(int row, MyPoint from, MyPoint to) { rowAt(row).addPatternSegment(from, to); }
    void closePattern(int row) { rowAt(row).closePattern(); }

    // The pattern extents lie around all points. The overall area is the quilt on which they are sewn.

    /// Measures every row: call it once, not after each.
    void setPatternExtents() { patternDims = measurePatterns(); }
    void loadPatternExtents(const DesignBox& extents) { patternDims = extents; }
    const DesignBox& getPatternDims() const { return patternDims; }

    void forceOverAllDims(const DesignBox& area) { overallDims = area; }
    /// The box around the recorded envelopes; in a direction in which that is smaller, from 0 to this size.
    void setOverallDims(float calX, float calY);
    const DesignBox& getOverallDims() const { return overallDims; }
    /// The area, or the whole quilt where only a part of its width is in it.
    DesignBox quiltEdges() const;

    /// Centres the design in a box. One that does not fit the safe area is scaled to that fraction of the box
    /// first. The pattern extents stay as they were. False, after a message, for a design without a size.
    bool centerALL(const DesignBox& box, float scaPerc);
    /// Moves the rows and the pattern extents.
    void shiftAll(float dx, float dy);

    // Bringing the rows into the overall area

    /// What sticks out at the top or the bottom comes in again at the other side, in new rows. It is taken
    /// out of the old ones only by doFinalClip.
    void verticallyWrapRows(bool vWrap);
    /// The same at the sides, within the row, for each row whose mode is 1. The modes are those of the rows
    /// that were added: what the vertical wrap has made of a row goes by that row's.
    void horizontallyWrapRows(std::span<const int> hWrapOfRows);
    void doFinalClip();

    /// Sorts the rows from the top down, unless the designer has put them into the order of sewing, and lists
    /// the patterns in that order. With a height above 0 their boxes end there at the latest. Patterns that
    /// are larger than the safe area become VL patterns.
    void finishQuilt(float qHgt = -1, bool sortsRows = true);
    /// The safe area that decided on them. It holds for the finished design, also when it is opened again in
    /// another one, or its zones would be others.
    MyPoint largestWhole() const { return wholeSize; }
    /// Takes another one.
    void setLargestWhole(MyPoint size);

    // Reading. A duplicate row answers with its source, moved down.

    int getNumRows() const { return static_cast<int>(rows.size()); }
    int getTopRow() const { return getNumRows() - 1; }
    int getNumPats(int row) const { return static_cast<int>(sourceOf(row).patterns.size()); }
    DesignBox getRowDims(int row) const;
    float getRowBtm(int row) const { return getRowDims(row).btm; }
    /// Whether rows of repeats run across the quilt. A layout has a row for each block, a border no grid.
    bool isPantograph() const;
    const std::vector<int>& sortedRows() const { return mSortedRows; }
    const std::vector<QIholderPattern>& patterns() const { return records; }

    /// The design as one path, every second row backward, with small gaps closed.
    std::vector<MyPoint> getAllData() const;

    // Zones, which are those of zoneQuilt::shared(). The patterns count as moved by `offset`, unless its x is
    // penUp.

    /// "OK", or "REDO" when a pattern fits no zone; then there are none. The zones' width is a fraction of
    /// `maxZwid`, their height one of ZoningParms' safeAreaY.
    std::string makeZones(float maxZwid, MyPoint offset = {}) const;
    /// All that a zone sews, as one path in the zone's own frame, whose origin is its top left corner.
    std::vector<MyPoint> getZoneData(ZoneAddress at, MyPoint offset = {}) const;

    // Drawing, on a picture that is scaled to the design. Patterns that lie outside it cost nothing.

    void plotAll(platform::Picture& picture, int colour, MyPoint offset = {}, bool clearPic = false) const;
    /// The highlighted zone and what it sews, with `drawAll` among the outlines of all zones.
    void drawZone(platform::Picture& picture, ZoneAddress at, MyPoint offset, bool drawAll) const;
    /// A box around a whole row, or around each of these patterns of it.
    void drawSelBox(platform::Picture& picture, int row, int colour) const;
    void drawSelBox(platform::Picture& picture, int row, std::span<const int> cols, int colour) const;

    // As text

    /// The body of a zone project. With `clearBreaks` a pattern is led on to the start of the next one where
    /// that is near, which toObjectAll takes back. The sewing screen shows the progress.
    std::string toStringAll(bool clearBreaks) const;
    /// Reads a text that holds that body, such as a whole zone project, and finishes the design. False, with
    /// the holder as it was, for a damaged one. To look before anything else changes, read into a holder of
    /// your own and move that into shared().
    [[nodiscard]] bool toObjectAll(std::string_view text);
    /// A report for developers, with the zones.
    std::string toString() const;

  private:
    RowData& rowAt(int row) { return rows.at(static_cast<std::size_t>(row)); }
    const RowData& rowAt(int row) const { return rows.at(static_cast<std::size_t>(row)); }
    /// The row that holds the points of this one.
    const RowData& sourceOf(int row) const { return rowAt(rowAt(row).isDupRow() ? rowAt(row).dupIdx : row); }

    /// The points of a pattern of the finished design, which occurs `dupOffset` below them.
    struct Occurrence {
        std::span<const MyPoint> path;
        float dupOffset = 0;
    };
    Occurrence occurrence(int index) const;

    DesignBox measurePatterns() const;
    void loadQHpats(float qHgt);
    /// The pieces of the VL patterns that a zone sews, where they lie in the design.
    std::vector<MyPoint> getZoneVLdata(ZoneAddress at, MyPoint offset) const;

    std::vector<RowData> rows;
    std::vector<int> mSortedRows;
    std::vector<QIholderPattern> records;
    DesignBox patternDims, overallDims;
    MyPoint wholeSize;
    std::optional<float> cutHeight;  // at which boxes of the records end although their patterns go on
};
