// What a person waits for when the largest design is opened for placing, and after each corner that is moved.
#include "DesignFile.h"
#include "placement/box/placementBox.h"

namespace {

// A new box for each turn makes every reading start from an empty state, while the file is made
// once, outside the timing.
void analysePattern(benchmark::State& state) {
    const DesignFile file;
    for (auto _ : state) {
        placementBox box;
        // SkipWithError marks the run as failed but does not leave the body: initWithBlock still
        // runs in this turn.
        if (!box.readPattern(true, false)) state.SkipWithError("The design was not read.");
        box.initWithBlock(42, 12);
    }
    state.counters["allowed"] = 5;
}

// Reading, method and margins are set up once; the loop times the corner, fetching the placed
// points and measuring them.
void placeInBox(benchmark::State& state) {
    const DesignFile file;
    placementBox box;
    box.readPattern(true, false);
    box.initPlacement("Four Points", "Fit", 42, 12);
    box.setMargins("SET", -0.25F, -0.25F);
    for (auto _ : state) {
        box.moveCorner({.place = {}, .carriage = {1, 1}}, box.placementMethod, box.fillMethod);
        const auto placed = box.getPlacedData();
        box.measurePlaced(placed);
        // Overwritten in each turn, so the result shows the count of the last one.
        state.counters["points"] = static_cast<double>(placed.size());
    }
    state.counters["allowed"] = 0.06;
}

}  // namespace

BENCHMARK(analysePattern)->Name("analysePattern/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("analysePattern/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(placeInBox)->Name("placeInBox/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("placeInBox/baseline")->Unit(benchmark::kMillisecond);
