// Brings the speeds of the selected sewing machine to where the speeds of the stitches are computed from
// them. Every preparation of a run does this, and every change of the machine's speeds.
#pragma once

#include <string_view>

namespace SewingProcess {

/// Loads a speed level, "Fast", "Med" or "Slow". False when the machine's file lacks some of the speeds:
/// those are standard ones then.
bool loadSpeedProfile(std::string_view level);

}  // namespace SewingProcess
