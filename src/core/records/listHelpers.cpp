#include "core/records/listHelpers.h"

#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace Utils {

std::string sortList(std::string_view list, std::string_view delimiter) {
    std::vector<std::pair<std::string, std::string_view>> items;
    text::forEachPiece(list, delimiter,
                       [&](std::string_view item) { items.emplace_back(text::upperCase(item), item); });
    std::stable_sort(items.begin(), items.end(),
                     [](const auto& a, const auto& b) { return a.first < b.first; });
    std::vector<std::string_view> sorted;
    sorted.reserve(items.size());
    for (const auto& [key, item] : items)
        sorted.push_back(item);
    return text::join(sorted, delimiter);
}

std::string groupItems(std::string_view list, int size, std::string_view itemDelimiter,
                       std::string_view groupDelimiter) {
    std::string grouped;
    int index = 0;
    text::forEachPiece(list, itemDelimiter, [&](std::string_view item) {
        if (index > 0) grouped += size > 0 && index % size == 0 ? groupDelimiter : itemDelimiter;
        grouped += item;
        ++index;
    });
    return grouped;
}

void parseIntegerList(std::string_view text, std::vector<int>& values) {
    if (text.empty()) return;
    values.clear();
    text::forEachPiece(text, ",", [&](std::string_view item) { values.push_back(numbers::toInt(item)); });
}

}  // namespace Utils
