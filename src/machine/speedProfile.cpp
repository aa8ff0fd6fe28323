#include "machine/speedProfile.h"

#include "core/fileManager.h"
#include "core/numbers.h"
#include "core/xmiUtils.h"
#include "machine/SewingParametersNew.h"
#include "machine/sewModelFiles.h"

#include <algorithm>
#include <cstdlib>

namespace SewingProcess {

namespace {

// A negative length stands for one speed throughout, which has to be a speed as well.
double limitRampIn(double length) {
    constexpr double inchesPerLevel = 0.25;
    return length < 0 ? std::clamp(length, -highestSpeedLevel * inchesPerLevel, -inchesPerLevel) : length;
}

int readDwell(std::string_view section) {
    constexpr int longest = 10'000;
    return std::min(std::abs(int{numbers::toInt16(numbers::toDouble(xmiUtils::viewTag(section, "DWL")))}),
                    longest);
}

bool read(std::string_view section, SpeedProfile& profile) {
    const bool hasSpeeds = readSpeedLimits(section, "SMN", "SMX", profile);
    const bool hasRampIn = readNumber(section, "RIN", profile.rampLengthIn, 0.25);
    const bool hasRampOut = readNumber(section, "ROU", profile.rampLengthOut, 0.25);
    const bool hasHighestAngle = readNumber(section, "AMX", profile.angleMax, 5);
    const bool hasLowestAngle = readNumber(section, "AMN", profile.angleMin, 5);
    profile.rampLengthIn = limitRampIn(profile.rampLengthIn);
    profile.rampLengthOut = std::max(profile.rampLengthOut, 0.0);
    profile.waitMode = xmiUtils::getTag(section, "WMD");
    profile.dwell = readDwell(section);
    profile.machVsSewOffsetRampIn = numbers::toInt(xmiUtils::viewTag(section, "QSI"));
    profile.machVsSewOffsetRampOut = numbers::toInt(xmiUtils::viewTag(section, "QSO"));
    return hasSpeeds && hasRampIn && hasRampOut && hasHighestAngle && hasLowestAngle;
}

}  // namespace

bool loadSpeedProfile(std::string_view level) {
    static SewingParametersNew smoothing;
    speedSource::state.smoothing = &smoothing;
    speedSource::state.profile = standardSpeeds(level);
    const auto text = fileManager::readTextFile(machineParametersPath());
    return read(speedSection(text, level), speedSource::state.profile);
}

}  // namespace SewingProcess
