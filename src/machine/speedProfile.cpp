/*
 * Loads a level's speed profile into the shared speedSource state and passes on the reader's
 * answer.
 */
#include "machine/speedProfile.h"

#include "machine/SewingParametersNew.h"
#include "machine/sewModelFiles.h"

bool SewingProcess::loadSpeedProfile(std::string_view level) {
    // Static, because the shared state keeps a pointer to it after the return.
    static SewingParametersNew smoothing;
    speedSource::state.smoothing = &smoothing;
    return readSpeedProfile(level, speedSource::state.profile);
}
