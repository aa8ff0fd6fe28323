/*
 * Measures segments by turning each one into points along its curve and growing a single box
 * around them. The Boxors functions apply this to the top layer, either whole or by selected
 * vertex.
 */
#include "designers/editing/extents.h"

#include "geometry/curves/arcFlattener.h"
#include "pattern/segmentStore.h"

#include <algorithm>

namespace editing {

void Extents::add(MyPoint point) {
    minX = std::min(minX, point.x);
    minY = std::min(minY, point.y);
    maxX = std::max(maxX, point.x);
    maxY = std::max(maxY, point.y);
}

Extents extentsOf(std::span<const Segment> segments, bool (*counts)(const Segment&)) {
    Extents extents;
    std::vector<MyPoint> points;
    for (const Segment& segment : segments) {
        if (counts && !counts(segment)) continue;
        arcFlattener::getLineTypesPoints(points, segment, 20);
        for (const MyPoint point : points)
            extents.add(point);
    }
    // When nothing was counted, the box keeps its inverted start, minX 1e7 above maxX -1e7, which
    // is how isEmpty() knows it.
    return extents;
}

}  // namespace editing

editing::Extents Boxors::getExtents() {
    return editing::extentsOf(ArrayHandler::topLayer());
}

editing::Extents Boxors::selectionExtents() {
    return editing::extentsOf(ArrayHandler::topLayer(), editing::hasSelectedVertex);
}
