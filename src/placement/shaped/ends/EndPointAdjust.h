// The starts and ends of the pieces in which the stitches are sewn, and how far the quilter has nudged each
// to meet its neighbour on the quilt. The placement engine builds the list and has the stitches reshaped; the
// two end-point dialogs select and nudge. Nothing here moves the carriage.
#pragma once

#include "pattern/PlotLine.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

struct EndPointEntry {
    enum class End { start, end };
    enum class Edge : char { top = 'T', right = 'R', bottom = 'B', left = 'L', inside = 'I', noZone = 'X' };

    int idx = 0;  // the stitch that starts or ends here, numbered from 1
    End whichEnd = End::start;
    int totalSegs = 0;  // one less than the stitches of its piece
    MyPoint found;      // in the stitches as they were cut
    MyPoint nudged;
    Edge whichEdge = Edge::noZone;

    bool pointNudged() const { return nudged != found; }
};

class EndPointAdjust {
  public:
    /// Builds the list, without nudges and with the first point selected. `zoneCorners` are the four of a
    /// zone, clockwise from the upper left one, or none.
    void init(std::span<const PlotLine> stitches, std::span<const MyPoint> zoneCorners = {});
    /// Start and end take turns. Positions count from 0, the numbers that the quilter sees from 1.
    const std::vector<EndPointEntry>& endPoints() const { return entries; }
    int getLastEndPoint() const { return static_cast<int>(entries.size()); }
    /// The position of the first point at that stitch; -1 when there is none.
    int findCurrentIDX(int stitch) const;

    // Selection

    /// Kept within the list.
    void setIdx(int position);
    int selectedIndex() const { return selection; }
    /// While the list is empty, one whose `idx` is 0.
    EndPointEntry selected() const;
    int endpointIDX() const { return selected().idx; }
    /// Selects the nearest point, if one is less than an inch away.
    void whichpoint(MyPoint place);
    /// Whether a piece starts here on the left or right edge; in a virtual longarm any point on the top edge.
    bool isStartIdx(bool vlCheck) const;
    /// Where there are several pieces, asks with which the sewing is to start, and answers its first stitch.
    std::optional<int> selectSewStart();

    // Nudges

    /// The stitches are reshaped only while this holds. Nudging leaves it as it is, until setNudgeStatus().
    bool nudgesActive() const { return isActive; }
    void setNudgeStatus();
    /// Moves the selected point, in inches, no farther than to the edge of the safe area.
    void nudgePoint(float dx, float dy);
    /// Makes it count as nudged, by too little to be seen.
    void nudgeByNothing();
    void clearCurrentNudge();
    void clearNudges();

    /// Bends the stitches next to each nudged point so that they end there. It adds to what is there: call it
    /// once on stitches that are freshly cut, and analyse their sections afterwards.
    void applyNudges(std::span<PlotLine> stitches) const;

    // Drawing

    void drawSelectedPoint(platform::Picture& picture, int ringColour, int dotColour) const;
    /// The stitches that applyNudges() would change, as they would lie.
    void drawNudges(platform::Picture& picture, std::span<const PlotLine> stitches) const;
    void drawEndNodes(platform::Picture& picture, int colour) const;
    /// The numbers of the points, where they were found.
    void labelEndPoints(platform::Picture& picture) const;

    /// The whole list as tagged text, in the text viewer.
    void showReport() const;

  private:
    /// The stitches that share a nudge, from the one at index `first` on.
    struct Run {
        int first = 0;
        std::vector<PlotLine> stitches;
    };
    static Run reshapedRun(const EndPointEntry& entry, std::span<const PlotLine> stitches);
    std::string endPointToText(const EndPointEntry& entry) const;

    std::vector<EndPointEntry> entries;
    std::vector<MyPoint> zone;
    int selection = 0;
    bool isActive = false;
};
