// One press of a front-panel button, by a finger or from the handle bars. It returns when its command has
// come to rest, which for "sew start" is the end of the run.
#pragma once

#include <string>
#include <string_view>

namespace TsUtilities {

/// "OK", or what the sewing screen has to act on: "END POINT ADJUST:TRUE", "PLACE RECORDED PATTERN" or
/// "EDIT RECORDED PATTERN", whose file is in fileDialogResult. While a press is at work, only the buttons
/// that stop it are taken.
std::string doButtonPress(int index);
/// Empty when the command was dropped because nobody has touched the panel for too long.
std::string doButtonCommand(std::string_view command);
/// The sewing screen must not close meanwhile.
bool isButtonActionRunning();

/// "Yes" when the pattern has been placed, or the quilter takes it where it lies; else "No".
std::string confirmPlacementPerformed();

}  // namespace TsUtilities
