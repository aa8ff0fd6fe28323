// What the owner set for the selected sewing machine: which sensors it has, which of them are in use, and its
// thread tension. For the sewing run and the machine's settings screen.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace SewingMachine {

struct State {
    std::optional<std::string> preferences;  // the text of the machine's preferences file; read at first use
};
inline State state;

/// What the machine has, as a text for people; "needle sensing" in it means what it says.
std::string getSewingMachineProperties();

bool needleSensing();
bool needleSensingOnOff();
bool threadSensingOnOff();
bool powerSensing();

/// The elements are PROPERTIES; NEEDLESENSINGONOFF, THREADSENSINGONOFF and POWERSENSING, "ON" or "OFF";
/// Tension.
std::string preference(std::string_view element);
/// False when it could not be written; then it is as before.
bool setPreference(std::string_view element, std::string_view value);

}  // namespace SewingMachine
