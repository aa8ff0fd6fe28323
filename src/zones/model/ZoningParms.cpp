/*
 * Resets where zoning begins, while a pending request to cut anew survives the reset.
 */
#include "zones/model/ZoningParms.h"

#include "geometry/points/sewingValues.h"

namespace ZoningParms {

void init() {
    const bool rezoneFlag = state.rezoneFlag;
    state = {};
    state.rezoneFlag = rezoneFlag;
    state.safeAreaY = sewingValues::state.safeAreaHeight;
}

}  // namespace ZoningParms
