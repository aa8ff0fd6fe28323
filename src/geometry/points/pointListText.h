// Point lists as text, the form in which paths are stored and handed from one topic to another: points "x,y"
// joined by ":", with "#" for a break and "%" for a section mark, as entries of their own or straight between
// two points. Code that does more with a list than pass it on reads it once and works on the array.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>
#include <string_view>
#include <vector>

namespace PointListUtils {

/// The points of a list, breaks and section marks as pen-up points. An empty entry, such as the one in front
/// of a break that opens the list, gives the empty point; one that cannot be read, a break. Neither a "$"
/// block nor "#=" marks may stand in the text.
std::vector<MyPoint> pointListToArray(std::string_view text);

/// The same into an array that is there already. Returns the number of entries; an empty text gives 0 and
/// leaves the array as it was.
int pointListToArray(std::string_view text, std::vector<MyPoint>& points);

/// The list as text, up to `lastIndex` unless that is -1, with places moved by an offset. Breaks stand
/// between colons, or without them when `compact`.
std::string pointArrayToList(const std::vector<MyPoint>& points, int lastIndex = -1, float dx = 0,
                             float dy = 0, bool compact = false);

}  // namespace PointListUtils
