// In words, where the corners of a zone are to be found on the fabric: on the marks that were stitched for
// them, or by the edges of the quilt. For the hints of the sewing screen.
#pragma once

#include "zones/model/Zone.h"

#include <string>

namespace zonePlaces {

/// "your mark 2A", "the middle of the quilt's top edge".
std::string describe(ZoneAddress at, ZoneCorner corner);

}  // namespace zonePlaces
