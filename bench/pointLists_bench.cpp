// Reading and writing the point list of the largest design, against nothing but its numbers.
#include "designs.h"
#include "geometry/PointListUtils.h"

#include <array>
#include <benchmark/benchmark.h>
#include <charconv>

namespace {

// Every thousandth point becomes a pen-up mark, so the list falls into many sections as a design's
// would. Counting starts at 1000, which leaves the first point in place.
const std::vector<MyPoint>& design() {
    static const auto points = [] {
        auto path = randomPath();
        for (std::size_t i = 1000; i < path.size(); i += 1000)
            path[i] = {penUp, penUp};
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

// Walks the same text as readList but keeps nothing, so the difference is the cost of building the
// points.
void readNumbers(benchmark::State& state) {
    const std::string& text = designText();
    for (auto _ : state) {
        const char* const end = text.data() + text.size();
        for (const char* c = text.data(); c < end;) {
            float value = 0;
            const auto [next, error] = std::from_chars(c, end, value);
            benchmark::DoNotOptimize(value);
            // from_chars stops at the first character that is not part of the number, and the
            // extra one steps over a single separator. Where no number can be read, next equals c,
            // so the loop still moves on and comes to an end.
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
        // One buffer for all numbers; 32 characters are more than the shortest text of a float
        // needs.
        std::array<char, 32> buffer;
        for (const MyPoint& point : design()) {
            for (const float value : {point.x, point.y})
                benchmark::DoNotOptimize(std::to_chars(buffer.data(), buffer.data() + buffer.size(), value));
            // Makes the compiler treat the buffer as read, so that the writing is not dropped.
            benchmark::ClobberMemory();
        }
    }
}
BENCHMARK(writeNumbers)->Name("writePointList/baseline")->Unit(benchmark::kMillisecond);

}  // namespace
