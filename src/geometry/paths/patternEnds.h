// Where a pattern begins and ends, for all who join, repeat, stretch or turn it by its ends. They ask for the
// pattern as it was read: joining its trims makes other lines of it.
#pragma once

#include "geometry/points/ExtentsTracker.h"

#include <span>

/// A single line keeps its start and its end, whichever way it runs. Of several lines, one as large as the
/// whole pattern counts alone. Otherwise it is the outermost ends of the open ones, when they span the
/// pattern: from left to right, or from top to bottom, then exactly below each other. Anything else, such as
/// a closed or nearly closed figure with its details, has no ends: both are the same place.
ExtentsTracker::EndPoints patternEnds(std::span<const MyPoint> points);

/// Only a single line may be sewn from its other end, to go on from one repeat to the next. Several lines
/// keep the order that they were given.
bool isOneLine(std::span<const MyPoint> points);
