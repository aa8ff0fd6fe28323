// What the quilter waits for after each corner: the largest design is placed anew and cut into stitches, and
// then drawn.
#include "machines/SewParameters.h"
#include "oneDraw.h"
#include "pattern/activeJob.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/plotObject.h"
#include "platform/paths.h"
#include "platform/picture.h"
#include "sewing/placing/BorderPlacing.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/PlacementPoints.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/placing/ZonePlacing.h"

#include <QDir>
#include <QTemporaryDir>

#include <chrono>
#include <functional>

namespace {

/// Moves a corner by a little, back and forth.
using MoveCorner = std::function<void(float by)>;

// The common first step of the preparations below. It replaces the state they share, so what an
// earlier method left there does not carry over, and pointsInit runs after the new method and fill
// are in place.
void start(const char* method, const char* fill, int job = 0) {
    activeJob::state = {job};
    TsUtilities::setPlacementPerformed(true);
    SewParameters::shared().placementMethod = method;
    SewParameters::shared().fillMethod = fill;
    rvQuiltTransformations::pointsInit();
}

// The returned function keeps its own copy of the corners, but of the method just the pointer, so
// that text must outlive it; the callers pass literals. Each move starts from the original corner
// and so they do not add up: with x at 0.2, by = 0.05 gives 0.25 and by = 0.1 gives 0.3.
MoveCorner byCorners(const char* method, const char* fill, std::vector<MyPoint> corners) {
    start(method, fill);
    PlacementPoints::shared().setPoints(corners);
    return [=](float by) { PlacementPoints::shared().addPoint(method, 1, corners[0].x + by, corners[0].y); };
}

const std::vector<MyPoint> block{{0.2F, 0.2F}, {41.8F, 0.2F}, {41.8F, 11.8F}, {0.2F, 11.8F}};

MoveCorner inZone() {
    start("Zone", "Top Left");
    ZonePlacing::shared().placementZone.init(0, 0, 42, 12);
    return [](float by) { ZonePlacing::shared().doPlaceZone("zone toplft free", MyPoint{by, 0}.toString()); };
}

// The temporary folder is deleted when this function returns, so whatever needs the points file
// has to read it before then. That is why the file is written first and the border set up after
// it, all within this call.
MoveCorner inZonedBorder() {
    start("Zone Border", "Top", activeJob::zonedTopBorder);
    const QTemporaryDir folder;
    QDir(folder.path()).mkpath(QStringLiteral("plugins/borders"));
    platform::setInstallFolder(folder.path());
    const MyPoint strip[] = {{0, 0}, {42, 0}, {34, 8}, {8, 8}, {0, 12}, {8, 12}, {34, 12}, {42, 12}};
    OlvendPattern::writePointsFile(platform::installFolder() + R"(plugins\borders\borderLines.txt)", strip, 0,
                                   0);
    BorderPlacing& border = BorderPlacing::shared();
    border.zoneBorderInit();
    border.zoneBorderMakeEnv(0, 0, 42, 12);
    border.reRatioizeZbPattern();
    return [](float by) {
        // unused
        BorderPlacing::shared().zoneBorderPlace(MyPoint{8 + by, 8}.toString(), "zb set 5");
    };
}

/// In seconds, the best of a few: the first one also hands the pattern to its engine.
double timeOfCorner(const MoveCorner& moveCorner) {
    // Has to start at least as high as any time, so that the first corner replaces it.
    double best = noMinimum;
    // The two values alternate so that each call really moves the corner.
    for (const float by : {0.05F, 0.1F, 0.05F, 0.1F}) {
        const auto begin = std::chrono::steady_clock::now();
        moveCorner(by);
        rvQuiltTransformations::updatePlacement();
        best =
            std::min(best, std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
    }
    return best;
}

// Times a few corners with each method, reports them as counters, and then gives the benchmark's
// own loop to the slowest. The final figure is therefore that of the worst method, whichever it is
// on this machine.
void placeByEachMethod(benchmark::State& state) {
    plotObject& plot = plotObject::shared();
    plot.aryA.lines = wanderingStitches();
    plot.aryA.analyzeSections();
    plot.loadArea(0, 0, 42, 12);
    // Holds functions that prepare a method, not prepared ones: they all write to the same shared
    // objects, so each must run just before its own timing.
    const std::pair<const char*, std::function<MoveCorner()>> methods[] = {
        {"block", [] { return byCorners("Block", "Stretch", block); }},
        {"fourPoints", [] { return byCorners("Four Points", "Stretch", block); }},
        // As large as the pattern's own shapes, so that it keeps its stitches.
        {"triangle",
         [] {
             return byCorners("Triangle", "Fit", {{-12, 12}, {54, 12}, {21, -21}});
         }},
        {"onPoint",
         [] {
             return byCorners("On Point", "Stretch", {{21, -21}, {48, 6}, {21, 33}, {-6, 6}});
         }},
        {"zone", inZone},
        {"zonedBorder", inZonedBorder}};
    std::function<MoveCorner()> slowest;
    double longest = 0;
    for (const auto& [name, prepare] : methods) {
        const double time = timeOfCorner(prepare());
        // Checked after the placing, since a design that has shrunk would be cut into fewer
        // stitches and look fast. Returning here leaves before the timed loop.
        if (plot.stitchAry.count() < 450'000) return state.SkipWithError("The design has lost its stitches.");
        // From seconds to milliseconds, the unit of the benchmarks below.
        state.counters[name] = time * 1000;
        if (time > longest) std::tie(longest, slowest) = std::pair(time, prepare);
    }
    // Prepared again, because the methods tried after it have replaced the shared state.
    const MoveCorner moveCorner = slowest();
    float by = 0.05F;
    for (auto _ : state) {
        // Goes back and forth between 0.05 and 0.1: 0.15 - 0.05 = 0.1, then 0.15 - 0.1 = 0.05.
        moveCorner(by = 0.15F - by);
        rvQuiltTransformations::updatePlacement();
    }
}

void placeAnyMethod(benchmark::State& state) {
    placeByEachMethod(state);
    state.counters["allowed"] = 1.5;
}

void placeAndDraw(benchmark::State& state) {
    // The area of 42 by 12 with a margin of 1 on every side: 44 by 14, beginning at -1.
    platform::Picture picture(44 * pixelsToAnInch * 15, 14 * pixelsToAnInch * 15);
    picture.setScale({-1, -1, 44, 14});
    plotObject::shared().destObj = &picture;
    placeByEachMethod(state);
    // The plot object is shared and outlives the local picture, so it must let go of it here. The
    // early return inside placeByEachMethod comes through here too.
    plotObject::shared().destObj = nullptr;
    state.counters["allowed"] = 2.25;
}

}  // namespace

// A fixed count spares the library its search for one, which would call the function again and
// time all the methods anew.
BENCHMARK(placeAnyMethod)->Name("placeAnyMethod/measured")->Unit(benchmark::kMillisecond)->Iterations(10);
BENCHMARK(oneDraw)->Name("placeAnyMethod/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(placeAndDraw)->Name("placeAndDraw/measured")->Unit(benchmark::kMillisecond)->Iterations(10);
BENCHMARK(oneDraw)->Name("placeAndDraw/baseline")->Unit(benchmark::kMillisecond);
