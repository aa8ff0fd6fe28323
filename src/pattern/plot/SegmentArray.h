// An array of lines with what is known of it. The plot object has one for each state of the pattern: as
// loaded, as placed, as stitches.
#pragma once

#include "pattern/plot/sectionInfo.h"
#include "pattern/PlotLine.h"

#include <span>
#include <vector>

struct SegmentArray {
    /// Loaders and cutters stop here.
    static constexpr int mostLines = 500'000;

    std::vector<PlotLine> lines;
    sectionInfo info;  // of the lines at the last analyzeSections()

    int count() const { return static_cast<int>(lines.size()); }

    /// Whoever changes the lines calls this at the end. A section ends wherever the next line does not start
    /// at the very same place. Without lines there is no section, but the extents stay those of the lines
    /// that were there.
    void analyzeSections();

    std::span<const PlotLine> linesOf(const Section& section) const {
        return std::span(lines).subspan(section.first, section.count());
    }
};
