// Reading the files of other programs with the largest design, against nothing but their numbers.
#include "designs.h"
#include "pattern/files/DxfImport.h"
#include "pattern/files/exportDrawing.h"
#include "pattern/files/exportText.h"
#include "pattern/files/importText.h"

#include <benchmark/benchmark.h>
#include <charconv>

namespace {

// Times the two importers on text that the exporters make from one random path, each against a
// plain scan for numbers over the same text. The path and both texts are local statics, made at
// the first call and kept, so the two benchmarks of a pair read the same characters. The path goes
// through the exporter to the text, and from there to the importer or the scan.
const std::vector<MyPoint>& design() {
    static const auto points = randomPath();
    return points;
}

const std::string& pointFile() {
    static const auto file = Export::writeText(design(), "", "CSV");
    return file;
}
const std::string& drawing() {
    static const auto file = Export::writeDxf(design(), "");
    return file;
}

template <auto& file, auto read>
void readPattern(benchmark::State& state) {
    for (auto _ : state)
        benchmark::DoNotOptimize(read(file()));
    state.counters["allowed"] = 3;
}

template <auto& file>
void readNumbers(benchmark::State& state) {
    const std::string& text = file();
    for (auto _ : state) {
        const char* const end = text.data() + text.size();
        for (const char* c = text.data(); c < end;) {
            double value = 0;
            const auto [next, error] = std::from_chars(c, end, value);
            benchmark::DoNotOptimize(value);
            // Where no number starts, from_chars does not move, so the scan itself steps one
            // character on. In "1.5,2" it reads 1.5, fails at the comma, steps over it and reads
            // 2.
            c = error == std::errc{} ? next : c + 1;
        }
    }
}

BENCHMARK(readPattern<pointFile, Import::importCSV>)
    ->Name("importPoints/measured")
    ->Unit(benchmark::kMillisecond);
BENCHMARK(readNumbers<pointFile>)->Name("importPoints/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(readPattern<drawing, DxfImport::importDXF>)
    ->Name("importDrawing/measured")
    ->Unit(benchmark::kMillisecond);
BENCHMARK(readNumbers<drawing>)->Name("importDrawing/baseline")->Unit(benchmark::kMillisecond);

}  // namespace
