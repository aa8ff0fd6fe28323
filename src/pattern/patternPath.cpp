#include "pattern/patternPath.h"

#include "geometry/curves/arcFlattener.h"

std::vector<MyPoint> patternPath(std::span<const Segment> pattern, int curveSteps) {
    constexpr int jointDecimals = 5;
    std::vector<MyPoint> path;
    path.reserve(pattern.size() + 1);
    std::vector<MyPoint> points;
    for (const Segment& segment : pattern) {
        arcFlattener::getLineTypesPoints(points, segment, curveSteps);
        if (points.empty()) continue;
        const MyPoint start = points.front();
        if (path.empty()) {
            path.push_back(start);
        } else if (path.back() != start && !path.back().isEqualTo(start, jointDecimals)) {
            path.push_back(breakPoint);
            path.push_back(start);
        }
        for (const MyPoint point : std::span(points).subspan(1)) {
            if (path.back() != point) path.push_back(point);
        }
    }
    return path;
}
