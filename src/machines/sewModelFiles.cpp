/*
 * Builds the paths of the selected machine's files and reads speeds from their text.
 * readSpeedProfile begins with default values, finds the section of the level and lets the readers
 * overwrite what the file holds. The readers report missing elements without spoiling the values
 * already there, so a profile can be used even when the answer is false.
 */
#include "machines/sewModelFiles.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "machines/SewModelHolder.h"
#include "platform/paths.h"

#include <algorithm>
#include <cstdlib>

namespace SewingProcess {

namespace {

// Links the word for a level with the element that holds it in the files, and with the highest
// speed that applies if the file names none.
struct SpeedLevel {
    std::string_view word, section;
    double maxSpeed;
};
constexpr SpeedLevel speedLevels[] = {{"Fast", "High", 26}, {"Med", "Med", 18}, {"Slow", "Low", 10}};

const SpeedLevel* findLevel(std::string_view word) {
    const auto found = std::find_if(std::begin(speedLevels), std::end(speedLevels),
                                    [&](const SpeedLevel& level) { return level.word == word; });
    return found == std::end(speedLevels) ? nullptr : found;
}

// A negative length stands for one speed throughout, which has to be a speed as well.
double limitRampIn(double length) {
    constexpr double inchesPerLevel = 0.25;
    // The size of a negative length is the speed, at a quarter inch per level. The limits keep it
    // between level 1 and the highest: -0.1 becomes -0.25, which is level 1, and -0.5 stays as
    // level 2. Zero and positive lengths pass unchanged.
    return length < 0 ? std::clamp(length, -highestSpeedLevel * inchesPerLevel, -inchesPerLevel) : length;
}

int readDwell(std::string_view section) {
    constexpr int longest = 10'000;
    // The 16-bit number is widened to int before its sign is dropped, because 32768 does not fit
    // into 16 bits. So -32768 becomes 32768 and is then cut to 10000.
    return std::min(std::abs(int{numbers::toInt16(numbers::toDouble(xmiUtils::viewTag(section, "DWL")))}),
                    longest);
}

bool readSection(std::string_view section, SpeedProfile& profile) {
    // The results are kept in variables and combined only at the end. Joining the calls with &&
    // would skip the elements after the first missing one.
    const bool hasSpeeds = readSpeedLimits(section, "SMN", "SMX", profile);
    // Ramps are written in quarters and angles in steps of five: an RIN of 6 gives 1.5, and an AMX
    // of 9 gives 45.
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

std::string sewModelFolder() {
    return platform::installFolder() + R"(supt\SewModels\SewModel_)" + SewModelHolder::getFolderExtension() +
           "\\";
}
std::string machineParametersPath() {
    return sewModelFolder() + "MachineParameters.xml";
}
std::string machineScriptsPath() {
    return sewModelFolder() + "MachineScripts.xml";
}
std::string machineParametersNewPath() {
    return sewModelFolder() + "MachineParametersNew.txt";
}

// The result is a view into the text that was passed in, which therefore has to live at least as
// long.
std::string_view speedSection(std::string_view text, std::string_view level) {
    const auto found = findLevel(level);
    return found ? xmiUtils::viewTag(text, found->section) : text;
}

bool readSpeedProfile(std::string_view level, SpeedProfile& profile) {
    profile = {};
    // Set before the file is read, so that it remains if the section has no usable SMX.
    if (const auto found = findLevel(level)) profile.maxSpeed = found->maxSpeed;
    const auto text = fileManager::readTextFile(machineParametersPath());
    return readSection(speedSection(text, level), profile);
}

bool readNumber(std::string_view text, std::string_view name, double& value, double factor) {
    const auto written = xmiUtils::viewTag(text, name);
    auto rest = written;
    float number = 0;
    // This only tests whether the content begins with a number. The value itself is taken from the
    // untouched text as a double, not from the less exact float.
    if (!numbers::takeFloat(rest, number)) return false;
    value = numbers::toDouble(written) * factor;
    return true;
}

bool readSpeedLimits(std::string_view text, std::string_view lowest, std::string_view highest,
                     SpeedProfile& profile) {
    const auto readSpeed = [&](std::string_view name, double& speed) {
        double written = 0;
        // A speed below 1 counts as missing, whereas one that is too high is lowered to the
        // highest level and still counts as read.
        if (!readNumber(text, name, written) || written < 1) return false;
        speed = std::min<double>(written, highestSpeedLevel);
        return true;
    };
    const bool hasLowest = readSpeed(lowest, profile.minSpeed);
    const bool hasHighest = readSpeed(highest, profile.maxSpeed);
    // Brings the two into order, so that 20 and 12 become 12 and 12. This is needed even if only
    // one was read, since it may not fit the other, which was kept.
    profile.minSpeed = std::min(profile.minSpeed, profile.maxSpeed);
    return hasLowest && hasHighest;
}

}  // namespace SewingProcess
