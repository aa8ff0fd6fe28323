// What was in force for the placed pattern when a tool opened, so that a tool that is cancelled changes
// nothing.
#pragma once

#include "pattern/plot/SegmentArray.h"
#include "sewing/placing/SewnJob.h"

#include <string>

class PlacementEdits {
  public:
    /// As they are now.
    PlacementEdits();

    bool isClipped() const { return !noctenStitches.empty(); }
    /// Once, with the redraw that follows from it.
    void putBack();

  private:
    SewnJob::Edits edits;
    std::string noctenStitches, clipRegionBoxes;
    SegmentArray clipped;
};
