// The segments of the pattern designer as rows of the sewing-order editor, and back.
#pragma once

#include "geometry/curves/Segment.h"
#include "sewing/order/OrderTable.h"

namespace sewingOrder {

/// Every segment has rows of its own, from its very start to its very end: so each comes back, and as it was.
std::vector<Row> rowsOfSegments(std::span<const Segment> segments);

/// The segments in the table's order and direction, with its ends, and with straight ones for its joins.
std::vector<Segment> segmentsInOrder(std::span<const Segment> segments, const OrderTable& table);

}  // namespace sewingOrder
