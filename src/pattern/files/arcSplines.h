// Arcs as cubic curves, for formats that know no arcs of the designer's kind.
#pragma once

#include "geometry/curves/Segment.h"

#include <vector>

/// Appends the curves that run like the arc: one for a flat arc, else four. None for an arc without length.
void appendArcSplines(std::vector<Segment>& curves, const Segment& arc);
