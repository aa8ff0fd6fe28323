// What a person waits for in the designer and behind it: a large drawing that appears, and one that is handed
// over to be sewn.
#include "designs.h"
#include "geometry/curves/arcFlattener.h"
#include "pattern/Flatten.h"
#include "pattern/plot/plotObject.h"
#include "pattern/PlotCtl.h"
#include "platform/picture.h"

#include <QPainter>

#include <benchmark/benchmark.h>

namespace {

constexpr int width = 1600;
constexpr int height = 1000;

// Short strokes that wander over the whole surface, every tenth of them a curve.
std::vector<Segment> drawing(int count) {
    std::vector<Segment> segments(count);
    for (int i = 0; i < count; ++i) {
        const MyPoint start = pointOfCurls(i, width, height), end = pointOfCurls(i + 1, width, height);
        segments[i].makeSeg(Segment::line, start.x, start.y, 0, 0, 0, 0, end.x, end.y, 0xFF0000);
        if (i % 10 == 0) segments[i].SetLineType(Segment::spline);
    }
    return segments;
}

void redraw(benchmark::State& state) {
    const auto segments = drawing(200'000);
    platform::Picture picture(width * 15, height * 15);
    picture.setScaleToPixels();
    for (auto _ : state) {
        for (const Segment& segment : segments)
            PlotCtl::drawSegment(picture, segment);
    }
    state.counters["allowed"] = 2;
}

// The same lines at once, the curves flattened before.
void redrawWithQt(benchmark::State& state) {
    QList<QLineF> lines;
    for (const Segment& segment : drawing(200'000)) {
        const QPointF start(segment.Vx1, segment.Vy1), end(segment.Vx2, segment.Vy2);
        const int parts = segment.linetype == Segment::spline ? 25 : 1;
        for (int i = 0; i < parts; ++i)
            lines.emplace_back(start + (end - start) * i / parts, start + (end - start) * (i + 1) / parts);
    }
    QImage image(width, height, QImage::Format_RGB32);
    for (auto _ : state) {
        QPainter painter(&image);
        painter.setPen(Qt::blue);
        painter.drawLines(lines);
    }
}

void handOver(benchmark::State& state) {
    const auto segments = drawing(200'000);
    plotObject plot;
    for (auto _ : state) {
        Flatten::flattenSegments(segments);
        plot.loadArray();
    }
    state.counters["allowed"] = 4;
}

// What cannot be spared: every segment becomes points, and these lines.
void flattenOnly(benchmark::State& state) {
    const auto segments = drawing(200'000);
    std::vector<MyPoint> points;
    for (auto _ : state) {
        std::vector<PlotLine> lines;
        for (const Segment& segment : segments) {
            arcFlattener::getLineTypesPoints(points, segment, 50, 10);
            for (std::size_t i = 1; i < points.size(); ++i)
                lines.push_back({points[i - 1].x, points[i - 1].y, points[i].x, points[i].y});
        }
        benchmark::DoNotOptimize(lines.data());
    }
}

}  // namespace

BENCHMARK(redraw)->Name("designerRedraw/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(redrawWithQt)->Name("designerRedraw/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(handOver)->Name("patternHandOver/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(flattenOnly)->Name("patternHandOver/baseline")->Unit(benchmark::kMillisecond);
