/*
 * Draws the design, the sheets over it and the held edges, all in inches of the quilt. The screen
 * calls these functions one by one, so that it can renew the upper layers alone, while
 * drawQuiltMap puts them into a picture of its own. The functions take the picture's drawWidth as
 * the thinnest line and draw heavier ones as multiples of it, so the same code serves both.
 */
#include "io/printing/printPreview.h"

#include "core/text/numbers.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/preferences.h"
#include "platform/picture.h"
#include "ui/brightenColor.h"
#include "ui/twips.h"

#include <algorithm>

namespace PrintHandler {

namespace {

using platform::Line;
using platform::Picture;

Line line(double x1, double y1, double x2, double y2) {
    return {static_cast<float>(x1), static_cast<float>(y1), static_cast<float>(x2), static_cast<float>(y2)};
}

// The width is put back afterwards, since the next call would otherwise multiply the heavier one.
// On the quilt map, where the thinnest is 2, a weight of 3 draws at 6.
void drawHeavy(Picture& picture, std::span<const Line> lines, int weight, int colour) {
    const int thinnest = picture.drawWidth;
    picture.drawWidth = weight * thinnest;
    picture.drawLines(lines, colour);
    picture.drawWidth = thinnest;
}

// One edge or all four are drawn at full length, a corner as two short strokes. For the lower
// right corner of a window from 0 to 10 across and 0 to 8 down, these run from 8 to 10 along the
// bottom and from 6 to 8 along the right side.
std::vector<Line> edgesOf(const Area& area, GrabHandle edges) {
    // Of a corner, only the ends that meet there.
    Area along = area;
    if (edges.edgeCount() == 2) {
        const double width = std::min(PrintWindow::reach, area.width());
        const double height = std::min(PrintWindow::reach, area.height());
        along.minX = edges.left ? area.minX : area.maxX - width;
        along.minY = edges.top ? area.minY : area.maxY - height;
        along.maxX = along.minX + width;
        along.maxY = along.minY + height;
    }
    std::vector<Line> lines;
    if (edges.left) lines.push_back(line(area.minX, along.minY, area.minX, along.maxY));
    if (edges.right) lines.push_back(line(area.maxX, along.minY, area.maxX, along.maxY));
    if (edges.top) lines.push_back(line(along.minX, area.minY, along.maxX, area.minY));
    if (edges.bottom) lines.push_back(line(along.minX, area.maxY, along.maxX, area.maxY));
    return lines;
}

}  // namespace

platform::Scale previewScale(const Job& job) {
    const Area& bounds = job.bounds;
    // The smaller share counts, and it is the same on all sides: bounds of 80 by 100 give 4 and
    // 2.5, so the view becomes 85 by 105.
    const double margin = std::min(bounds.width() * 0.05, bounds.height() * 0.025);
    return {bounds.minX - margin, bounds.minY - margin, bounds.width() + 2 * margin,
            bounds.height() + 2 * margin};
}

void drawDesign(Picture& picture, const Printout& printout) {
    const Job& job = printout.job;
    if (printout.options.showBlockLines) picture.drawLines(job.blockLines, blockLineColour);
    const int colour = preferences::state.prexLINECOLOR;
    // The stitches take these two colours in turn. With stitching off both are the same, and the
    // pattern looks like one continuous line.
    const int shades[] = {colour, printout.options.showStitch ? Defines::brightenColor(colour, 150) : colour};
    picture.drawLines(printout.printStitches, shades);
    if (printout.options.showPatternMarkers)
        drawHeavy(picture, patternMarkers(job.extents), 2, plotColours::red);
}

void drawPagingOverlay(Picture& picture, const SheetLayout& layout) {
    const int colour = plotColours::blue;
    picture.drawLines(gridOf(layout.window, layout.sheetStepX(), layout.sheetStepY()), colour);
    drawHeavy(picture, edgesOf(layout.window, {true, true, true, true}), 3, colour);
}

void drawSheetNumbers(Picture& picture, const SheetLayout& layout) {
    if (layout.sheetCount() == 1) return;
    picture.foreColour = plotColours::red;
    for (int sheet = 1; sheet <= layout.sheetCount(); ++sheet) {
        const std::string number = numbers::toText(sheet);
        const QSizeF size = picture.textSize(number);
        // In a window 15 inches wide on upright paper the third tile begins at 14. Its number
        // would stand at 14.7, but if it is 0.5 wide it is drawn back to 14.5, where it still ends
        // inside the window.
        const Area tile = layout.tile(sheet);
        // The last sheets may hold no more than a strip of the window.
        const double x = std::min(tile.minX + 0.1 * tile.width(), layout.window.maxX - size.width());
        const double y = std::min(tile.minY + 0.1 * tile.height(), layout.window.maxY - size.height());
        picture.drawText(static_cast<float>(x), static_cast<float>(y), number);
    }
}

void drawGrabHandle(Picture& picture, const Area& window, GrabHandle handle) {
    // Drawn over the blue frame, whose weight is 3, so some blue remains visible on both sides of
    // it.
    drawHeavy(picture, edgesOf(window, handle), handle.edgeCount() == 4 ? 1 : 2, plotColours::trim);
}

QImage drawQuiltMap(const Printout& printout) {
    constexpr double longerSide = 2400;  // pixels
    const platform::Scale scale = previewScale(printout.job);
    // Chosen so that the longer side comes to 2400 pixels whatever the size of the quilt; a view
    // 120 inches long gets 20 pixels to the inch. Dividing by the pixel ratio keeps a dense screen
    // from making the image larger.
    const double twipsPerInch =
        longerSide * twipsPerPixel / platform::pixelRatio() / std::max(scale.width, scale.height);
    Picture picture(scale.width * twipsPerInch, scale.height * twipsPerInch);
    picture.setScale(scale);
    picture.isSmooth = true;
    picture.drawWidth = 2;
    picture.font.setPointSize(30);
    drawDesign(picture, printout);
    if (printout.options.showPaging) {
        drawPagingOverlay(picture, printout.layout);
        drawSheetNumbers(picture, printout.layout);
    }
    return picture.image();
}

}  // namespace PrintHandler
