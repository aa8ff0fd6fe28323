/*
 * Stretches a design about its middle until its extents fill the quilt plus or minus a margin,
 * counted in eighths of an inch. The step counts become a target rectangle in marginBox, and
 * applyMargins takes from it a separate factor for each direction, so the proportions of the
 * design may change.
 */
#include "sewing/longarm/DesignMargins.h"

#include <algorithm>
#include <cstdlib>
#include <numeric>

namespace {

SliceBox extentsOf(std::span<const PlotLine> lines) {
    SliceBox box{lines.front().x1, lines.front().y1, lines.front().x1, lines.front().y1};
    for (const PlotLine& line : lines)
        for (const MyPoint point : {line.start(), line.end()})
            box = box.joined({point.x, point.y, point.x, point.y});
    return box;
}

}  // namespace

void DesignMargins::step(int across, int down) {
    hMarginSteps = std::clamp(hMarginSteps + across, -mostSteps, mostSteps);
    vMarginSteps = std::clamp(vMarginSteps + down, -mostSteps, mostSteps);
}

SingleBox DesignMargins::marginBox(const SliceBox& quilt) const {
    const double across = hMarginSteps / 8.0, down = vMarginSteps / 8.0;
    SingleBox box;
    // The quilt goes in first, so that when a negative margin would turn a pair of sides inside
    // out, that pair is refused and the quilt's own sides remain. At -16 steps a quilt 3 inches
    // wide would come to -1, so it stays 3 wide.
    box.setDims(quilt);
    box.setDims({quilt.x1 - across, quilt.y1 - down, quilt.x2 + across, quilt.y2 + down});
    return box;
}

std::vector<PlotLine> DesignMargins::applyMargins(std::span<const PlotLine> design,
                                                  const SliceBox& quilt) const {
    std::vector<PlotLine> lines(design.begin(), design.end());
    if (!isOn || lines.empty()) return lines;
    const SliceBox extents = extentsOf(design);
    // A design 40 inches wide on a quilt of 48 with 8 steps is scaled by 50 / 40 = 1.25. One
    // without any width gets the factor 1 and is just moved to the middle.
    const auto [scaleX, scaleY] = marginBox(quilt).getScaleFactors(extents.width(), extents.height());
    const double centreX = std::midpoint(extents.x1, extents.x2);
    const double centreY = std::midpoint(extents.y1, extents.y2);
    for (PlotLine& line : lines) {
        for (float* x : {&line.x1, &line.x2})
            *x = MyMath::toSingle(scaleX * (*x - centreX) + std::midpoint(quilt.x1, quilt.x2));
        for (float* y : {&line.y1, &line.y2})
            *y = MyMath::toSingle(scaleY * (*y - centreY) + std::midpoint(quilt.y1, quilt.y2));
    }
    return lines;
}

std::string DesignMargins::marginFractionText(int steps) {
    // 6 steps leave 0 whole and 6 eighths, which the common divisor 2 shortens to 3/4.
    const auto [whole, eighths] = std::div(std::abs(steps), 8);
    if (eighths == 0) return numbers::toText(whole);
    const int common = std::gcd(eighths, 8);
    return (whole > 0 ? numbers::toText(whole) + ' ' : "") + numbers::toText(eighths / common) + '/' +
           numbers::toText(8 / common);
}
