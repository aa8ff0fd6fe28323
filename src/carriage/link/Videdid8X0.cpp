/*
 * Sets and reads the sewing machine's tension, bobbin level and ping count by named commands, and
 * checks its thread. Answers arrive in ControllerReply::state, and a failed query resets its value
 * there. Trouble reported by the machine shows up as a stop request, which checkThreadState
 * evaluates.
 */
#include "carriage/link/Videdid8X0.h"

#include "carriage/link/ControllerReply.h"
#include "carriage/link/stopRequest.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "machines/MachineCommands.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewParameters.h"
#include "platform/clock.h"

#include <tuple>

namespace Videdid8X0 {

namespace {

bool hasLink() {
    return MachineUniqueHandler::runScript("TENSION?") == "TRUE";
}

// Keeps only the digits behind the point, so the value must lie from 0 to 1: "0.4" becomes "0.400"
// and is cut to "0.40". A plain "0" gives "0.00", and 1 needs its own case.
std::string fourCharacters(float tension) {
    if (tension == 1) return "1.00";
    const std::string digits = numbers::toText(tension);
    const std::size_t point = digits.find('.');
    return ("0." + (point == std::string::npos ? digits : digits.substr(point + 1)) + "00").substr(0, 4);
}

void setTensionAndSettle(float value) {
    setTension(value);
    platform::pause(200);
}

}  // namespace

void initMachine() {
    if (!hasLink()) return;
    HQUtils::smEnter();
    platform::pause(1000);
    MachineUniqueHandler::runScript("FOOTDOWN");
    platform::pause(200);
    std::ignore = usbCommands::askOnce("QUERY");  // the answer brings the machine's state with it
    setTensionAndSettle(SewParameters::shared().tension);
}

void setTension(float value) {
    if (!hasLink()) return;
    usbCommands::sendUsbCommand("SET TENSION", fourCharacters(value));
    readTension();
}

void readTension() {
    // An old reading must not pass for the current one when no answer comes.
    if (!usbCommands::askOnce("GET TENSION")) ControllerReply::state.tensionText.clear();
    platform::pause(300);
}

void readBobbinLevel() {
    if (!usbCommands::ask("BOBBIN LEVEL")) ControllerReply::state.bobbinLevelValue.clear();
}

void pingCount() {
    if (!usbCommands::askOnce("PING COUNT")) ControllerReply::state.pingCountValue = 0;
}

std::string checkThreadState() {
    auto& stop = stopRequest::state;
    for (int attempt = 0; attempt < 4; ++attempt) {
        if (stop.stopRequested) return "EXIT";
        setTensionAndSettle(0.4F);
        setTensionAndSettle(SewParameters::shared().tension);
        // Cleared before the query, so that a request found afterwards stems from the new state
        // byte and not from an earlier attempt.
        stop.machineStopRequested = false;
        if (!usbCommands::ask("QUERY")) {
            stop.stopRequested = true;
            TsUtilities::tsMessageBox("", "The sewing machine does not answer.\r\nPlease check its cable.",
                                      "OK");
            return "EXIT";
        }
        platform::pause(500);
        FTutils::pollPosition();  // the state byte follows the answer in a packet of its own
        if (!stopRequest::isStopped()) return {};
    }
    // Reached when all four attempts still ended in a stop; the beeps are left out when no machine
    // is set.
    if (MachineCommands* const machine = MachineUniqueHandler::state.machine) {
        machine->beep();
        machine->beep();
    }
    return "EXIT";
}

}  // namespace Videdid8X0
