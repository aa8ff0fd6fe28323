// What a person waits for between a change of the placement and the first stitch: the largest design is
// placed, cut into stitches, drawn, and turned into the carriage's moves.
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/plotObject.h"
#include "pattern/speedSource.h"
#include "platform/picture.h"

#include <QPainter>

#include <benchmark/benchmark.h>
#include <cmath>
#include <random>

namespace {

// Curves that wander over the safe area and now and then leave it, every line about as long as a stitch.
std::vector<PlotLine> design() {
    std::mt19937 random(1);
    std::uniform_real_distribution<float> turn(-0.5F, 0.5F);
    std::vector<PlotLine> lines;
    lines.reserve(SegmentArray::mostLines);
    MyPoint from{21, 6};
    float direction = 0;
    while (lines.size() < SegmentArray::mostLines) {
        direction += turn(random);
        if (from.x < 0 || from.x > 42 || from.y < 0 || from.y > 12)
            direction = std::atan2(6 - from.y, 21 - from.x);
        const MyPoint to{from.x + 0.1F * std::cos(direction), from.y + 0.1F * std::sin(direction)};
        lines.push_back({from.x, from.y, to.x, to.y});
        from = to;
    }
    return lines;
}

constexpr double angle = 0.01;
constexpr float moved = 0.1F;

void prepare(plotObject& plot) {
    sewingValues::state = {};
    speedSource::state = {};
    plot.aryA.lines = design();
    plot.evaluateAry("a");
    plot.SetRotateMatrixDeg(angle * 180 / MyMath::pi);
    plot.SetTranslateMatrix(moved, moved);
}

void placeAndExport(benchmark::State& state) {
    plotObject plot;
    prepare(plot);
    MoveTable table;
    for (auto _ : state) {
        plot.doTransform("a", "b");
        plot.stitcheTate("b", false, true);
        plot.exportForSew(table, 1000, 1000);
    }
    state.counters["allowed"] = 6;
}

// The same points moved, and the same stitches: each a step away from the one before, in a straight line.
void moveAndStep(benchmark::State& state) {
    const auto lines = design();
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
        stitches.assign(1, start);
        for (const PlotLine& line : lines) {
            const MyPoint end = move(line.end());
            while (MyMath::distancePoints(stitches.back(), end) > step) {
                const MyPoint last = stitches.back();
                const double dx = end.x - start.x, dy = end.y - start.y;
                const double toX = last.x - start.x, toY = last.y - start.y;
                const double square = dx * dx + dy * dy;
                const double nearest = (toX * dx + toY * dy) / square;
                const double rest = (step * step - toX * toX - toY * toY) / square + nearest * nearest;
                const double along = nearest + std::sqrt(std::max(rest, 0.0));
                stitches.push_back(
                    {static_cast<float>(start.x + along * dx), static_cast<float>(start.y + along * dy)});
            }
            start = end;
        }
        benchmark::DoNotOptimize(stitches.data());
    }
}

constexpr int pixelsToAnInch = 40;

void drawStitches(benchmark::State& state) {
    plotObject plot;
    prepare(plot);
    plot.copyArray("a", "b");
    plot.stitcheTate("b", false, true);
    platform::Picture picture(42 * pixelsToAnInch * 15, 12 * pixelsToAnInch * 15);
    picture.setScale({0, 0, 42, 12});
    plot.destObj = &picture;
    for (auto _ : state)
        plot.plotStitches(false, false);
    state.counters["allowed"] = 1.5;
}

void drawStitchesWithQt(benchmark::State& state) {
    plotObject plot;
    prepare(plot);
    plot.copyArray("a", "b");
    plot.stitcheTate("b", false, true);
    QList<QLineF> lines;
    for (const PlotLine& stitch : plot.stitchAry.lines)
        lines.emplace_back(stitch.x1 * pixelsToAnInch, stitch.y1 * pixelsToAnInch, stitch.x2 * pixelsToAnInch,
                           stitch.y2 * pixelsToAnInch);
    QImage image(42 * pixelsToAnInch, 12 * pixelsToAnInch, QImage::Format_RGB32);
    for (auto _ : state) {
        QPainter painter(&image);
        painter.setPen(Qt::gray);
        painter.drawLines(lines);
    }
}

}  // namespace

BENCHMARK(placeAndExport)->Name("placeAndExport/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(moveAndStep)->Name("placeAndExport/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(drawStitches)->Name("plotStitches/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(drawStitchesWithQt)->Name("plotStitches/baseline")->Unit(benchmark::kMillisecond);
