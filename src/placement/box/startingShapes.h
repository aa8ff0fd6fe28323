// Where the touch points of each placement method stand before the quilter has moved any: around the pattern,
// in the middle of a target area. The hull gets the method's envelope on the way.
#pragma once

#include "geometry/points/MyPoint.h"

#include <optional>
#include <string_view>
#include <vector>

class RatioHull;

/// Nothing for a method that brings its own points. `target` is a width and a height.
std::optional<std::vector<MyPoint>> startingShape(RatioHull& hull, std::string_view method,
                                                  std::string_view fill, MyPoint target);

/// The touch points that the handle-bar buttons step through.
std::vector<int> selectableNodesOf(std::string_view method);
