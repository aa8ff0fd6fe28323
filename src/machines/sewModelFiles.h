// Where the files of the selected sewing machine lie, and how its speeds stand in them: for what reads these
// files and for the screens on which they are edited.
#pragma once

#include "pattern/speedSource.h"

#include <string>
#include <string_view>

namespace SewingProcess {

/// With its trailing backslash.
std::string sewModelFolder();
std::string machineParametersPath();
std::string machineScriptsPath();
std::string machineParametersNewPath();

/// The part of a speed file that belongs to a speed level, "Fast", "Med" or "Slow"; the whole text for any
/// other word.
std::string_view speedSection(std::string_view text, std::string_view level);

/// Loads the speeds of a level as they are without smoothing. False when the machine's file lacks some of
/// them: those are speeds that every machine can sew at.
bool readSpeedProfile(std::string_view level, SpeedProfile& profile);

/// Changes the number that an element holds, multiplied by the factor. False, and no change, without one.
bool readNumber(std::string_view text, std::string_view name, double& value, double factor = 1);

/// Changes the profile's lowest and highest speed to what the named elements hold, within what the controller
/// knows. False when one of them holds no speed; that one stays as it is.
bool readSpeedLimits(std::string_view text, std::string_view lowest, std::string_view highest,
                     SpeedProfile& profile);

}  // namespace SewingProcess
