// What a person waits for between a change of the placement and the first stitch: the largest design is
// placed, cut into stitches, drawn, and turned into the carriage's moves.
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"
#include "oneDraw.h"
#include "pattern/plot/plotObject.h"
#include "pattern/speedSource.h"
#include "platform/picture.h"

#include <benchmark/benchmark.h>
#include <cmath>

namespace {

// In radians; shared with moveAndStep, so that both move the points in the same way.
constexpr double angle = 0.01;
constexpr float moved = 0.1F;

// Puts the shared values back to their defaults, then loads the lines before they are evaluated.
// The matrix takes degrees: 0.01 radians become about 0.573.
void prepare(plotObject& plot) {
    sewingValues::state = {};
    speedSource::state = {};
    plot.aryA.lines = wanderingStitches();
    plot.evaluateAry("a");
    plot.SetRotateMatrixDeg(angle * 180 / MyMath::pi);
    plot.SetTranslateMatrix(moved, moved);
}

void placeAndExport(benchmark::State& state) {
    plotObject plot;
    prepare(plot);
    MoveTable table;
    for (auto _ : state) {
        // Each turn starts again from a, so the movement does not add up; the stitches are then
        // cut in b and exported from there.
        plot.doTransform("a", "b");
        plot.stitcheTate("b", false, true);
        plot.exportForSew(table, 1000, 1000);
    }
    state.counters["allowed"] = 6;
}

// The same points moved, and the same stitches: each a step away from the one before, in a straight line.
void moveAndStep(benchmark::State& state) {
    const auto lines = wanderingStitches();
    const double cosine = std::cos(angle);
    const double sine = std::sin(angle);
    const double step = sewingValues::state.stitchLength();
    const auto move = [&](MyPoint point) {
        return MyPoint{static_cast<float>(point.x * cosine - point.y * sine + moved),
                       static_cast<float>(point.x * sine + point.y * cosine + moved)};
    };
    std::vector<MyPoint> stitches;
    for (auto _ : state) {
        MyPoint start = move(lines.front().start());
        // Empties the list but keeps its memory, so later turns do not pay for its growth.
        stitches.assign(1, start);
        // Takes the lines as one unbroken path: after the first start just their ends are used.
        for (const PlotLine& line : lines) {
            const MyPoint end = move(line.end());
            // What is left of a line shorter than a step carries over to the next. The last stitch
            // is therefore within a step of start, and a line without length does not enter the
            // loop, where it would divide by zero.
            while (MyMath::distancePoints(stitches.back(), end) > step) {
                const MyPoint last = stitches.back();
                const double dx = end.x - start.x, dy = end.y - start.y;
                const double toX = last.x - start.x, toY = last.y - start.y;
                const double square = dx * dx + dy * dy;
                // Finds where a circle of one step round the last stitch cuts the line, as a
                // fraction of its length. With start (0, 0), end (10, 0), last (0, 3) and step 5,
                // nearest is 0, rest is (25 - 9) / 100 = 0.16 and along is 0.4: the new stitch at
                // (4, 0) is 5 away.
                const double nearest = (toX * dx + toY * dy) / square;
                const double rest = (step * step - toX * toX - toY * toY) / square + nearest * nearest;
                // Rounding can bring rest just below zero, and the root would then not be a
                // number.
                const double along = nearest + std::sqrt(std::max(rest, 0.0));
                stitches.push_back(
                    {static_cast<float>(start.x + along * dx), static_cast<float>(start.y + along * dy)});
            }
            start = end;
        }
        benchmark::DoNotOptimize(stitches.data());
    }
}

// Copying and cutting are done once beforehand, so that the loop times the drawing alone.
void drawStitches(benchmark::State& state) {
    plotObject plot;
    prepare(plot);
    plot.copyArray("a", "b");
    plot.stitcheTate("b", false, true);
    // The picture has the proportions of the scale below, 42 by 12, so an inch is equally long
    // both ways.
    platform::Picture picture(42 * pixelsToAnInch * 15, 12 * pixelsToAnInch * 15);
    picture.setScale({0, 0, 42, 12});
    plot.destObj = &picture;
    for (auto _ : state)
        plot.plotStitches(false, false);
    state.counters["allowed"] = 1;
}

}  // namespace

BENCHMARK(placeAndExport)->Name("placeAndExport/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(moveAndStep)->Name("placeAndExport/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(drawStitches)->Name("plotStitches/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(oneDraw)->Name("plotStitches/baseline")->Unit(benchmark::kMillisecond);
