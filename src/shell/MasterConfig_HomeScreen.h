// Writes the layout of the home screens, as the product configuration describes them, into the file from
// which ScreenManager reads the one to show. Only MasterConfig uses it.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace MasterConfig_HomeScreen {

/// "supt\resources\images\standard\home\homeV6.txt"
std::string layoutFile();

/// The whole text of the file, from the configuration's HOMESCREENS and the keys of the screens.
std::string makeLayout(std::string_view homeScreens, const std::vector<std::string>& screenKeys);

/// False when it could not be written.
bool createHomeScreenFile(std::string_view homeScreens, const std::vector<std::string>& screenKeys);

}  // namespace MasterConfig_HomeScreen
