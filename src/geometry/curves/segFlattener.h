// Joins the segments of a pattern to one path of points: a segment that starts where the last one ended
// continues it, any other is set apart by a break. Pattern files are read this way, and drawn paths laid out.
#pragma once

#include "geometry/curves/Segment.h"

#include <string>
#include <string_view>
#include <vector>

namespace segFlattener {

// Each appends one segment to the path, shaped as by the function of that name in arcFlattener.h. Between the
// vertices of a curve only points at least the distance filter away from the one before stay.

void getLinePoints(std::vector<MyPoint>& path, const Segment& line);
void getSplinePoints(std::vector<MyPoint>& path, const Segment& spline, int steps, float distanceFilter = 0);
void getQuadPoints(std::vector<MyPoint>& path, const Segment& curve, int steps, float distanceFilter = 0);
void getArc(std::vector<MyPoint>& path, const Segment& arc, int steps, float distanceFilter = 0);

/// The cubic curve of a list of four points, start, two handles and end, as a list; with `singlePoint` from 0
/// up only its point at so many hundredths. Empty when the list has fewer than four places.
std::string getSplinePointList(std::string_view plist, int steps, int singlePoint = -1);
/// The two corners of the box of such a curve, a ":" behind each.
std::string getSplineExtents(std::string_view plist, int steps);

}  // namespace segFlattener
