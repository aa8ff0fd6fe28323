/*
 * Pushes doubled placement corners apart and collects the box sides that corners lie beyond.
 */
#include "pattern/plot/cornerChecks.h"

#include "pattern/plot/boxSides.h"

#include <algorithm>
#include <cmath>

void keepCornersApart(std::span<MyPoint, 4> corners, int i, int j) {
    constexpr float apart = 0.05F;
    constexpr MyPoint away[] = {{apart, -apart}, {apart, apart}, {-apart, apart}, {-apart, -apart}};
    const auto isCorner = [](int number) { return number >= 1 && number <= 4; };
    if (!isCorner(i) || !isCorner(j) || corners[i - 1] != corners[j - 1]) return;
    // The corner behind 4 is 1 again. The shift depends on i: an i of 1 sends corner 2 right and
    // up.
    MyPoint& next = corners[i % 4];
    next = {next.x + away[i - 1].x, next.y + away[i - 1].y};
}

int sidesCrossed(std::span<const MyPoint, 4> corners, const PointListUtils::BoxSides& box) {
    // Signs and order of the sides don't matter: 0 and -20 span 0 to 20.
    const auto [left, right] = std::minmax({std::fabs(box.minX), std::fabs(box.maxX)});
    const auto [top, bottom] = std::minmax({std::fabs(box.minY), std::fabs(box.maxY)});
    int sides = 0;
    for (const MyPoint& corner : corners)
        sides |= sidesBeyond({left, top, right, bottom}, corner);
    return sides;
}
