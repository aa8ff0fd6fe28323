// Lets the user choose whether the carriage is driven or simulated.
#pragma once

#include <string_view>

namespace Utils {

/// "Normal", "Debug" or "Simulation"; asks when no mode is given.
/// False when none was chosen. frmMaster::reconnect() has it take effect.
bool selectOperatingMode(std::string_view mode = {});

}  // namespace Utils
