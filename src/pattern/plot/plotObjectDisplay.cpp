// How the plot object shows itself on the sewing screen.
#include "pattern/activeJob.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/plotObject.h"
#include "ui/pictureBox.h"
#include "ui/twips.h"

#include <algorithm>

namespace {

void drawOutline(platform::Picture& picture, const PlotLine& area) {
    picture.drawBox(area.x1, area.y1, area.x2, area.y2, plotColours::areaEdge);
}

}  // namespace

// A ruler job starts from an empty screen: the kept picture and the drawing above it both go
// first. Other jobs draw over what is there. The outline comes after the grid, so the edge lies on
// top of the grid lines.
void plotObject::plotArea() {
    if (destObj == nullptr) return;
    if (activeJob::state.activeJobType == activeJob::ruler) {
        clearPicture();
        clearDisplay();
    }
    plotGrid(safeArea.x1, safeArea.y1, safeArea.x2, safeArea.y2);
    drawOutline(*destObj, safeArea);
}

void plotObject::plotGrid(float x1, float y1, float x2, float y2) {
    if (destObj != nullptr && plotGridFlag) drawGrid(*destObj, {x1, y1, x2, y2});
}

void plotObject::plotAreaBold() {
    if (destObj == nullptr) return;
    destObj->drawWidth = 3;
    drawOutline(*destObj, safeArea);
    destObj->drawWidth = 1;
}

void plotObject::plotBoldLine(int side) {
    if (destObj == nullptr) return;
    const auto& [x1, y1, x2, y2, colour] = safeArea;
    // The index is the side. For an area from (0, 0) to (100, 20), side 1 is the line y = 20 and
    // side 3 the line y = 0.
    const platform::Line sides[] = {{x1, y2, x1, y1}, {x2, y2, x1, y2}, {x2, y1, x2, y2}, {x1, y1, x2, y1}};
    destObj->drawWidth = 4;
    // The check keeps the index within the table; any other number draws nothing, and the width
    // still goes back to 1.
    if (side >= 0 && side <= 3) destObj->drawLines({&sides[side], 1}, plotColours::red);
    destObj->drawWidth = 1;
}

void plotObject::clearDisplay() {
    if (destObj != nullptr) destObj->cls();
}

void plotObject::clearPicture() {
    if (destObj != nullptr) destObj->removePicture();
}

void plotObject::plotArray(SegmentArray& array) {
    // The sections are worked out even when there is nothing to draw on, so callers such as
    // poDrawOptimization find fresh information in the array afterwards.
    array.analyzeSections();
    for (const int number : array.info.sewingOrder())
        plotSection(array, number);
}

void plotObject::plotSection(const SegmentArray& array, int number) {
    // Reads the sections as they were last analysed. If the lines have changed since, analyse them
    // first, or the range taken from the section no longer fits.
    const Section* section = array.info.section(number);
    if (destObj == nullptr || section == nullptr) return;
    destObj->drawWidth = std::max(drawingWidth, 1);
    drawSection(*destObj, array.linesOf(*section), section->Reverse, {stitchColor1, stitchColor2});
}

void plotObject::plotStitches(bool showStitches, bool forceGreen) {
    if (destObj == nullptr || stitchAry.lines.empty()) return;
    // A first colour of 0 counts as not set, and then both colours are replaced. The choice stays,
    // so plotSection uses it from then on.
    if (stitchColor1 == 0) {
        stitchColor1 = plotColours::blue;
        stitchColor2 = plotColours::paleBlue;
    }
    // Counts only when single stitches are not shown. Both entries below are then the same colour,
    // so no change from stitch to stitch can be seen.
    const int whole = forceGreen ? plotColours::green : plotColours::grey;
    const std::array colours =
        showStitches ? std::array{stitchColor2, stitchColor1} : std::array{whole, whole};
    drawStitches(*destObj, shownStitches(stitchAry.lines, blockScaling), colours, showtrims);
    if (showStitches) plotEndPoints();
}

void plotObject::plotEndPoints() {
    if (destObj == nullptr || stitchAry.lines.empty()) return;
    constexpr double startSize = 2;
    constexpr double endSize = 1.2;
    const MyPoint first = stitchAry.lines.front().start();
    const MyPoint last = stitchAry.lines.back().end();
    // Sewn either way, each end is a start and an end.
    if (customerReverseFlag) {
        // The marks for the way back are drawn first. Where a pattern ends at its own start, the
        // usual marks therefore lie on top.
        drawEndSquare(*destObj, first, plotColours::red, endSize);
        plotSingleEndPoint(last.x, last.y, plotColours::green, startSize, false);
    }
    plotSingleEndPoint(first.x, first.y, plotColours::green, startSize, false);
    drawEndSquare(*destObj, last, plotColours::red, endSize);
}

void plotObject::plotSingleEndPoint(float x, float y, int colour, double size, bool isFilled) {
    if (destObj != nullptr) drawEndPoint(*destObj, {x, y}, colour, size, isFilled);
}

void plotObject::plotSingleStitch(int number) {
    if (destObj == nullptr || number < 1 || number > stitchAry.count()) return;
    destObj->drawWidth = 3;
    // Numbers start at 1 and positions at 0, so stitch 1 is the span at 0. The span holds a single
    // line, which is why its number is handed on separately below.
    const auto stitch = std::span(stitchAry.lines).subspan(number - 1, 1);
    destObj->drawLines(shownStitches(stitch, blockScaling, number), plotColours::sewn);
    destObj->drawWidth = 1;
}

void plotObject::plotMyStitches(PictureBox& box, double width, double height) {
    constexpr float margin = 0.5F;
    // The extents read below must belong to the present stitches.
    stitchAry.analyzeSections();
    const sectionInfo& info = stitchAry.info;
    // The margin goes round all sides, hence twice in the sizes. It also leaves 1 inch for a
    // straight line without height, so the divisions below never meet a zero there.
    const platform::Scale scale{info.xMin - margin, info.yMin - margin, info.width + 2 * margin,
                                info.height + 2 * margin};
    // The smaller factor lets both sides fit. Stitches of 9 by 4 inches become 10 by 5 with
    // margins; in 3000 by 3000 twips the factor is min(300, 600) = 300, so the box is 3000 by 1500
    // and starts 750 from the top.
    const double factor = std::min(width / scale.width, height / scale.height);
    const double boxWidth = scale.width * factor;
    const double boxHeight = scale.height * factor;
    box.setGeometry(pixelsFromTwips((width - boxWidth) / 2), pixelsFromTwips((height - boxHeight) / 2),
                    pixelsFromTwips(boxWidth), pixelsFromTwips(boxHeight));
    platform::Picture& picture = box.picture();
    picture.setScale(scale);
    picture.removePicture();
    picture.cls();
    picture.drawLines(shownStitches(stitchAry.lines, nullptr), plotColours::lightGrey);
}
