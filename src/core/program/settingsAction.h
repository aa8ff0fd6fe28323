// What has to happen once the settings screen has closed. The screen that opens it says which one it is,
// calls decideSettingsAction() afterwards and closes itself where the action asks for that.
#pragma once

#include <string>

namespace settingsAction {

struct State {
    /// "HOME", "QI" (sewing screen), "E2E" (edge-to-edge wizard), "POWER" (placement screen), "PANTO",
    /// "BORDERS", "CORVANEL" (pattern designer) or "MORVANE" (quilt layout).
    std::string currentScreenName;
    /// The settings that are no longer what they were: "FRAME", "SEWINGMACHINE", "SAFEAREA" and "ZONEBUFFER",
    /// joined by ",".
    std::string changedSettings;
    /// "RESTART" the program, "GOHOME" to the home screen, "EXITQI" to leave the sewing screen, or nothing.
    std::string settingsAction;
    /// The edge-to-edge wizard is at work, also in a screen that it opened.
    bool edgeToEdgeMode = false;
};
inline State state;

}  // namespace settingsAction

namespace Utils {

void decideSettingsAction();
void clearSettingsAction();

}  // namespace Utils
