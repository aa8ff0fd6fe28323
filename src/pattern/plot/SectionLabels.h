// The marks on a pattern while its sewing order is edited: the sections' numbers and the trims between them.
// The plot object draws them and asks which of them a finger means. They stay where they were measured until
// the pattern is drawn anew.
#pragma once

#include "pattern/plot/SegmentArray.h"

namespace platform {
class Picture;
}

class SectionLabels {
  public:
    /// Each number stands at that fraction of its section's length.
    void computeSectionLabels(const SegmentArray& array, double locScale);

    /// The numbers are the sections' places in the sewing order. One of each kind can be ringed; 0 is none.
    void drawSectionNumbers(platform::Picture& picture, const sectionInfo& info, int highlighted) const;
    void drawTrims(platform::Picture& picture, int highlighted) const;

    /// The section whose number is there, or the trim; 0 for none.
    int amIaSectionNumber(const platform::Picture& picture, MyPoint place) const;
    int amIaTrim(const platform::Picture& picture, MyPoint place) const;

  private:
    std::vector<MyPoint> labelPoints;
    std::vector<PlotLine> trimLines;  // from the end of each section to the start of the next
};

/// The first section that passes near the place; 0 for none.
int amIaSection(const platform::Picture& picture, const SegmentArray& array, MyPoint place);
