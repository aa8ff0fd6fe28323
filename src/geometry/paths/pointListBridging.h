// Joins the sections of a clipped row by ways along the outline of the fabric, so that it can be sewn in one
// go. The edge-to-edge wizard calls it.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace PointListUtils {

/// The path with a way from the end of each section to the start of the next: straight for two ends on one
/// side of the guide, round its corners for others. The guide is a box of four corners; its sides are "t",
/// "r", "b" and "l" from the first corner on. The mode names the sides that may be used. An empty one allows
/// them all, but no way round two corners. What cannot be joined stays a break, as before and after a section
/// that ends where it begins. The last section may come back turned round.
std::vector<MyPoint> bridgePath(std::vector<MyPoint> path, std::span<const MyPoint> guide,
                                std::string_view mode);

/// The same for texts; breaks come without colons.
std::string bridgeSections(std::string_view list, std::string_view guide, std::string_view mode);

}  // namespace PointListUtils
