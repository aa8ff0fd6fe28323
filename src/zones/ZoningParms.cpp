/*
 * Resets the zoning state to its defaults, keeping rezoneFlag and taking safeAreaY from
 * sewingValues.
 */
#include "zones/ZoningParms.h"

#include "geometry/sewingValues.h"

namespace ZoningParms {

void init() {
    const bool rezoneFlag = state.rezoneFlag;
    state = {};
    state.rezoneFlag = rezoneFlag;
    state.safeAreaY = sewingValues::state.safeAreaHeight;
}

}  // namespace ZoningParms
