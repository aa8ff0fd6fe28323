// The further tools that a screen offers behind its plug-in button:
//
//     const std::string list = Defines::getPluginList("brevant");
//     if (!list.empty() && Utils::choosePlugin(list, "brevant") == "import") ...
#pragma once

#include <string>
#include <string_view>

namespace Defines {

/// Of "morvane", "rindle", "brevant", "corvanel" or "rovanta", joined by ",". Where a screen has
/// none the user is told.
std::string getPluginList(std::string_view screen);

}  // namespace Defines

namespace Utils {

/// The word of the tool that the user chooses; "exit" or nothing when he chooses none. The sewing screen,
/// "rovanta", has the after-placement utilities in place of a list.
std::string choosePlugin(std::string_view list, std::string_view screen);

}  // namespace Utils
