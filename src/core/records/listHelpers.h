// Orders and regroups lists that are kept in one text, for the many screens that hold such lists.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Utils {

/// The items in ascending order whatever their case; items that differ in nothing else keep their order.
std::string sortList(std::string_view list, std::string_view delimiter);

/// The items in groups of `size`, the last one holding the rest: "a,b,c" by 2 is "a,b;c".
std::string groupItems(std::string_view list, int size, std::string_view itemDelimiter,
                       std::string_view groupDelimiter);

/// The whole numbers of a comma-separated list; the array stays as it is when the text is empty.
void parseIntegerList(std::string_view text, std::vector<int>& values);

inline void swapStrings(std::string& a, std::string& b) {
    a.swap(b);
}

}  // namespace Utils
