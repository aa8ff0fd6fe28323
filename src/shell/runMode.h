// Whether the carriage is driven or simulated. The user's choice is kept; without a carriage every run is a
// simulation.
#pragma once

#include <string_view>

namespace runMode {

inline constexpr int normal = 0, debug = 1, simulation = 2;

/// What the user chose last.
int chosen();

}  // namespace runMode

namespace Utils {

/// "Normal", "Debug" or "Simulation"; asks when no mode is given.
/// ConfigureSoftware::openDeviceCommunication() has it take effect.
void selectOperatingMode(std::string_view mode = {});

}  // namespace Utils
