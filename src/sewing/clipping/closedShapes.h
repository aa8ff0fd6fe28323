// Joins outlines and makes their echoes: all that is asked of the polygon library. Both throw a ClipError
// when it fails.
#pragma once

#include "sewing/clipping/clipPaths.h"

namespace clipping {

/// The outer outlines of all that is covered; a hole would become a region. No first point is repeated.
Paths unite(const Paths& subjects, const Path& other);

/// Outwards by a distance in inches, or inwards by a negative one. The corner type is "MITER", "SQUARE" or
/// any other word for round. Echoes that meet merge; each ends on its first point, as it is a line to sew.
Paths offsetOutlines(const Paths& outlines, double distance, std::string_view cornerType);

}  // namespace clipping
