// How large segments are, with the bulges of their curves.
#pragma once

#include "geometry/curves/Segment.h"

#include <span>

namespace editing {

struct Extents {
    float minX = 1e7F, minY = 1e7F;
    float maxX = -1e7F, maxY = -1e7F;

    void add(MyPoint point);
    bool isEmpty() const { return minX > maxX; }
    /// Empty ones have no size, and lie at the origin.
    float width() const { return isEmpty() ? 0 : maxX - minX; }
    float height() const { return isEmpty() ? 0 : maxY - minY; }
    MyPoint middle() const { return {(minX + maxX) / 2, (minY + maxY) / 2}; }
};

inline bool hasSelectedVertex(const Segment& segment) {
    return segment.SelV1 == 1 || segment.SelV2 == 1;
}

/// Of those that count; without a test, of all. What is no line of a pattern never does.
Extents extentsOf(std::span<const Segment> segments, bool (*counts)(const Segment&) = nullptr);

}  // namespace editing

namespace Boxors {

/// Of the whole top layer.
editing::Extents getExtents();
/// Of its segments that have a selected vertex.
editing::Extents selectionExtents();

}  // namespace Boxors
