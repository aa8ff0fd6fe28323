// Compares places to a thousandth of an inch.
#pragma once

#include "geometry/points/MyPoint.h"

#include <cmath>
#include <gtest/gtest.h>
#include <span>
#include <vector>

// The limit is a little over a thousandth because expected values are written with rounded
// decimals. A coordinate that is not a number fails too, since it compares as not less.
inline testing::AssertionResult liesAt(MyPoint found, MyPoint expected) {
    if (std::fabs(found.x - expected.x) < 0.0011 && std::fabs(found.y - expected.y) < 0.0011)
        return testing::AssertionSuccess();
    return testing::AssertionFailure() << found.toString() << " instead of " << expected.toString();
}

// The order counts, and the first point that differs ends the comparison with its index in the
// message.
inline testing::AssertionResult lieAt(std::span<const MyPoint> found, const std::vector<MyPoint>& expected) {
    if (found.size() != expected.size()) return testing::AssertionFailure() << found.size() << " points";
    for (std::size_t i = 0; i < found.size(); ++i) {
        if (auto result = liesAt(found[i], expected[i]); !result) return result << " at point " << i;
    }
    return testing::AssertionSuccess();
}
