/*
 * Turns pattern coordinates into picture coordinates and draws paths and circles from them. The
 * drawing functions all go through shownAt(), which keeps pattern, circle and border aligned as
 * long as callers pass the same scale.
 */
#include "placement/polygon/polygonDrawing.h"

#include "geometry/points/mathBasics.h"
#include "placement/polygon/BaseBorder.h"
#include "placement/polygon/NormalPattern.h"
#include "platform/picture.h"

namespace polygonPlacement {

namespace {

MyPoint shownAt(const platform::Picture& picture, MyPoint point, double scale) {
    // With a frame from 0 to 480 and a scale of 144, x = 1 lands at 240 + 144 = 384.
    const auto& frame = picture.scale();
    return MyMath::toPoint(frame.left + frame.width / 2 + point.x * scale,
                           frame.top + frame.height / 2 + point.y * scale);
}

void plotPath(platform::Picture& picture, std::span<const MyPoint> path, double scale, int colour) {
    std::vector<platform::Line> lines;
    lines.reserve(path.size());
    for (std::size_t i = 1; i < path.size(); ++i) {
        // A line needs both its ends: A, B, break, C, D gives A to B and C to D, with no stroke
        // across the break.
        if (isPenUp(path[i - 1]) || isPenUp(path[i])) continue;
        const MyPoint from = shownAt(picture, path[i - 1], scale);
        const MyPoint to = shownAt(picture, path[i], scale);
        lines.push_back({from.x, from.y, to.x, to.y});
    }
    picture.drawLines(lines, colour);
}

}  // namespace

void PlotPattern(platform::Picture& picture, const NormalPattern& pattern, double scale, int colour) {
    picture.drawWidth = 1;
    plotPath(picture, pattern.points(), scale, colour);
}

void plotEncompassingCircle(platform::Picture& picture, const NormalPattern& pattern, double scale,
                            int colour) {
    const MyPoint centre = shownAt(picture, pattern.getPatternCenter(), scale);
    picture.drawCircle(centre.x, centre.y, MyMath::toSingle(getEncompassingCircle(pattern) * scale), colour);
}

void plotNormalBorder(platform::Picture& picture, const BaseBorder& border, double scale, int colour) {
    auto outline = border.normalBorder();
    if (outline.empty()) return;
    // The outline is a copy, so repeating its first vertex closes the drawn path without adding a
    // corner to the border.
    outline.push_back(outline.front());
    picture.drawWidth = 2;
    plotPath(picture, outline, scale, colour);
    picture.drawWidth = 1;
}

}  // namespace polygonPlacement
