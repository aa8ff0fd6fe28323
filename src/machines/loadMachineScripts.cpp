/*
 * Switches the program over to the selected sewing machine: drops what was remembered of the one
 * before, tells the controller, reads the scripts again and loads the speeds. The user gets a
 * message only when the speeds are incomplete.
 */
#include "machines/loadMachineScripts.h"

#include "core/asking/messageBox.h"
#include "machines/MachineCommands.h"
#include "machines/machineScripts.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewingMachine.h"
#include "machines/SewModelHolder.h"
#include "machines/SewParameters.h"
#include "machines/speedProfile.h"

void MachineUniqueHandler::loadMachineScripts() {
    // These resets come first, so that what follows does not work with remembered data of another
    // machine.
    SewModelHolder::state = {};
    SewingMachine::state = {};
    const SewModel& model = SewModelHolder::model();
    if (state.machine) state.machine->sendUsbCommand("SET BRANDID", model.brandId, model.machineId, "", "");
    machineScripts::readFiles();

    if (SewingProcess::loadSpeedProfile(SewParameters::shared().speedSelect)) return;
    // A model equal to an empty one means that none was chosen, so there is no name to put into
    // the message.
    const auto reason = model == SewModel{} ? "No sewing machine has been chosen yet."
                                            : "The speeds of the sewing machine \"" + model.machineName +
                                                  "\" are incomplete.";
    TsUtilities::tsMessageBox("", reason + "\r\nStandard speeds are used instead.", "OK");
}
