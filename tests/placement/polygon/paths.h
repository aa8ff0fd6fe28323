// Small patterns for the tests of polygons and triangles, and comparing what they become.
#pragma once

#include "geometry/points/pointListText.h"
#include "pattern/PlotLine.h"

#include <gtest/gtest.h>
#include <span>
#include <vector>

/// "0,0:1,0#0,1:1,1", where "#" is a break.
inline std::vector<MyPoint> pathOf(std::string_view list) {
    return PointListUtils::pointListToArray(list);
}

/// Each line has its number as its colour.
inline std::vector<PlotLine> linesOf(std::string_view list) {
    const auto points = pathOf(list);
    std::vector<PlotLine> lines;
    for (std::size_t i = 1; i < points.size(); ++i) {
        if (isPenUp(points[i - 1]) || isPenUp(points[i])) continue;
        const int number = static_cast<int>(lines.size()) + 1;
        lines.push_back({points[i - 1].x, points[i - 1].y, points[i].x, points[i].y, number});
    }
    return lines;
}

inline testing::AssertionResult runsThrough(std::span<const MyPoint> points, std::string_view list) {
    const auto isNear = [](MyPoint a, MyPoint b) { return MyMath::distancePoints(a, b) < 0.0005; };
    if (std::ranges::equal(points, pathOf(list), isNear)) return testing::AssertionSuccess();
    return testing::AssertionFailure()
           << PointListUtils::pointArrayToList(std::vector(points.begin(), points.end())) << " is not "
           << list;
}
