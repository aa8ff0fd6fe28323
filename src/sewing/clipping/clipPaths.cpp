/*
 * Turns point lists with breaks, or their text, into separate paths and back into text, and gives
 * the small helpers for closing, measuring and drawing them. Reading drops empty paths and writing
 * leaves no mark for them, so neither side has to handle them. Points that cannot be used are
 * reported by a ClipError.
 */
#include "sewing/clipping/clipPaths.h"

#include "core/text/text.h"
#include "geometry/points/mathBasics.h"
#include "pattern/plot/plotDisplay.h"

#include <algorithm>
#include <cmath>

namespace clipping {

void checkPlaces(std::span<const MyPoint> points) {
    constexpr float farthest = 100000;
    // The test is negated because a comparison with NaN is false: that way NaN throws as well.
    for (const MyPoint point : points)
        if (!(std::abs(point.x) <= farthest && std::abs(point.y) <= farthest))
            throw ClipError("A point lies nowhere on the quilt.");
}

Paths splitAtBreaks(std::span<const MyPoint> points) {
    Paths paths;
    for (auto first = points.begin(); first != points.end();) {
        const auto last = std::find_if(first, points.end(), isPenUp);
        if (last != first) paths.emplace_back(first, last);
        // Steps over one break. For A, break, break, B the second break gives an empty stretch,
        // which is skipped, and two paths remain.
        first = last == points.end() ? last : last + 1;
    }
    return paths;
}

Paths readPaths(std::string_view list) {
    Paths paths;
    text::forEachPiece(list, "#", [&](std::string_view section) {
        Path path;
        text::forEachPiece(section, ":", [&](std::string_view entry) {
            // An empty entry, as after a trailing colon, is passed over and not taken for a bad
            // point.
            if (entry.empty()) return;
            path.emplace_back().toObject(entry);
            if (!isPlace(path.back()))
                throw ClipError("This is no point: " + std::string(entry.substr(0, 40)));
        });
        if (!path.empty()) paths.push_back(std::move(path));
    });
    return paths;
}

std::string pathsText(std::span<const Path> paths) {
    std::size_t count = 0;
    for (const Path& path : paths)
        count += path.size();
    std::string list;
    // An estimate per point that saves regrowing; longer text still fits.
    list.reserve(count * 18);
    for (const Path& path : paths) {
        // Each path opens with "#" and goes on with ":", but nothing is written before the very
        // first point: A, B and then C give A:B#C.
        char separator = '#';
        for (const MyPoint point : path) {
            if (!list.empty()) list += separator;
            separator = ':';
            point.appendTo(list);
        }
    }
    return list;
}

Path closed(Path outline) {
    if (!outline.empty() && outline.front() != outline.back()) outline.push_back(outline.front());
    return outline;
}

void Bounds::widen(std::span<const MyPoint> points) {
    for (const MyPoint point : points) {
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
}

MyPoint Bounds::centre() const {
    return MyMath::averagePoints(low, high);
}

void plotPaths(platform::Picture& picture, std::span<const Path> paths, int colour, int width) {
    std::vector<platform::Line> lines;
    // Lines join neighbours within one path only, so a path of a single point draws nothing.
    for (const Path& path : paths)
        for (std::size_t i = 1; i < path.size(); ++i)
            lines.push_back({path[i - 1].x, path[i - 1].y, path[i].x, path[i].y});
    picture.drawStyle = platform::DrawStyle::solid;
    picture.drawWidth = width;
    drawManyLines(picture, lines, {colour, colour});
    picture.drawWidth = 1;
}

}  // namespace clipping
