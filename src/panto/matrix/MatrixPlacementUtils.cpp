/*
 * Moves a copy of the pattern into its cell, cuts it at the quilt's edges and joins the remaining
 * pieces into one path. clipPts does the moving and cutting, takes the result apart with
 * sectionsOf and rebuilds it with append, which decides how each gap is bridged. Breaks that
 * belong to the pattern are kept apart from gaps made by cutting, since only the latter may be
 * sewn along the edges.
 */
#include "panto/matrix/MatrixPlacementUtils.h"

#include "geometry/paths/pointListClipping.h"

#include <algorithm>
#include <cmath>

namespace MatrixPlacementUtils {

namespace {

// A copy that reaches less far beyond the quilt only touches its edge.
constexpr float touching = 0.001F;

PointListUtils::BoxSides sidesOf(const DesignBox& box) {
    return {box.lft, box.top, box.rgt, box.btm};
}

}  // namespace

std::optional<DesignBox> getClipRegion(const DesignBox& cell, const DesignBox& region) {
    return region.grown(touching).contains(cell) ? std::nullopt : std::optional(region);
}

Path clipPts(std::span<const MyPoint> copy, const DesignBox& cell, const DesignBox& region, Gaps gaps) {
    const DesignBox nearly = region.grown(touching);
    Path path(copy.begin(), copy.end());
    for (MyPoint& point : path) {
        // Pen-up marks are not places, so shifting them would destroy them.
        if (isPenUp(point)) continue;
        point = {point.x + cell.lft, point.y + cell.top};
        // Points a hair outside are pulled onto the edge, so rounding does not cause tiny cuts.
        if (nearly.contains(point))
            point = {std::clamp(point.x, region.lft, region.rgt),
                     std::clamp(point.y, region.top, region.btm)};
    }
    if (!getClipRegion(cell, region)) return path;
    const Path pieces = PointListUtils::clipPath(path, sidesOf(region));
    path.clear();
    auto gap = pieces.data();
    for (const auto section : sectionsOf(pieces)) {
        // No break between the previous section and this one means that the gap came from cutting.
        // The pattern's own breaks are jumped whatever the caller wants.
        const bool isCut = std::find(gap, section.data(), breakPoint) == section.data();
        // Kept as a count, because append may reallocate the path.
        const auto end = std::ssize(path);
        append(path, section, region, isCut ? gaps : Gaps::jump);
        if (isCut) std::replace(path.begin() + end, path.end(), breakPoint, PointListUtils::cutMark);
        gap = section.data() + section.size();
    }
    return path;
}

void append(Path& path, std::span<const MyPoint> next, const DesignBox& region, Gaps gaps) {
    constexpr float meeting = 0.005F;
    if (next.empty()) return;
    if (!path.empty()) {
        const MyPoint from = path.back(), to = next.front();
        if (std::fabs(to.x - from.x) < meeting && std::fabs(to.y - from.y) < meeting) {
            // The shared point is already in the path and would otherwise appear twice.
            next = next.subspan(1);
        } else if (gaps == Gaps::jump) {
            path.push_back(breakPoint);
        } else {
            const Path way =
                PointListUtils::joinCuts(Path{from, PointListUtils::cutMark, to}, sidesOf(region));
            // Both ends of the way are left out: the first is already in the path, and the last
            // comes with the next piece.
            path.insert(path.end(), way.begin() + 1, way.end() - 1);
        }
    }
    path.insert(path.end(), next.begin(), next.end());
}

std::vector<std::span<const MyPoint>> sectionsOf(std::span<const MyPoint> path) {
    std::vector<std::span<const MyPoint>> sections;
    for (auto start = path.begin(); start != path.end();) {
        const auto end = std::find_if(start, path.end(), isPenUp);
        // Drops empty runs and runs that stay on one point, as there is nothing to sew in them.
        if (std::any_of(start, end, [&](MyPoint point) { return point != *start; }))
            sections.emplace_back(start, end);
        start = end == path.end() ? end : end + 1;
    }
    return sections;
}

}  // namespace MatrixPlacementUtils
