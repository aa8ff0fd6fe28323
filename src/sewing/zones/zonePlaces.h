// In words, where the corners of a zone are to be found on the fabric: on the marks that were stitched for
// them, or by the edges of the quilt. For the hints of the sewing screen.
#pragma once

#include "zones/model/Zone.h"

#include <string>

namespace zonePlaces {

/// "your mark 2A", "the middle of the quilt's top edge".
std::string describe(ZoneAddress at, ZoneCorner corner);

/// A mark has been stitched. It stays known until the next quilt, also on the next day: zones that are cut
/// anew in mid-quilt begin elsewhere.
void noteMark(const ZoneMark& mark);
void forgetMarks();

}  // namespace zonePlaces
