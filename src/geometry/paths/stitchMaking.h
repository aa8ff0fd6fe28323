// The last steps from a placed pattern to what the machine sews: its path is kept within the safe area and
// cut into stitches. Paths are arrays with pen-up points for breaks; the procedures with a text do the same
// for designs that come as one.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace PointListUtils {

/// The stitch points of a path, each section for itself: one step apart in a straight line, but for the last
/// of a run. A run ends where the path turns by more than 70 degrees, so that corners are sewn exactly; a
/// corner stands there twice, as an end and as a start.
std::vector<MyPoint> makeStitches(std::vector<MyPoint> path, float step);

/// The stitches of a placed pattern within the safe area. Where the path leaves it, they are cut off or, when
/// sewing through, led along its edge.
std::vector<MyPoint> makeClippedStitches(std::span<const MyPoint> path);

/// The indexes at which the runs of a section begin and end, from the first to the last point.
std::vector<std::size_t> findCornerIndexes(std::span<const MyPoint> section);

/// The stitch points of a list that is one path: breaks in it are sewn across.
std::string makeStitchPoints(std::string_view list, float step);

/// The stitches within the safe area, breaks without colons.
std::string makeClippedStitchList(std::string_view list);

}  // namespace PointListUtils
