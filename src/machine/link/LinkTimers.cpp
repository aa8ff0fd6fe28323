#include "machine/link/LinkTimers.h"

#include "machine/link/ControllerReply.h"
#include "machine/link/DisplayUtils.h"
#include "machine/link/linkState.h"
#include "machine/link/usbCommands.h"

namespace {

void beat() {
    if (!usbLink::state.controllerConnected || usbLink::isBusy()) return;
    usbCommands::sendUsbCommand("SLIDER ID");
    // A run may be waiting beneath this. An answer that comes later is read before the next query.
    USBUtils::waitForReply(100);
}

void readKeys() {
    if (!usbLink::state.FT_Keypress || !usbLink::hasDisplay() || usbLink::isBusy()) return;
    DisplayUtils::state.displayInfoMode = false;
    FTutils::pollKeys();
}

}  // namespace

LinkTimers::LinkTimers() : tmrHeartBeat(beat), keyTimer(readKeys) {
    tmrHeartBeat.start(2000);
    keyTimer.start(250);
}
