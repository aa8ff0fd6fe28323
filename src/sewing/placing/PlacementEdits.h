// What was in force for the placed pattern when a tool opened, so that a tool that is cancelled changes
// nothing.
#pragma once

#include "pattern/plot/SegmentArray.h"
#include "sewing/placing/FabricPlacing.h"
#include "sewing/placing/PlacedStitches.h"

#include <optional>
#include <string>

class PlacementEdits {
  public:
    /// As they are now.
    PlacementEdits();

    bool isClipped() const { return !noctenStitches.empty(); }
    /// Once, with the redraw that follows from it.
    void putBack();

  private:
    PlacedStitches stitches;
    EndPointAdjust ends;
    bool endPointNudgeOn;
    std::optional<FabricPlacing> fabric;  // while it is compensated
    std::string compensationBorder;
    std::string noctenStitches, clipRegionBoxes;
    SegmentArray clipped;
};
