/*
 * Turns stitches into picture lines and draws them with their trims, the grid and the end marks.
 * shownStitches makes the list, stretched if a block scaling of type B is given, and drawStitches
 * paints first the jumps and then the stitches over them. The functions share the picture's width,
 * dash and smoothing settings; those that change the width without restoring it leave it at 1. The
 * sizes of marks go through markUnit.
 */
#include "pattern/plot/plotDisplay.h"

#include <algorithm>
#include <utility>

using platform::Line;
using platform::Picture;

namespace {

MyPoint startOf(const Line& line) {
    return {line.x1, line.y1};
}
MyPoint endOf(const Line& line) {
    return {line.x2, line.y2};
}

// Whether the thread is cut between two stitches.
bool isTrim(const Line& stitch, const Line& next) {
    // The exact comparison comes first and spares joined stitches the second test.
    return startOf(next) != endOf(stitch) && !startOf(next).isEqualTo(endOf(stitch), 3);
}

void drawJumps(Picture& picture, std::span<const Line> stitches, bool showTrims) {
    constexpr std::size_t mostSmooth = 200;
    std::vector<Line> jumps;
    for (std::size_t i = 1; i < stitches.size(); ++i) {
        if (isTrim(stitches[i - 1], stitches[i]))
            jumps.push_back({stitches[i - 1].x2, stitches[i - 1].y2, stitches[i].x1, stitches[i].y1});
    }
    // More than 200 jumps are drawn without smoothing; the old setting comes back at the end.
    const bool wasSmooth = std::exchange(picture.isSmooth, picture.isSmooth && jumps.size() <= mostSmooth);
    picture.drawWidth = showTrims ? 2 : 1;
    picture.drawStyle = platform::DrawStyle::dash;
    picture.drawLines(jumps, plotColours::trim);
    picture.drawStyle = platform::DrawStyle::solid;
    picture.drawWidth = 1;
    if (showTrims) {
        for (const Line& jump : jumps)
            MyMath::averagePoints(startOf(jump), endOf(jump))
                .plotMe(picture, plotColours::trim, "circle", MyMath::toSingle(1.5 * markUnit(picture)),
                        true);
    }
    picture.isSmooth = wasSmooth;
}

}  // namespace

double markUnit(const Picture& picture) {
    // A picture without width gives 0 instead of a division by zero.
    return picture.width() > 0 ? 50 * picture.scale().width / picture.width() : 0;
}

void drawTrim(Picture& picture, MyPoint from, MyPoint to) {
    picture.drawLine(from.x, from.y, to.x, to.y, plotColours::trim);
    const MyPoint middle{(from.x + to.x) / 2, (from.y + to.y) / 2};
    middle.plotMe(picture, plotColours::trim, "circle", MyMath::toSingle(2 * markUnit(picture)), true);
}

void drawGrid(Picture& picture, const PlotLine& area) {
    constexpr int pale = 0xFFF5F5;
    constexpr int dark = 0xF2E9E9;
    const float middleX = (area.x2 - area.x1) / 2;
    const float middleY = (area.y2 - area.y1) / 2;
    const auto colour = [](int inches) { return inches % 5 == 0 ? dark : pale; };
    // An area from 0 to 22 has its middle at 11: i runs to 11, and the dark lines stand at 1, 6,
    // 11, 16 and 21.
    for (int i = 0; middleX + i <= area.x2; ++i) {
        picture.drawLine(middleX + i, area.y1, middleX + i, area.y2, colour(i));
        picture.drawLine(middleX - i, area.y1, middleX - i, area.y2, colour(i));
    }
    for (int i = 0; middleY + i <= area.y2; ++i) {
        picture.drawLine(area.x1, middleY + i, area.x2, middleY + i, colour(i));
        picture.drawLine(area.x1, middleY - i, area.x2, middleY - i, colour(i));
    }
}

void drawSection(Picture& picture, std::span<const PlotLine> lines, bool isReversed,
                 std::array<int, 2> colours) {
    std::vector<Line> shown = shownStitches(lines, nullptr);
    // Only the order is turned, and with it the turn of the colours; each line keeps its start and
    // end.
    if (isReversed) std::reverse(shown.begin(), shown.end());
    picture.drawLines(shown, colours);
}

std::vector<Line> shownStitches(std::span<const PlotLine> stitches, const BlockScaling* scaling,
                                int firstNumber) {
    std::vector<Line> shown;
    shown.reserve(stitches.size());
    for (const PlotLine& stitch : stitches)
        shown.push_back({stitch.x1, stitch.y1, stitch.x2, stitch.y2});
    if (scaling == nullptr || scaling->scaleType() != "B") return shown;
    // The numbers must fit the whole pattern: for a slice that begins at stitch 101, firstNumber
    // is 101. Only x is stretched, and both ends go by the stitch's own number.
    int number = firstNumber;
    for (Line& line : shown) {
        line.x1 = scaling->scalePoint(line.x1, number, 1);
        line.x2 = scaling->scalePoint(line.x2, number, 1);
        ++number;
    }
    return shown;
}

void drawManyLines(Picture& picture, std::span<const Line> lines, std::array<int, 2> colours) {
    constexpr std::size_t mostWide = 30'000;
    constexpr std::size_t mostSmooth = 120'000;
    // More than 30,000 lines get a width of 1, more than 120,000 lose smoothing as well; both
    // settings are put back for the caller.
    const bool wasSmooth = std::exchange(picture.isSmooth, picture.isSmooth && lines.size() <= mostSmooth);
    const int width = std::exchange(picture.drawWidth, lines.size() <= mostWide ? picture.drawWidth : 1);
    picture.drawLines(lines, colours);
    picture.drawWidth = width;
    picture.isSmooth = wasSmooth;
}

void drawStitches(Picture& picture, std::span<const Line> stitches, std::array<int, 2> colours,
                  bool showTrims) {
    // The jumps come first so that the stitches lie over them; the width is set afterwards because
    // drawJumps leaves it at 1.
    drawJumps(picture, stitches, showTrims);
    picture.drawWidth = 2;
    drawManyLines(picture, stitches, colours);
    picture.drawWidth = 1;
}

void drawEndPoint(Picture& picture, MyPoint place, int colour, double size, bool isFilled) {
    picture.drawWidth = 3;
    // A size of 2 gives three mark units, or 150 twips.
    place.plotMe(picture, colour, "circle", MyMath::toSingle(1.5 * size * markUnit(picture)), isFilled);
    picture.drawWidth = 1;
}

void drawEndSquare(Picture& picture, MyPoint place, int colour, double size) {
    picture.drawWidth = 3;
    place.plotMe(picture, colour, "square", MyMath::toSingle(1.5 * size * markUnit(picture)), false);
    picture.drawWidth = 1;
}
