/*
 * Tells the user why a run stopped: with a picture and beeps on the linked machine when it asked
 * for the stop itself, or with a question when a sensor did. An answer of "Ignore" is kept in
 * alarms, which is looked at before the same question is asked again.
 */
#include "machines/machineAlarms.h"

#include "core/asking/messageBox.h"
#include "machines/MachineCommands.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewingMachine.h"

#include <string>
#include <utility>

namespace MachineUniqueHandler {

namespace {

// The first cause that fits wins, so a missing thread is shown even if the machine is not running
// either. An empty name means that no picture fits, and then the machine only beeps.
std::string pictureFor(const MachineReport& report) {
    if (!report.hasThread || !report.hasBobbinThread) return "sewing interrupted - thread.bmp";
    if (!report.isRunning) return "sewing interrupted - machine.bmp";
    return report.hasFailed ? "sewing interrupted - cables.bmp" : "";
}

void ask(const std::string& message, bool& isIgnored) {
    isIgnored = TsUtilities::tsMessageBox("", message, "OK,Ignore") == "Ignore";
}

}  // namespace

void showMachineInterrupt(bool& machineStopRequested, const MachineReport& report) {
    // The request is cleared even when no machine is linked, so one request is never shown twice.
    if (!std::exchange(machineStopRequested, false) || !state.machine) return;
    if (const auto picture = pictureFor(report); !picture.empty())
        state.machine->showInstructionImage(picture);
    for (int i = 0; i < 3; ++i)
        state.machine->beep();
}

void showSensingAlarm(int sensingCode) {
    // With the power alarm ignored, a code for no power still stops the run as one for a broken thread.
    constexpr int threadAlarm = 64, powerAlarm = 128;
    // The higher limit has to be tested first, because a code of 128 or more passes both.
    if (sensingCode >= powerAlarm && SewingMachine::powerSensing() && !alarms.powerAlarmIgnored)
        ask("The sewing machine has no power.", alarms.powerAlarmIgnored);
    else if (sensingCode >= threadAlarm && SewingMachine::threadSensingOnOff() && !alarms.threadAlarmIgnored)
        ask("The thread is broken.", alarms.threadAlarmIgnored);
}

}  // namespace MachineUniqueHandler
