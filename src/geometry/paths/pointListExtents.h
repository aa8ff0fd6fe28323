// How large a point list is, as text. Code that has the points already feeds them to an ExtentsTracker.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>
#include <string_view>
#include <vector>

namespace PointListUtils {

/// Widens two corners by a point, unless that is a pen-up point or a corner nothing has widened yet.
void updateMinMaxPoints(MyPoint& minPoint, MyPoint& maxPoint, MyPoint point);

/// The box around a list. "POINTS": its two corners; "DIMS": width, height and centre; "BOX": four corners;
/// "BOXCLOSED": these and the first again. Nothing for any other mode.
std::string getPointListExtents(std::string_view text, std::string_view mode);

/// The two corners of the box. "0,0:0,0" for an empty text.
std::string getListExtentsText(std::string_view text);

/// Reads a list and measures it in one go: the text of the ExtentsTracker, or "NULL" and an unchanged array
/// when there are fewer than two entries. With `removeBreaks` only the places remain, as one run.
std::string pointListToArrayExtents(std::string_view text, std::vector<MyPoint>& points, bool removeBreaks);

}  // namespace PointListUtils
