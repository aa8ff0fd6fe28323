/*
 * Strings lines into one path with a break wherever two do not touch, and keeps one colour per
 * point, so that both lists share their indexes.
 */
#include "placement/polygon/ColouredPath.h"

ColouredPath ColouredPath::of(std::span<const PlotLine> lines) {
    constexpr float smallestGap = 0.01F;
    ColouredPath path;
    path.points.reserve(lines.size() + 1);
    path.colours.reserve(lines.size() + 1);
    for (const PlotLine& line : lines) {
        if (!isPlace(line.start()) || !isPlace(line.end())) continue;
        if (path.points.empty()) {
            path.points.push_back(line.start());
        } else if (MyMath::distancePoints(path.points.back(), line.start()) >= smallestGap) {
            path.points.push_back(breakPoint);
            path.points.push_back(line.start());
        }
        path.points.push_back(line.end());
        // A line after a gap adds three points, the break among them, so one push would fall
        // behind.
        while (path.colours.size() < path.points.size())
            path.colours.push_back(line.colour);
    }
    return path;
}
