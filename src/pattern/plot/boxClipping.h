// Cuts a line at the four sides of an upright box and keeps what falls off on the left and on the right: the
// quilt layout lets that come in again on the other side.
#pragma once

#include "geometry/paths/pointListClipping.h"
#include "pattern/PlotLine.h"

#include <optional>

/// All pieces run the way the line does. An end on a side lies inside.
struct ClippedLine {
    std::optional<PlotLine> left, inside, right;
    /// -1 for a line that runs to the left, else 1; 0 when it lies wholly above, below or left of the box.
    int direction = 0;
    int sidesCut = 0;  // as bits of boxSides.h
};

/// With a `wrap` of 1 the left piece is moved to the right by the box's width and the right piece to the
/// left; with 0 they stay, and a line wholly left of the box gives no piece.
ClippedLine clipBox(PlotLine line, const PointListUtils::BoxSides& box, int wrap);
