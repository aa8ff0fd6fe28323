// What the selected sewing machine can do: its script "FUNCTIONLIST" names it, or the list of capabilities
// names the machine.
#pragma once

#include <string_view>

namespace SewModelHolder {

/// The words are "HANDLEBARS", "DISABLEMOTORS", "NEEDLEUPSENSING", "BASTING" and, in function lists only, the
/// names of tools like "Baste".
bool machineCapability(std::string_view word);

bool handleBars();
/// Whether the machine has a way of its own to release the motors.
bool disableMotors();

}  // namespace SewModelHolder
