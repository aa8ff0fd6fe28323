// How a pattern fills what the quilter has marked: the ways among which a placement box chooses by its
// placement and fill method. Each gives points in inches with the pattern's breaks, or none when the marks do
// not suit the hull's envelope.
#pragma once

#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/MyPoint.h"

#include <optional>
#include <span>
#include <string_view>
#include <vector>

class RatioHull;

namespace placedPattern {

/// "Stretch" takes the pattern to every side of the shape. "Fit" keeps its proportions: it is turned with the
/// shape, and grows from the middle until it touches.
std::vector<MyPoint> doBlock(const RatioHull& hull, std::span<const MyPoint> shape, std::string_view fill);

/// Whether a pattern of this size ends where it began, give or take the needle's way from one to the other:
/// then its ends do not tell how long it is, or which way it runs.
bool isClosed(MyPoint start, MyPoint end, MyPoint size);

/// The two marks that leave the pattern where it lies in the envelope.
std::optional<ExtentsTracker::EndPoints> marksWhereItLies(const RatioHull& hull, std::string_view fill);

/// "Stretch" lengthens the pattern and "Fit" enlarges it until it reaches from mark to mark. "End Point" and
/// any other fill only turn it, and hold it by its end or its start.
std::vector<MyPoint> doTwoPoints(const RatioHull& hull, std::span<const MyPoint> marks,
                                 std::string_view fill);

// As doBlock; but a straight line runs through the middle of the shape in its own direction, from side to
// side.

std::vector<MyPoint> doTriangle(const RatioHull& hull, std::span<const MyPoint> shape, std::string_view fill);
std::vector<MyPoint> doOnPoint(const RatioHull& hull, std::span<const MyPoint> shape, std::string_view fill);
std::vector<MyPoint> doCubeSide(const RatioHull& hull, std::span<const MyPoint> shape, std::string_view fill);

/// One half of a closed pattern: see EdgePoints::getIndices.
std::vector<MyPoint> doClosed(const RatioHull& hull, std::span<const MyPoint> shape, std::string_view half);

}  // namespace placedPattern
