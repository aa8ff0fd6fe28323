#include "machines/speedProfile.h"

#include "machines/SewingParametersNew.h"
#include "machines/sewModelFiles.h"

bool SewingProcess::loadSpeedProfile(std::string_view level) {
    static SewingParametersNew smoothing;
    speedSource::state.smoothing = &smoothing;
    return readSpeedProfile(level, speedSource::state.profile);
}
