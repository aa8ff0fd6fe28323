/*
 * Shifts the corners of an outline given as text and returns the result as text. Both margin
 * functions parse their list and end in marginOutline, which gives one margin to each side, has
 * cornerShifts turn these into a shift for each corner, and rounds the sums. The remaining
 * functions work on single points and lines.
 */
#include "geometry/shapes/marginLines.h"

#include "core/text/numbers.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/shapes/insetPolygon.h"

#include <vector>

namespace MyMath {

namespace {

std::string marginOutline(std::vector<MyPoint> outline, float evenMargin, float oddMargin) {
    std::vector<double> margins(outline.size());
    for (std::size_t i = 0; i < margins.size(); ++i)
        margins[i] = i % 2 == 0 ? evenMargin : oddMargin;
    const auto shifts = cornerShifts(outline, margins);
    for (std::size_t i = 0; i < outline.size(); ++i) {
        outline[i] = toPoint(numbers::roundTo(outline[i].x + shifts[i].x, 3),
                             numbers::roundTo(outline[i].y + shifts[i].y, 3));
    }
    return PointListUtils::pointArrayToList(outline);
}

}  // namespace

std::string makeMarginLines(std::string_view outline, float margin) {
    return marginOutline(PointListUtils::pointListToArray(outline), margin, margin);
}

std::string makeBlockMargins(std::string_view outline, float hMargin, float vMargin) {
    auto block = PointListUtils::pointListToArray(outline);
    // Checked before the resize, which would otherwise fill a short list up with made-up corners.
    if (block.size() < 4) return {};
    block.resize(4);
    // Sides 0 and 2 are the even ones, so the vertical margin goes first.
    return marginOutline(block, vMargin, hMargin);
}

std::string getPerpsEndLine(const std::array<MyPoint, 4>& band, float side) {
    const std::size_t first = side < 0 ? 0 : 2;
    return band[first].toString() + ',' + band[first + 1].toString();
}

void testGetMarginLines() {
    makeMarginLines("0,1:1,0:0,-1:-1,0", 0.25F);
}

float distancePointToLineSigned(MyPoint p1, MyPoint p2, MyPoint p) {
    // Two equal points give no direction and a length of 0, so a level line takes their place and
    // the result is p.y - p1.y.
    const Vector line = p1 == p2 ? Vector{1, 0} : between(p1, p2);
    return toSingle(cross(line, between(p1, p)) / line.length());
}

}  // namespace MyMath
