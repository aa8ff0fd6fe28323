// The largest circle, and the largest copy of a polygon, that a closed boundary has room for. Both are
// searched by chance and come out a little different every time.
#pragma once

#include <string>
#include <string_view>

namespace InscribedCircle {

/// The place in the boundary farthest from its edges, of so many tried, as "x,y:distance". ",:0" when none of
/// them lay inside.
std::string getInscribedCircle(std::string_view boundary, int attempts);

/// The polygon moved and scaled to be as large as the boundary allows, then its centre and the centre and
/// radius of the boundary's circle, each followed by "$". Empty when either list is no polygon or nothing
/// lies inside the boundary.
std::string getInscribedPolygon(std::string_view polygon, std::string_view boundary);

}  // namespace InscribedCircle
