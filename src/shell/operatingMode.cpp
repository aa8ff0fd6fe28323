/*
 * Maps a mode's word, given or picked in a dialog, to runMode::choose and passes its answer on; an
 * unknown word gives false.
 */
#include "shell/operatingMode.h"

#include "core/program/runMode.h"
#include "ui/launchers.h"

#include <string>

bool Utils::selectOperatingMode(std::string_view mode) {
    const std::string chosen =
        mode.empty() ? showChoiceDialog("Normal,Simulation", "Select Operating Mode") : std::string(mode);
    // The dialog does not offer Debug.
    if (chosen == "Normal") return runMode::choose(runMode::normal);
    if (chosen == "Debug") return runMode::choose(runMode::debug);
    return chosen == "Simulation" && runMode::choose(runMode::simulation);
}
