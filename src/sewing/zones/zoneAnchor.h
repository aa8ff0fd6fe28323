// Parks the carriage where the next zone begins, so that the quilter can bring that zone's first mark under
// the needle.
#pragma once

#include "geometry/points/MyPoint.h"

#include <optional>

namespace zoneAnchor {

struct State {
    /// The smallest and the largest x to which the carriage went for the marks; none while it has not moved.
    struct Extent {
        float least = 0, most = 0;
    };
    std::optional<Extent> zoneMarkExtent;
    /// Of zones that are placed by their centre. The front panel sets it; 0 or less: not known yet.
    float zoneCenterAnchorX = -1;
};
inline State state;

/// The nearest place in the safe area.
MyPoint withinSafeArea(MyPoint place);

/// For the current zone, while the placement is still that of the zone before. On rails there is none
/// unless marks were visited.
std::optional<MyPoint> anchorPosition();
/// Under Stop, after which it offers to go on. False when the quilter has left the carriage on the way.
bool moveToAnchorPosition();

}  // namespace zoneAnchor
