// In words, where the corners of a zone are to be found on the fabric: on the marks that were stitched for
// them, or by the edges of the quilt. For the hints of the sewing screen.
#pragma once

#include "zones/model/Zone.h"

#include <string>

namespace zonePlaces {

/// "your mark 2A", "the middle of the quilt's top edge".
std::string describe(ZoneAddress at, ZoneCorner corner);

/// A mark has been stitched. It is known while the quilt is worked on, for zones that are cut anew in
/// mid-quilt begin elsewhere.
void noteMark(const ZoneMark& mark);
/// Another quilt has marks of its own.
void forgetMarks();

}  // namespace zonePlaces
