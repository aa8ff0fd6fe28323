// Turns one segment of a pattern into the points of a short path, from vertex to vertex: for drawing,
// measuring and whoever can only handle straight lines. segFlattener.h joins segments to a whole path.
#pragma once

#include "geometry/curves/Segment.h"

#include <optional>
#include <vector>

namespace arcFlattener {

// Each replaces the points, so one array serves a whole pattern. `steps` is the number of parts of the curve,
// from 1 to 100; splines and quadratic curves are cut at whole hundredths. An ExtentsTracker measures the
// result.

/// By the line type. No points for one that stands for no line. The distance filter counts for splines only.
void getLineTypesPoints(std::vector<MyPoint>& points, const Segment& segment, int steps,
                        float distanceFilter = 0);

void getLinePoints(std::vector<MyPoint>& points, const Segment& line);
/// A cubic curve. Unless the filter is 0, only points farther than it from the one before stay, and vertex 2.
void getSplinePoints(std::vector<MyPoint>& points, const Segment& spline, int steps,
                     float distanceFilter = 0);
/// A curve that rises in its middle as far from the chord as handle 1 lies.
void getQuadPoints(std::vector<MyPoint>& points, const Segment& curve, int steps);
/// Part of a circle through handle 1, or a quadratic curve when that lies no farther from the chord than an
/// eighth of its length.
void getArc(std::vector<MyPoint>& points, const Segment& arc, int steps);

/// An arc as Picture::drawArc takes it, on a picture whose y grows downward.
struct ArcCircle {
    MyPoint centre;
    float radius = 0;
    double startAngle = 0;
    double endAngle = 0;
};
/// None for an arc that is no part of a circle: draw its points.
std::optional<ArcCircle> getArcCircle(const Segment& arc);

}  // namespace arcFlattener
