// The picture of a stack that has been laid out, on a picture in the inches of its quilt.
#pragma once

class PantoQuilt;
namespace platform {
class Picture;
}

/// The bands, tinted where they are selected or the current one (0: none is), the grid, and the repeats. What
/// is wrapped round an edge has a colour of its own. The stack stands `xOffset` from the left edge, and
/// nothing is shown beside it.
void drawPantoQuilt(platform::Picture& picture, const PantoQuilt& stack, int currentRow, double xOffset = 0);
