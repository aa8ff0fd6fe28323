#include "simulator/SimulatedDisplay.h"

void SimulatedDisplay::take(const std::string& command) {
    // The link does not know yet whom it asks, so this one comes as a page.
    if (command == "ATI317 ") return reply("TQ5302A DISPLAY  ");
    commands.push_back(command);
    if (command == "VR")
        reply(
            packet('V', ' ', "TQ5302", bootloader.hasWholeFile ? bootloader.versionOfNewFirmware : "V2.01"));
    if (command == "TD") reply(packet('D', ' ', "030123", "090000"));
    if (command == "EER") reply(packet('N', ' ', "D000001"));
    if (command == "MDM") reply(packet('v', ' ', "BOOT", "V" + bootloader.version));
    if (command == "MDD") reply(packet('d', ' ', "010120"));
}
