#include "core/numbers.h"

#include <benchmark/benchmark.h>

static void writeNumbers(benchmark::State& state) {
    for (auto _ : state)
        benchmark::DoNotOptimize(numbers::toText(12.5F));
}
BENCHMARK(writeNumbers);
