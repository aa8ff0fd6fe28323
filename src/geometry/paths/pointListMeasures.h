// What point lists measure beyond their box: entries, the direction in which a pattern is longest, and how
// thick it is across its length. Placement stacks and turns patterns by these.
#pragma once

#include "geometry/points/MyPoint.h"

#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace PointListUtils {

/// The number of entries between ":", "#" and "%". A break between colons counts as three.
int countPointListItems(std::string_view list);

/// The list with every break closed.
std::string removeBreaks(std::string_view list);

/// The two points farthest apart and, between them, those farthest to the right and to the left of the line
/// from one to the other; with y upwards they run counter-clockwise. Nothing for fewer than two points.
std::optional<std::array<MyPoint, 4>> findMajorAxis(std::span<const MyPoint> points);
/// The same as text.
std::string getMajorAxis(std::span<const MyPoint> points);

/// The largest extent in y that a pattern has above and below one of its points, breaks closed. It is thinned
/// out first; see reducePath for the factor. -9999999 for a list without points.
float getPointListThickness(std::string_view list, float factor);

/// The box kept for clipping regions. Nothing is ever stored there.
inline std::string getStoredExtents() {
    return "0,0:0,0";
}

}  // namespace PointListUtils
