// Bends a placed pattern to the fabric as it lies: each of its points keeps its place between the sides of
// the compensation border while the quilter moves them. The placement engine owns it.
#pragma once

#include "geometry/shapes/pointByRatio.h"
#include "placement/shaped/fabric/CompensationBorder.h"

class FabricCompensation : public CompensationBorder {
  public:
    /// Notes where the pattern lies in the border as it is now, so this comes before the first anchor. The
    /// notes still hold when the same border is loaded again.
    void loadPatternSegments(std::span<const PlotLine> stitches);
    /// The same for a path with breaks.
    void loadPattern(std::span<const MyPoint> path);

    /// Has the pattern follow the border. The two below show what it was at the last call.
    void transformPattern();
    std::vector<PlotLine> getCompensation() const;
    void plotTransPattern(platform::Picture& picture) const;

    /// The notes, for a look in the debugger.
    std::string ratioizeToString() const;

  private:
    std::vector<pointByRatio> patternRatios;
    /// A point outside the border follows the nearest place on it, and stays that far from there.
    struct Outlier {
        std::size_t index;
        MyPoint offset;
    };
    std::vector<Outlier> outliers;
    std::vector<MyPoint> compPattern;
};
