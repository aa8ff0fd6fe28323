// Saving a placed or sized pattern under a name that the user chooses.
#pragma once

#include <functional>
#include <string>

namespace Utils {

/// Opens the file dialog, has `mayReplace` ask about the path, and tells the user when `write` fails.
void savePatternThrough(const std::function<bool(const std::string& path)>& mayReplace,
                        const std::function<bool(const std::string& path)>& write);

}  // namespace Utils
