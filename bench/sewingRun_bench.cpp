// A run must take no longer for a stitch or a section because the design is large. The clock jumps, so only
// the program's own work counts, with that of the simulated controller.
#include "carriage/control/runState.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/run/sewingRun.h"
#include "simulator/SimulatedCarriage.h"
#include "support/installFolder.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int stitchesPerSection = 100;

// Lines to and fro, with half an inch between them.
void layOut(int sections) {
    activeJob::state.activeJobType = activeJob::placementScreen;
    plotObject::shared().init();
    plotObject::shared().loadArea(0, 0, 42, 12);
    auto& lines = plotObject::shared().aryA.lines;
    for (int section = 0; section < sections; ++section) {
        const auto place = [section](int stitch) {
            const int along = section % 2 == 0 ? stitch : stitchesPerSection - stitch;
            return MyPoint{1 + 0.1F * along, 1 + 0.5F * (section % 2)};
        };
        const MyPoint from = place(0), to = place(stitchesPerSection);
        lines.push_back({from.x, from.y, to.x, to.y});
    }
    rvQuiltTransformations::doPlacement();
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
