// What a person waits for on a picture: a design that appears, and one that follows the finger.
#include "designs.h"
#include "platform/picture.h"

#include <QPainter>

#include <benchmark/benchmark.h>
#include <vector>

using platform::Line;
using platform::Picture;

namespace {

constexpr int width = 1920;
constexpr int height = 1080;
constexpr int blue = 0xFF0000;

// A quilting design of many short stitches: curls that wander over the whole surface.
std::vector<Line> stitches(int count) {
    std::vector<Line> lines;
    lines.reserve(count);
    for (int i = 0; i < count; ++i) {
        const MyPoint start = pointOfCurls(i, width, height), end = pointOfCurls(i + 1, width, height);
        lines.push_back({start.x, start.y, end.x, end.y});
    }
    return lines;
}

QImage surface() {
    QImage image(width, height, QImage::Format_RGB32);
    image.fill(Qt::white);
    return image;
}

void sizeUp(Picture& picture) {
    picture.setSize(width * 15, height * 15);
    picture.setScale({0, 0, width, height});
}

void drawDesign(benchmark::State& state) {
    const auto lines = stitches(500'000);
    Picture picture;
    sizeUp(picture);
    for (auto _ : state)
        picture.drawLines(lines, blue);
    state.counters["allowed"] = 0.75;
}

void drawDesignWithQt(benchmark::State& state) {
    QList<QLineF> lines;
    for (const Line& line : stitches(500'000))
        lines.emplace_back(line.x1, line.y1, line.x2, line.y2);
    QImage image = surface();
    for (auto _ : state) {
        QPainter painter(&image);
        painter.setPen(Qt::blue);
        painter.drawLines(lines);
    }
}

// One step of a drag over a finished design: away with the old, here is the new.
void drag(benchmark::State& state) {
    const auto moving = stitches(2'000);
    Picture picture;
    sizeUp(picture);
    picture.drawLines(stitches(100'000), blue);
    picture.keep();
    for (auto _ : state) {
        picture.cls();
        picture.drawLines(moving, 0);
    }
    state.counters["allowed"] = 0.5;
}

// What it must not cost: the whole surface copied and redrawn.
void dragByRepainting(benchmark::State& state) {
    const QImage background = surface();
    QImage image = surface();
    QList<QLineF> lines;
    for (const Line& line : stitches(2'000))
        lines.emplace_back(line.x1, line.y1, line.x2, line.y2);
    for (auto _ : state) {
        QPainter painter(&image);
        painter.drawImage(0, 0, background);
        painter.drawLines(lines);
    }
}

}  // namespace

BENCHMARK(drawDesign)->Name("pictureLines/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(drawDesignWithQt)->Name("pictureLines/baseline")->Unit(benchmark::kMillisecond);
BENCHMARK(drag)->Name("pictureDrag/measured")->Unit(benchmark::kMillisecond);
BENCHMARK(dragByRepainting)->Name("pictureDrag/baseline")->Unit(benchmark::kMillisecond);
