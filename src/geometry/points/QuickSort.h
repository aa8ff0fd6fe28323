// Puts points and segments in the order of a coordinate without moving them: the answer is where they stand.
// Whoever sweeps over a pattern from left to right begins here.
#pragma once

#include "geometry/points/MyPoint.h"
#include "geometry/points/singleSegment.h"

#include <algorithm>
#include <functional>
#include <numeric>
#include <string>
#include <string_view>
#include <vector>

namespace QuickSort {

/// The indexes of the items in ascending order of a member, or of what a function makes of them. Equal ones
/// keep their order.
template <typename Item, typename Key = std::identity>
std::vector<int> QuickSort33toIdxAry(const std::vector<Item>& items, Key key = {}) {
    std::vector<int> order(items.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, {}, [&](int i) -> decltype(auto) { return std::invoke(key, items[i]); });
    return order;
}

/// The points in ascending order of "x" or "y" as a list, then "###" and their indexes joined by ":". Breaks
/// are points like any other, and come first.
std::string quickSortPointAry(const std::vector<MyPoint>& points, std::string_view whichCoord);
std::string quickSortPointList(std::string_view plist, std::string_view whichCoord);

/// The indexes of the segments in ascending order of "x1", "y1", "x2" or "y2", joined by ":".
std::string quickSortsingleSegmentAry(const std::vector<singleSegment>& segments,
                                      std::string_view whichCoord);

}  // namespace QuickSort
