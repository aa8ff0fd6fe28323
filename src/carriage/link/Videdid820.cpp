/*
 * Unpacks a state byte into flags by position, so the order of the fields in State matters.
 */
#include "carriage/link/Videdid820.h"

#include "carriage/link/stopRequest.h"
#include "carriage/link/usbCommands.h"

void Videdid8X0::BNstate(int machineStateCode) {
    const auto bit = [&](int number) { return (machineStateCode >> number & 1) != 0; };
    auto& machine = Videdid820::state;
    // Bit 7 fills Failed, the ninth field. 0x4C sets ThreadBreak, Bobbin and Runstate, which
    // requests no stop.
    machine = {bit(0), bit(1), bit(2), bit(3), bit(4), bit(5), bit(6), false, bit(7)};
    const bool hasHalted = !machine.Runstate && usbCommands::state.sewingOn;
    if (!machine.ThreadBreak || !machine.Bobbin || hasHalted || machine.Failed)
        stopRequest::state.machineStopRequested = true;
}
