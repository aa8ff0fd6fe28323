// The way from the home screen through the point-to-point screen to the sewing screen.
#pragma once

namespace pointToPoint {

/// Returns when both have closed.
void openPointToPoint();

}  // namespace pointToPoint
