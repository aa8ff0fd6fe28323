// The largest design, kept out of ten regions and joined along their outlines.
#include "oneDraw.h"
#include "pattern/plot/stitchCutting.h"
#include "sewing/clipping/trimming.h"

namespace {

/// Flowers of 50 corners in a row; some overlap their neighbours.
clipping::Paths flowers() {
    clipping::Paths regions(10);
    for (int i = 0; i < 10; ++i) {
        for (int corner = 0; corner < 50; ++corner) {
            // The radius swings between 1.7 and 2.7, five times around.
            const float angle = 6.2831853F * corner / 50, radius = 2.2F + 0.5F * std::sin(5 * angle);
            // Neighbouring centres, such as (3, 4.5) and (7, 7.5), are 5 apart, less than two of
            // the largest radii. The flowers reach from 0.3 to 41.7 across and stay inside the 42
            // by 12 boundary of the job.
            regions[i].push_back(
                {3 + 4 * i + radius * std::cos(angle), 4.5F + 3 * (i % 2) + radius * std::sin(angle)});
        }
    }
    return regions;
}

void trimAndArrange(benchmark::State& state) {
    const clipping::Paths pattern = clipping::splitAtBreaks(linesToPath(wanderingStitches()));
    const clipping::TrimJob job{pattern, flowers(), {{0, 0}, {42, 0}, {42, 12}, {0, 12}}};
    for (auto _ : state) {
        const auto trimmed = clipping::trimAndArrange(job);
        // Another mode would mean that the costly arranging was not part of the time. The text of
        // the paths, made below, is part of it.
        if (trimmed->mode != "SEWCONTINUOUS") state.SkipWithError("Nothing was arranged.");
        benchmark::DoNotOptimize(clipping::pathsText(trimmed->paths));
    }
    state.counters["allowed"] = 2.5;
}

}  // namespace

BENCHMARK(trimAndArrange)->Name("trimAndArrange/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("trimAndArrange/baseline")->Unit(benchmark::kMillisecond);
