/*
 * Expresses a point as multiples of the ways from a centre to two corners of a triangle. placeOf
 * of one Spokes gives a place that pointAt of another sets into its own triangle; sector 0 carries
 * a break through.
 */
#include "geometry/shapes/triangles.h"

namespace MyMath {

bool hasArea(const Triangle& triangle) {
    constexpr double leastHeight = 0.0001;
    const auto [a, b, c] = triangle;
    const double longest = std::max({distancePoints(a, b), distancePoints(b, c), distancePoints(c, a)});
    // The cross product is the longest side times the height above it, so the test measures
    // height, not area. Equal corners give 0 on both sides and fail.
    return std::fabs(cross(between(a, b), between(a, c))) > leastHeight * longest;
}

Spokes::Spokes(const Triangle& triangle, MyPoint hub) : centre(hub) {
    for (std::size_t i = 0; i < ways.size(); ++i)
        ways[i] = between(centre, triangle[i % triangle.size()]);
}

SectorPlace Spokes::placeOf(MyPoint point) const {
    if (isPenUp(point)) return {};
    const Vector way = between(centre, point);
    // Each spoke is asked once, so that rounding cannot leave a gap between two sectors.
    std::array<double, 4> leftOf{cross(ways[0], way), cross(ways[1], way), cross(ways[2], way)};
    leftOf[3] = leftOf[0];
    for (int sector = 1; sector <= 3; ++sector) {
        const double opening = cross(ways[sector - 1], ways[sector]);
        if (opening == 0) continue;
        // Solves way = first * toFirst + second * toSecond: spokes (1,0) and (0,1) with the way
        // (0.5,0.25) give 0.5 and 0.25. Dividing by the signed opening makes it work for corners
        // in either direction.
        const double toFirst = -leftOf[sector] / opening;
        const double toSecond = leftOf[sector - 1] / opening;
        if (toFirst >= 0 && toSecond >= 0) return {sector, toSingle(toFirst), toSingle(toSecond)};
    }
    return {};
}

}  // namespace MyMath
