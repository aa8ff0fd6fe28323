// What a registration mark looks like: stitched, drawn and lettered. Its legs point into the zones whose
// corners lie there. Inches, with y growing downward.
#pragma once

#include "zones/model/Zone.h"

#include <string>
#include <string_view>
#include <vector>

namespace markShapes {

inline constexpr float legLength = 0.5F;

/// Marks that are nearer than the tolerance of its file become the first of them, with the corners of all.
std::vector<ZoneMark> mergeCloseMarks(const std::vector<ZoneMark>& marks);

/// The legs "U", "D", "L" and "R" in the order of sewing, with "0" for each pass through the middle.
std::string_view markShapeCode(const ZoneMark& mark);

struct Path {
    std::vector<MyPoint> stitches;  // tied at both ends
    MyPoint bobbinStartPoint, bobbinEndPoint;
};
Path markPath(std::string_view code, MyPoint middle);

/// The way in which the legs of a corner point: 1 or -1 in each direction.
MyPoint inwards(ZoneCorner corner);
void drawCornerGlyph(platform::Picture& picture, ZoneCorner corner, MyPoint at, int colour, int width);

/// The zone's number and the letter that the corner has when that zone is placed: "4A". A border's letters go
/// by the screen on which its next zone is placed.
std::string cornerLabel(ZoneMark::Owner owner, std::string_view nextZoneScreen);

}  // namespace markShapes
