// What a person waits for when the largest design is opened for placing, and after each corner that is moved.
#include "oneDraw.h"
#include "pattern/files/nativeText.h"
#include "placement/box/placementBox.h"
#include "platform/files.h"
#include "platform/paths.h"

#include <QTemporaryDir>

namespace {

// The design in a pattern file, selected for placing.
struct DesignFile {
    DesignFile() {
        std::vector<Segment> segments;
        for (const PlotLine& line : wanderingStitches())
            segments.emplace_back().makeSeg(Segment::line, line.x1, line.y1, 0, 0, 0, 0, line.x2, line.y2, 0);
        platform::setInstallFolder(folder.path());
        const std::string path = platform::installFolder() + "design.kpf";
        platform::writeFile(
            path, nativeText::write(segments, nativeText::patternFormat, nativeText::Quotes::everywhere));
        patternToPlace::state.selectedPatternFile = path;
    }

    QTemporaryDir folder;
};

void analysePattern(benchmark::State& state) {
    const DesignFile file;
    for (auto _ : state) {
        placementBox box;
        if (!box.readPattern(true, false)) state.SkipWithError("The design was not read.");
        box.initWithBlock(42, 12);
    }
    state.counters["allowed"] = 5;
}

void placeInBox(benchmark::State& state) {
    const DesignFile file;
    placementBox box;
    box.readPattern(true, false);
    box.initPlacement("Four Points", "Fit", 42, 12);
    box.setMargins("SET", -0.25F, -0.25F);
    for (auto _ : state) {
        box.moveCorner({.place = {}, .carriage = {1, 1}}, box.placementMethod, box.fillMethod);
        const auto placed = box.getPlacedData();
        box.measurePlaced(placed);
        state.counters["points"] = static_cast<double>(placed.size());
    }
    state.counters["allowed"] = 0.5;
}

}  // namespace

BENCHMARK(analysePattern)->Name("analysePattern/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("analysePattern/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(placeInBox)->Name("placeInBox/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("placeInBox/baseline")->Unit(benchmark::kMillisecond);
