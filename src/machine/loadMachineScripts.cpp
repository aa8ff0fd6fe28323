/*
 * Starts over with the chosen sewing machine: clears what was known, tells the machine its brand,
 * reads the script files and loads the speeds for the selected level. Missing speeds lead to a
 * message, not to a failure.
 */
#include "machine/loadMachineScripts.h"

#include "core/messageBox.h"
#include "machine/MachineCommands.h"
#include "machine/machineScripts.h"
#include "machine/MachineUniqueHandler.h"
#include "machine/SewingMachine.h"
#include "machine/SewModelHolder.h"
#include "machine/SewParameters.h"
#include "machine/speedProfile.h"

void MachineUniqueHandler::loadMachineScripts() {
    // Emptied before model() is asked, so that nothing is left over from the machine before.
    SewModelHolder::state = {};
    SewingMachine::state = {};
    const SewModel& model = SewModelHolder::model();
    if (state.machine) state.machine->sendUsbCommand("SET BRANDID", model.brandId, model.machineId, "", "");
    machineScripts::readFiles();

    if (SewingProcess::loadSpeedProfile(SewParameters::shared().speedSelect)) return;
    // A model equal to a default one means that none was chosen.
    const auto reason = model == SewModel{} ? "No sewing machine has been chosen yet."
                                            : "The speeds of the sewing machine \"" + model.machineName +
                                                  "\" are incomplete.";
    TsUtilities::tsMessageBox("", reason + "\r\nStandard speeds are used instead.", "OK");
}
