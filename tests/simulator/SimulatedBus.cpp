#include "simulator/SimulatedBus.h"

#include "core/program/runMode.h"
#include "machine/carriage/carriageMove.h"
#include "machine/carriage/carriagePlace.h"
#include "machine/carriage/motors.h"
#include "machine/carriage/moveTo.h"
#include "machine/carriage/RecordFunctions.h"
#include "machine/carriage/runState.h"
#include "machine/link/commandPages.h"
#include "machine/link/controllerOrigin.h"
#include "machine/link/ControllerReply.h"
#include "machine/link/deviceLink.h"
#include "machine/link/DisplayUtils.h"
#include "machine/link/linkState.h"
#include "machine/link/stopRequest.h"
#include "machine/link/usbCommands.h"
#include "machine/link/Videdid820.h"
#include "machine/models/axisSigns.h"
#include "pattern/files/Encryption.h"

namespace {

void forgetTheLink() {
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

SimulatedBus::SimulatedBus() : previousMode(Encryption::state.operatingMode) {
    forgetTheLink();
    Encryption::setOperatingMode(runMode::normal);
    ports.devices = {&controller};
    usbLink::state.ports = &ports;
}

SimulatedBus::~SimulatedBus() {
    forgetTheLink();
    Encryption::setOperatingMode(previousMode);
}

void SimulatedBus::addDisplay() {
    ports.devices.push_back(&display);
    usbLink::state.editionName = "WITH DISPLAY";
}
