// The unit in which waiting is measured: one call that draws the stitches of the largest design.
#pragma once

#include "pattern/plot/SegmentArray.h"

#include <QImage>
#include <QPainter>

#include <benchmark/benchmark.h>
#include <cmath>
#include <random>

// Curves that wander over the safe area and now and then leave it, every line about as long as a stitch.
inline std::vector<PlotLine> wanderingStitches() {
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

inline constexpr int pixelsToAnInch = 40;

inline void oneDraw(benchmark::State& state) {
    QList<QLineF> lines;
    for (const PlotLine& stitch : wanderingStitches())
        lines.emplace_back(stitch.x1 * pixelsToAnInch, stitch.y1 * pixelsToAnInch, stitch.x2 * pixelsToAnInch,
                           stitch.y2 * pixelsToAnInch);
    QImage image(42 * pixelsToAnInch, 12 * pixelsToAnInch, QImage::Format_RGB32);
    for (auto _ : state) {
        QPainter painter(&image);
        painter.setPen(Qt::gray);
        painter.drawLines(lines);
    }
}
