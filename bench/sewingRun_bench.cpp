// A run must take no longer for a stitch or a section because the design is large. The clock jumps, so only
// the program's own work counts, with that of the simulated controller.
#include "machine/carriage/runState.h"
#include "machine/run/sewingRun.h"
#include "pattern/plot/plotObject.h"
#include "simulator/SimulatedCarriage.h"
#include "support/installFolder.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int stitchesPerSection = 100;

// Zigzags, to and fro, with half an inch between them.
void layOut(int sections) {
    auto& lines = plotObject::shared().stitchAry.lines;
    lines.clear();
    for (int section = 0; section < sections; ++section) {
        const auto place = [section](int stitch) {
            const int along = section % 2 == 0 ? stitch : stitchesPerSection - stitch;
            return MyPoint{1 + 0.08F * along, 1 + 0.5F * (section % 2) + 0.06F * (along / 10 % 2)};
        };
        for (int stitch = 0; stitch < stitchesPerSection; ++stitch)
            lines.push_back({place(stitch).x, place(stitch).y, place(stitch + 1).x, place(stitch + 1).y});
    }
}

void sew(benchmark::State& state, int sections) {
    const TemporaryInstallFolder folder;
    for (auto _ : state) {
        SimulatedCarriage carriage;
        layOut(sections);
        rvControlPanelProcs::sewingStartPositionFromCarriage();
        rvControlPanelProcs::startSewing();
        if (sewingRun::state.runState != sewingRun::RunState::finished ||
            std::ssize(carriage.controller.moves()) < sections * stitchesPerSection)
            state.SkipWithError("not all was sewn");
    }
    state.counters["allowed"] = 2.3;
}

BENCHMARK_CAPTURE(sew, whole, 5000)->Name("sewTwiceTheRun/measured")->Repetitions(2);
BENCHMARK_CAPTURE(sew, half, 2500)->Name("sewTwiceTheRun/baseline")->Repetitions(2);

}  // namespace
