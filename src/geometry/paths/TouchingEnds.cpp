/*
 * Answers which section, later than a given one, has an end at a place, without going through all
 * of them. The constructor sorts both ends of each section into squares and gathers equal places
 * into spots, each owning a run of `sections`. `next` looks through the squares around the place
 * and takes the lowest number found there. `remove` moves nothing, it only lets `left` point past
 * the entry, so the stored indexes stay valid.
 */
#include "geometry/paths/TouchingEnds.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <tuple>

using PointListUtils::EndPoints;

namespace {

// What touches lies in one square or in two beside each other.
constexpr double squareSize = 0.02;
// Twice this must stay below the square size, since `next` visits no more than two columns. Around
// x = 0.043 it looks from 0.037 to 0.049, which is columns 1 and 2.
constexpr double touchingDistance = 0.006;

double squareOf(double coordinate) {
    return std::floor(coordinate / squareSize);
}

}  // namespace

TouchingEnds::TouchingEnds(std::span<const EndPoints> all) : indexes(all.size()) {
    struct End {
        Spot spot;
        int section;
        int side;
    };
    std::vector<End> ends;
    ends.reserve(2 * all.size());
    for (int i = 0; i < static_cast<int>(all.size()); ++i) {
        int side = 0;
        for (const MyPoint place : {all[i].first, all[i].last})
            ends.push_back({{squareOf(place.x), squareOf(place.y), place}, i, side++});
    }
    // Square first, for the binary search in `next`; then the place, so that equal ones become one
    // spot; then the section, so that each run ascends.
    std::ranges::sort(ends, {}, [](const End& end) {
        const auto& [column, row, place, begin] = end.spot;
        return std::tuple(column, row, place.x, place.y, end.section);
    });

    sections.reserve(ends.size());
    for (auto& [spot, section, side] : ends) {
        spot.begin = sections.size();
        if (spots.empty() || spots.back().place != spot.place) spots.push_back(spot);
        indexes[section][side] = sections.size();
        sections.push_back(section);
    }
    // A closing spot: its column ends the loop in `next`, and its `begin` ends the run of the last
    // real spot.
    spots.push_back({std::numeric_limits<double>::infinity(), 0, {}, sections.size()});
    // One slot more than there are entries. It is never removed, so `firstLeft` always comes to a
    // stop.
    left.resize(sections.size() + 1);
    std::iota(left.begin(), left.end(), std::size_t{0});
}

void TouchingEnds::remove(int section) {
    for (const auto index : indexes[section])
        left[index] = index + 1;
}

// Shortens the chain as it walks. With 3 and 4 removed, `left[3]` is 4 and `left[4]` is 5; asking
// for 3 sets `left[3]` to 5 and returns 5.
std::size_t TouchingEnds::firstLeft(std::size_t index) {
    while (left[index] != index)
        index = left[index] = left[left[index]];
    return index;
}

int TouchingEnds::next(MyPoint place, int behind) {
    int first = none;
    const double lowRow = squareOf(place.y - touchingDistance);
    const double highRow = squareOf(place.y + touchingDistance);
    const double lowColumn = squareOf(place.x - touchingDistance);
    const double highColumn = squareOf(place.x + touchingDistance);
    for (double column = lowColumn;; column = highColumn) {
        auto spot = std::ranges::lower_bound(spots, std::pair(column, lowRow), {}, [](const Spot& other) {
            return std::pair(other.column, other.row);
        });
        for (; spot->column == column && spot->row <= highRow; ++spot) {
            if (!touch(spot->place, place)) continue;
            const auto begin = sections.begin() + static_cast<std::ptrdiff_t>(spot->begin);
            const auto end = sections.begin() + static_cast<std::ptrdiff_t>(spot[1].begin);
            // The search starts at the first number above `behind`. Passing over removed entries
            // may lead into the next spot's run, which means that nothing is left here.
            const auto index = firstLeft(std::upper_bound(begin, end, behind) - sections.begin());
            if (index < spot[1].begin) first = std::min(first, sections[index]);
        }
        if (column == highColumn) return first;
    }
}
