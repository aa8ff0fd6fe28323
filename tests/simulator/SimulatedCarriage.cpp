/*
 * Opens the simulated controller through the program's own link code and gives the program the
 * conversion factors that a calibration would have left.
 */
#include "simulator/SimulatedCarriage.h"

#include "carriage/control/RecordFunctions.h"
#include "carriage/control/rvCalibrate.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/deviceLink.h"
#include "core/text/numbers.h"
#include "machines/SewModelHolder.h"

SimulatedCarriage::SimulatedCarriage() {
    controller.sliderId = numbers::toInt(SewModelHolder::sliderIdVal());
    FTutils::FT_OpenDevice();
    // Equal to the default motorCountsPerInch of both simulated axes.
    rvCalibrate::state.motorTicksPerInchX = rvCalibrate::state.motorTicksPerInchY = 2286;
    ControllerReply::hooks.noteSewOnReply = RecordFunctions::noteSewOnReply;
    controller.clearLog();
}

SimulatedCarriage::~SimulatedCarriage() = default;
