/*
 * Sends the commands and runs the machine scripts that start the sewing machine and its stitch
 * regulator, and that open and close record mode. sewOn() repeats the start while the machine
 * refuses and the quilter wants another try. The refusal travels through shared state:
 * noteSewOnReply() sets sewOnRefused, but only while isSewOnWaiting is set.
 */
#include "carriage/control/RecordFunctions.h"

#include "carriage/control/motors.h"
#include "carriage/control/SewingView.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/linkState.h"
#include "carriage/link/stopRequest.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewParameters.h"

#include <tuple>
#include <utility>

using MachineUniqueHandler::runScript;
using usbCommands::sendUsbCommand;

namespace RecordFunctions {

namespace {

void startMachine() {
    // A result from either script takes the place of the whole built-in sequence below. The second
    // script runs only when the first gave none.
    if (!runScript("SCRIPTSEWON").empty() || !runScript("STARTMACHINE").empty()) return;
    stitchSupport::setStitchLength(numbers::toText(SewParameters::shared().stitchesPerInch()), true);
    runScript("SEWONPREP");
    sendUsbCommand("AUTOCUT OFF");
    runScript("PRESEWONWAIT");
    sendUsbCommand("SEW ON");
    sendUsbCommand("SEND");
    if (runScript("SEWONWAIT").empty()) motors::settle(500);
    // The exchange sets the flag and hands back its old value, so the extra delay comes with the
    // first start only.
    if (!std::exchange(state.wasEverOn, true)) runScript("FIRSTTIMEDELAY");
}

// Only a machine with the script can tell.
bool wasRefused() {
    if (runScript("COMLOGQUERY").empty()) return false;
    // Silence is no refusal.
    std::ignore = USBUtils::waitForReply(800);
    return state.sewOnRefused;
}

bool wantsAnotherTry() {
    return TsUtilities::tsMessageBox("", "The sewing machine is not accepting the 'Sew On' command.",
                                     "Retry,Cancel") == "Retry";
}

void leaveRecordMode() {
    RecordState::state.recordOn = false;
    SewParameters::shared().recordOnOff = "OFF";
    SewParameters::shared().machineOnOff = "OFF";
}

}  // namespace

void sewOn() {
    // A machine whose switching off is still owed does not count as on, and is started again.
    const bool isOn = usbCommands::state.sewingOn && !usbCommands::state.isSewOffOwed;
    if (isOn || state.isSewOnWaiting || stopRequest::isStopped()) return;
    // Set before the first command, or noteSewOnReply() would ignore a refusal. It also turns away
    // a second sewOn() that is called during the wait.
    state.isSewOnWaiting = true;
    do {
        // Cleared for each try, or the refusal of the last one would count against this one. After
        // "Cancel" it stays set for the run to find.
        state.sewOnRefused = false;
        startMachine();
    } while (wasRefused() && wantsAnotherTry());
    state.isSewOnWaiting = false;
    usbCommands::state.sewingOn = true;
}

void noteSewOnReply(int x, int /*y*/) {
    if (!state.isSewOnWaiting) {
        state.sewOnRefused = false;
    } else if (!usbLink::isSimulation() && x > 0) {
        state.sewOnRefused = true;
    }
}

void stitchRegulationOn() {
    state.isRegulationOn = true;
    sendUsbCommand("VEDDIC SPEED", numbers::toText(SewParameters::shared().regVal));
    sendUsbCommand("VEDDIC ON");
    sendUsbCommand("SEND");
}

void stitchRegulationOff() {
    state.isRegulationOn = false;
    sendUsbCommand("VEDDIC OFF");
    sendUsbCommand("SEND");
}

void switchAllOff() {
    usbCommands::state.sewingOn = true;
    usbCommands::sewOff();
    stitchRegulationOff();
}

void initStitchingScreen() {
    runScript("INITSTITCHINGPREP");
    // The state is reset before the buttons are refreshed, so that they show record mode and
    // regulator as off.
    leaveRecordMode();
    state.isRegulationOn = false;
    refreshRecordButtons();
    runScript("INITSTITCHPOST");
}

void finishManual() {
    leaveRecordMode();
    runScript("FINISHMANUALBIZ");
    stitchRegulationOff();
    sendUsbCommand("RECORD OFF");
    sendUsbCommand("SEND");
}

void refreshRecordButtons() {
    sewingView::shown().refreshRecordButtons();
}

}  // namespace RecordFunctions

void stitchSupport::setStitchLength(std::string_view value, bool force) {
    // Compared as numbers, so "10" and "10.0" are the same setting. The start forces it, because
    // there the value is the setting itself and would otherwise not be sent.
    if (!force && numbers::toDouble(value) == SewParameters::shared().stitchesPerInch()) return;
    runScript("OBTAINSM");
    sendUsbCommand("Stitch Length", value);
    runScript("RELEASESM");
}
