/*
 * Breaks the designer's segments into straight rows for the order editor, and rebuilds segments
 * from its table. The link between the two is the number in each row, which is the segment's index
 * from 0.
 */
#include "sewing/order/segmentRows.h"

#include "geometry/curves/arcFlattener.h"
#include "pattern/Flatten.h"

#include <algorithm>

namespace sewingOrder {

std::vector<Row> rowsOfSegments(std::span<const Segment> segments) {
    constexpr float shortestStep = 10;
    // The rows of a curve are only looked at, so a design of very many may show them coarser.
    const auto share = Flatten::mostLines / std::max<std::size_t>(segments.size(), 1);
    // At least 4 steps keep a curve recognisable and more than 50 are never asked for: a share of
    // 200 gives 50, a share of 2 gives 4.
    const int steps = std::clamp(static_cast<int>(share), 4, 50);
    std::vector<Row> rows;
    std::vector<MyPoint> points;
    int number = 0;
    for (const Segment& segment : segments) {
        arcFlattener::getLineTypesPoints(points, segment, steps, shortestStep);
        // With two points at least, even a segment without length gets a row, and the exact
        // vertices can replace the computed ends.
        points.resize(std::max<std::size_t>(points.size(), 2));
        points.front() = segment.vertex1();
        points.back() = segment.vertex2();
        for (std::size_t i = 1; i < points.size(); ++i)
            rows.push_back(
                Row::of({points[i - 1].x, points[i - 1].y, points[i].x, points[i].y, segment.kolor}, number));
        ++number;
    }
    return rows;
}

std::vector<Segment> segmentsInOrder(std::span<const Segment> segments, const OrderTable& table) {
    std::vector<Segment> ordered;
    for (const Row& run : table.getOptimizationEndPoints()) {
        Segment& segment = ordered.emplace_back();
        // A join has no segment to copy and keeps the default one, with just its ends filled in.
        if (run.isReversed()) {
            segment.reverseCopy(segments[run.number()]);
        } else if (!run.isJoin()) {
            segment = segments[run.number()];
        }
        // The ends come from the table even for copied segments, as it may have shifted them.
        segment.Vx1 = run.x1;
        segment.Vy1 = run.y1;
        segment.Vx2 = run.x2;
        segment.Vy2 = run.y2;
    }
    return ordered;
}

}  // namespace sewingOrder
