// Packs the controller's code texts into pages and sends those. Only usbCommands.h has to call it.
#pragma once

#include <string>
#include <string_view>

namespace commandPages {

struct State {
    std::string commandPage;  // the moves that are waiting
    bool pageSent = false;    // by the last command; the stitch loop then looks for replies
    bool isMoveSent = false;  // the last move has left, also when a stop was raised meanwhile
    // The moves behind a lost page would skip its stitches: none goes out until that stop is over.
    bool isPageLost = false;

    int pageSize = 52;           // in characters
    int handshakeInterval = 25;  // in milliseconds
};
inline State state;

/// Adds a move to the page, which goes out when it is full.
void bufferMove(std::string_view codeText);
/// Sends the moves that are waiting, or drops them while a stop is requested.
void flush();
/// Sends a command as a page of its own, behind the moves that are waiting.
void sendAtOnce(std::string_view codeText);
void sendMoveAtOnce(std::string_view codeText);
/// The same for a command that sets the needle going.
void sendStitchAtOnce(std::string_view codeText);

}  // namespace commandPages

namespace FTutils {

/// Takes the page size and the pause of the handshake from their file.
void readTimerInterval();

}  // namespace FTutils
