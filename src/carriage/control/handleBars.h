// The three buttons on the carriage's handle bars, with which the quilter works a screen without leaving the
// machine: "forward" and "back" lead a highlight from button to button, "mouse" presses the one it is on.
//
// A screen hands in a timer, and on each of its ticks reads the position (CrossHairs.h; the buttons come with
// the replies), asks whichButton(), acts, and clears the button.
#pragma once

#include <string>
#include <string_view>

namespace platform {
class Timer;
}

namespace handleBars {

enum class Button { none, HBARMOUSE, HBARFORWARD, HBARBACK };

struct State {
    bool masterEnable = false;  // this machine has them
    bool handleBarsON = false;  // a screen is listening
    int selectedButton = 0;     // the controller's code; further ones are ignored while it is pending
    std::string loadedFirmware;

    bool smConnectFlag = false;  // the sewing machine is in link mode
    // For the placement screen
    bool smConnectFlagHolder = false;
    bool autoIncr = false;

    /// A developer's program presses the buttons, by leaving them in this file.
    bool testMode = false;
    std::string buttonFile;
};
inline State state;

/// At the start, when it is known whether the carriage is driven.
void init();

void hbarEnable(platform::Timer& timer);
void hbarDisable(platform::Timer& timer);

/// For every state byte of the controller.
void setSelectedButton(int code);
/// It stays pending until it is cleared.
Button whichButton();
void clearSelectedButton();

/// The next index from 0 to `maxIndex`, round and round.
int incrSelection(int maxIndex, int index, int increment);

/// "CONNECT" puts the sewing machine into link mode; "DISCONNECT" and "HARDDISCONNECT" end that.
void smConnect(std::string_view command);

void enableTestMode();
void disableTestMode();

}  // namespace handleBars
