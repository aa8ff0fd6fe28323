// An upright rectangle of a sliced quilt, in inches: the quilt itself, one of its bands or what lies in it.
#pragma once

#include "core/text/numbers.h"

#include <algorithm>

struct SliceBox {
    double x1 = 0, y1 = 0;  // the top left corner: y grows downwards
    double x2 = 0, y2 = 0;

    double width() const { return x2 - x1; }
    double height() const { return y2 - y1; }
    /// The edges belong to it.
    bool contains(double x, double y) const { return x1 <= x && x <= x2 && y1 <= y && y <= y2; }

    SliceBox moved(double dx, double dy) const { return {x1 + dx, y1 + dy, x2 + dx, y2 + dy}; }
    SliceBox grown(double margin) const { return {x1 - margin, y1 - margin, x2 + margin, y2 + margin}; }
    SliceBox rounded(int decimals) const {
        return {numbers::roundTo(x1, decimals), numbers::roundTo(y1, decimals),
                numbers::roundTo(x2, decimals), numbers::roundTo(y2, decimals)};
    }
    /// The box round both.
    SliceBox joined(const SliceBox& other) const {
        return {std::min(x1, other.x1), std::min(y1, other.y1), std::max(x2, other.x2),
                std::max(y2, other.y2)};
    }

    bool operator==(const SliceBox&) const = default;
};
