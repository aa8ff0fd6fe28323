// Whether the carriage is driven at all, and which of its devices are open. Everybody may read it; only
// deviceLink.h changes it.
#pragma once

#include <array>
#include <memory>
#include <string>

class Device;
class SerialPorts;

namespace usbLink {

inline constexpr int motorBit = 1, displayBit = 2;
inline constexpr int motorAlone = 5;  // the complete link of an edition without a display

struct State {
    SerialPorts* ports = nullptr;  // where the devices are looked for

    int linkState = 0;
    bool controllerConnected = false;  // the controller takes what it is sent
    bool isLost = false;               // the link broke, and has not been opened again
    bool ignoreReconnect = false;      // the user does not want it opened again by itself
    bool isOpening = false;
    std::string forbiddenPort;  // one that the last try was not allowed to open

    std::array<std::shared_ptr<Device>, 2> portHandle;  // as they were listed
    std::shared_ptr<Device> motorHandle, displayHandle;
    std::string motorComPort, displayComPort;  // "COM3", "ttyUSB0"

    bool FT_Keypress = false;  // whether the key timer reads the display's keys
    int exchangeLevel = -1;    // the depth of the event loop in which one is under way
    bool firmwareLoaderOpen = false;

    std::string editionName = "ARBELLE";
    std::string linkCaptionText;  // for the title of the sewing screen
};
inline State state;

/// Then nothing is sent, no wait takes time, and the cursor on the screen is the carriage.
bool isSimulation();

inline bool hasMotor() {
    return (state.linkState & motorBit) != 0;
}
inline bool hasDisplay() {
    return (state.linkState & displayBit) != 0;
}
inline bool editionHasDisplay() {
    return state.editionName != "ARBELLE";
}

/// Whether an exchange is under way or moves are waiting to be sent. A timer that would talk to the carriage
/// asks this first, and skips its tick.
bool isBusy();

/// Keeps the link busy while it lives: for a row of commands that no timer may come between. A touch during
/// its waits may open a screen, for an hour perhaps; for that screen the link is free.
class Exchange {
  public:
    Exchange();
    ~Exchange() { state.exchangeLevel = outerLevel; }
    Exchange(const Exchange&) = delete;
    Exchange& operator=(const Exchange&) = delete;

  private:
    int outerLevel;
};

}  // namespace usbLink
