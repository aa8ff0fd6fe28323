// Moves single points of a design, the anchors. What lies around one follows it, less and less with the
// distance.
#pragma once

#include "pattern/PlotLine.h"

#include <span>
#include <vector>

class VlRegionScaler {
  public:
    struct Anchor {
        MyPoint from, to;
    };
    explicit VlRegionScaler(std::vector<Anchor> itsAnchors) : anchors(std::move(itsAnchors)) {}

    /// By one anchor, counted from 0. It reaches two inches, or half way to the nearest other one.
    void anchorPoints(std::span<PlotLine> segments, std::size_t index) const;

  private:
    std::vector<Anchor> anchors;
};
