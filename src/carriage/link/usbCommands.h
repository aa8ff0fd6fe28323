// The motor controller's commands by their readable names: "MOVE ABS", "SET ORIGIN". Everything that the
// program tells the controller goes through here. All names are in controllerCommands.h.
#pragma once

#include "carriage/link/controllerCommands.h"

#include <string>
#include <string_view>

namespace usbCommands {

struct State {
    /// The program has switched the sewing machine on, or cannot know that it is off.
    bool sewingOn = false;
    /// It could not be switched off. That is made up for before anything else is sent.
    bool isSewOffOwed = false;
};
inline State state;

/// "MOVE ABS", "MOVE REL" and "SMOOTH ABS" wait in a page until that is full, or until "SEND"; all others go
/// at once, behind what was waiting. While a stop is requested they drop it instead.
///
/// Coordinates are motor counts; the axis signs are applied here. An unknown name is told in the debug
/// buffer, and nothing is sent; nor is anything in simulation. A move that cannot be sent raises the stop
/// request, and the user is told. While one stands, no command that sets the needle going is sent.
void sendUsbCommand(CommandName name, std::string_view firstArg = {}, std::string_view secondArg = {},
                    std::string_view thirdArg = {}, std::string_view fourthArg = {});

/// Sends a query and waits for its answer; asks again when none comes. False without one: what stands in
/// ControllerReply.h is old then.
[[nodiscard]] bool ask(CommandName query);
/// The same, but once: for what is asked again soon, and for what a machine need not answer.
[[nodiscard]] bool askOnce(CommandName query, int patience = 3000);

/// What the controller is sent for that; empty for an unknown name.
std::string codeText(CommandName name, std::string_view firstArg = {}, std::string_view secondArg = {},
                     std::string_view thirdArg = {}, std::string_view fourthArg = {});

/// Forgets the moves that have not been sent yet: the first thing to do when a stop is seen.
void dropWaitingMoves();

/// Switches the sewing machine off if it is on. Without a link that stays owed.
void sewOff();

/// Filled up with blanks or cut, on the right.
std::string padField(std::string_view value, int width);

}  // namespace usbCommands

namespace HQUtils {

inline void smEnter() {
    usbCommands::sendUsbCommand("SM ENTER");
}
inline void smReset() {
    usbCommands::sendUsbCommand("SM RESET");
}
inline void needleUp() {
    usbCommands::sendUsbCommand("NEEDLE UP");
}
inline void needleDown() {
    usbCommands::sendUsbCommand("NEEDLE DOWN");
}

}  // namespace HQUtils
