/*
 * Measures a closed outline once, as running lengths at its corners, and from these finds
 * positions, distances and routes along it. An end must already carry the side on which it lies,
 * since that side indexes both the corners and the lengths. Lengths decide the way round; the
 * route is then gathered corner by corner.
 */
#include "sewing/clipping/PathTo.h"

#include "geometry/points/mathBasics.h"

#include <cmath>

namespace clipping {

PathTo::PathTo(Path outline) : boundaryPoints(std::move(outline)), positions{0} {
    for (std::size_t k = 0; k < boundaryPoints.size(); ++k)
        positions.push_back(
            positions.back() +
            MyMath::distancePoints(boundaryPoints[k], boundaryPoints[(k + 1) % boundaryPoints.size()]));
}

double PathTo::positionOf(const End& end) const {
    // The cap keeps an end that lies slightly off its side from passing the next corner.
    const double along = MyMath::distancePoints(boundaryPoints[end.segment], end.point);
    return std::min(positions[end.segment] + along, positions[end.segment + 1]);
}

float PathTo::distance(double from, double to) const {
    const double direct = std::abs(to - from);
    return static_cast<float>(std::min(direct, positions.back() - direct));
}

Path PathTo::findShortestPath(const End& from, const End& to) const {
    // On a square of side 10, from 35 on side 3 to 5 on side 0 is 5 - 35 + 40 = 10 ahead against
    // 30 back, so forwards. On one shared side no corner is added in either case.
    const double ahead =
        positionOf(to) - positionOf(from) + (to.segment < from.segment ? positions.back() : 0);
    // Compared as floats, so that rounding in the doubles does not decide between equal ways.
    const bool isForward = static_cast<float>(ahead) <= static_cast<float>(positions.back() - ahead);
    const auto count = static_cast<int>(boundaryPoints.size());
    Path route{from.point};
    for (int side = from.segment; side != to.segment;) {
        const int next = (side + (isForward ? 1 : count - 1)) % count;
        const MyPoint corner = boundaryPoints[isForward ? next : side];
        if (corner != route.back()) route.push_back(corner);
        side = next;
    }
    route.push_back(to.point);
    return route;
}

Path PathTo::loopFrom(const End& end) const {
    Path loop{end.point};
    // Runs through to the corner at which the end's own side begins, so the last stretch returns
    // along that side.
    for (std::size_t i = 1; i <= boundaryPoints.size(); ++i) {
        const MyPoint corner = boundaryPoints[(end.segment + i) % boundaryPoints.size()];
        if (corner != loop.back()) loop.push_back(corner);
    }
    return closed(std::move(loop));
}

}  // namespace clipping
