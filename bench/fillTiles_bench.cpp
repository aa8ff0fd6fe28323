// Whether the work on fill tiles and placed patterns grows no faster than the design: each time twice as
// large a one against one of the usual size.
#include "geometry/PointListUtils.h"
#include "geometry/shapes/pointByRatio.h"

#include <benchmark/benchmark.h>
#include <cmath>
#include <random>

namespace {

// A wavy loop, run through once.
std::vector<MyPoint> loop(std::size_t size) {
    std::vector<MyPoint> path;
    // Runs to size inclusive, and the remainder turns the last index into 0: the final point
    // equals the first and closes the loop, with size + 1 points in all.
    for (std::size_t i = 0; i <= size; ++i) {
        const double angle = 6.283185307179586 * static_cast<double>(i % size) / static_cast<double>(size);
        // Forty waves around, with the radius between 4.8 and 5.2.
        const double radius = 5 + 0.2 * std::sin(angle * 40);
        path.push_back(
            {static_cast<float>(radius * std::cos(angle)), static_cast<float>(radius * std::sin(angle))});
    }
    return path;
}

void chainSections(benchmark::State& state, std::size_t size) {
    std::mt19937 random(1);
    std::uniform_real_distribution<float> place(0, 100);
    std::vector<PointListUtils::EndPoints> sections(size);
    // Short level sections, each 1 long, begin anywhere in a square of 100 by 100. The fixed seed
    // gives the same ones in every run.
    for (auto& [first, last] : sections) {
        first = {place(random), place(random)};
        last = {first.x + 1, first.y};
    }
    for (auto _ : state)
        benchmark::DoNotOptimize(PointListUtils::chainSections(sections, {}));
}

void cutTile(benchmark::State& state, std::size_t size) {
    const auto text = PointListUtils::joinTile({loop(size)});
    for (auto _ : state) {
        // A fresh copy for each round, so that none starts from a tile the call before has
        // changed. The copying counts towards the time.
        auto tile = text;
        benchmark::DoNotOptimize(PointListUtils::makeTileContinuous(tile, 0.001F));
    }
}

void measurePattern(benchmark::State& state, std::size_t size) {
    // The two functions below take the same path in different forms, as points and as text; both
    // are made before the clock runs.
    const auto path = loop(size);
    const auto text = PointListUtils::pointArrayToList(path);
    for (auto _ : state) {
        benchmark::DoNotOptimize(PointListUtils::findMajorAxis(path));
        benchmark::DoNotOptimize(PointListUtils::getPointListThickness(text, 0.001F));
    }
}

void mapPattern(benchmark::State& state, std::size_t size) {
    // A square of 12 by 12, each side beginning where the last one ended. The loop, at most 5.2
    // from the middle, lies wholly inside.
    const pointSegment sides[] = {
        {{-6, -6}, {6, -6}}, {{6, -6}, {6, 6}}, {{6, 6}, {-6, 6}}, {{-6, 6}, {-6, -6}}};
    const auto path = loop(size);
    for (auto _ : state) {
        for (const MyPoint point : path) {
            pointByRatio ratios;
            // Must come before getTransformedPoint(), which is given only the sides and knows the
            // point through what findSeg() left in the object.
            ratios.findSeg(point, sides);
            benchmark::DoNotOptimize(ratios.getTransformedPoint(sides));
        }
    }
}

// Registers the work twice, with double the size as measured and the plain size as baseline. Work
// in proportion to the size then takes 2 times as long and quadratic work 4 times; 2.8 lies
// between them.
void compare(const std::string& name, void (*work)(benchmark::State&, std::size_t), std::size_t size) {
    // Captured by value, because the benchmarks run long after compare() has returned.
    const auto twice = [=](benchmark::State& state) {
        work(state, 2 * size);
        state.counters["allowed"] = 2.8;
    };
    const auto once = [=](benchmark::State& state) { work(state, size); };
    benchmark::RegisterBenchmark((name + "/measured").c_str(), twice)->Unit(benchmark::kMillisecond);
    benchmark::RegisterBenchmark((name + "/baseline").c_str(), once)->Unit(benchmark::kMillisecond);
}

// Initialising this constant is what registers the benchmarks, before main() runs them.
const bool registered = [] {
    compare("chainTwiceTheSections", chainSections, 10000);
    compare("cutATileTwiceAsLong", cutTile, 50000);
    compare("measureAPatternTwiceAsLong", measurePattern, 50000);
    compare("mapAPatternTwiceAsLong", mapPattern, 50000);
    return true;
}();

}  // namespace
