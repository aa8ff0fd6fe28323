// How a pattern fills what its placement points mark: moved, turned and scaled as a whole, or bent into four
// corners. Triangles, blocks on point and zones have engines of their own.
#pragma once

#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/transform.h"
#include "pattern/plot/SegmentArray.h"
#include "sewing/placing/PlacementPoints.h"

#include <optional>
#include <string_view>

namespace fillMethods {

/// What is kept free on each side, in inches.
struct Margins {
    float width = 0, height = 0;
};

/// What "Two Points" lays on its marks. None of a closed pattern, which reaches from one to the other.
std::optional<ExtentsTracker::EndPoints> openEnds(const SegmentArray& pattern);

/// The share of a length that is left between two margins. Margins that would leave nothing count as none.
double shareWithin(double length, double margin);

/// None for a pair of methods that does not place the pattern as a whole.
std::optional<transform> transformFor(std::string_view placementMethod, std::string_view fillMethod,
                                      const SegmentArray& pattern, const PointsParms& points,
                                      Margins margins);

/// Bends a pattern so that the corners of its box lie on these four, clockwise from the upper left one.
void doDistortion(const SegmentArray& pattern, std::span<const MyPoint> corners, SegmentArray& placed);
/// The same for another box than its own, given by its smallest and its largest corner.
void bendBox(const SegmentArray& pattern, const PlotLine& box, std::span<const MyPoint> corners,
             SegmentArray& placed);

}  // namespace fillMethods
