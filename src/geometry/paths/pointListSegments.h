// Turns paths into the straight segments of a design and back. The plot object cuts its segments into
// stitches this way, zones and prints are loaded from lists.
#pragma once

#include "geometry/points/MyPoint.h"
#include "geometry/points/singleSegment.h"

#include <cstddef>
#include <limits>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace PointListUtils {

/// The path of a design, with a break wherever a segment does not start where the one before it ends, to 3
/// decimals.
std::vector<MyPoint> segmentsToPath(std::span<const singleSegment> segments);

/// One segment from each point to the next that lies elsewhere, none across a break. A section that begins
/// less than the tolerance away, in x and in y, starts where the one before ends instead. What goes beyond
/// `most` segments is left out.
std::vector<singleSegment> pathToSegments(std::span<const MyPoint> path, float gapTolerance = 0,
                                          std::size_t most = std::numeric_limits<std::size_t>::max());

/// The same from and to texts, breaks without colons.
std::string segmentsToPointList(std::span<const singleSegment> segments);
std::vector<singleSegment> sectionsToArray(std::string_view list, float gapTolerance = 0,
                                           std::size_t most = std::numeric_limits<std::size_t>::max());

/// One segment from each point to the next, also across breaks, with its left end first if asked for.
std::vector<singleSegment> pointListToSegmentObjects(std::string_view list, bool leftToRight);

/// One segment from each point to the next, none across a break, rounded to 3 decimals.
std::vector<singleSegment> pointListToSegmentArray(std::string_view list);

}  // namespace PointListUtils
