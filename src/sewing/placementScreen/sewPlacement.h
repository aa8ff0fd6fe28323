// Hands what was placed on the placement screen to the sewing screen.
#pragma once

#include "sewing/placementScreen/Placing.h"

namespace brevant {

/// Returns when the sewing screen has closed, or when the machine turns out not to be connected. True when
/// all has been sewn.
bool sewPlacement(const Placing& placing, const Captures& items, const Placing::ShowProgress& show);

}  // namespace brevant
