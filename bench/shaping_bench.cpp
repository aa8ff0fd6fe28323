// What a person waits for while the largest design is bent to the fabric: fabric compensation up to its
// picture, and the corner of a zone or of a zoned border up to the cut stitches.
#include "oneDraw.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "placement/shaped/border/PlacementBorder.h"
#include "placement/shaped/fabric/FabricCompensation.h"
#include "placement/shaped/zone/PlacementZone.h"
#include "platform/files.h"
#include "platform/paths.h"
#include "platform/picture.h"

#include <QDir>
#include <QTemporaryDir>

namespace {

// The picture is scaled once, to the 42 by 12 rectangle that open() uses for its corners.
// stitcheTate has to run before open(), which hands its result in plot.stitchAry to the fabric.
struct Compensation {
    Compensation() {
        picture.setScale({0, 0, 42, 12});
        plot.aryB.lines = wanderingStitches();
        plot.stitcheTate("b", false, true);
    }

    // At four points to an inch the border has 436 sides.
    void open() {
        // The corners go round the rectangle in order, so that neighbours in the list share a
        // side.
        const std::array<MyPoint, 4> corners{{{0, 0}, {42, 0}, {42, 12}, {0, 12}}};
        fabric.loadBorderArray(corners, 0.25F);
        fabric.drawBorderLines(picture);
        fabric.loadPatternSegments(plot.stitchAry.lines);
        show();
    }

    // The picture is emptied first, so that repeated passes do not draw over one another. The
    // pattern is transformed before it is plotted.
    void show() {
        picture.cls();
        fabric.plotAll(picture, true);
        fabric.transformPattern();
        fabric.plotTransPattern(picture);
    }

    plotObject plot;
    FabricCompensation fabric;
    platform::Picture picture{42 * pixelsToAnInch * 15, 12 * pixelsToAnInch * 15};
};

void openCompensation(benchmark::State& state) {
    // Built outside the loop, so the making of the stitches is not timed. The passes share one
    // object, and open() loads its border and segments anew in each.
    Compensation compensation;
    for (auto _ : state)
        compensation.open();
    state.counters["allowed"] = 5;
}

void adjustCompensation(benchmark::State& state) {
    Compensation compensation;
    // Opening is left out of the timing. What is measured is a change of smoothing and the
    // redrawing that follows it.
    compensation.open();
    for (auto _ : state) {
        compensation.fabric.setSmooth(20, 0.5F, 0.15F);
        compensation.show();
    }
    state.counters["allowed"] = 1.5;
}

void placeZone(benchmark::State& state) {
    plotObject plot;
    plot.aryA.lines = wanderingStitches();
    PlacementZone zone;
    zone.init(0, 0, 42, 12);
    for (auto _ : state) {
        // The point lies 0.2 inside the right side and 0.1 above the bottom of the 42 by 12 zone,
        // so the corner is bent a little.
        zone.doFunction("zone btmrgt free", "41.8,11.9");
        zone.doDistortion(plot.aryA.lines, plot.aryB.lines);
        plot.stitcheTate("b", false, true);
    }
    state.counters["allowed"] = 1.5;
}

void placeZonedBorder(benchmark::State& state) {
    // The folder is deleted when this object goes, so it has to outlive the loop.
    const QTemporaryDir folder;
    platform::setInstallFolder(folder.path());
    QDir(folder.path()).mkpath(QStringLiteral("Plugins/Borders"));
    // The file must be in place before readBorderPoints is called. Its first four points outline a
    // strip 42 long at the top and 30 long at y = 6, with slanting ends.
    platform::writeFile(platform::installFolder() + "Plugins\\Borders\\borderLines.txt",
                        "<DATA>0,0\r\n42,0\r\n36,6\r\n6,6\r\n0,99\r\n6,99\r\n36,99\r\n42,99</DATA>");
    activeJob::state.activeJobType = activeJob::zonedTopBorder;
    PlacementBorder border;
    if (!border.readBorderPoints()) return state.SkipWithError("There is no border.");
    border.makeEnvelope(0, 0, 42, 12);
    border.ratioizePattern(wanderingStitches());
    plotObject plot;
    for (auto _ : state) {
        border.setEnvPoint(41.8F, 0.1F, 3);
        border.doDistortion(plot.aryB.lines);
        plot.stitcheTate("b", false, true);
    }
    // The job type is shared state, so the defaults are put back for the benchmarks that run
    // afterwards.
    activeJob::state = {};
    state.counters["allowed"] = 1.5;
}

}  // namespace

// The part of a name before the slash pairs a measured run with its baseline, here and below. A
// renamed benchmark needs the same new name in both lines.
BENCHMARK(openCompensation)->Name("openCompensation/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("openCompensation/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(adjustCompensation)->Name("adjustCompensation/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("adjustCompensation/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(placeZone)->Name("placeZone/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("placeZone/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(placeZonedBorder)->Name("placeZonedBorder/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("placeZonedBorder/baseline")->Unit(benchmark::kMillisecond);
