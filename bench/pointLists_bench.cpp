// Reading and writing the point list of the largest design, against nothing but its numbers.
#include "geometry/PointListUtils.h"

#include <array>
#include <benchmark/benchmark.h>
#include <charconv>
#include <random>

namespace {

const std::vector<MyPoint>& design() {
    static const auto points = [] {
        std::mt19937 random(1);
        std::uniform_int_distribution<int> step(-600, 600);
        std::vector<MyPoint> path;
        int x = 50000, y = 50000;
        while (path.size() < 500000) {
            x += step(random);
            y += step(random);
            path.push_back({x / 10000.0F, y / 10000.0F});
            if (path.size() % 1000 == 0) path.push_back({penUp, penUp});
        }
        return path;
    }();
    return points;
}

const std::string& designText() {
    static const auto text = PointListUtils::pointArrayToList(design());
    return text;
}

void readList(benchmark::State& state) {
    for (auto _ : state)
        benchmark::DoNotOptimize(PointListUtils::pointListToArray(designText()));
    state.counters["allowed"] = 2.5;
}
BENCHMARK(readList)->Name("readPointList/measured")->Unit(benchmark::kMillisecond);

void readNumbers(benchmark::State& state) {
    const std::string& text = designText();
    for (auto _ : state) {
        const char* const end = text.data() + text.size();
        for (const char* c = text.data(); c < end;) {
            float value = 0;
            const auto [next, error] = std::from_chars(c, end, value);
            benchmark::DoNotOptimize(value);
            c = next + 1;
        }
    }
}
BENCHMARK(readNumbers)->Name("readPointList/baseline")->Unit(benchmark::kMillisecond);

void writeList(benchmark::State& state) {
    for (auto _ : state)
        benchmark::DoNotOptimize(PointListUtils::pointArrayToList(design()));
    state.counters["allowed"] = 2.5;
}
BENCHMARK(writeList)->Name("writePointList/measured")->Unit(benchmark::kMillisecond);

void writeNumbers(benchmark::State& state) {
    for (auto _ : state) {
        std::array<char, 32> buffer;
        for (const MyPoint& point : design()) {
            for (const float value : {point.x, point.y})
                benchmark::DoNotOptimize(std::to_chars(buffer.data(), buffer.data() + buffer.size(), value));
            benchmark::ClobberMemory();
        }
    }
}
BENCHMARK(writeNumbers)->Name("writePointList/baseline")->Unit(benchmark::kMillisecond);

}  // namespace
