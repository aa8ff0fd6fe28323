// Cutting a design of 500,000 lines into bands that are ready for sewing, against bare loops over the same
// lines: for a quilt of long sections, and for one of loose lines, each a section of its own.
#include "geometry/lines/clippingBox.h"
#include "pattern/slices/SlicedQuilt.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <random>

namespace {

constexpr int bands = 10;
constexpr int linesInABand = 50'000;
// 90 wide and 10 * 10 = 100 high, so the ten bands fill it exactly.
constexpr SliceBox quilt{0, 0, 90, 10 * bands};

// A section of so many lines runs a little over the sides of the quilt.
std::vector<PlotLine> makeBand(int band, int linesInASection) {
    // The number of the band is the seed, so a band gets the same lines whenever it is made, and
    // different bands differ.
    std::mt19937 random(band);
    std::uniform_real_distribution<float> x(-1, 91);
    std::uniform_real_distribution<float> y(10.0F * band, 10.0F * band + 10);
    std::vector<PlotLine> lines;
    MyPoint at;
    for (int i = 0; i < linesInABand; ++i) {
        // With 1 line to a section each line starts at a new random point. With 1000, a band of
        // 50,000 lines falls into 50 sections, and within one a line starts where the last ended.
        if (i % linesInASection == 0) at = {x(random), y(random)};
        const MyPoint next{x(random), y(random)};
        lines.push_back({at.x, at.y, next.x, next.y});
        at = next;
    }
    return lines;
}

// Both designs are made at the first call and then shared, so the measured run and its baseline
// cut the same lines. Callers fetch them before their loop to keep this out of the timing. A count
// other than 1 gets the sections of 1000 lines.
const std::vector<std::vector<PlotLine>>& design(int linesInASection) {
    static const auto make = [](int count) {
        std::vector<std::vector<PlotLine>> lines;
        for (int band = 0; band < bands; ++band)
            lines.push_back(makeBand(band, count));
        return lines;
    };
    static const auto loose = make(1);
    static const auto joined = make(1000);
    return linesInASection == 1 ? loose : joined;
}

void slicing(benchmark::State& state, int linesInASection) {
    const auto& lines = design(linesInASection);
    for (auto _ : state) {
        // A new quilt for each pass, so that no pass starts with the slices of the one before.
        SlicedQuilt sliced;
        sliced.init(quilt);
        for (int band = 0; band < bands; ++band) {
            sliced.addSlice(lines[band], {0, 10.0 * band, 90, 10.0 * band + 10});
            // Bands count from 0 and slices from 1: band 0 is slice 1, and band 9 is slice 10.
            sliced.getSlice(band + 1)->setPatternExtents();
        }
        sliced.clipAtBorders();
        sliced.Optimize(true, true, true, true);
        std::vector<PlotLine> table;
        for (int band = 1; band <= bands; ++band)
            sliced.getSliceData(table, band, false);
        // Keeps the compiler from dropping work whose result is not used otherwise.
        benchmark::DoNotOptimize(table.data());
    }
    // Loose lines get the larger figure, 6 against 2.5.
    state.counters["allowed"] = linesInASection == 1 ? 6 : 2.5;
}

PlotLine rounded(const PlotLine& line, int decimals) {
    return {numbers::roundTo(line.x1, decimals), numbers::roundTo(line.y1, decimals),
            numbers::roundTo(line.x2, decimals), numbers::roundTo(line.y2, decimals)};
}

// Clips each line and keeps it, rounded as the slices do.
void bareClipping(benchmark::State& state, int linesInASection) {
    const auto& lines = design(linesInASection);
    for (auto _ : state) {
        clippingBox region;
        // The same rectangle as quilt, written out as 90 by 100.
        region.setRegion(0, 0, 90, 10 * bands);
        std::vector<PlotLine> table;
        for (const auto& band : lines) {
            for (const PlotLine& whole : band) {
                // Four decimals go into the clipping and three into the table.
                PlotLine line = rounded(whole, 4);
                // A line is kept when both calls succeed. The second is not made once the first
                // has failed.
                if (region.clipSegment(line.x1, line.y1, line.x2, line.y2) &&
                    region.getClippedSegment(line.x1, line.y1, line.x2, line.y2))
                    table.push_back(rounded(line, 3));
            }
        }
        benchmark::DoNotOptimize(table.data());
    }
}

// The captured number picks the design, so it must be the same for a measured run and its
// baseline.
BENCHMARK_CAPTURE(slicing, joined, 1000)->Name("slicing/measured")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(bareClipping, joined, 1000)->Name("slicing/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(slicing, loose, 1)->Name("slicingLooseLines/measured")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(bareClipping, loose, 1)->Name("slicingLooseLines/baseline")->Unit(benchmark::kMillisecond);

}  // namespace
