/*
 * Points are written to and read from two text forms, with MyPoint itself turning each point into
 * text and back. In the listing the index decides where a point goes, so lines may come in any
 * order or be absent; in the row only the order counts.
 */
#include "geometry/points/pointListings.h"

#include "core/text/numbers.h"
#include "core/text/text.h"

namespace Utils {

std::string pointsToText(std::span<const MyPoint> points, int firstIndex) {
    std::string listing;
    for (const MyPoint& point : points) {
        if (!listing.empty()) listing += text::lineEnd;
        numbers::append(listing, firstIndex++);
        listing += "   ";
        point.appendTo(listing);
    }
    return listing;
}

void textToPoints(std::string_view listing, std::span<MyPoint> points, int firstIndex) {
    text::forEachPiece(listing, text::lineEnd, [&](std::string_view line) {
        // Without an index a line, such as the empty one behind the last, is none.
        double index = 0;
        if (!numbers::takeDouble(line, index)) return;
        // With a firstIndex of 1, the line "4   12.5,3.25" fills points[3].
        const double place = index - firstIndex;
        // Checked as a double before the cast, because a negative place would turn into a huge
        // subscript.
        if (place < 0 || place >= static_cast<double>(points.size())) return;
        line = text::trim(line);
        points[static_cast<std::size_t>(place)].toObject(line.substr(0, line.find(' ')));
    });
}

std::string pointsToHashList(std::span<const MyPoint> points) {
    std::string list;
    for (const MyPoint& point : points) {
        if (!list.empty()) list += '#';
        point.appendTo(list);
    }
    return list;
}

std::vector<MyPoint> hashListToPoints(std::string_view list) {
    std::vector<MyPoint> points;
    // The entry is added before it is read, so a piece keeps its place in the order whatever
    // toObject makes of it.
    text::forEachPiece(list, "#", [&](std::string_view point) { points.emplace_back().toObject(point); });
    return points;
}

}  // namespace Utils
