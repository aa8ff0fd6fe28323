#include "shell/operatingMode.h"

#include "core/program/runMode.h"
#include "ui/launchers.h"

#include <string>

void Utils::selectOperatingMode(std::string_view mode) {
    const std::string chosen =
        mode.empty() ? showChoiceDialog("Normal,Simulation", "Select Operating Mode") : std::string(mode);
    if (chosen == "Normal") runMode::choose(runMode::normal);
    if (chosen == "Debug") runMode::choose(runMode::debug);
    if (chosen == "Simulation") runMode::choose(runMode::simulation);
}
