// Decides which zone stitches the mark for which corner: the top corners of the zones below it, and the near
// corners of the next zone of its row. Corners that fall together share a mark. Called by zoneQuilt.
#pragma once

#include "zones/model/Zone.h"

#include <span>

namespace zoneMarkers {

/// The zones have to be numbered.
void allocateZoneMarkers(std::span<zoneRow> rows);

}  // namespace zoneMarkers
