// Tells the user of an error in full, for the controller link, the downloads and the imports.
#pragma once

#include <string>
#include <string_view>

namespace Utils {

struct RunTimeError {
    int number = 0;
    std::string description;
    std::string source;
};

/// The title tells where it happened; " Error" is added to it. Returns the caption of the button pressed.
std::string showErrorBox(std::string_view title, const RunTimeError& error);

}  // namespace Utils
