/*
 * Makes a change of sewing machine take effect: both states are reset, the brand is sent, the
 * scripts are read, and the speed profile follows last. If the profile cannot be loaded, the user
 * learns why and work goes on.
 */
#include "machine/models/loadMachineScripts.h"

#include "core/asking/messageBox.h"
#include "machine/models/MachineCommands.h"
#include "machine/models/machineScripts.h"
#include "machine/models/MachineUniqueHandler.h"
#include "machine/models/SewingMachine.h"
#include "machine/models/SewModelHolder.h"
#include "machine/models/SewParameters.h"
#include "machine/models/speedProfile.h"

void MachineUniqueHandler::loadMachineScripts() {
    // The reset has to precede model(), whose result serves the brand command and the message
    // below.
    SewModelHolder::state = {};
    SewingMachine::state = {};
    const SewModel& model = SewModelHolder::model();
    // Before a machine object exists there is nobody to send this to.
    if (state.machine) state.machine->sendUsbCommand("SET BRANDID", model.brandId, model.machineId, "", "");
    machineScripts::readFiles();

    if (SewingProcess::loadSpeedProfile(SewParameters::shared().speedSelect)) return;
    const auto reason = model == SewModel{} ? "No sewing machine has been chosen yet."
                                            : "The speeds of the sewing machine \"" + model.machineName +
                                                  "\" are incomplete.";
    TsUtilities::tsMessageBox("", reason + "\r\nStandard speeds are used instead.", "OK");
}
