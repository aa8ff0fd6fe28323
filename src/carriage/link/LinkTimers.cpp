#include "carriage/link/LinkTimers.h"

#include "carriage/link/commandPages.h"
#include "carriage/link/controllerOrigin.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/deviceLink.h"
#include "carriage/link/DisplayUtils.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"

namespace {

void readKeys() {
    if (!usbLink::state.FT_Keypress || !usbLink::hasDisplay() || usbLink::isBusy()) return;
    DisplayUtils::state.displayInfoMode = false;
    FTutils::pollKeys();
}

}  // namespace

LinkTimers::LinkTimers() : tmrHeartBeat([this] { beat(); }), keyTimer(readKeys) {
    tmrHeartBeat.start(2000);
    keyTimer.start(250);
}

/// It waits for nothing, or a screen that a touch opened meanwhile would run inside it. So each beat looks at
/// what came of the one before.
void LinkTimers::beat() {
    auto& link = usbLink::state;
    if (beatenDevice.expired()) lastBeat = nullptr;
    if (lastBeat && !lastBeat->has_value()) return;
    const Device::Outcome outcome = lastBeat ? **lastBeat : Device::Outcome::sent;
    lastBeat = nullptr;
    // A needle that could not be switched off is, as soon as the controller listens again.
    const bool owesSewOff = usbCommands::state.isSewOffOwed;
    const auto isOpen = [&] { return link.controllerConnected || (owesSewOff && usbLink::hasMotor()); };
    if (!isOpen() || usbLink::isSimulation() || usbLink::isBusy()) return;
    if (outcome != Device::Outcome::sent) controllerOrigin::noteLinkBroken();
    if (outcome == Device::Outcome::noCts)
        link.controllerConnected = false;
    else if (outcome != Device::Outcome::sent)
        FTutils::FT_Reconnect();
    FTutils::pollPosition();
    if (!isOpen()) return;
    beatenDevice = link.motorHandle;
    const std::string command =
        owesSewOff ? usbCommands::codeText("SEW OFF") : usbCommands::codeText("SLIDER ID");
    lastBeat = link.motorHandle->postPage(command, commandPages::state.handshakeInterval);
}
