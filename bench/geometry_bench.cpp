// What happens to every stitch of the largest design: it is set at its distance from the one before, and held
// against the polygon of a region.
#include "geometry/lines/angles.h"
#include "geometry/lines/stitchSteps.h"
#include "geometry/points/mathBasics.h"

#include <benchmark/benchmark.h>
#include <random>
#include <vector>

namespace {

// Times two calculations on 500,000 items: the next stitch point along a zigzag, and whether a
// random point lies in a star-shaped polygon. Each is compared with a simpler loop over as many
// items, which takes one distance for a stitch or one comparison of heights for a corner. The
// random points are made once from a fixed seed and shared by both polygon benchmarks.
constexpr int stitches = 500000;

// A zigzag across the quilt, whose every edge takes a few stitches.
void makeStitches(benchmark::State& state) {
    for (auto _ : state) {
        MyPoint last{0, 0};
        for (int i = 0; i < stitches; ++i) {
            const MyPoint start{last.x + 0.03F, last.y};
            // Even numbers go down by 1 and odd ones up: the first edge runs from (0.03, 0) to
            // (0.03, -1). As each edge starts beside the last result, the calls form a chain and
            // none can be left out.
            const MyPoint end{start.x, start.y + (i % 2 ? 1.0F : -1.0F)};
            last = MyMath::getNextStitchPoint(last, start, end, 0.1F);
        }
        benchmark::DoNotOptimize(last);
    }
    state.counters["allowed"] = 5;
}
BENCHMARK(makeStitches)->Name("makeStitches/measured")->Unit(benchmark::kMillisecond);

void measureSteps(benchmark::State& state) {
    for (auto _ : state) {
        MyPoint last{0, 0};
        // Each distance goes into last.x, which the next one needs, so the compiler can't drop
        // any. The factor keeps the steps small: at i = 400,000 the distance is about 400,000 and
        // adds 0.0004.
        for (int i = 0; i < stitches; ++i)
            last.x += MyMath::toSingle(MyMath::distancePoints(last, {1, static_cast<float>(i)}) * 1e-9);
        benchmark::DoNotOptimize(last);
    }
}
BENCHMARK(measureSteps)->Name("makeStitches/baseline")->Unit(benchmark::kMillisecond);

const std::vector<MyPoint>& places() {
    static const auto points = [] {
        std::mt19937 random(1);
        std::uniform_real_distribution<float> coordinate(0, 40);
        std::vector<MyPoint> result(stitches);
        for (MyPoint& point : result)
            point = {coordinate(random), coordinate(random)};
        return result;
    }();
    return points;
}

std::vector<MyPoint> region() {
    std::vector<MyPoint> polygon;
    for (int i = 0; i < 60; ++i) {
        // Corners 6 degrees apart, alternately 14 and 8 from (20, 20), make a star with 30 tips;
        // corner 0 is at (34, 20). It spans 6 to 34 in a field of 0 to 40, so places fall both
        // inside and outside.
        const double radius = i % 2 ? 8 : 14;
        polygon.push_back(MyMath::toPoint(20 + radius * std::cos(i * MyMath::pi / 30),
                                          20 + radius * std::sin(i * MyMath::pi / 30)));
    }
    return polygon;
}

void sortOut(benchmark::State& state) {
    const auto polygon = region();
    for (auto _ : state) {
        int inside = 0;
        for (const MyPoint place : places())
            inside += MyMath::pointInPolygon(polygon, place);
        benchmark::DoNotOptimize(inside);
    }
    state.counters["allowed"] = 6;
}
BENCHMARK(sortOut)->Name("pointInPolygon/measured")->Unit(benchmark::kMillisecond);

void compareHeights(benchmark::State& state) {
    const auto polygon = region();
    for (auto _ : state) {
        int above = 0;
        for (const MyPoint place : places()) {
            // Looks at all 60 corners for each place, without leaving early: 30 million
            // comparisons a round.
            for (const MyPoint corner : polygon)
                above += corner.y > place.y;
        }
        benchmark::DoNotOptimize(above);
    }
}
BENCHMARK(compareHeights)->Name("pointInPolygon/baseline")->Unit(benchmark::kMillisecond);

}  // namespace
