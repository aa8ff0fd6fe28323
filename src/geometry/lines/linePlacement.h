// Lays things on a line that is given by two points: a pattern without height, or the box of a row between
// two marks on the quilt.
#pragma once

#include "geometry/points/ExtentsTracker.h"

#include <array>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace PointListUtils {

/// Points along one line laid onto another, each at its share of the way from the first to the last of them.
/// Where that way has no length, all come to lie on the start.
std::vector<MyPoint> stretchPointsToLine(std::span<const MyPoint> points, MyPoint start, MyPoint end);
/// The same onto the line from the first to the last point of a list. Without one, the points stay where they
/// are.
std::string stretchPointsToLine(std::span<const MyPoint> points, std::string_view line);

/// The corners of the box that a row of a height occupies when two marks lie on it, beginning where x and y
/// are smallest before it is turned, and first along the row. The code tells where the marks lie, "TOP" being
/// where y is smallest: "TOPTOP" and "BTMBTM" on the corners of one side; "STARTTOP" and "STARTBTM" on the
/// pattern's start, whose height in the row the extents tell, and on a far corner; "STARTEND" on its start
/// and at the same height at its end. Marks too close together for that give a box without width, any other
/// code four times the first mark.
std::array<MyPoint, 4> getTiltedBox(std::string_view code, MyPoint p1, MyPoint p2, float height,
                                    const ExtentsTracker& extents);
/// The same as a list.
std::string makeTiltedBox(std::string_view code, MyPoint p1, MyPoint p2, float height,
                          const ExtentsTracker& extents);

}  // namespace PointListUtils
