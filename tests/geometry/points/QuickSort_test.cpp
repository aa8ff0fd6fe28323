/*
 * Checks the sorting of points and segments by one coordinate, with the old indexes given back so
 * that callers can reorder related data. The coordinate's name may be in capitals or not.
 */
#include "geometry/points/QuickSort.h"

#include <gtest/gtest.h>

namespace {

TEST(QuickSort, ordersPointsWithTheirIndexes) {
    EXPECT_EQ(QuickSort::quickSortPointAry({{2, 5}, {1, 7}, {3, 1}}, "Y"), "3,1:2,5:1,7###2:0:1");
    // A break is sorted as its pen up value and so comes first, still with its index 1.
    EXPECT_EQ(QuickSort::quickSortPointList("2,5:#:1,7:1,0", "x"), "-9999999,-9999999:1,7:1,0:2,5###1:2:3:0");
    EXPECT_EQ(QuickSort::quickSortPointList("", "x"), "###");
}

TEST(QuickSort, ordersSegmentsByOneOfTheirEnds) {
    std::vector<singleSegment> segments(3);
    segments[0].setSegment(9, 0, 1, 3);
    segments[1].setSegment(10, 2, 0, 2);
    segments[2].setSegment(-1, 1, 2, 1);
    // Segments give just the indexes: the x1 values 9, 10 and -1 make 2:0:1.
    const struct {
        const char* coordinate;
        const char* order;
    } cases[] = {{"x1", "2:0:1"}, {"X1", "2:0:1"}, {"y1", "0:2:1"}, {"x2", "1:0:2"}, {"y2", "2:1:0"}};
    for (const auto& [coordinate, order] : cases)
        EXPECT_EQ(QuickSort::quickSortsingleSegmentAry(segments, coordinate), order) << coordinate;
}

}  // namespace
