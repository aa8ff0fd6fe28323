// What becomes of the largest design when it was cut into sections, and how it comes to the screen; against
// reading and writing its list, and against drawing its bare lines.
#include "geometry/paths/pathAssembly.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/points/pointListText.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <random>

using namespace PointListUtils;

namespace {

// Built on the first call and kept for the rest of the run, so later calls cost no more than a
// reference. The fixed seed makes the random walk the same at each start, which keeps results
// comparable between runs.
const std::vector<MyPoint>& design() {
    static const auto points = [] {
        std::mt19937 random(1);
        std::uniform_real_distribution<float> step(-0.2F, 0.2F);
        // The walk needs this first point, since the loop takes its next step from path.back().
        std::vector<MyPoint> path{{20, 20}};
        while (path.size() < 500000)
            path.push_back({path.back().x + step(random), path.back().y + step(random)});
        return path;
    }();
    return points;
}

// Written once from design() and kept, so the text and the points describe the same path.
const std::string& designText() {
    static const auto text = pointArrayToList(design());
    return text;
}

// The design in sections of so many segments, in any order and direction.
std::string cutUp(std::size_t length) {
    std::mt19937 random(1);
    std::vector<std::string> sections;
    // Neighbouring sections share a point: with length 5 the first holds points 0 to 5 and the
    // next 5 to 10. The condition keeps start + length + 1 within the design. For 500,000 points
    // the last start is 499,990, which gives 99,999 sections and leaves out the last four points.
    for (auto start = design().begin(); start + length < design().end(); start += length) {
        std::vector<MyPoint> section(start, start + length + 1);
        // One generator decides both the direction here and the order below, so its fixed seed
        // settles the whole list.
        if (random() % 2 == 0) std::reverse(section.begin(), section.end());
        sections.push_back(pointArrayToList(section));
    }
    std::shuffle(sections.begin(), sections.end(), random);
    std::string list;
    for (const auto& section : sections)
        (list += section) += '#';
    return list;
}

void mergeSections(benchmark::State& state) {
    // Cut up before the loop, so that the cutting is not timed.
    const auto list = cutUp(5);
    for (auto _ : state)
        benchmark::DoNotOptimize(mergeTouchingSections(list));
    state.counters["allowed"] = 6;
}
BENCHMARK(mergeSections)->Name("mergeSections/measured")->Unit(benchmark::kMillisecond);

void assemblePieces(benchmark::State& state) {
    const auto list = cutUp(500);
    for (auto _ : state)
        benchmark::DoNotOptimize(assemblePathPieces(designText(), list));
    state.counters["allowed"] = 8;
}
BENCHMARK(assemblePieces)->Name("assemblePieces/measured")->Unit(benchmark::kMillisecond);

void readAndWrite(benchmark::State& state) {
    for (auto _ : state)
        benchmark::DoNotOptimize(pointArrayToList(pointListToArray(designText())));
}
// Registered twice because each measured name has a baseline that shares the part before the
// slash.
BENCHMARK(readAndWrite)->Name("mergeSections/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(readAndWrite)->Name("assemblePieces/baseline")->Unit(benchmark::kMillisecond);

platform::Picture screen() {
    return platform::Picture(1920 * 15, 1080 * 15);
}

// Uses the same size, scale and colour as drawLines, so the two differ in how the points become
// lines on the picture.
void plotDesign(benchmark::State& state) {
    auto picture = screen();
    picture.setScale({-80, -40, 200, 120});
    for (auto _ : state)
        plotPointArray(picture, design(), {.colour = 0xFF0000});
    state.counters["allowed"] = 1.5;
}
BENCHMARK(plotDesign)->Name("plotDesign/measured")->Unit(benchmark::kMillisecond);

void drawLines(benchmark::State& state) {
    auto picture = screen();
    picture.setScale({-80, -40, 200, 120});
    std::vector<platform::Line> lines;
    // Starts at 1 because a line joins a point to the one before it: 500,000 points give 499,999
    // lines.
    for (std::size_t i = 1; i < design().size(); ++i)
        lines.push_back({design()[i - 1].x, design()[i - 1].y, design()[i].x, design()[i].y});
    for (auto _ : state)
        picture.drawLines(lines, 0xFF0000);
}
BENCHMARK(drawLines)->Name("plotDesign/baseline")->Unit(benchmark::kMillisecond);

}  // namespace
