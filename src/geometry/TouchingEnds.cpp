/*
 * Keeps the ends of the unused sections in a set sorted by small squares, so that next looks only
 * at squares near a place. The constructor enters both ends of each section, and remove takes them
 * out once a section is used. The sections are only viewed and must outlive this object.
 */
#include "geometry/TouchingEnds.h"

#include <algorithm>
#include <cmath>

using PointListUtils::EndPoints;

TouchingEnds::TouchingEnds(std::span<const EndPoints> sections) : all(sections) {
    for (std::size_t i = 0; i < all.size(); ++i) {
        for (const MyPoint place : {all[i].first, all[i].last}) {
            if (isPlace(place)) left.insert(endAt(place, static_cast<int>(i)));
        }
    }
}

TouchingEnds::End TouchingEnds::endAt(MyPoint place, int section) {
    // With x = 1.234 the column is 123.
    return {std::floor(place.x * 100.0), std::floor(place.y * 100.0), place.x, place.y, section};
}

void TouchingEnds::remove(int section) {
    // Erasing an end that was never entered, such as a break, does nothing.
    left.erase(endAt(all[section].first, section));
    left.erase(endAt(all[section].last, section));
}

int TouchingEnds::next(MyPoint place, int behind) const {
    int first = none;
    const End here = endAt(place, behind);
    for (const double column : {here.column - 1, here.column, here.column + 1}) {
        constexpr float lowest = std::numeric_limits<float>::lowest();
        // The lowest values sort before every entry of that row, so none is skipped.
        auto end = left.lower_bound({column, here.row - 1, lowest, lowest, 0});
        while (end != left.end() && end->column == column && end->row <= here.row + 1) {
            const MyPoint spot{end->x, end->y};
            if (touch(spot, place)) {
                // Entries at one spot are sorted by section, so this is the lowest one above
                // `behind`.
                const auto found = left.upper_bound(endAt(spot, behind));
                if (found != left.end() && found->x == spot.x && found->y == spot.y)
                    first = std::min(first, found->section);
            }
            // However many sections meet at one spot, it is looked at once.
            end = left.upper_bound(endAt(spot, none));
        }
    }
    return first;
}
