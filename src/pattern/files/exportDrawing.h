// Writes a pattern as a drawing that other programs show: DXF for drawing programs, SVG for everyone else.
#pragma once

#include "geometry/curves/Segment.h"

#include <span>
#include <string>
#include <string_view>

namespace Export {

/// Each piece of the path as a line. `notice` holds the text entities of the notice.
std::string writeDxf(std::span<const MyPoint> path, std::string_view notice);

/// Lines and curves, fitted into a square with sides of `size`. Empty for a pattern without extent.
std::string writeSvg(std::span<const Segment> segments, float size, std::string_view notice);

}  // namespace Export
