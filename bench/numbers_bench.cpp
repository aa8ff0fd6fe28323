// Numbers as text and back, and long numbered lists: every design that is opened or saved goes through them.
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"

#include <array>
#include <benchmark/benchmark.h>
#include <charconv>
#include <cmath>
#include <random>

namespace {

// Measures the conversion of a million numbers to text and back, as float and as double, against
// bare to_chars and from_chars, and the reading of a numbered list against a list a tenth as long.
// The coordinates are made once for each number type and written once as comma-separated text,
// whose pieces the reading benchmarks share. So both of a pair work on the same values.
constexpr int howMany = 1'000'000;

// Stitch coordinates in inches: floats that carry all their digits, and some that people typed.
template <typename Number>
const std::vector<Number>& coordinates() {
    static const auto values = [] {
        // The fixed seed gives the same values in every run, and the float list holds the same
        // places as the double list, only rounded to float.
        std::mt19937 random(7);
        std::uniform_real_distribution<double> inches(-20, 120);
        std::vector<Number> made(howMany);
        for (int i = 0; i < howMany; ++i) {
            const double value = inches(random);
            // Every eighth value is rounded to a quarter inch, as a person would type it: 17.3
            // becomes 69.2 quarters, then 69, then 17.25.
            made[i] = static_cast<Number>(i % 8 == 0 ? std::round(value * 4) / 4 : value);
        }
        return made;
    }();
    return values;
}

template <typename Number>
const std::vector<std::string_view>& writtenCoordinates() {
    // The pieces are views into this string, so it has to be static as well and must not change
    // after the split.
    static const auto text = [] {
        std::string joined;
        for (const Number value : coordinates<Number>()) {
            numbers::append(joined, value);
            joined += ',';
        }
        return joined;
    }();
    // Without the comma that follows the last number, the pieces match the numbers one for one.
    static const auto pieces = text::split(std::string_view(text).substr(0, text.size() - 1), ",");
    return pieces;
}

template <typename Number>
void writeOneText(benchmark::State& state) {
    state.counters["allowed"] = 2.5;
    const auto& values = coordinates<Number>();
    for (auto _ : state) {
        // A new string in each turn, so the time includes its growth. The baseline writes over one
        // small buffer instead and allocates nothing.
        std::string text;
        for (const Number value : values) {
            numbers::append(text, value);
            text += ',';
        }
        benchmark::DoNotOptimize(text);
    }
}

template <typename Number>
void writeBarely(benchmark::State& state) {
    const auto& values = coordinates<Number>();
    std::array<char, 32> buffer;
    for (auto _ : state) {
        for (const Number value : values) {
            benchmark::DoNotOptimize(std::to_chars(buffer.data(), buffer.data() + buffer.size(), value).ptr);
        }
    }
}

template <typename Number>
void read(benchmark::State& state) {
    state.counters["allowed"] = 2.5;
    const auto& pieces = writtenCoordinates<Number>();
    for (auto _ : state) {
        for (const auto piece : pieces) {
            // Decided when the template is compiled, so the choice of parser costs no time in the
            // loop.
            if constexpr (std::is_same_v<Number, float>)
                benchmark::DoNotOptimize(numbers::toFloat(piece));
            else
                benchmark::DoNotOptimize(numbers::toDouble(piece));
        }
    }
}

template <typename Number>
void readBarely(benchmark::State& state) {
    const auto& pieces = writtenCoordinates<Number>();
    for (auto _ : state) {
        for (const auto piece : pieces) {
            Number value = 0;
            std::from_chars(piece.data(), piece.data() + piece.size(), value);
            benchmark::DoNotOptimize(value);
        }
    }
}

void readNumberedList(benchmark::State& state, int count) {
    std::string text;
    for (int i = 0; i < count; ++i)
        text += xmiUtils::makeTag("12.375,48.0625", i);
    // The text is complete before the loop, with elements numbered from 0 to count - 1. Only
    // taking them out again is timed.
    for (auto _ : state)
        benchmark::DoNotOptimize(xmiUtils::getItems(text, count));
}

// Ten times the elements may take little more than ten times as long.
void readLongList(benchmark::State& state) {
    // Here the baseline is the same code with 10,000 elements. Time that grows with the length
    // gives a ratio near 10 and passes; a search from the start for each element would give one
    // near 100.
    state.counters["allowed"] = 16;
    readNumberedList(state, 100'000);
}
void readShortList(benchmark::State& state) {
    readNumberedList(state, 10'000);
}

BENCHMARK(writeOneText<float>)->Name("writeFloats/measured");
BENCHMARK(writeBarely<float>)->Name("writeFloats/baseline");
BENCHMARK(writeOneText<double>)->Name("writeDoubles/measured");
BENCHMARK(writeBarely<double>)->Name("writeDoubles/baseline");
BENCHMARK(read<float>)->Name("readFloats/measured");
BENCHMARK(readBarely<float>)->Name("readFloats/baseline");
BENCHMARK(read<double>)->Name("readDoubles/measured");
BENCHMARK(readBarely<double>)->Name("readDoubles/baseline");
BENCHMARK(readLongList)->Name("readNumberedList/measured");
BENCHMARK(readShortList)->Name("readNumberedList/baseline");

}  // namespace
