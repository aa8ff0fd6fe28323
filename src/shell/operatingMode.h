// Lets the user choose whether the carriage is driven or simulated.
#pragma once

#include <string_view>

namespace Utils {

/// "Normal", "Debug" or "Simulation"; asks when no mode is given.
/// ConfigureSoftware::openDeviceCommunication() has it take effect.
void selectOperatingMode(std::string_view mode = {});

}  // namespace Utils
