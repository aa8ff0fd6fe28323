/*
 * Tells whether the program runs in simulation and whether the link is in use.
 */
#include "machine/link/linkState.h"

#include "core/program/runMode.h"
#include "machine/link/commandPages.h"
#include "pattern/files/Encryption.h"

namespace usbLink {

bool isSimulation() {
    return Encryption::state.operatingMode == runMode::simulation;
}

bool isBusy() {
    // Moves waiting in the page count as use, too.
    return state.exchanges > 0 || !commandPages::state.commandPage.empty();
}

}  // namespace usbLink
