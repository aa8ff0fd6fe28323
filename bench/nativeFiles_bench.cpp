// Saving and opening the largest design there is, against the bare conversion of its numbers.
#include "pattern/files/nativeText.h"
#include "pattern/files/OlvendPattern.h"
#include "platform/files.h"
#include "platform/paths.h"

#include <QTemporaryDir>

#include <algorithm>
#include <array>
#include <benchmark/benchmark.h>
#include <charconv>
#include <cmath>

namespace {

// Curves all over a quilt, in inches.
const std::vector<Segment>& design() {
    // Made at the first call and shared by all benchmarks here, so that opening and saving work on
    // the same curves.
    static const auto segments = [] {
        std::vector<Segment> made(nativeText::mostSegments);
        const auto place = [](std::size_t step) {
            // x swings between 5 and 115, y between 5 and 95. The factor 1.01 shifts each loop a
            // little against the one before, so that the curve closes only after 100 turns.
            const double angle = static_cast<double>(step) / 300;
            return MyPoint{static_cast<float>(60 + 55 * std::cos(angle * 1.01)),
                           static_cast<float>(50 + 45 * std::sin(angle))};
        };
        // Neighbours share a step: segment 0 takes steps 0 to 3 and segment 1 takes steps 3 to 6,
        // which makes one unbroken curve.
        for (std::size_t i = 0; i < made.size(); ++i) {
            const auto [x1, y1] = place(3 * i);
            const auto [hx1, hy1] = place(3 * i + 1);
            const auto [hx2, hy2] = place(3 * i + 2);
            const auto [x2, y2] = place(3 * i + 3);
            made[i].makeSeg(Segment::spline, x1, y1, hx1, hy1, hx2, hy2, x2, y2, 0);
        }
        return made;
    }();
    return segments;
}

std::string text() {
    return nativeText::write(design(), nativeText::patternFormat, nativeText::Quotes::everywhere);
}

// Passes every number in the text to use, in order, and skips whatever stands between. A minus
// sign in the text must have a number behind it, since from_chars moves on only when it reads one.
template <typename Use>
void forEachNumber(const std::string& file, Use use) {
    const auto startsNumber = [](char c) { return (c >= '0' && c <= '9') || c == '-'; };
    const char* const end = file.data() + file.size();
    for (const char* at = file.data(); (at = std::find_if(at, end, startsNumber)) != end;) {
        double number = 0;
        at = std::from_chars(at, end, number).ptr;
        use(number);
    }
}

// The file is written once before the loop, so only the reading and parsing count.
void open(benchmark::State& state) {
    const QTemporaryDir folder;
    platform::setInstallFolder(folder.path());
    platform::writeFile("design.kpf", text());
    for (auto _ : state)
        benchmark::DoNotOptimize(nativeText::readFile("design.kpf", nativeText::patternFormat));
    state.counters["allowed"] = 3;
}
BENCHMARK(open)->Name("openDesign/measured");

// The text is in memory before the loop starts: no file access is in the baseline, only the search
// for numbers and their conversion.
void readBarely(benchmark::State& state) {
    const std::string file = text();
    for (auto _ : state)
        forEachNumber(file, [](double number) { benchmark::DoNotOptimize(number); });
}
BENCHMARK(readBarely)->Name("openDesign/baseline");

// From the file to the point list that the screens place.
void openAsPath(benchmark::State& state) {
    const QTemporaryDir folder;
    platform::setInstallFolder(folder.path());
    platform::writeFile("design.kpf", text());
    for (auto _ : state)
        benchmark::DoNotOptimize(OlvendPattern::readKPFtoPointString("design.kpf"));
    state.counters["allowed"] = 5;
}
BENCHMARK(openAsPath)->Name("openCurves/measured");
// The same function as for openDesign, registered again because the reporter in main.cpp joins a
// pair by the name before the last slash. Without it openCurves would be reported as half a pair.
BENCHMARK(readBarely)->Name("openCurves/baseline");

void save(benchmark::State& state) {
    const QTemporaryDir folder;
    platform::setInstallFolder(folder.path());
    // The call of text() belongs inside the loop: saving is the formatting of all segments and the
    // writing of the file.
    for (auto _ : state)
        benchmark::DoNotOptimize(platform::writeFile("design.kpf", text()));
    state.counters["allowed"] = 3;
}
BENCHMARK(save)->Name("saveDesign/measured");

void writeBarely(benchmark::State& state) {
    std::vector<double> numbers;
    // Collected before the loop, so that the baseline times nothing but to_chars.
    forEachNumber(text(), [&](double number) { numbers.push_back(number); });
    // Room enough for any double: its shortest form takes at most 24 characters.
    std::array<char, 32> buffer;
    for (auto _ : state) {
        for (const double number : numbers)
            benchmark::DoNotOptimize(std::to_chars(buffer.data(), buffer.data() + buffer.size(), number).ptr);
    }
}
BENCHMARK(writeBarely)->Name("saveDesign/baseline");

}  // namespace
