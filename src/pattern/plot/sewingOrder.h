// Changes in what order and direction the sections of a pattern are sewn, and where the thread is cut between
// them. The plot object's editing of its sewing order calls it.
#pragma once

#include "pattern/plot/SegmentArray.h"

#include <functional>
#include <span>

/// Sews lines the other way round.
void reverseAll(std::span<PlotLine> lines);

/// Puts the lines of the sections in the order in which they are to be sewn.
void updateSequenceOrder(SegmentArray& array);

/// Joins sections by a line of their own, so that they are sewn without a trim. The trims are numbered like
/// the sections behind which they come. When the array is full, those that are left stay.
void closeTrims(SegmentArray& array, const std::function<bool(int trim)>& isToBeClosed);
