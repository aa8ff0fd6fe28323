// What the sewing screen offers with each front panel: which file a name stands for, the words of the tool
// bar, which corners of a zone may be touched, and the buttons that the handle bars reach.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace panelRules {

/// Makes a screen the current one of fpManager. Beside the names of files there are "HOME", "BACK" and
/// "Placement"; a placement screen also puts the run back to its beginning.
void selectScreen(std::string screenName);
/// Whether the current one only offers to stop.
bool isStopScreen();
bool isE2eScreen();
/// Whether the zone is placed by the middle of its top edge.
bool isCentredZone();
/// In lower case and without ".txt".
std::string currentScreenKey();

/// For a front panel's file, or for "Finished Brevant".
std::string_view toolbarMode(std::string_view screenName);
/// The words of what is on the tool bar in that mode.
std::vector<std::string_view> toolbarWords(std::string_view mode);

/// The step that leads on from here.
std::string nextInstruction();

/// A digit for each button from the first on; "0" disables it.
std::string enableMask();
/// In the order in which they are stepped through; none where the handle bars are off.
std::vector<int> handleBarButtons();

/// "Safe Area:  42 x 12", behind the blanks that part it from the rest of the window's caption.
std::string getSafeAreaText();

}  // namespace panelRules
