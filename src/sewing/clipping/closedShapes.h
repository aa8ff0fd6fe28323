// Joins outlines, makes their echoes and finds the line around what one covers: all that is asked of the
// polygon library. All of it throws a ClipError when that fails.
#pragma once

#include "sewing/clipping/clipPaths.h"

namespace clipping {

/// The outer outlines of all that is covered; a hole would become a region. No first point is repeated.
Paths unite(const Paths& subjects, const Path& other);

/// One that goes round a place more than once, as when a shape is traced again: the lines around what it
/// covers, with no first point repeated. Any other comes back as it is.
Paths withoutInnerLines(const Path& outline);

/// Outwards by a distance in inches, or inwards by a negative one. The corner type is "MITER", "SQUARE" or
/// any other word for round. Echoes that meet merge; each ends on its first point, as it is a line to sew.
Paths offsetOutlines(const Paths& outlines, double distance, std::string_view cornerType);

}  // namespace clipping
