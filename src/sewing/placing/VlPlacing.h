// The block into which a slice of the virtual longarm is placed, and the points through which it has to run.
// The slice is "a", with the upper left corner of its border at the origin; that border is the base border.
#pragma once

#include "sewing/placing/PlacementPoints.h"

#include <string_view>

class VlPlacing {
  public:
    static VlPlacing& shared();

    /// What the needle stands for.
    enum class Kind {
        blockCorner,
        manualStart,
        upperRightCorner,  // this one and the other upper corner move one side alone
        topRight,
        upperLeftCorner,
        topCenter,
        startAnchor,
        endAnchor
    };

    /// At the origin, for the slice that was just loaded.
    void vlBlockInit(float width, float height);
    /// The block stays for another slice.
    void vlSetNewOffsets();
    /// The same as PlacementPoints', for the block. It goes with the needle's alignment, as the stitches did
    /// that it has to meet.
    void getNextPlacementBorder(const PlotLine& current, const PlotLine& next);

    void vlPlacement(MyPoint needle, Kind kind, bool clearFreeze);
    /// "start" and "end" hold that point there. "upper right", "lower right" and "lower left" move a corner,
    /// the lower ones with " fix vert" only sideways. "start point" and "end point" turn and stretch the
    /// block, as it was last placed whole, about the other one.
    void vlFineAligment(MyPoint needle, std::string_view position);
    /// "start" or "end" goes back to where the block has it.
    void vlResetEndPoint(std::string_view whichEnd);

    /// Makes "b". False, with nothing changed, when there is no pattern.
    bool vlDoDistortion();

  private:
    void vlApplyOffsets(MyPoint corner);
    void capturePrecisePoints();
    void setWholeBlock(MyPoint corner);
    void projectCorner(int slot, MyPoint upperCorner, MyPoint needle) const;
    void turnAndStretch(MyPoint pivot, MyPoint from, MyPoint to) const;

    // Clockwise from the upper left one. Fine alignment moves the placement points and leaves these.
    PlacementPoints::Corners vlBlock;
    float vlBlockHeight = 0;
    MyPoint vlStartOffset, vlEndOffset;
    MyPoint vlUnpulledStartPoint, vlUnpulledEndPoint;
    PlacementPoints::Corners preciseCorners;
    MyPoint preciseStartPoint, preciseEndPoint;
};
