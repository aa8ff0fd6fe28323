/*
 * Keeps the chosen mode as a number in a small tagged text file. The setter writes the word's
 * index, and chosen() reads it back, so both depend on the same file and tag.
 */
#include "shell/runMode.h"

#include "core/Defines.h"
#include "core/fileManager.h"
#include "core/numbers.h"
#include "core/xmiUtils.h"
#include "ui/launchers.h"

#include <algorithm>
#include <string>

namespace {

// In the order of runMode's constants, since the index is what gets stored: "Debug" is 1.
constexpr std::string_view names[] = {"Normal", "Debug", "Simulation"};

std::string modeFile() {
    return Defines::installed(R"(supt\auxfiles\enable.txt)");
}

}  // namespace

int runMode::chosen() {
    // A stored 7 is read as 2, a -1 as 0.
    const int mode = numbers::toInt(xmiUtils::viewTag(fileManager::readTextFile(modeFile()), "0"));
    return std::clamp(mode, normal, simulation);
}

void Utils::selectOperatingMode(std::string_view mode) {
    const std::string chosen =
        mode.empty() ? showChoiceDialog("Normal,Simulation", "Select Operating Mode") : std::string(mode);
    const auto found = std::find(std::begin(names), std::end(names), chosen);
    // An unknown word leaves the stored mode as it was.
    if (found == std::end(names)) return;
    const auto number = static_cast<int>(found - std::begin(names));
    fileManager::updateTextFile(modeFile(), xmiUtils::makeTag(numbers::toText(number), "0"));
}
