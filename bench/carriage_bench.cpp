// A run waits for the controller most of its hours: that must leave the processor alone.
#include "carriage/link/ControllerReply.h"
#include "carriage/link/deviceLink.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"
#include "platform/clock.h"
#include "simulator/SimulatedController.h"

#include <benchmark/benchmark.h>

namespace {

/// Half a second for CTS, as with a full queue, and half a second for the reply. Measured is processor time.
void waitOneSecond(benchmark::State& state) {
    SimulatedController controller;
    SimulatedPorts ports;
    ports.devices = {&controller};
    usbLink::state.ports = &ports;
    FTutils::FT_OpenDevice();
    controller.faults.replyDelay = 475;
    platform::Timer queueHasRoom([&] { controller.faults.ctsStuck = false; });
    for (auto _ : state) {
        controller.faults.ctsStuck = true;
        queueHasRoom.start(500);
        usbCommands::sendUsbCommand("REPORT ENCODER POSITION");
        if (!USBUtils::waitForReply()) state.SkipWithError("no reply");
    }
    rvCalibrate::closeFtdiPorts();
    usbLink::state = {};
    state.counters["allowed"] = 0.05;
}

void oneSecond(benchmark::State& state) {
    for (auto _ : state)
        state.SetIterationTime(1);
}

BENCHMARK(waitOneSecond)->Name("waitForCarriage/measured")->Iterations(1)->Repetitions(3);
BENCHMARK(oneSecond)->Name("waitForCarriage/baseline")->Iterations(1)->Repetitions(3)->UseManualTime();

}  // namespace
