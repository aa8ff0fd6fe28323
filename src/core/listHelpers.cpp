/*
 * Sorts a delimited list by upper-case copies of its items and joins the original spellings again.
 */
#include "core/listHelpers.h"

#include "core/text.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace Utils {

std::string sortList(std::string_view list, std::string_view delimiter) {
    std::vector<std::pair<std::string, std::string_view>> items;
    text::forEachPiece(list, delimiter,
                       [&](std::string_view item) { items.emplace_back(text::upperCase(item), item); });
    // Compares the keys alone; comparing whole pairs would reorder items that differ only in case.
    // "b,A,B" gives "A,b,B".
    std::stable_sort(items.begin(), items.end(),
                     [](const auto& a, const auto& b) { return a.first < b.first; });
    std::string sorted;
    sorted.reserve(list.size());
    for (const auto& [key, item] : items) {
        // Compares addresses, since a later item may have the same text as the first.
        if (&key != &items.front().first) sorted += delimiter;
        sorted += item;
    }
    return sorted;
}

}  // namespace Utils
