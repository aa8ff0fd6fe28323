/*
 * Puts the program's link and carriage code onto simulated ports. That code keeps its state in
 * globals, so the constructor and the destructor both reset them, and no test inherits from the
 * one before.
 */
#include "simulator/SimulatedBus.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/carriagePlace.h"
#include "carriage/control/motors.h"
#include "carriage/control/moveTo.h"
#include "carriage/control/RecordFunctions.h"
#include "carriage/control/runState.h"
#include "carriage/link/commandPages.h"
#include "carriage/link/controllerOrigin.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/deviceLink.h"
#include "carriage/link/DisplayUtils.h"
#include "carriage/link/linkState.h"
#include "carriage/link/stopRequest.h"
#include "carriage/link/usbCommands.h"
#include "carriage/link/Videdid820.h"
#include "core/program/runMode.h"
#include "machines/axisSigns.h"
#include "pattern/files/Encryption.h"

namespace {

void forgetTheLink() {
    // The ports are closed while the link state, which points to the bus, is still in place; the
    // next line clears it.
    rvCalibrate::closeFtdiPorts();
    usbLink::state = {};
    usbCommands::state = {};
    commandPages::state = {};
    controllerOrigin::state = {};
    ControllerReply::state = {};
    DisplayUtils::state = {};
    Videdid820::state = {};
    stopRequest::state = {};
    axisSigns::state = {};
    carriageMove::state = {};
    carriagePlace::state = {};
    motors::state = {};
    moveTo::state = {};
    RecordFunctions::state = {};
    RecordState::state = {};
    rvCalibrate::state = {};
    sewingRun::state = {};
}

}  // namespace

// The old mode is read in the initializer, before the body sets the normal one.
SimulatedBus::SimulatedBus() : previousMode(Encryption::state.operatingMode) {
    forgetTheLink();
    Encryption::setOperatingMode(runMode::normal);
    ports.devices = {&controller};
    usbLink::state.ports = &ports;
}

// The body runs before the members are destroyed. This matters because a port writes to its device
// when it closes.
SimulatedBus::~SimulatedBus() {
    forgetTheLink();
    Encryption::setOperatingMode(previousMode);
}

void SimulatedBus::addDisplay() {
    ports.devices.push_back(&display);
    usbLink::state.editionName = "WITH DISPLAY";
}
