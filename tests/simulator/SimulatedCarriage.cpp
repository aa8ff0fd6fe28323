#include "simulator/SimulatedCarriage.h"

#include "core/text/numbers.h"
#include "machine/link/deviceLink.h"
#include "machine/models/SewModelHolder.h"

SimulatedCarriage::SimulatedCarriage() {
    controller.sliderId = numbers::toInt(SewModelHolder::sliderIdVal());
    FTutils::FT_OpenDevice();
    controller.clearLog();
}

SimulatedCarriage::~SimulatedCarriage() = default;
