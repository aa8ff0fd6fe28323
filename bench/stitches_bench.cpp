// From the path of the largest design to its stitches within the safe area, against a bare loop that works
// out the same points.
#include "geometry/paths/stitchMaking.h"
#include "geometry/points/sewingValues.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <cmath>
#include <random>

namespace {

// A design that wanders across the safe area and now and then beyond it, its points a fraction of a stitch or
// a few stitches apart.
std::vector<MyPoint> design(std::size_t size, float reach) {
    std::mt19937 random(1);
    std::uniform_real_distribution<float> turn(-0.5F, 0.5F);
    std::vector<MyPoint> path;
    float x = 21, y = 6, direction = 0;
    while (path.size() < size) {
        direction += turn(random);
        if (x < -1 || x > 43 || y < -1 || y > 13) direction = std::atan2(6 - y, 21 - x);
        x += reach * std::cos(direction);
        y += reach * std::sin(direction);
        path.push_back({x, y});
        if (path.size() % 1000 == 0) path.push_back({penUp, penUp});
    }
    return path;
}

void makeStitches(benchmark::State& state, float reach) {
    const auto path = design(500000, reach);
    for (auto _ : state)
        benchmark::DoNotOptimize(PointListUtils::makeClippedStitches(path));
    state.counters["allowed"] = 4;
}

// The part of an edge within the safe area as two fractions of its length.
bool clip(MyPoint start, double dx, double dy, double& from, double& to) {
    const auto& sewing = sewingValues::state;
    const double distances[][2] = {{-dx, start.x},
                                   {dx, sewing.safeAreaWidth - double{start.x}},
                                   {-dy, start.y},
                                   {dy, sewing.safeAreaHeight - double{start.y}}};
    from = 0;
    to = 1;
    for (const auto& [toward, room] : distances) {
        if (toward == 0 && room < 0) return false;
        if (toward < 0) from = std::max(from, room / toward);
        if (toward > 0) to = std::min(to, room / toward);
    }
    return from < to;
}

void sewEdges(benchmark::State& state, float reach) {
    const auto path = design(500000, reach);
    const double step = sewingValues::state.stitchLength();
    for (auto _ : state) {
        std::vector<MyPoint> stitches;
        double rest = 0;  // how far along the path the next stitch is
        for (std::size_t i = 1; i < path.size(); ++i) {
            if (isPenUp(path[i]) || isPenUp(path[i - 1])) continue;
            const double dx = double{path[i].x} - path[i - 1].x;
            const double dy = double{path[i].y} - path[i - 1].y;
            double from = 0, to = 0;
            if (!clip(path[i - 1], dx, dy, from, to)) continue;
            const double length = std::sqrt(dx * dx + dy * dy);
            double along = from * length + rest;
            for (; along < to * length; along += step) {
                stitches.push_back({static_cast<float>(path[i - 1].x + dx * along / length),
                                    static_cast<float>(path[i - 1].y + dy * along / length)});
            }
            rest = along - to * length;
        }
        benchmark::DoNotOptimize(stitches);
    }
}

BENCHMARK_CAPTURE(makeStitches, fine, 0.03F)
    ->Name("stitchesOfCurves/measured")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(sewEdges, fine, 0.03F)->Name("stitchesOfCurves/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(makeStitches, coarse, 0.25F)
    ->Name("stitchesOfLines/measured")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(sewEdges, coarse, 0.25F)->Name("stitchesOfLines/baseline")->Unit(benchmark::kMillisecond);

}  // namespace
