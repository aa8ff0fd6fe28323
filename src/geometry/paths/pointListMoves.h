// Moves point lists and tells where their middle is.
#pragma once

#include <string>
#include <string_view>

namespace PointListUtils {

/// The list moved by an offset, breaks without colons.
std::string offsetValidPoints(std::string_view list, float dx, float dy);

/// The sections of a row, boxes as a rule, moved sideways so that the way from the first point of the first
/// to the second point of the last lies in the middle of a width, which starts at 0. A list without any
/// point, such as "EMPTY", comes back as it is.
std::string centerSectionsHorizontally(std::string_view list, float left, float right);

/// The mean of all points; empty when there are none.
std::string getPointListCentroid(std::string_view list);

}  // namespace PointListUtils
