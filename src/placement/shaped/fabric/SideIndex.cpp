/*
 * Narrows the search for the sides around a point: the constructor sorts the sides into strips by
 * x and by y, and ratiosOf hands findSeg those that share a strip with the point. Sides are
 * numbered from 1 in the order of the full list, 0 meaning none. Calls reuse numbers and
 * candidates, so two on one object must not overlap.
 */
#include "placement/shaped/fabric/SideIndex.h"

#include <algorithm>
#include <iterator>

SideIndex::Strips::Strips(std::span<const pointSegment> sides, float MyPoint::*coordinate) : strips(2048) {
    float lowest = noMinimum;
    float highest = penUp;
    for (const pointSegment& side : sides) {
        lowest = std::min({lowest, side.p1.*coordinate, side.p2.*coordinate});
        highest = std::max({highest, side.p1.*coordinate, side.p2.*coordinate});
    }
    start = lowest;
    // Sides from 0 to 8 inches give 256 strips per inch. Without any extent the factor stays 0 and
    // all sides share strip 0.
    if (highest > lowest) stripsPerInch = static_cast<double>(strips.size()) / (highest - start);

    int number = 0;
    for (const pointSegment& side : sides) {
        ++number;
        const auto [first, last] = std::minmax({stripOf(side.p1.*coordinate), stripOf(side.p2.*coordinate)});
        for (std::size_t strip = first; strip <= last; ++strip)
            strips[strip].push_back(number);
    }
}

std::size_t SideIndex::Strips::stripOf(float value) const {
    const double strip = (value - start) * stripsPerInch;
    return strip > 0 ? static_cast<std::size_t>(std::min(strip, static_cast<double>(strips.size() - 1))) : 0;
}

SideIndex::SideIndex(std::vector<pointSegment> allSides)
    : sides(std::move(allSides)), columns(sides, &MyPoint::x), rows(sides, &MyPoint::y) {}

pointByRatio SideIndex::ratiosOf(MyPoint point) {
    numbers.clear();
    // set_union needs both lists rising, and names a side found in both just once.
    std::ranges::set_union(columns.sidesAt(point.x), rows.sidesAt(point.y), std::back_inserter(numbers));
    candidates.clear();
    for (const int number : numbers)
        candidates.push_back(sides[number - 1]);

    pointByRatio ratios;
    if (ratios.findSeg(point, candidates)) {
        for (auto* place : {&ratios.left, &ratios.right, &ratios.upper, &ratios.lower}) {
            // The search numbers its sides within candidates: with numbers {3, 7, 12}, its side 2
            // is side 7 of the border.
            if (place->side != 0) place->side = numbers[place->side - 1];
        }
    } else {
        ratios.findSeg(point, sides);  // it lies outside, where the nearest side can be any
    }
    ratios.getCrossRatios(point, sides);
    return ratios;
}
