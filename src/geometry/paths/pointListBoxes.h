// Boxes and outlines as point lists: that of the safe area, the boxes around the sections of a list, and
// whether a move of the carriage meets any of them.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>
#include <string_view>

namespace PointListUtils {

/// The four corners of the safe area.
std::string getWorkAreaBox();

/// The list with its first point once more at its end, unless it ends there already.
std::string closePointList(std::string_view list);

/// The box around each section, in one of the forms of getPointListExtents, with "#" between them.
std::string getSectionExtents(std::string_view list, std::string_view mode);

/// Whether a straight move crosses a side of any box. The boxes are texts of two corners with "#" between
/// them.
bool segmentHitsBoxes(MyPoint p1, MyPoint p2, std::string_view boxes);

}  // namespace PointListUtils
