// The screens of the front panel, and which of them is on show. The sewing screen shows them; what their
// buttons do is in buttonPress.h.
#pragma once

#include "sewing/frontPanel/TsFrontPanel.h"
#include "ui/ElapsedTimer.h"

#include <string>
#include <string_view>
#include <vector>

namespace fpManager {

struct State {
    std::vector<TsFrontPanel> fpScreens;
    // The sewing screen writes these whenever it loads a screen.
    int currentPanelIndex = 0;
    std::string currentScreen;      // as it was asked for, with "HOME", "BACK" and "Placement" resolved
    std::string lastLoadedScreen;   // the file that is shown for it
    bool statusPanelShown = false;  // the numbers of a run stand in place of the settings

    std::string backScreen;  // where the last command was given: "BACK" leads there
    int currentButtonIndex = 0;
    int rememberedImageIndex = 0;
    int pressesAtWork = 0;  // Stop is pressed inside the press that has started the run

    ElapsedTimer uiTimeoutWatch;  // since the last command
    int idleLockTime = 0;         // in milliseconds; 0 for no lock

    bool markTopEdgeShown = false;
    bool rowFinished = false;  // the quilter has gone on from a row or pattern that was sewn to the end
};
inline State state;

/// Reads all screens anew. The first is one without any command, which stands in for an unknown name.
void initFpScreens();
/// With or without ".txt"; blanks and case do not count. -1 for an unknown name.
int getIndex(std::string_view screenName);
/// An empty one while there are none.
TsFrontPanel& currentPanel();
/// A button's picture, by its name in the picture folder.
std::string fpPath(std::string_view file);

/// Whether the button has anything to do on this machine and in this job. Others are not shown.
bool isOffered(int buttonIndex);

}  // namespace fpManager

namespace TsUtilities {

/// -1 stands for currentButtonIndex and for rememberedImageIndex.
void setButtonImage(int buttonIndex, int imageIndex);
/// Gives every button of the current screen that shows a state (the ditch, the locks of a zone, the ruler's
/// mode, the switches of record mode) its picture and word, and finds the next step. After every load.
void refreshButtonStates();
inline void refreshDitchButton() {
    refreshButtonStates();
}
/// See ZonePlacing::setZoneLocks; "REFRESH" changes nothing.
void updateZoneLockButtons(std::string_view command, std::string_view state);

/// For a pop-up list: the names joined by ",", each with its size and picture.
std::string makeToolBoxItems(std::string_view names);

}  // namespace TsUtilities
