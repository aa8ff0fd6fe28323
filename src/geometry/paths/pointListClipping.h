// Cuts paths to a box, such as the safe area, a zone or a row, and leads the pieces on along its edges where
// the machine is to sew through. Stitch making works on points, the hand-offs between designers on text.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace PointListUtils {

struct BoxSides {
    float minX, minY, maxX, maxY;
};

/// Stands where a path left the box and came back, "%" in a text. For whoever does not ask it is a break like
/// any other.
inline constexpr MyPoint cutMark{penUp, 0};
inline bool isCut(const MyPoint& point) {
    return point == cutMark;
}

/// The parts of a path within a box, with a cut mark or the path's own break between them. Its ends have no
/// breaks, and missing points are passed over.
std::vector<MyPoint> clipPath(std::span<const MyPoint> path, const BoxSides& box);

/// Leads a clipped path on across its cuts, along the edges of the box. Its breaks stay.
std::vector<MyPoint> joinCuts(std::span<const MyPoint> path, const BoxSides& box);

/// A piece that ends exactly where it begins: no edge has cut it. The two sides of a thin leaf that an edge
/// has cut only nearly meet.
bool isWholeFigure(std::span<const MyPoint> piece);

/// The text of a clipped path; that of a path wholly within the box as it stands.
std::string clipPointListToBox(std::string_view list, float minX, float minY, float maxX, float maxY);

/// A clipped path with breaks for its cuts or, with `join`, led on along the edges across cuts and breaks
/// alike: a break only stays between ends that lie inside the box and more than a stitch apart. `stretch`
/// first draws the ends of pieces that were cut apart out to the left and right side. Nothing for a list
/// without points.
std::string joinClippedSections(std::string_view list, float minX, float minY, float maxX, float maxY,
                                bool join, bool stretch);

/// The piece a and what leads from its end to the start of b: up to two corners, or a break. A ":" joins it
/// to b.
std::string joinAcrossBoxEdges(std::string_view a, std::string_view b, float minX, float minY, float maxX,
                               float maxY);

/// The edge a point lies on or nearly on: 0 lower, 1 right, 2 upper, 3 left, -1 none.
int getBoxEdgeCode(MyPoint point, float minX, float minY, float maxX, float maxY);

/// A piece with its ends drawn out to the left and right side, in the direction in which it runs.
std::string stretchToBoxSides(std::string_view section, float minX, float maxX);

/// The piece a with a ":" behind it, or with the corner between its end and the start of b, where these lie
/// on the two edges that meet there. The box reaches from (0, 0) to `size`.
std::string joinAlongBoxEdges(std::string_view a, std::string_view b, MyPoint size);

}  // namespace PointListUtils
