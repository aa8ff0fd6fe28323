// Turning a pattern of 100,000 curves into one path, as on opening it, against a bare loop that works out the
// same points.
#include "geometry/curves/curveWeights.h"
#include "geometry/curves/segFlattener.h"

#include <benchmark/benchmark.h>
#include <cmath>
#include <random>

namespace {

// Times turning 100,000 joined curves into one list of points, splines and arcs separately, by
// segFlattener and by loops that do just the arithmetic for 50 points a curve. The curves of each
// type are made once and shared by the measured and the bare benchmark. Each round starts a new
// path, which the bare loops allocate in one piece.
constexpr int steps = 50;
constexpr int count = 100'000;

// Each curve starts where the last one ended.
const std::vector<Segment>& pattern(int type) {
    // The generator starts afresh in each call, so splines and arcs get the same random
    // coordinates and differ only in their line type.
    static const auto make = [](int lineType) {
        std::mt19937 random(1);
        std::uniform_real_distribution<float> step(-0.5F, 0.5F);
        std::vector<Segment> segments(count);
        MyPoint at{50, 50};
        for (Segment& segment : segments) {
            const MyPoint next{at.x + step(random), at.y + step(random)};
            // The first handle lies within 0.5 of the start and the second within 0.5 of the end,
            // in each direction.
            segment.makeSeg(lineType, at.x, at.y, at.x + step(random), at.y + step(random),
                            next.x + step(random), next.y + step(random), next.x, next.y, 0);
            at = next;
        }
        return segments;
    };
    // Both sets are made at the first call, whichever type it asks for. As the benchmarks call
    // this before their loops, the making is never timed.
    static const auto splines = make(Segment::spline);
    static const auto arcs = make(Segment::arc);
    return type == Segment::arc ? arcs : splines;
}

void splines(benchmark::State& state) {
    const auto& segments = pattern(Segment::spline);
    for (auto _ : state) {
        std::vector<MyPoint> path;
        for (const Segment& segment : segments)
            segFlattener::getSplinePoints(path, segment, steps);
        benchmark::DoNotOptimize(path.data());
    }
    state.counters["allowed"] = 3;
}
BENCHMARK(splines)->Name("flattenSplines/measured")->Unit(benchmark::kMillisecond);

void bareSplines(benchmark::State& state) {
    const auto& segments = pattern(Segment::spline);
    for (auto _ : state) {
        // Room for 5,000,000 points. The pointer below runs through them unchecked, so the inner
        // loop must write exactly steps points for each segment.
        std::vector<MyPoint> path(count * steps);
        MyPoint* point = path.data();
        for (const Segment& s : segments) {
            // From 2 to 100 in twos makes 50 points, the value of steps; change the two together.
            // The weights apply in the order start, first handle, second handle, end.
            for (int i = 2; i <= 100; i += 2) {
                const auto& w = curveWeights[i].cubic;
                *point++ = {static_cast<float>(s.Vx1 * w[0] + s.Hx1 * w[1] + s.Hx2 * w[2] + s.Vx2 * w[3]),
                            static_cast<float>(s.Vy1 * w[0] + s.Hy1 * w[1] + s.Hy2 * w[2] + s.Vy2 * w[3])};
            }
        }
        benchmark::DoNotOptimize(path.data());
    }
}
BENCHMARK(bareSplines)->Name("flattenSplines/baseline")->Unit(benchmark::kMillisecond);

void arcs(benchmark::State& state) {
    const auto& segments = pattern(Segment::arc);
    for (auto _ : state) {
        std::vector<MyPoint> path;
        for (const Segment& segment : segments)
            segFlattener::getArc(path, segment, steps);
        benchmark::DoNotOptimize(path.data());
    }
    state.counters["allowed"] = 0.6;
}
BENCHMARK(arcs)->Name("flattenArcs/measured")->Unit(benchmark::kMillisecond);

// Any circle will do: the time goes into its sines.
void bareArcs(benchmark::State& state) {
    const auto& segments = pattern(Segment::arc);
    for (auto _ : state) {
        std::vector<MyPoint> path(count * steps);
        MyPoint* point = path.data();
        for (const Segment& s : segments) {
            for (int i = 1; i <= steps; ++i) {
                // Starting from a coordinate makes the angles differ between segments, so the
                // sines can't be worked out once for all of them.
                const double angle = s.Hx1 + i * 0.1;
                *point++ = {static_cast<float>(s.Vx1 + std::cos(angle)),
                            static_cast<float>(s.Vy1 + std::sin(angle))};
            }
        }
        benchmark::DoNotOptimize(path.data());
    }
}
BENCHMARK(bareArcs)->Name("flattenArcs/baseline")->Unit(benchmark::kMillisecond);

}  // namespace
