#include "simulator/SimulatedCarriage.h"

#include "core/text/numbers.h"
#include "machine/carriage/RecordFunctions.h"
#include "machine/carriage/rvCalibrate.h"
#include "machine/link/ControllerReply.h"
#include "machine/link/deviceLink.h"
#include "machine/models/SewModelHolder.h"

SimulatedCarriage::SimulatedCarriage() {
    controller.sliderId = numbers::toInt(SewModelHolder::sliderIdVal());
    FTutils::FT_OpenDevice();
    rvCalibrate::state.motorTicksPerInchX = rvCalibrate::state.motorTicksPerInchY = 2286;
    ControllerReply::hooks.noteSewOnReply = RecordFunctions::noteSewOnReply;
    controller.clearLog();
}

SimulatedCarriage::~SimulatedCarriage() = default;
