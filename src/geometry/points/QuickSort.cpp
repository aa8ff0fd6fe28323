/*
 * Sorts points or segments by a coordinate named in text and answers in text. Only indexes are
 * sorted; the same order then writes both the points and their index list, so the two match place
 * by place.
 */
#include "geometry/points/QuickSort.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/pointListText.h"

namespace QuickSort {

namespace {

std::string joinIndexes(const std::vector<int>& indexes) {
    std::string text;
    for (const int index : indexes) {
        if (!text.empty()) text += ':';
        numbers::append(text, index);
    }
    return text;
}

}  // namespace

std::string quickSortPointAry(const std::vector<MyPoint>& points, std::string_view whichCoord) {
    // Anything but "y" sorts by x.
    const bool byHeight = text::equalIgnoringCase(whichCoord, "y");
    const auto order = QuickSort33toIdxAry(points, byHeight ? &MyPoint::y : &MyPoint::x);
    std::string text;
    for (const int index : order) {
        if (!text.empty()) text += ':';
        points[index].appendTo(text);
    }
    // (3, 1) and (2, 5) sorted by x give "2,5:3,1###1:0"; no points give "###" alone.
    return text + "###" + joinIndexes(order);
}

std::string quickSortPointList(std::string_view plist, std::string_view whichCoord) {
    return quickSortPointAry(PointListUtils::pointListToArray(plist), whichCoord);
}

std::string quickSortsingleSegmentAry(const std::vector<singleSegment>& segments,
                                      std::string_view whichCoord) {
    // Stays the choice when the name is none of the three below.
    auto coordinate = &singleSegment::x1;
    if (text::equalIgnoringCase(whichCoord, "y1")) coordinate = &singleSegment::y1;
    if (text::equalIgnoringCase(whichCoord, "x2")) coordinate = &singleSegment::x2;
    if (text::equalIgnoringCase(whichCoord, "y2")) coordinate = &singleSegment::y2;
    return joinIndexes(QuickSort33toIdxAry(segments, coordinate));
}

}  // namespace QuickSort
