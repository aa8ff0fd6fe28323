/*
 * Shifts the line ends around one anchor, in full at the anchor itself and fading evenly to
 * nothing at the edge of its reach.
 */
#include "sewing/longarm/VlRegionScaler.h"

#include <algorithm>

void VlRegionScaler::anchorPoints(std::span<PlotLine> segments, std::size_t index) const {
    const Anchor& anchor = anchors.at(index);
    double reach = 2;
    // Two anchors that start at the same point bring the reach down to 0, so that only ends
    // exactly on that point move.
    for (const Anchor& other : anchors)
        if (&other != &anchor)
            reach = std::min<double>(reach, MyMath::distancePoints(anchor.from, other.from) / 2);
    const auto warpPoint = [&](float& x, float& y) {
        const double distance = MyMath::distancePoints(anchor.from, {x, y});
        if (distance == 0) {
            x = anchor.to.x;
            y = anchor.to.y;
        } else if (distance < reach) {
            // With a reach of 2, an end 0.5 away follows by 0.75 of the anchor's shift.
            const float share = MyMath::toSingle(1 - distance / reach);
            x += share * (anchor.to.x - anchor.from.x);
            y += share * (anchor.to.y - anchor.from.y);
        }
    };
    for (PlotLine& line : segments) {
        warpPoint(line.x1, line.y1);
        warpPoint(line.x2, line.y2);
    }
}
