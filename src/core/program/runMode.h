// Whether the carriage is driven or simulated. The user's choice is kept; without a carriage every run is a
// simulation.
#pragma once

namespace runMode {

inline constexpr int normal = 0, debug = 1, simulation = 2;

/// What was chosen last.
int chosen();

/// Counts from the next start on, or when the program connects to the carriage again. False when it could not
/// be kept; the user has been told then.
bool choose(int mode);

}  // namespace runMode
