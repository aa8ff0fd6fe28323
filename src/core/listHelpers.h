// Orders and regroups lists that are kept in one text, for the many screens that hold such lists.
#pragma once

#include <string>
#include <string_view>

namespace Utils {

/// The items in ascending order whatever their case; items that differ in nothing else keep their order.
std::string sortList(std::string_view list, std::string_view delimiter);

}  // namespace Utils
