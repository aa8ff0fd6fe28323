/*
 * Loads the speed profile of a level into speedSource::state and supplies the smoothing parameters
 * beside it.
 */
#include "machine/models/speedProfile.h"

#include "machine/models/SewingParametersNew.h"
#include "machine/models/sewModelFiles.h"

bool SewingProcess::loadSpeedProfile(std::string_view level) {
    // Static because the pointer to it outlives this call.
    static SewingParametersNew smoothing;
    speedSource::state.smoothing = &smoothing;
    return readSpeedProfile(level, speedSource::state.profile);
}
