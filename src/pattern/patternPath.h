// A whole pattern as one path of points, for whoever draws, measures or sews it without its curves.
#pragma once

#include "geometry/curves/Segment.h"

#include <span>
#include <vector>

/// Curves in fifty steps each, or as many as are wanted, and a break wherever a segment does not start where
/// the one before it ended, to 5 decimals. Segments that stand for no line are left out. Where that would
/// give more lines than can be sewn, the shorter curves get fewer steps.
std::vector<MyPoint> patternPath(std::span<const Segment> pattern, int curveSteps = 50);
